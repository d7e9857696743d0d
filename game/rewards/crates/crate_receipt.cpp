#include "game/rewards/crates/crate_receipt.h"
#include "framework/content/database/value_assets.h"
#include "framework/content/factory/color_json.h"
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::KX::Crates {

KORVASTEL_JSON(CrateReceipt) {
    json.Key("rewardId", &CrateReceipt::rewardId);
    json.Key("icon", &CrateReceipt::visualInfo);
    json.Key("title", &CrateReceipt::title);
    json.Key("description", &CrateReceipt::description);
    json.Key("mainColor", &CrateReceipt::mainColor);
    json.Key("lightColor", &CrateReceipt::lightColor);
}

KORVASTEL_TYPE(CrateVisualInfo, "Korvastel.KX") {
    type.SubAsset<CanvasUI::GUISpriteInfo>("Closed");
    type.SubAsset<CanvasUI::GUISpriteInfo>("Open");
}
KORVASTEL_TYPE(CrateReceipt, "Korvastel.KX") {}

class ItemModelCrateReceipt : public Binding::ItemModel {
public:
    void OnSwitchOn() override {
        ItemModel::OnSwitchOn();
        WhileOn(DB::DBText::textChanged(), &DataSource::MarkAsChanged);
    }
};
KORVASTEL_TYPE(ItemModelCrateReceipt, "Korvastel.KX") {
    type.OfItem<CrateReceipt>("receipt");
    type.OfItem("visualInfo", &CrateReceipt::visualInfo);
    type.OfItem("title", [](CrateReceipt& receipt) { return DB::DBTextUtils::Localize(receipt.title); });
    type.OfItem("description", [](CrateReceipt& receipt) { return DB::DBTextUtils::Localize(receipt.description); });
    type.OfItem("mainColor", &CrateReceipt::mainColor);
    type.OfItem("lightColor", &CrateReceipt::lightColor);
}

} // namespace Korvastel::KX::Crates
