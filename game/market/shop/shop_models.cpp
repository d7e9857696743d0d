// What the shop's screens show, and what their buttons do.
#include "engine/math/rounding.h"
#include "engine/time/clock.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/economy/prices/price_controller.h"
#include "game/economy/prices/shop_helper.h"
#include "game/economy/store/store_bridge.h"
#include "game/market/crates/crate_balance.h"
#include "game/market/shop/shop_controller.h"

namespace Korvastel::KX::Shop {

using Economy::CurrencyPrice;
using Economy::IapPrice;
using Economy::IPrice;
using Forms::Binding::ItemModelIChangeable;
using GUI::Following;

static Store::IStoreBridge* Store() { return AppComponentRegistry::Get<Store::IStoreBridge>(); }

// The second touch of a hasty finger is none: by then the same button may ask for another price.
static void BuyByTouch(const std::shared_ptr<IShopItem>& shopItem) {
    constexpr double hasty = 0.5; // real seconds
    static double boughtAt = -hasty;
    auto* shop = AppComponentRegistry::Find<IShop>();
    double now = Time::realNow();
    if (!shop || !shopItem || (now >= boughtAt && now < boughtAt + hasty)) return;
    boughtAt = now;
    shop->Purchase(shopItem, {});
}

// What needs a service that isn't there can't be bought by anybody.
static bool IsOffered(IShopItem& item) {
    auto price = item.price();
    if (auto* product = Cast<IapPrice>(price.get())) return Store() && !Store()->GetPriceTitle(product->productId).empty();
    auto* prices = AppComponentRegistry::Get<Economy::IPriceController>();
    return price && prices && (!Cast<Economy::AdsPrice>(price.get()) || prices->CanAfford(price.get()));
}
static ShopItems Offered(ShopItems items) {
    std::erase_if(items, [](auto& item) { return !IsOffered(*item); });
    return items;
}

// In money, or in a currency: two prices can be compared when both are of one kind.
static double CostOf(IPrice* price, IPrice* other) {
    auto *product = Cast<IapPrice>(price), *otherProduct = Cast<IapPrice>(other);
    if (product && otherProduct && Store()) return static_cast<float>(Store()->GetPriceValue(product->productId));
    auto *currency = Cast<CurrencyPrice>(price), *otherCurrency = Cast<CurrencyPrice>(other);
    return currency && otherCurrency && currency->currencyInfo == otherCurrency->currencyInfo ? currency->amount : 0;
}

class ItemModelShopController : public Following<Following<ItemModelIChangeable, IShopItemSource>, Store::IStoreBridge>,
                                public virtual Subscriptions::ISubscriber<ShopController> {
public:
    Event<> someItemPurchased;
    ShopController* controller() const { return GetItem<ShopController>(); }
    ShopItems specialPackList() const { return List(&ShopCategories::specialOfferList); }
    ShopItems specialCrateList() const { return List(&ShopCategories::specialCrateList); }
    ShopItems crateList() const { return List(&ShopCategories::crateList); }
    ShopItems hardCurrencyList() const { return List(&ShopCategories::hardCurrencyList); }
    ShopItems softCurrencyList() const { return List(&ShopCategories::softCurrencyList); }
    ShopItems fuelCurrencyList() const { return List(&ShopCategories::fuelCurrencyList); }
    ShopItems characterList() const { // who hasn't joined yet
        ShopItems friends;
        if (auto* inventory = AppComponentRegistry::Get<Inventory::InventoryController>())
            for (auto& character : inventory->characters())
                if (!character->isUnlocked && IsOffered(*character->shopItem)) friends.push_back(character->shopItem);
        return friends;
    }
    bool hasFreeCrates() const {
        auto crates = crateList();
        return std::any_of(crates.begin(), crates.end(), [](auto& item) { return ShopUtils::IsAlmostFree(*item); });
    }
    bool hasGift() const { // that costs nothing but a key that he has
        auto* prices = AppComponentRegistry::Get<Economy::IPriceController>();
        auto crates = specialCrateList();
        return prices && std::any_of(crates.begin(), crates.end(), [&](auto& item) {
            auto price = item->price();
            return Cast<Economy::KeyPrice>(price.get()) && prices->CanAfford(price.get());
        });
    }
    void Purchase(const std::shared_ptr<IShopItem>& shopItem) { BuyByTouch(shopItem); }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(ShopController* shop) override { shop->shopItemPurchased.Add({this, &ItemModelShopController::OnPurchased}); }
    void Unsubscribe(ShopController* shop) override { shop->shopItemPurchased.Remove({this, &ItemModelShopController::OnPurchased}); }
private:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<ShopController>>(*this));
    }
    void OnPurchased(IShopItem&) { someItemPurchased(); }
    ShopItems List(ShopItems ShopCategories::*list) const { return controller() ? Offered(controller()->categories().*list) : ShopItems(); }
};
KORVASTEL_TYPE(ItemModelShopController, "Korvastel.KX") {
    type.Property("controller", &ItemModelShopController::controller);
    type.Property("specialPackList", &ItemModelShopController::specialPackList);
    type.Property("specialCrateList", &ItemModelShopController::specialCrateList);
    type.Property("crateList", &ItemModelShopController::crateList);
    type.Property("hardCurrencyList", &ItemModelShopController::hardCurrencyList);
    type.Property("softCurrencyList", &ItemModelShopController::softCurrencyList);
    type.Property("fuelCurrencyList", &ItemModelShopController::fuelCurrencyList);
    type.Property("characterList", &ItemModelShopController::characterList);
    type.Property("hasFreeCrates", &ItemModelShopController::hasFreeCrates);
    type.Property("hasGift", &ItemModelShopController::hasGift);
    type.Event("someItemPurchased", &ItemModelShopController::someItemPurchased);
    type.Method("Purchase", &ItemModelShopController::Purchase);
}

