#include "engine/time/clock.h"
#include "framework/core/routines/component_routine_utils.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/actors/actors/health.h"
#include "game/actors/components/character_attack.h"
#include "game/actors/components/level.h"
#include "game/battle/hud/battle_gui.h"
#include "game/battle/session/battle_session.h"
#include "game/battle/session/enemy_list.h"
#include "game/run/arena/arena_task.h"
#include "game/run/perks/perk_storage.h"

// How the screens of a battle read its parts.
namespace Korvastel::KX::Battle {

using Forms::Binding::ItemModelIChangeable;

class ItemModelCharacterAttackUpdater : public ItemModelIChangeable {
public:
    CharacterAttackUpdater* component() const { return GetItem<CharacterAttackUpdater>(); }
    float cooldown() const { return component() ? component()->cooldown() : 0; } // 1: ready to shoot
};

class ItemModelCharacterLevelComponent : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<CharacterLevelComponent> {
public:
    Event<> levelUp, expChanged;
    CharacterLevelComponent* perkLevelComponent() const { return GetItem<CharacterLevelComponent>(); }
    int32_t currentLevel() const { return perkLevelComponent() ? perkLevelComponent()->currentLevel() : 0; }
    int32_t currentExp() const { return perkLevelComponent() ? perkLevelComponent()->currentExp() : 0; }
    int32_t nextLevelExp() const { return perkLevelComponent() ? perkLevelComponent()->nextLevelExp() : 0; }
    bool isMaxLevel() const { return perkLevelComponent() && perkLevelComponent()->isMaxLevel(); }
    float fillAmount() const {
        return isMaxLevel() || nextLevelExp() <= 0 ? 1 : Clamp01(static_cast<float>(currentExp()) / static_cast<float>(nextLevelExp()));
    }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(CharacterLevelComponent* level) override {
        level->levelChanged.Add({this, &ItemModelCharacterLevelComponent::OnLevelChanged});
        level->expChanged.Add({this, &ItemModelCharacterLevelComponent::OnExpChanged});
    }
    void Unsubscribe(CharacterLevelComponent* level) override {
        level->levelChanged.Remove({this, &ItemModelCharacterLevelComponent::OnLevelChanged});
        level->expChanged.Remove({this, &ItemModelCharacterLevelComponent::OnExpChanged});
    }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<CharacterLevelComponent>>(*this));
    }
private:
    void OnLevelChanged(int32_t) { levelUp(); }
    void OnExpChanged(int32_t) { expChanged(); }
};

class ItemModelPerkStorageComponent : public ItemModelIChangeable {
public:
    Perks::PerkStorageComponent* storage() const { return GetItem<Perks::PerkStorageComponent>(); }
    std::vector<std::shared_ptr<Perks::IPerkInfo>> perks() const {
        std::vector<std::shared_ptr<Perks::IPerkInfo>> infos;
        if (storage())
            for (auto& perk : storage()->activePerks()) infos.push_back(Korvastel::Share(perk->perkInfo()));
        return infos;
    }
    int32_t perkCount() const { return storage() ? static_cast<int32_t>(storage()->activePerks().size()) : 0; }
    bool hasPerks() const { return perkCount() > 0; }
};

// Remembers the health from before a series of blows until they are over for a while, so that a bar can show what was lost.
class ItemModelHealthComponent : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<HealthRuntimeComponent> {
public:
    float changeDelay = 0.5f; // seconds of the battle
    Event<> healReceived, damageReceived;

