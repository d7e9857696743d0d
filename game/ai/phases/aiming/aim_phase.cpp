#include "game/ai/phases/aiming/aim_phase.h"
#include "framework/content/factory/json_table.h"
#include "game/actors/components/character_animator.h"
#include "game/actors/components/character_attack.h"

namespace Korvastel::KX::Battle::AI {

static Aim::AimManager* Lines() { return AppComponents::AppComponentRegistry::Get<Aim::AimManager>(); }

void BaseAimBehaviour::Start(IBattleActor& actor) {
    _actor = &actor;
    _duration.Restart(aimLength + idleLength);
    _aimDuration.Restart(aimLength);
    _direction = {};
    BehaviourUtils::SetMovingControl(actor, *this);
    if (auto* lines = aimInfo ? Lines() : nullptr) lines->SetupAim(*aimInfo, actor, bounceAmount, aimHitFilters);
    auto* animator = useAnimation && aimLength > 0 ? actor.componentStorage().Get<CharacterAnimatorComponent>() : nullptr;
    if (animator) animator->PlayAttack(aimLength + idleLength);
    OnStart(actor);
}
void BaseAimBehaviour::Stop(IBattleActor& actor) {
    BehaviourUtils::ClearMovingControl(actor);
    if (auto* lines = aimInfo ? Lines() : nullptr) lines->ClearAim(actor);
}

void BaseAimBehaviour::Update() {
    if (_actor && _aimDuration.isActive()) UpdateTarget(*_actor);
}
void BaseAimBehaviour::UpdateTarget(IBattleActor& actor) {
    auto* aim = actor.componentStorage().Get<IAttackAimComponent>();
    Vector2 target;
    if (!DetectTarget(actor, target)) {
        if (aim) aim->ClearTarget();
        return;
    }
    _direction = target - actor.transform().position().xy();
    if (aim) aim->SetCurrentTarget(target);
}

KORVASTEL_JSON(BaseAimBehaviour) {
    json.Key("aimLength", &BaseAimBehaviour::aimLength).Needed();
    json.Key("idleLength", &BaseAimBehaviour::idleLength);
    json.Key("useAnimation", &BaseAimBehaviour::useAnimation);
    json.Key("aimInfo", &BaseAimBehaviour::aimInfo);
    json.Key("bounceAmount", &BaseAimBehaviour::bounceAmount).AtMost(100);
    json.Key("hitFilters", &BaseAimBehaviour::aimHitFilters);
}

} // namespace Korvastel::KX::Battle::AI