class ItemModelIShopItem : public ItemModelIChangeable {
public:
    IShopItem* shopItem() const { return GetItem<IShopItem>(); }
    std::string shopItemId() const { return shopItem() ? shopItem()->id() : std::string(); }
    std::shared_ptr<IPrice> price() const { return shopItem() ? shopItem()->price() : nullptr; }
    bool isFree() const { return shopItem() && ShopUtils::IsAlmostFree(*shopItem()); }
    bool isForMoney() const { return Cast<IapPrice>(price().get()) != nullptr; }
    void Purchase() {
        if (shopItem()) BuyByTouch(CastShared<IShopItem>(shopItem()->object().Share()));
    }
};
template<class Model> static void DescribeShopItem(TypeBuilder<Model>& type) {
    type.Property("shopItem", &Model::shopItem);
    type.Property("shopItemId", &Model::shopItemId);
    type.Property("price", &Model::price);
    type.Property("isFree", &Model::isFree);
    type.Property("isForMoney", &Model::isForMoney);
    type.Method("Purchase", &Model::Purchase);
}
KORVASTEL_TYPE(ItemModelIShopItem, "Korvastel.KX") { DescribeShopItem(type); }

class ItemModelCurrencyShopItem : public ItemModelIShopItem {
public:
    CurrencyShopItem* shopItem() const { return GetItem<CurrencyShopItem>(); }
    Economy::CurrencyInfo* currencyInfo() const { return shopItem() ? shopItem()->currencyInfo : nullptr; }
    int32_t amount() const { return shopItem() ? shopItem()->amount : 0; }
    DB::IDBItem* iconInfo() const { return shopItem() && shopItem()->iconInfo ? shopItem()->iconInfo : currencyInfo(); }
    // How many percent more the player gets than for the same in the first pack of its currency.
    int32_t more() const {
        if (!shopItem()) return 0;
        auto first = ShopUtils::FindShopItem([&](auto& item) {
            auto* pack = Cast<CurrencyShopItem>(&item);
            return pack && pack->currencyInfo == currencyInfo() && CostOf(pack->price().get(), price().get()) > 0;
        });
        auto* pack = Cast<CurrencyShopItem>(first.get());
        double cost = CostOf(price().get(), price().get());
        if (!pack || cost <= 0 || pack->amount <= 0) return 0;
        double usual = pack->amount / CostOf(pack->price().get(), price().get());
        return FloorToInt(static_cast<float>((amount() / cost / usual - 1) * 100 + 0.01));
    }
    bool hasMore() const { return more() > 0; }
};
KORVASTEL_TYPE(ItemModelCurrencyShopItem, "Korvastel.KX") {
    type.Property("currencyInfo", &ItemModelCurrencyShopItem::currencyInfo);
    type.Property("amount", &ItemModelCurrencyShopItem::amount);
    type.Property("iconInfo", &ItemModelCurrencyShopItem::iconInfo);
    type.Property("more", &ItemModelCurrencyShopItem::more);
    type.Property("hasMore", &ItemModelCurrencyShopItem::hasMore);
}

