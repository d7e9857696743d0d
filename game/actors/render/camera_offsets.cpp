#include "game/actors/render/camera_offsets.h"
#include "engine/types/type_builder.h"

namespace Korvastel::KX {

using Render::CameraRenderOffsets;
KORVASTEL_TYPE(CameraRenderOffsets, "Korvastel.KX") {
    type.Field("cameraPosition", &CameraRenderOffsets::cameraPosition);
    type.Field("cameraRotation", &CameraRenderOffsets::cameraRotation);
    type.Field("lightRotation", &CameraRenderOffsets::lightRotation);
}

using Characters::CharacterRenderSettings, Characters::CharacterPartSettings;
KORVASTEL_TYPE(CharacterRenderSettings, "Korvastel.KX") { type.Field("renderOffsets", &CharacterRenderSettings::renderOffsets); }
KORVASTEL_TYPE(CharacterPartSettings, "Korvastel.KX") {
    type.Field("useCharacter", &CharacterPartSettings::useCharacter);
    type.Field("iconOffsets", &CharacterPartSettings::iconOffsets);
}

} // namespace Korvastel::KX
