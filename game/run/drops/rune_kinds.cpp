#include "engine/math/random.h"
#include "framework/core/random/random_utils.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/components/level.h"
#include "game/battle/spawn/battle_spawn.h"
#include "game/battle/spawn/rune.h"
#include "game/run/bonuses/select_bonus.h"

namespace Korvastel::KX::Battle {

class HealRuneComponent : public RuneComponent {
public:
    int32_t value = 0;
protected:
    void Apply(IBattleActor& actor) override { ActorUtils::Heal(actor, value); }
};

class PerkLevelUpRuneComponent : public RuneComponent {
protected:
    void Apply(IBattleActor& actor) override {
        if (auto* level = ActorUtils::GetRuntimeComponent<CharacterLevelComponent>(actor)) level->LevelUp();
    }
};

class SessionBonusRuneComponent : public RuneComponent {
protected:
    void Apply(IBattleActor&) override { SelectBonusUtils::SelectBonus(); }
};

// Places a rune, and another one some time after it was taken.
class SpawnRuneComponent : public Component {
public:
    std::vector<RuneInfo*> runes;
    float cooldown = 10; // seconds
    int32_t limit = 10;  // 0 for no limit
    void OnSwitchOn() override { StartRoutine(Spawn()); }
    void OnSwitchOff() override { StopAllRoutines(); }
private:
    Routine Spawn() {
        for (int32_t count = 0; limit <= 0 || count < limit; ++count) {
            auto* info = Utils::RandomUtils::RandomItem(runes, Utils::RandomUtils::GetSeed());
            auto* placed = BattleSpawn::SpawnRune({info, transform().position().xy()}, nullptr);
            for (Ref rune(placed ? placed->Get<RuneComponent>() : nullptr); rune && !rune->done();) co_await NextFrame();
            co_await Seconds(cooldown);
        }
    }
};

KORVASTEL_TYPE(HealRuneComponent, "Korvastel.KX") { type.Field("value", &HealRuneComponent::value); }
KORVASTEL_TYPE(PerkLevelUpRuneComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(SessionBonusRuneComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(SpawnRuneComponent, "Korvastel.KX") {
    type.Field("runes", &SpawnRuneComponent::runes).NotEmpty();
    type.Field("cooldown", &SpawnRuneComponent::cooldown);
    type.Field("limit", &SpawnRuneComponent::limit);
}

} // namespace Korvastel::KX::Battle
