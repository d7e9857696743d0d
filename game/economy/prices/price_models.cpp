// What screens show of prices, and the button that buys.
#include "framework/content/delegates/message_delegate.h"
#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/economy/ads/ads_bridge.h"
#include "game/economy/prices/price_controller.h"
#include "game/economy/store/store_bridge.h"

namespace Korvastel::KX::Economy {

using GUI::Following;

class ItemModelIPrice : public Following<Binding::ItemModel, IPriceController> {
public:
    IPrice* price() const { return GetItem<IPrice>(); }
    bool canAfford() const {
        auto* controller = AppComponentRegistry::Get<IPriceController>();
        return controller && controller->CanAfford(price());
    }
    bool isFree() const {
        auto* controller = AppComponentRegistry::Get<IPriceController>();
        return controller && controller->IsFree(price());
    }
};

class ItemModelCurrencyPrice : public ItemModelIPrice {
public:
    CurrencyPrice* price() const { return GetItem<CurrencyPrice>(); }
    CurrencyInfo* currencyInfo() const { return price() ? price()->currencyInfo : nullptr; }
    int32_t amount() const { return price() ? price()->amount : 0; }
};

class ItemModelAdsPrice : public Following<ItemModelIPrice, Ads::IAdsBridge> {
public:
    AdsPrice* price() const { return GetItem<AdsPrice>(); }
    std::string adsId() const { return price() ? price()->adsId : std::string(); }
    Ads::AdsItem* adsItem() const {
        auto* bridge = AppComponentRegistry::Get<Ads::IAdsBridge>();
        return bridge ? bridge->GetItem(adsId()) : nullptr;
    }
};

class ItemModelIapPrice : public Following<Binding::ItemModel, Store::IStoreBridge> {
public:
    IapPrice* price() const { return GetItem<IapPrice>(); }
    std::string productId() const { return price() ? price()->productId : std::string(); }
    std::string title() const {
        auto* store = AppComponentRegistry::Get<Store::IStoreBridge>();
        return store && price() ? store->GetPriceTitle(productId()) : std::string();
    }
    bool hasTitle() const { return !title().empty(); }
};

// Starts a purchase, which pays by itself, when the player can afford the price; else leads him to where he gets what he lacks.
class PurchaseButton : public Component {
public:
    Delegates::PropertyDelegate priceProperty;
    std::vector<Delegates::MessageDelegate> releasePurchase;
    void Purchase() {
        auto* price = Delegates::PropertyDelegateUtils::Get<IPrice*>(priceProperty);
        auto* controller = AppComponentRegistry::Get<IPriceController>();
        if (controller && controller->CanAfford(price))
            Delegates::MessageDelegateUtils::Invoke(releasePurchase);
        else if (auto* resolver = AppComponentRegistry::Get<IPriceLackResolver>())
            resolver->Resolve(price);
    }
};

KORVASTEL_TYPE(ItemModelIPrice, "Korvastel.KX") {
    type.Property("price", &ItemModelIPrice::price);
    type.Property("canAfford", &ItemModelIPrice::canAfford);
    type.Property("isFree", &ItemModelIPrice::isFree);
}
KORVASTEL_TYPE(ItemModelCurrencyPrice, "Korvastel.KX") {
    type.Property("price", &ItemModelCurrencyPrice::price);
    type.Property("currencyInfo", &ItemModelCurrencyPrice::currencyInfo);
    type.Property("amount", &ItemModelCurrencyPrice::amount);
}
KORVASTEL_TYPE(ItemModelAdsPrice, "Korvastel.KX") {
    type.Property("price", &ItemModelAdsPrice::price);
    type.Property("adsId", &ItemModelAdsPrice::adsId);
    type.Property("adsItem", &ItemModelAdsPrice::adsItem);
}
KORVASTEL_TYPE(ItemModelIapPrice, "Korvastel.KX") {
    type.Property("price", &ItemModelIapPrice::price);
    type.Property("productId", &ItemModelIapPrice::productId);
    type.Property("title", &ItemModelIapPrice::title);
    type.Property("hasTitle", &ItemModelIapPrice::hasTitle);
}
KORVASTEL_TYPE(PurchaseButton, "Korvastel.KX") {
    type.Field("_priceProperty", &PurchaseButton::priceProperty).NotNull();
    type.Field("_releasePurchase", &PurchaseButton::releasePurchase);
    type.Method("Purchase", &PurchaseButton::Purchase);
}

} // namespace Korvastel::KX::Economy
