#pragma once
#include "engine/animation/animator.h"
#include "game/characters/setup/character_setup.h"

namespace Korvastel::KX::Weapons {
class WeaponAnimationGroupInfo;
}

namespace Korvastel::KX::Characters {

// A movement that several models and weapons have in their own way.
class CharacterAnimationTypeInfo : public DB::DBItem {
public:
    std::string key; // the name of the shared clip that it replaces
};

// How a character moves with his weapons, beside his item: for battles and for menus.
class CharacterAnimationList : public Asset {
public:
    struct WeaponOverride {
        Weapons::WeaponAnimationGroupInfo* animationGroupInfo = nullptr;
        CharacterAnimationTypeInfo* animationTypeInfo = nullptr;
        AnimationClip* clip = nullptr;
    };
    std::vector<WeaponOverride> weaponOverrides;
};

// Other clips for one animator. Clips are named in any letter case.
class AnimatorOverrides {
public:
    // The animator plays through these from now on; what it had replaced before stays replaced. Without one nothing has an effect.
    explicit AnimatorOverrides(Animator* animator = nullptr);
    Animator* animator() const { return _animator.get(); }
    // False when there is no such clip. Seen after ApplyOverrides().
    bool OverrideAnimation(const std::string& key, AnimationClip* clip);
    void ApplyOverrides();
    AnimationClip* GetCurrent(std::string_view key) const; // that plays in its place
private:
    Ref<Animator> _animator;
    std::shared_ptr<AnimatorOverrideController> _animatorOverrideController;
    std::vector<AnimatorOverrideController::Override> _animatorClipOverrides;
};

namespace CharacterAnimationUtils {
// The clips for the weapon that he holds. False without a weapon or a list; the caller applies them.
bool OverrideAnimations(AnimatorOverrides& overrides, const IVisualCharacter& character, const std::string& listKey);
bool OverrideWeaponAnimations(AnimatorOverrides& overrides, const CharacterInfo& characterInfo,
                              const Weapons::WeaponAnimationGroupInfo* group, const std::string& listKey);
} // namespace CharacterAnimationUtils

} // namespace Korvastel::KX::Characters
