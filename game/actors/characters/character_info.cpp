#include "game/actors/characters/character_info.h"

namespace Korvastel::KX::Characters {

KORVASTEL_TYPE(CharacterGroupInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(CharacterBaseStat, "Korvastel.KX") {
    type.Field("statInfo", &CharacterBaseStat::statInfo).NotNull();
    type.Field("value", &CharacterBaseStat::value);
}
KORVASTEL_TYPE(CharacterInfo, "Korvastel.KX") {
    type.Field("characterGroupInfo", &CharacterInfo::characterGroupInfo);
    type.Field("baseStats", &CharacterInfo::baseStats);
    type.SubAsset<SceneObject>("Battle");
}
KORVASTEL_TYPE(CombinedCharacterInfo, "Korvastel.KX") { type.Field("visualFallback", &CombinedCharacterInfo::visualFallback); }

KORVASTEL_TYPE(CharacterPartSlotInfo, "Korvastel.KX") {
    type.Field("mustHave", &CharacterPartSlotInfo::mustHave);
    type.Field("order", &CharacterPartSlotInfo::order);
}
KORVASTEL_TYPE(CharacterPartInfo, "Korvastel.KX") { type.Field("slotInfo", &CharacterPartInfo::slotInfo); }
KORVASTEL_TYPE(CharacterCommonPartInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(SpecificCharacterPartInfo, "Korvastel.KX") { type.Field("characterInfo", &SpecificCharacterPartInfo::characterInfo); }
KORVASTEL_TYPE(CharacterPartPetInfo, "Korvastel.KX") { type.Field("petCharacterInfo", &CharacterPartPetInfo::petCharacterInfo); }

} // namespace Korvastel::KX::Characters
