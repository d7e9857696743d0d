#include "game/characters/setup/character_part.h"
#include "engine/scene/scene_object.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Inventory {

KORVASTEL_JSON(BaseCharacterPart) {
    json.Key("id", &BaseCharacterPart::guid);
    json.Key("rarityInfo", &BaseCharacterPart::rarity).Needed();
    json.Key("info", &BaseCharacterPart::basePartInfo).Needed();
}
KORVASTEL_JSON(CharacterPart) {
    json.Name("part");
    json.Base<BaseCharacterPart>();
}
KORVASTEL_JSON(VirtualInventoryItem) {
    json.Name("item");
    json.Base<BaseCharacterPart>();
}

KORVASTEL_TYPE(VirtualInventoryItemInfo, "Korvastel.KX") { type.SubAsset<SceneObject>("Template"); } // for its icon
KORVASTEL_TYPE(CharacterPart, "Korvastel.KX") {}
KORVASTEL_TYPE(VirtualInventoryItem, "Korvastel.KX") {}

} // namespace Korvastel::KX::Inventory
