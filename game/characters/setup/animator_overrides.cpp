#include "game/characters/setup/animator_overrides.h"
#include "engine/app/log.h"
#include "framework/content/database/db_utils.h"
#include "framework/core/text/string_utils.h"
#include "game/app/logging/debug_utils.h"
#include "game/characters/setup/weapon.h"

namespace Korvastel::KX::Characters {

AnimatorOverrides::AnimatorOverrides(Animator* animator) : _animator(animator) {
    auto* known = animator ? animator->controller() : nullptr;
    if (!known) return;
    _animatorOverrideController = Make<AnimatorOverrideController>(known);
    _animatorOverrideController->setName(known->name() + "_Override");
    _animatorClipOverrides = _animatorOverrideController->overrides();
    animator->setController(_animatorOverrideController.get());
}

bool AnimatorOverrides::OverrideAnimation(const std::string& key, AnimationClip* clip) {
    if (!clip) {
        Log::Warning("Can't override \"{0}\" animation with null", key);
        return false;
    }
    auto found =
        std::ranges::find_if(_animatorClipOverrides, [&](auto& known) { return Utils::StringUtils::Equal(known.base->name(), key, true); });
    if (found == _animatorClipOverrides.end()) return false;
    found->clip = clip;
    return true;
}
void AnimatorOverrides::ApplyOverrides() {
    if (_animatorOverrideController) _animatorOverrideController->setOverrides(_animatorClipOverrides);
}
AnimationClip* AnimatorOverrides::GetCurrent(std::string_view key) const {
    for (auto& known : _animatorClipOverrides)
        if (Utils::StringUtils::Equal(known.base->name(), key, true)) return known.clip ? known.clip : known.base;
    return nullptr;
}

bool CharacterAnimationUtils::OverrideAnimations(AnimatorOverrides& overrides, const IVisualCharacter& character,
                                                 const std::string& listKey) {
    auto* weapon = character.weaponInfo();
    return weapon && character.characterInfo() &&
           OverrideWeaponAnimations(overrides, *character.characterInfo(), weapon->animationGroupInfo, listKey);
}
bool CharacterAnimationUtils::OverrideWeaponAnimations(AnimatorOverrides& overrides, const CharacterInfo& characterInfo,
                                                       const Weapons::WeaponAnimationGroupInfo* group, const std::string& listKey) {
    auto* list = DB::DBUtils::Load<CharacterAnimationList>(&characterInfo, listKey);
    if (!list) {
        DebugUtils::LogFormat(DebugLevel::Warning, "Character {0} doesn't have animation list", characterInfo.name());
        return false;
    }
    for (auto& weaponOverride : list->weaponOverrides)
        if (weaponOverride.animationGroupInfo == group && weaponOverride.animationTypeInfo)
            overrides.OverrideAnimation(weaponOverride.animationTypeInfo->key, weaponOverride.clip);
    return true;
}

using WeaponOverride = CharacterAnimationList::WeaponOverride;
KORVASTEL_TYPE(CharacterAnimationTypeInfo, "Korvastel.KX") { type.Field("key", &CharacterAnimationTypeInfo::key); }
KORVASTEL_TYPE(WeaponOverride, "Korvastel.KX") {
    type.Field("animationGroupInfo", &WeaponOverride::animationGroupInfo).NotNull();
    type.Field("animationTypeInfo", &WeaponOverride::animationTypeInfo).NotNull();
    type.Field("clip", &WeaponOverride::clip).NotNull();
}
KORVASTEL_TYPE(CharacterAnimationList, "Korvastel.KX") { type.Field("weaponOverrides", &CharacterAnimationList::weaponOverrides); }

} // namespace Korvastel::KX::Characters
