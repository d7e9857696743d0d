#pragma once
#include "framework/content/components/base_app_component.h"
#include "game/ai/aim/projectile_aim.h"

namespace Korvastel::KX::Battle::Aim {

// How an aim line looks: its "Template" has a LineRenderer.
class ProjectileAimInfo : public DB::DBItem {};

// Gives characters their aim lines, and switches them on and off.
class AimManager : public BaseAppComponent {
public:
    void SetupAim(ProjectileAimInfo& aimInfo, IBattleActor& actor, int32_t bounceAmount, const HitFilters& hitFilters);
    void ClearAim(IBattleActor& actor);
};

} // namespace Korvastel::KX::Battle::Aim
