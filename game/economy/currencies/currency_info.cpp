#include "game/economy/currencies/currency_info.h"
#include "framework/content/database/value_assets.h"

namespace Korvastel::KX::Economy {

KORVASTEL_TYPE(CurrencyInfo, "Korvastel.KX") {
    type.Field("componentTypeName", &CurrencyInfo::componentTypeName).NotEmpty().TypeName<Object>();
    type.Text("Title");
    type.SubAsset<CanvasUI::GUISpriteInfo>("Sprite");
    type.SubAsset<CanvasUI::ColorInfo>("Color");
}

} // namespace Korvastel::KX::Economy
