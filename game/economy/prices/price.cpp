#include "game/economy/prices/price.h"
#include "framework/content/database/json_db_item.h"
#include "game/economy/prices/price_controller.h"
#include "game/economy/prices/price_json.h"

namespace Korvastel::KX::Economy {

using DB::Json::JsonDBItemUtils;
using Json::IJsonSerializer;
using Json::JsonValuesUtils;

std::shared_ptr<IPrice> PriceCollection::currentPrice() const {
    auto* controller = AppComponentRegistry::Get<IPriceController>();
    for (auto& price : priceList)
        if (controller && controller->CanAfford(price.get())) return price;
    return priceList.empty() ? nullptr : priceList.back();
}

class CurrencyPriceSerializer : public Object, public virtual IJsonSerializer<CurrencyPrice> {
    void Serialize(const CurrencyPrice& price, const HashPtr& data) override {
        data->Set("amount", price.amount);
        JsonDBItemUtils::Set(data, "currency", price.currencyInfo);
    }
    void Deserialize(CurrencyPrice& price, const HashPtr& data) override {
        price.amount = JsonValuesUtils::GetInt32(data, "amount");
        price.currencyInfo = JsonDBItemUtils::GetDBItem<CurrencyInfo>(data, "currency");
    }
};
class IapPriceSerializer : public Object, public virtual IJsonSerializer<IapPrice> {
    void Serialize(const IapPrice& price, const HashPtr& data) override { data->Set("productId", price.productId); }
    void Deserialize(IapPrice& price, const HashPtr& data) override { price.productId = JsonValuesUtils::GetString(data, "productId"); }
};
class AdsPriceSerializer : public Object, public virtual IJsonSerializer<AdsPrice> {
    void Serialize(const AdsPrice& price, const HashPtr& data) override { data->Set("adsId", price.adsId); }
    void Deserialize(AdsPrice& price, const HashPtr& data) override { price.adsId = JsonValuesUtils::GetString(data, "adsId"); }
};

KORVASTEL_TYPE(IPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(CurrencyPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(KeyPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(FreePrice, "Korvastel.KX") {}
KORVASTEL_TYPE(IapPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(AdsPrice, "Korvastel.KX") {}
KORVASTEL_TYPE(CurrencyPriceSerializer, "Korvastel.KX") {}
KORVASTEL_TYPE(IapPriceSerializer, "Korvastel.KX") {}
KORVASTEL_TYPE(AdsPriceSerializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Economy