    HealthRuntimeComponent* healthComponent() const { return GetItem<HealthRuntimeComponent>(); }
    int32_t maxHealth() const { return healthComponent() ? healthComponent()->maxHealth() : 0; }
    int32_t currentHealth() const { return healthComponent() ? healthComponent()->currentHealth : 0; }
    int32_t previousHealth() const { return hasChangeDelay() ? _previousHealth : currentHealth(); }
    bool hasChangeDelay() const { return _hasHealthChange && Time::now() - _lastChangeAt < changeDelay; }
    float fillAmount() const { return healthComponent() ? healthComponent()->currentHealthPercent() : 0; }
    float previousFillAmount() const {
        return maxHealth() > 0 ? Clamp01(static_cast<float>(previousHealth()) / static_cast<float>(maxHealth())) : 0;
    }
    bool isHurt() const { return currentHealth() < maxHealth(); }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(HealthRuntimeComponent* health) override {
        _lastChangeAt = 0;
        _hasHealthChange = false;
        health->healReceived.Add({this, &ItemModelHealthComponent::OnHealReceived});
        health->damageReceived.Add({this, &ItemModelHealthComponent::OnDamageReceived});
        _healthStat = health->healthStat;
        if (_healthStat) _healthStat->changed().Add({this, &ItemModelHealthComponent::MarkAsChanged});
    }
    void Unsubscribe(HealthRuntimeComponent* health) override {
        health->healReceived.Remove({this, &ItemModelHealthComponent::OnHealReceived});
        health->damageReceived.Remove({this, &ItemModelHealthComponent::OnDamageReceived});
        if (auto stat = std::exchange(_healthStat, nullptr)) stat->changed().Remove({this, &ItemModelHealthComponent::MarkAsChanged});
    }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<HealthRuntimeComponent>>(*this));
    }
private:
    void OnHealReceived(int32_t) { healReceived(); }
    void OnDamageReceived(int32_t value) {
        bool goesOn = hasChangeDelay();
        _lastChangeAt = Time::now();
        _hasHealthChange = true;
        if (!goesOn) {
            _previousHealth = value + currentHealth();
            Utils::ComponentRoutineUtils::WaitWhile(*this, [](ItemModelHealthComponent& model) { return model.hasChangeDelay(); },
                                                    {this, &ItemModelHealthComponent::MarkAsChanged});
        }
        MarkAsChanged();
        damageReceived();
    }
    Ref<Stats::IStatValue> _healthStat;
    int32_t _previousHealth = 0;
    double _lastChangeAt = 0;
    bool _hasHealthChange = false;
};

class ItemModelIBattleArena : public ItemModelIChangeable {
public:
    Arena::IBattleArena* arena() const { return GetItem<Arena::IBattleArena>(); }
    int32_t currentWave() const { return arena() ? arena()->currentWave() : 0; }
    int32_t waves() const { return arena() ? arena()->waves() : 0; }
    float timeLimit() const { return arena() ? arena()->timeLimit() : 0; }
    float timeLeft() const { return arena() ? arena()->timeLeft() : 0; }
    bool isLastWave() const { return currentWave() >= waves(); }
};

class BattleRoomEnemyListComponentModel : public ItemModelIChangeable {
public:
    BattleRoomEnemyListComponent* enemyListComponent() const { return GetItem<BattleRoomEnemyListComponent>(); }
    bool hasBoss() const { return enemyListComponent() && enemyListComponent()->hasBosses(); }
    Characters::CharacterInfo* bossInfo() const { return enemyListComponent() ? enemyListComponent()->bossInfo() : nullptr; }
    std::shared_ptr<HealthRuntimeComponent> bossHealthComponent() const {
        return enemyListComponent() ? enemyListComponent()->bossesHealthComponent() : nullptr;
    }
};

// The buttons of a battle's screens.
class ItemModelBattleSession : public ItemModelIChangeable {
public:
    BattleSession* battleSession() const { return GetItem<BattleSession>(); }
    std::shared_ptr<BattleSessionResult> sessionResult() const { return battleSession() ? battleSession()->result : nullptr; }
    void ShowPause() { BattleSessionUtils::ShowPauseScreen(); }
    void Exit() { BattleSessionUtils::Exit(); }
};

