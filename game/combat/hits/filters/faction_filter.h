#pragma once
#include "game/shots/projectiles/hit_data.h"

namespace Korvastel::KX::Battle {

// Passes through one's own side. Who reflects a shot changes it.
class FactionHitFilter : public Object, public virtual IHitFilter, public virtual IOwnPart {
public:
    FactionHitFilter() = default;
    explicit FactionHitFilter(CharacterFaction faction) : faction(faction) {}
    CharacterFaction faction = CharacterFaction::Player;
    bool IgnoreHit(const HitFilterData& hit) override { return hit.hitActor && hit.hitActor->faction() == faction; }
    ObjectPtr Copy() const override { return Make<FactionHitFilter>(faction); }
};

} // namespace Korvastel::KX::Battle
