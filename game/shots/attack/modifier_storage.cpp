#include "game/shots/attack/modifier_storage.h"
#include "game/basics/tools/dispatch.h"

namespace Korvastel::KX::Battle {

void CharacterModifierStorageComponent::Apply(AttackLaunchData& attack) {
    WalkLive(attackLaunchModifiers, "Apply", [&](IAttackLaunchModifier& modifier) { modifier.Apply(attack); });
}
void CharacterModifierStorageComponent::Apply(ProjectileLaunchData& launchData) {
    WalkLive(projectileLaunchModifiers, "Apply", [&](IProjectileLaunchModifier& modifier) { modifier.Apply(launchData); });
}

} // namespace Korvastel::KX::Battle
