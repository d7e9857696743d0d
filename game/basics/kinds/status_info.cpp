#include "game/basics/kinds/status_info.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/database/own_checks.h"
#include "framework/content/database/value_assets.h"

namespace Korvastel::KX::Statuses {

static const DB::ObjectCheck signs(+[](StatusInfo& status, const DB::TellMistake& tell) {
    if (!DB::DBUtils::Load<CanvasUI::GUISpriteInfo>(&status, "Sprite"))
        tell("", "has no sign to show; put a GUISpriteInfo beside it, " + status.name() + "@Sprite");
});

KORVASTEL_TYPE(StatusInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Statuses
