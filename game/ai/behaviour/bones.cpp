#include "game/ai/behaviour/bones.h"
#include "game/actors/actors/actor_utils.h"
#include "game/shots/projectiles/projectile.h"

namespace Korvastel::KX::Battle::AI::BehaviourUtils {

void CharacterBones::ResetBones() {
    auto& sceneObject = actor()->sceneObject();
    _bones.clear();
    for (auto* bone : sceneObject.AllBelow<Transform>()) _bones.emplace_back(bone);
    auto* shootPoint = sceneObject.GetBelow<ShootPoint>();
    _shootPoint = shootPoint ? &shootPoint->transform() : nullptr;
}
Transform* CharacterBones::FindBone(const std::string& name) const {
    auto found = std::ranges::find_if(_bones, [&](auto& bone) { return bone && bone->sceneObject().name == name; });
    return found == _bones.end() ? nullptr : found->get();
}
Transform& CharacterBones::GetDefaultShootPoint() const { return _shootPoint ? *_shootPoint : actor()->transform(); }

CharacterBones& GetBonesComponent(IBattleActor& actor) {
    if (auto* known = ActorUtils::GetRuntimeComponent<CharacterBones>(actor)) return *known;
    auto& bones = ActorUtils::AddRuntimeComponent<CharacterBones>(actor);
    bones.ResetBones();
    return bones;
}
Transform* FindBone(IBattleActor& actor, const std::string& name) {
    if (name.empty()) return &actor.transform();
    auto* bone = GetBonesComponent(actor).FindBone(name);
    if (!bone) Log::Error("No bone \"{0}\" in {1} character", name, actor.id());
    return bone;
}
Transform& GetAttackPoint(IBattleActor& actor) { return GetBonesComponent(actor).GetDefaultShootPoint(); }

} // namespace Korvastel::KX::Battle::AI::BehaviourUtils
