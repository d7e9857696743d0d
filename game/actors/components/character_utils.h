#pragma once
#include "framework/core/common/common_utils.h"
#include "game/characters/setup/character_setup.h"
#include "game/characters/setup/weapon.h"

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

// His model for menus, with what he holds, at top level; whoever asks places it and owns it. None when he has no model at all.
SceneObject* CreateVisualCharacter(const IVisualCharacter& character, bool useFallback);
// The one of his battles, which takes no part in any.
SceneObject* CreateVisualCharacterFromBattle(const CharacterInfo& info);

} // namespace Korvastel::KX::Characters::CharacterUtils
