#include "game/actors/actors/character_manager.h"
#include "game/actors/actors/passport.h"
#include "game/basics/tools/dispatch.h"

namespace Korvastel::KX::Battle {

void CharacterManager::Unregister(BattleCharacterController& character) {
    if (auto found = std::ranges::find(_characters, &character); found != _characters.end()) _characters.erase(found);
}

void CharacterManager::OnFrame() {
    WalkLive(_characters, "Update", [](BattleCharacterController& character) { character.OnUpdate(); });
}
void CharacterManager::OnPhysicsStep() {
    WalkLive(_characters, "FixedUpdate", [](BattleCharacterController& character) { character.OnFixedUpdate(); });
}

namespace {
template<class F>
BattleCharacterController* Nearest(const std::vector<BattleCharacterController*>& characters, Vector2 origin, float range, F&& fits) {
    BattleCharacterController* nearest = nullptr;
    float best = 100000;
    for (auto* candidate : characters) {
        if (!candidate->isTargetable() || !fits(*candidate)) continue;
        float distance = (candidate->transform().position().xy() - origin).magnitude();
        if (distance >= best || distance > range) continue;
        nearest = candidate;
        best = distance;
    }
    return nearest;
}
} // namespace

BattleCharacterController* CharacterManager::GetTarget(IBattleActor& shooter, float range) const {
    return Nearest(_characters, shooter.transform().position().xy(), range,
                   [&](auto& candidate) { return candidate.faction() != shooter.faction(); });
}
BattleCharacterController* CharacterManager::GetTarget(const SceneObject& owner, CharacterFaction faction, float range) const {
    return Nearest(_characters, owner.transform().position().xy(), range,
                   [&](auto& candidate) { return &candidate.sceneObject() != &owner && candidate.faction() == faction; });
}

std::vector<BattleCharacterController*> CharacterManager::GetAllTargets(IBattleActor& actor) const {
    std::vector<BattleCharacterController*> targets;
    for (auto* candidate : _characters)
        if (&candidate->object() != &actor.object() && candidate->faction() != actor.faction() && candidate->isTargetable())
            targets.push_back(candidate);
    return targets;
}
std::vector<BattleCharacterController*> CharacterManager::GetChildren(const std::string& ownerId) const {
    std::vector<BattleCharacterController*> children;
    for (auto* candidate : _characters)
        if (auto* passport = candidate->componentStorage().Get<CharacterPassportComponent>(); passport && passport->ownerId == ownerId)
            children.push_back(candidate);
    return children;
}
BattleCharacterController* CharacterManager::GetOwner(const std::string& ownerId) const {
    if (ownerId.empty()) return nullptr;
    auto found = std::ranges::find_if(_characters, [&](auto* character) { return character->id() == ownerId; });
    return found == _characters.end() ? nullptr : *found;
}
BattleCharacterController* CharacterManager::GetOwnerOf(IBattleActor& actor) const {
    auto* passport = actor.componentStorage().Get<CharacterPassportComponent>();
    return passport ? GetOwner(passport->ownerId) : nullptr;
}

KORVASTEL_TYPE(CharacterManager, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
