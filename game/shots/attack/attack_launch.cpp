#include "game/shots/attack/attack_launch.h"
#include "framework/content/components/app_component_registry.h"
#include "game/basics/tools/dispatch.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

namespace {

Pooling::ObjectPool<AttackLaunchData> pool(nullptr, [](AttackLaunchData& attack) {
    attack.elements.clear();
    attack.componentStorage.Clear();
    attack.owner = nullptr;
});

class CounterAttackLaunchHandler final : public Object, public virtual IAttackLaunchHandler {
    void HandleLaunch(AttackLaunchData& attack) override {
        if (auto* counter = attack.owner ? attack.owner->componentStorage().Get<ActorAttackCounter>() : nullptr) ++counter->attackCount;
    }
};

} // namespace

ProjectileAttackElement ProjectileAttackElement::Copy(bool asOriginal) const {
    auto launch = ProjectileLaunchDataPool::Get();
    launchData->CopyTo(*launch);
    return {asOriginal, std::move(launch), modifiers};
}

Pooling::Pooled<AttackLaunchData> AttackLaunchDataPool::Get() { return pool.Get(); }

void AttackLaunchUtils::Launch(AttackLaunchData& attack) {
    auto* manager = AppComponents::AppComponentRegistry::Get<ProjectileManager>();
    if (!manager) return;
    Dispatch<IAttackLaunchHandler>(attack.componentStorage, "HandleLaunch",
                                   [&](IAttackLaunchHandler& handler) { handler.HandleLaunch(attack); });
    for (auto& element : attack.elements) {
        if (!element.launchData) continue;
        WalkLive(element.modifiers, "Apply", [&](IProjectileLaunchModifier& modifier) { modifier.Apply(*element.launchData); });
        Guard(manager, "Create", [&] { manager->Create(std::move(element.launchData)); });
    }
}
void AttackLaunchUtils::Launch(IAttackSource& source) {
    auto attack = AttackLaunchDataPool::Get();
    source.InitializeAttackLaunchData(*attack);
    Launch(*attack);
}

void CounterAttackLaunchModifier::Apply(AttackLaunchData& attack) { attack.AddComponent(Make<CounterAttackLaunchHandler>(), -1000); }

} // namespace Korvastel::KX::Battle
