#pragma once
#include "game/actors/actors/actor_hooks.h"

namespace Korvastel::KX::Battle::AI::BehaviourUtils {

// The parts of a character's template that phases name. They are listed when one is first asked for, and what comes later isn't found.
class CharacterBones : public ActorComponent {
public:
    void ResetBones();
    Transform* FindBone(const std::string& name) const;
    Transform& GetDefaultShootPoint() const; // the first, or he himself
private:
    std::vector<Ref<Transform>> _bones;
    Ref<Transform> _shootPoint;
};

CharacterBones& GetBonesComponent(IBattleActor& actor);
// Without a name he himself; none, and an error, when he has no such bone.
Transform* FindBone(IBattleActor& actor, const std::string& name);
// Where his attacks leave.
Transform& GetAttackPoint(IBattleActor& actor);

} // namespace Korvastel::KX::Battle::AI::BehaviourUtils