KORVASTEL_TYPE(ItemModelCharacterAttackUpdater, "Korvastel.KX") {
    type.Property("component", &ItemModelCharacterAttackUpdater::component);
    type.Property("cooldown", &ItemModelCharacterAttackUpdater::cooldown);
}
KORVASTEL_TYPE(ItemModelCharacterLevelComponent, "Korvastel.KX") {
    type.Property("perkLevelComponent", &ItemModelCharacterLevelComponent::perkLevelComponent);
    type.Property("currentLevel", &ItemModelCharacterLevelComponent::currentLevel);
    type.Property("currentExp", &ItemModelCharacterLevelComponent::currentExp);
    type.Property("nextLevelExp", &ItemModelCharacterLevelComponent::nextLevelExp);
    type.Property("isMaxLevel", &ItemModelCharacterLevelComponent::isMaxLevel);
    type.Property("fillAmount", &ItemModelCharacterLevelComponent::fillAmount);
    type.Event("levelUp", &ItemModelCharacterLevelComponent::levelUp);
    type.Event("expChanged", &ItemModelCharacterLevelComponent::expChanged);
}
KORVASTEL_TYPE(ItemModelPerkStorageComponent, "Korvastel.KX") {
    type.Property("storage", &ItemModelPerkStorageComponent::storage);
    type.Property("perks", &ItemModelPerkStorageComponent::perks);
    type.Property("perkCount", &ItemModelPerkStorageComponent::perkCount);
    type.Property("hasPerks", &ItemModelPerkStorageComponent::hasPerks);
}
KORVASTEL_TYPE(ItemModelHealthComponent, "Korvastel.KX") {
    type.Field("changeDelay", &ItemModelHealthComponent::changeDelay);
    type.Property("healthComponent", &ItemModelHealthComponent::healthComponent);
    type.Property("maxHealth", &ItemModelHealthComponent::maxHealth);
    type.Property("currentHealth", &ItemModelHealthComponent::currentHealth);
    type.Property("previousHealth", &ItemModelHealthComponent::previousHealth);
    type.Property("hasChangeDelay", &ItemModelHealthComponent::hasChangeDelay);
    type.Property("fillAmount", &ItemModelHealthComponent::fillAmount);
    type.Property("previousFillAmount", &ItemModelHealthComponent::previousFillAmount);
    type.Property("isHurt", &ItemModelHealthComponent::isHurt);
    type.Event("healReceived", &ItemModelHealthComponent::healReceived);
    type.Event("damageReceived", &ItemModelHealthComponent::damageReceived);
}
KORVASTEL_TYPE(ItemModelIBattleArena, "Korvastel.KX") {
    type.Property("arena", &ItemModelIBattleArena::arena);
    type.Property("currentWave", &ItemModelIBattleArena::currentWave);
    type.Property("waves", &ItemModelIBattleArena::waves);
    type.Property("timeLimit", &ItemModelIBattleArena::timeLimit);
    type.Property("timeLeft", &ItemModelIBattleArena::timeLeft);
    type.Property("isLastWave", &ItemModelIBattleArena::isLastWave);
}
KORVASTEL_TYPE(BattleRoomEnemyListComponentModel, "Korvastel.KX") {
    type.Property("enemyListComponent", &BattleRoomEnemyListComponentModel::enemyListComponent);
    type.Property("hasBoss", &BattleRoomEnemyListComponentModel::hasBoss);
    type.Property("bossInfo", &BattleRoomEnemyListComponentModel::bossInfo);
    type.Property("bossHealthComponent", &BattleRoomEnemyListComponentModel::bossHealthComponent);
}
KORVASTEL_TYPE(ItemModelBattleSession, "Korvastel.KX") {
    type.Property("battleSession", &ItemModelBattleSession::battleSession);
    type.Property("sessionResult", &ItemModelBattleSession::sessionResult);
    type.Method("ShowPause", &ItemModelBattleSession::ShowPause);
    type.Method("Exit", &ItemModelBattleSession::Exit);
}

} // namespace Korvastel::KX::Battle
