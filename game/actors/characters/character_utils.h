#pragma once
#include "framework/core/common/common_utils.h"
#include "game/actors/characters/character_setup.h"
#include "game/collection/weapons/weapon.h"

namespace Korvastel::KX::Characters::CharacterUtils {

inline bool IsAvailableForCharacter(const CharacterPartInfo* partInfo, const CharacterInfo* characterInfo) {
    auto* specific = dynamic_cast<const SpecificCharacterPartInfo*>(partInfo);
    return !specific || specific->characterInfo == characterInfo;
}

// Equal for characters that look the same.
inline int32_t GetCharacterVisualHashcode(const IVisualCharacter& character) {
    auto nameOf = [](const DB::IDBItem* item) { return item ? item->name() : std::string(); };
    return Utils::CommonUtils::MergeHashcode(Utils::CommonUtils::MergeHashcode(0, nameOf(character.characterInfo())),
                                             nameOf(character.weaponInfo()));
}

} // namespace Korvastel::KX::Characters::CharacterUtils
