#include "framework/content/database/value_assets.h"

namespace Korvastel::CanvasUI {

KORVASTEL_TYPE(ColorInfo, "Korvastel.CanvasUI") { type.Field("color", &ColorInfo::color); }
KORVASTEL_TYPE(GUISpriteInfo, "Korvastel.CanvasUI") { type.Field("sprite", &GUISpriteInfo::sprite).NotNull(); }
KORVASTEL_TYPE(TextureInfo, "Korvastel.CanvasUI") { type.Field("texture", &TextureInfo::texture).NotNull(); }

} // namespace Korvastel::CanvasUI
