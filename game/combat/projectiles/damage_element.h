#pragma once
#include "game/shots/projectiles/projectile_launch.h"

namespace Korvastel::KX::Battle {

class CustomStatusInfo;

// Gives some of a character's shots an element in place of their own, and its status. One holds all his elements.
class CharacterDamageElementComponent : public ActorComponent, public virtual IProjectileLaunchModifier {
public:
    void AddDamage(float minChance, float maxChance, DamageTypeInfo* damageTypeInfo,
                   CustomStatusInfo* statusInfo); // the status may be none
    void Apply(ProjectileLaunchData& launchData) override;
private:
    struct DamageElement {
        float minChance, maxChance;
        DamageTypeInfo* damageTypeInfo;
        CustomStatusInfo* statusInfo;
    };
    float _minChance = 0, _maxChance = 0; // of any element: the sums
    std::vector<DamageElement> _damageElements;
};

} // namespace Korvastel::KX::Battle
