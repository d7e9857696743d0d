#pragma once
#include "engine/object/object.h"
#include "engine/value/decimal.h"
#include <vector>

namespace Korvastel {

// A product as the store sells it, in the buyer's language and currency.
struct StoreProduct {
    std::string id, title;
    std::string priceText; // "4,99 €"
    Decimal price;
    std::string currencyCode; // "EUR"
    // Of one that was paid. The receipt is a JSON object; the text under its "Payload" is one as well: "json" is what the store has signed,
    // "signature" its signature in Base64. The signed text names the "productId" and the "transactionId".
    std::string transactionId, receipt;
};
using StoreProductPtr = std::shared_ptr<const StoreProduct>; // the store makes new ones when something changes

class IPlatformStoreListener : public virtual Interface {
public:
    // Once for each initialisation. A store that can't be reached yet goes on trying; a failure is final.
    virtual void HandleInitialized(bool success, const std::string& problem) = 0;
    // Something was paid, just now or before an earlier end of the app. False keeps it with the store until it is confirmed; meanwhile it
    // is delivered again after every initialisation.
    virtual bool HandlePurchased(const StoreProductPtr& product) = 0;
    virtual void HandlePurchaseFailed(const StoreProductPtr& product, bool isCanceled, const std::string& problem) = 0;
};

// Sells for money. It answers on the main thread, in the same call or later; a purchase may also stay without an answer.
class IPlatformStore : public virtual Interface {
public:
    struct ProductDefinition {
        std::string id;
        bool isConsumable = false; // can be bought again
    };
    virtual std::string name() const = 0; // its receipts are checked with the public key of this name
    virtual void Initialize(const std::vector<ProductDefinition>& products, IPlatformStoreListener& listener) = 0;
    virtual StoreProductPtr GetProduct(const std::string& id) const = 0; // none for one that it doesn't sell
    virtual void Purchase(const std::string& productId, const std::string& payload) = 0;
    virtual void Confirm(const StoreProduct& purchased) = 0; // it has been given and saved
};

} // namespace Korvastel
