#include "game/market/shop/shop_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Shop {

KORVASTEL_JSON(ShopBalanceContainer) { json.Key("items", &ShopBalanceContainer::items); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<ShopBalanceContainer>, "shopBalance");

void ShopBalanceContainer::Clear() {
    items.clear();
    MarkAsChanged();
}
void ShopBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    std::erase(items, nullptr);
    MarkAsChanged();
}

KORVASTEL_TYPE(ShopBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Shop
