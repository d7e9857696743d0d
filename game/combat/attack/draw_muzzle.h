#pragma once
#include "game/shots/attack/attack_launch.h"

namespace Korvastel::KX::Battle {

// Shows the flash of an attack, once.
class AttackDrawMuzzleModifier : public Object, public virtual IAttackLaunchHandler {
public:
    Vector3 position;
    Quaternion rotation;
    DB::IDBItem* projectileInfo = nullptr;
    void HandleLaunch(AttackLaunchData& attack) override;
};

} // namespace Korvastel::KX::Battle
