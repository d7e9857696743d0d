#pragma once
#include "framework/core/components/changeable.h"
#include "game/app/transactions/app_transaction.h"
#include "game/economy/prices/price.h"

namespace Korvastel::KX::Shop {

using Transactions::AppTransaction;

// Something for sale.
class IShopItem : public virtual IChangeable {
public:
    virtual std::string id() const = 0;
    virtual std::shared_ptr<Economy::IPrice> price() const = 0; // to pay now
    virtual const Economy::PriceCollection* priceCollection() const { return nullptr; } // where there are several ways to pay
    virtual const Economy::CurrencyInfo* soldCurrency() const { return nullptr; } // of what is nothing but a currency
    // Gives it to the player, as part of the transaction; whoever calls has been paid. The answer says whether he gets it, and may come
    // later: a false one means that nothing has changed.
    virtual void Apply(AppTransaction& transaction, const Callback<bool>& callback) = 0;
};

// Several of another thing for sale, at once.
class IShopItemPack : public virtual IShopItem {
public:
    virtual const std::string& originalShopItemId() const = 0;
};

// Every feature that sells something is one, as an app component.
class IShopItemSource : public virtual Interface {
public:
    virtual std::vector<std::shared_ptr<IShopItem>> GetShopItems() = 0;
};

// Where all of it is bought. Found as an app component.
class IShop : public virtual Interface {
public:
    // For the price, one purchase of a thing at a time. Answers once, also when the player can't afford it.
    virtual void Purchase(const std::shared_ptr<IShopItem>& shopItem, const Callback<bool>& callback) = 0;
    // What was paid elsewhere, in the store of the platform, takes these three steps instead: a transaction, the goods, the books.
    virtual std::shared_ptr<AppTransaction> CreateTransaction(const IShopItem& shopItem) = 0;
    virtual void ApplyShopItem(const std::shared_ptr<IShopItem>& shopItem, AppTransaction& transaction,
                               const Callback<bool>& callback) = 0; // answers once, whatever happens
    virtual void ApplyPurchase(const std::shared_ptr<IShopItem>& shopItem, AppTransaction& transaction) = 0;
};

namespace ShopUtils {

std::vector<std::shared_ptr<IShopItem>> GetAllShopItems(); // of every source
std::shared_ptr<IShopItem> FindShopItem(const std::function<bool(IShopItem&)>& predicate);
std::shared_ptr<IShopItem> FindShopItem(const std::string& shopItemId);
// What the store sells under a product's id: first where the player would pay with it now, then where he could.
std::shared_ptr<IShopItem> FindShotItemByProduct(const std::string& productId);
bool IsAlmostFree(IShopItem& shopItem); // costs nothing, a key or an advertisement
// What needs a service that isn't there can't be bought by anybody, and is hidden.
bool IsOffered(const IShopItem& shopItem);
bool IsOffered(const Economy::CurrencyInfo& currency);
std::vector<std::shared_ptr<IShopItem>> Offered(std::vector<std::shared_ptr<IShopItem>> items);

} // namespace ShopUtils

} // namespace Korvastel::KX::Shop
