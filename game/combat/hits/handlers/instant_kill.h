#pragma once
#include "game/combat/hits/hit_data.h"

namespace Korvastel::KX::Battle {

class HitHandlerInstantKill : public Object, public virtual IHitHandler {
public:
    bool character = false; // no boss
    bool obstacle = false; // that can break
    float chance = 0;
    int32_t priority() const override { return 0; }
    void HandleHit(HitData& hit) override;
private:
    bool CanKill(IBattleActor& target) const;
};

} // namespace Korvastel::KX::Battle
