#include "game/actors/spawn/player_modifiers.h"
#include "game/actors/components/modifier_storage.h"
#include "game/battle/dispatch.h"
#include "game/run/perks/perk_manager.h"

namespace Korvastel::KX::Battle {

namespace {

class PerkModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit PerkModifierAdapter(std::shared_ptr<Perks::IPerkInfo> perkInfo) : _perkInfo(std::move(perkInfo)) {}
    void Apply(IBattleActor& actor) override {
        auto* manager = AppComponentRegistry::Get<Perks::PerkManager>();
        if (!manager) return;
        manager->Apply(*_perkInfo, actor);
        manager->perkList().Take(*_perkInfo);
    }
private:
    std::shared_ptr<Perks::IPerkInfo> _perkInfo;
};

class AttackModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit AttackModifierAdapter(std::shared_ptr<IAttackLaunchModifier> modifier) : _modifier(std::move(modifier)) {}
    void Apply(IBattleActor& actor) override {
        actor.componentStorage().Need<CharacterModifierStorageComponent>().attackLaunchModifiers.push_back(_modifier);
    }
private:
    std::shared_ptr<IAttackLaunchModifier> _modifier;
};

class ProjectileModifierAdapter final : public Object, public virtual IActorModifier {
public:
    explicit ProjectileModifierAdapter(std::shared_ptr<IProjectileLaunchModifier> modifier) : _modifier(std::move(modifier)) {}
    void Apply(IBattleActor& actor) override {
        actor.componentStorage().Need<CharacterModifierStorageComponent>().projectileLaunchModifiers.push_back(_modifier);
    }
private:
    std::shared_ptr<IProjectileLaunchModifier> _modifier;
};

} // namespace

void BattlePlayerModifierInitializer::Add(std::shared_ptr<Perks::IPerkInfo> perkInfo) {
    _actorModifiers.push_back(Make<PerkModifierAdapter>(std::move(perkInfo)));
}
void BattlePlayerModifierInitializer::Add(std::shared_ptr<IAttackLaunchModifier> modifier) {
    _actorModifiers.push_back(Make<AttackModifierAdapter>(std::move(modifier)));
}
void BattlePlayerModifierInitializer::Add(std::shared_ptr<IProjectileLaunchModifier> modifier) {
    _actorModifiers.push_back(Make<ProjectileModifierAdapter>(std::move(modifier)));
}

void BattlePlayerModifierInitializer::Init(CharacterSpawnProcess& process) {
    if (!process.isPlayer()) return;
    WalkLive(_actorModifiers, "Apply", [&](IActorModifier& modifier) { modifier.Apply(*process.characterController); });
}

} // namespace Korvastel::KX::Battle
