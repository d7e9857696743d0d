#include "game/economy/store/sku_replacing_controller.h"
#include "framework/core/json/json_values_utils.h"

namespace Korvastel::KX::Store {

using Json::JsonValuesUtils;

void SkuReplacingController::Empty() {
    _items.clear();
    _oldToNew.clear();
    _newToOld.clear();
}
void SkuReplacingController::Clear() {
    Empty();
    MarkAsChanged();
}
void SkuReplacingController::Reload(const HashPtr& data) {
    Empty();
    for (HashPtr child : JsonValuesUtils::GetChildren(data, "skuReplaces")) {
        if (!child) continue;
        auto& item = _items.emplace_back(JsonValuesUtils::GetString(child, "old"), JsonValuesUtils::GetString(child, "new"));
        _oldToNew[item.oldSku] = item.newSku;
        _newToOld[item.newSku] = item.oldSku;
    }
    MarkAsChanged();
}

KORVASTEL_TYPE(SkuReplacingController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Store