class ItemModelCrateShopItem : public ItemModelIShopItem {
public:
    CrateShopItem* shopItem() const { return GetItem<CrateShopItem>(); }
    std::shared_ptr<Crates::CrateReceipt> crateReceipt() const { return shopItem() ? shopItem()->crateReceipt : nullptr; }
    std::string previewRewardId() const { return shopItem() ? shopItem()->previewRewardId : std::string(); }
    std::shared_ptr<Crates::CrateDropDescription> odds() const { // of its reward
        auto* balance = AppComponentRegistry::Get<Crates::ICrateBalance>();
        if (balance && shopItem())
            for (auto& description : balance->GetDropDescriptions())
                if (description->receipt->rewardId == shopItem()->crateReceipt->rewardId) return description;
        return nullptr;
    }
    std::shared_ptr<IShopItem> pack() const { // several of them
        return ShopUtils::FindShopItem([&](auto& item) {
            auto* pack = Cast<IShopItemPack>(&item);
            return pack && pack->originalShopItemId() == shopItemId() && IsOffered(item);
        });
    }
    bool hasPack() const { return pack() != nullptr; }
};
KORVASTEL_TYPE(ItemModelCrateShopItem, "Korvastel.KX") {
    type.Property("crateReceipt", &ItemModelCrateShopItem::crateReceipt);
    type.Property("previewRewardId", &ItemModelCrateShopItem::previewRewardId);
    type.Property("odds", &ItemModelCrateShopItem::odds);
    type.Property("pack", &ItemModelCrateShopItem::pack);
    type.Property("hasPack", &ItemModelCrateShopItem::hasPack);
}

class ItemModelCratePackShopItem : public Following<Following<ItemModelIShopItem, IShopItemSource>, Store::IStoreBridge> {
public:
    CratePackShopItem* shopItem() const { return GetItem<CratePackShopItem>(); }
    std::string originalShopItemId() const { return shopItem() ? shopItem()->originalItemId : std::string(); }
    std::shared_ptr<CrateShopItem> originalShopItem() const { return shopItem() ? shopItem()->originalShopItem() : nullptr; }
    int32_t amount() const { return shopItem() ? shopItem()->amount : 0; }
    // Percent of what the crates cost one by one, in money: rounded up to the next five.
    int32_t discount() const {
        auto original = originalShopItem();
        auto originalPrice = original ? original->price() : nullptr, ownPrice = price();
        auto *single = Cast<IapPrice>(originalPrice.get()), *own = Cast<IapPrice>(ownPrice.get());
        if (!single || !own || !Store()) return 0;
        auto full = Store()->GetPriceValue(single->productId) * amount(), offer = Store()->GetPriceValue(own->productId);
        if (full <= Decimal()) return 0;
        float part = static_cast<float>(offer / full), saved = 1 - part, percent = saved * 100, steps = percent / 5; // step by step
        return CeilToInt(steps) * 5;
    }
    int32_t saving() const { // in whatever it costs
        auto original = originalShopItem();
        auto originalPrice = original ? original->price() : nullptr, ownPrice = price();
        auto *single = Cast<CurrencyPrice>(originalPrice.get()), *own = Cast<CurrencyPrice>(ownPrice.get());
        if (!single || !own || single->currencyInfo != own->currencyInfo || single->amount <= 0 || amount() <= 0) return discount();
        return static_cast<int32_t>(100 - int64_t{own->amount} * 100 / (int64_t{single->amount} * amount()));
    }
    bool hasSaving() const { return saving() > 0; }
};
KORVASTEL_TYPE(ItemModelCratePackShopItem, "Korvastel.KX") {
    type.Property("originalShopItemId", &ItemModelCratePackShopItem::originalShopItemId);
    type.Property("originalShopItem", &ItemModelCratePackShopItem::originalShopItem);
    type.Property("amount", &ItemModelCratePackShopItem::amount);
    type.Property("discount", &ItemModelCratePackShopItem::discount);
    type.Property("saving", &ItemModelCratePackShopItem::saving);
    type.Property("hasSaving", &ItemModelCratePackShopItem::hasSaving);
}

class ItemModelCharacterShopItem : public ItemModelIShopItem {
public:
    CharacterShopItem* shopItem() const { return GetItem<CharacterShopItem>(); }
    Characters::CharacterInfo* characterInfo() const { return shopItem() ? shopItem()->characterInfo() : nullptr; }
};
KORVASTEL_TYPE(ItemModelCharacterShopItem, "Korvastel.KX") {
    type.Property("characterInfo", &ItemModelCharacterShopItem::characterInfo);
}

// Leads to where a currency is sold.
class ShowShopButton : public Component {
public:
    Delegates::PropertyDelegate currencyProperty;
    void Show() {
        if (auto* currency = Delegates::PropertyDelegateUtils::Get<Economy::CurrencyInfo*>(currencyProperty)) ShopHelper::ShowShop(*currency, false);
    }
};
KORVASTEL_TYPE(ShowShopButton, "Korvastel.KX") {
    type.Field("_currencyProperty", &ShowShopButton::currencyProperty).NotNull();
    type.Method("Show", &ShowShopButton::Show);
}

} // namespace Korvastel::KX::Shop
