#include "game/economy/prices/price.h"
#include "framework/content/factory/json_table.h"
#include "game/economy/prices/price_controller.h"

namespace Korvastel::KX::Economy {

std::shared_ptr<IPrice> PriceCollection::currentPrice() const {
    auto* controller = AppComponentRegistry::Get<IPriceController>();
    for (auto& price : priceList)
        if (controller && controller->CanAfford(price.get())) return price;
    return priceList.empty() ? nullptr : priceList.back();
}

KORVASTEL_JSON(CurrencyPrice) {
    json.Name("currency");
    json.Key("amount", &CurrencyPrice::amount);
    json.Key("currency", &CurrencyPrice::currencyInfo).Needed();
}
KORVASTEL_JSON(KeyPrice) {
    json.Name("keys");
    json.Base<CurrencyPrice>();
}
KORVASTEL_JSON(FreePrice) { json.Name("free"); }
KORVASTEL_JSON(IapPrice) {
    json.Name("store");
    json.Key("productId", &IapPrice::productId).Needed();
}
KORVASTEL_JSON(AdsPrice) {
    json.Name("ads");
    json.Key("adsId", &AdsPrice::adsId).Needed();
}
KORVASTEL_JSON(PriceCollection) { json.Key("list", &PriceCollection::priceList); }

KORVASTEL_TYPE(IPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(CurrencyPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(KeyPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(FreePrice, "Korvastel.KX") {}
KORVASTEL_TYPE(IapPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(AdsPrice, "Korvastel.KX") {}

} // namespace Korvastel::KX::Economy
