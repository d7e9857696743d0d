#include "game/combat/hits/filters/ignore_filters.h"
#include "game/combat/hits/handlers/hit_modifier.h"

namespace Korvastel::KX::Battle {

// Walls and obstacles don't stop it.
class HitOnlyCharacterModifierInfo : public DB::DBItem, public virtual IHitInitModifier, public virtual IProjectileLaunchModifier {
public:
    void Apply(HitInitData& initData) override { initData.AddFilter(Make<OnlyCharacterHitFilter>()); }
    void Apply(ProjectileLaunchData& launchData) override { launchData.AddFilter(Make<OnlyCharacterHitFilter>()); }
};

KORVASTEL_TYPE(HitOnlyCharacterModifierInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
