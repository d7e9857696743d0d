#include "game/rewards/crates/crate_receipt.h"
#include "framework/content/factory/color_json.h"
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/widgets/value_assets.h"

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
    CrateReceipt* receipt() const { return GetItem<CrateReceipt>(); }
    CrateVisualInfo* visualInfo() const { return receipt() ? receipt()->visualInfo : nullptr; }
    std::string title() const { return receipt() ? DB::DBTextUtils::Localize(receipt()->title) : std::string(); }
    std::string description() const { return receipt() ? DB::DBTextUtils::Localize(receipt()->description) : std::string(); }
    Color mainColor() const { return receipt() ? receipt()->mainColor : Color(); }
    Color lightColor() const { return receipt() ? receipt()->lightColor : Color(); }
    void OnSwitchOn() override {
        ItemModel::OnSwitchOn();
        DB::DBText::textChanged().Add({this, &DataSource::MarkAsChanged});
    }
    void OnSwitchOff() override {
        DB::DBText::textChanged().Remove({this, &DataSource::MarkAsChanged});
        ItemModel::OnSwitchOff();
    }
};
KORVASTEL_TYPE(ItemModelCrateReceipt, "Korvastel.KX") {
    type.Property("receipt", &ItemModelCrateReceipt::receipt);
    type.Property("visualInfo", &ItemModelCrateReceipt::visualInfo);
    type.Property("title", &ItemModelCrateReceipt::title);
    type.Property("description", &ItemModelCrateReceipt::description);
    type.Property("mainColor", &ItemModelCrateReceipt::mainColor);
    type.Property("lightColor", &ItemModelCrateReceipt::lightColor);
}

} // namespace Korvastel::KX::Crates
