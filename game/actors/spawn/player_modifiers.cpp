#include "game/actors/spawn/player_modifiers.h"
#include "game/actors/components/modifier_storage.h"
#include "game/battle/dispatch.h"

namespace Korvastel::KX::Battle {

namespace {

class AttackModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit AttackModifierAdapter(std::shared_ptr<IAttackLaunchModifier> modifier) : _modifier(std::move(modifier)) {}
    void Apply(IBattleActor& actor) override { actor.componentStorage().Need<CharacterModifierStorageComponent>().attackLaunchModifiers.push_back(_modifier); }
private:
    std::shared_ptr<IAttackLaunchModifier> _modifier;
};

class ProjectileModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit ProjectileModifierAdapter(std::shared_ptr<IProjectileLaunchModifier> modifier) : _modifier(std::move(modifier)) {}
    void Apply(IBattleActor& actor) override { actor.componentStorage().Need<CharacterModifierStorageComponent>().projectileLaunchModifiers.push_back(_modifier); }
private:
    std::shared_ptr<IProjectileLaunchModifier> _modifier;
};

} // namespace

void BattlePlayerModifierInitializer::Add(std::shared_ptr<IAttackLaunchModifier> modifier) { Add(std::shared_ptr<IActorModifier>(Make<AttackModifierAdapter>(std::move(modifier)))); }
void BattlePlayerModifierInitializer::Add(std::shared_ptr<IProjectileLaunchModifier> modifier) {
    Add(std::shared_ptr<IActorModifier>(Make<ProjectileModifierAdapter>(std::move(modifier))));
}

void BattlePlayerModifierInitializer::Init(CharacterSpawnProcess& process) {
    if (!process.isPlayer()) return;
    WalkLive(_actorModifiers, "Apply", [&](IActorModifier& modifier) { modifier.Apply(*process.characterController); });
}

} // namespace Korvastel::KX::Battle
