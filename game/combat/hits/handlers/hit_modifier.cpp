#include "game/combat/hits/handlers/hit_modifier.h"

namespace Korvastel::KX::Battle {

void HitModifierInfo::Apply(HitInitData& initData) {
    if (auto handler = CreateHandler(initData.owner.get())) initData.Add(handler);
}
void HitModifierInfo::Apply(ProjectileLaunchData& launchData) {
    if (auto handler = CreateHandler(launchData.owner.get())) launchData.Add(handler);
}

KORVASTEL_TYPE(HitModifierInfo, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
