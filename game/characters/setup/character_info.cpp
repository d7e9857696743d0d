#include "game/characters/setup/character_info.h"
#include "framework/content/database/item_reference.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Characters {

// A kind of sound.
class SfxTypeInfo : public DB::DBItem {
public:
    std::string key;
};
KORVASTEL_TYPE(SfxTypeInfo, "Korvastel.KX") { type.Field("key", &SfxTypeInfo::key); }

// Items that belong together.
class CharacterReferences : public Asset {
public:
    std::vector<DB::DBItemReference> dbItemReferences;
    // As they are found now; none for one that leads nowhere.
    std::vector<DB::IDBItem*> dbItems() const {
        std::vector<DB::IDBItem*> items;
        for (auto& reference : dbItemReferences) items.push_back(reference.CheckCache());
        return items;
    }
};
KORVASTEL_TYPE(CharacterReferences, "Korvastel.KX") {
    type.Field("_dbItemReferences", &CharacterReferences::dbItemReferences);
    type.Property("dbItems", &CharacterReferences::dbItems);
}

KORVASTEL_TYPE(CharacterGroupInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(CharacterBaseStat, "Korvastel.KX") {
    type.Field("statInfo", &CharacterBaseStat::statInfo).NotNull();
    type.Field("value", &CharacterBaseStat::baseValue);
}
KORVASTEL_JSON(CharacterBaseStat) {
    json.Key("statInfo", &CharacterBaseStat::statInfo).Needed();
    json.Key("value", &CharacterBaseStat::baseValue);
}
KORVASTEL_TYPE(CharacterInfo, "Korvastel.KX") {
    type.Text("Title");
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
