#include "framework/content/factory/json_table.h"
#include "game/combat/hits/filters/once_filter.h"
#include "game/combat/hits/handlers/hit_modifier.h"

namespace Korvastel::KX::Battle {

// Everybody is hit once only.
class HitOnceModifierInfo : public HitModifierInfo {
public:
    using HitModifierInfo::Apply; // a body's hits find it among the handlers as well as among the filters
    std::shared_ptr<IHitHandler> CreateHandler(IBattleActor*) override { return Make<OnceHitFilter>(); }
    void Apply(ProjectileLaunchData& launchData) override {
        auto once = Make<OnceHitFilter>();
        launchData.Add(once);
        launchData.AddFilter(once);
    }
};

KORVASTEL_TYPE(HitOnceModifierInfo, "Korvastel.KX") {}
KORVASTEL_JSON(OnceHitFilter) {}

} // namespace Korvastel::KX::Battle
