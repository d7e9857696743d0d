#include "game/actors/components/death_effect.h"
#include "engine/time/clock.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/pooling/instance_pool.h"
#include "game/battle/session/battle_pooling_manager.h"

namespace Korvastel::KX::Battle {

namespace {

// Runs on the body's own object: the dead are no longer updated.
class ShrinkingBody : public Component {
public:
    Routine Shrink(float seconds, float goesAfter) {
        double startedAt = Time::now();
        Vector3 scale = transform().localScale();
        while (Time::now() < startedAt + seconds) {
            transform().setLocalScale(scale * (1 - Clamp01(static_cast<float>(Time::now() - startedAt) / seconds)));
            co_await NextFrame();
        }
        transform().setLocalScale({});
        co_await Seconds(std::max(0.0, startedAt + goesAfter - Time::now()));
        Pooling::PoolUtils::Recycle(sceneObject());
    }
};
KORVASTEL_TYPE(ShrinkingBody, "Korvastel.KX") {}

} // namespace

void CharacterDeathEffectComponent::Death() {
    auto& body = actor()->sceneObject();
    auto* pools = deathEffectTemplate ? AppComponents::AppComponentRegistry::Get<BattlePoolingManager>() : nullptr;
    if (pools) {
        auto& effect = pools->SpawnTemplate(*deathEffectTemplate, nullptr);
        effect.transform().setPosition(body.transform().position());
        effect.transform().setRotation({});
    }
    auto& shrinking = body.GetOrAdd<ShrinkingBody>();
    shrinking.StartRoutine(shrinking.Shrink(deathLength, destroyDelay));
}

} // namespace Korvastel::KX::Battle
