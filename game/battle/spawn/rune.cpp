#include "game/battle/spawn/rune.h"
#include "engine/math/random.h"
#include "engine/scene/guard.h"
#include "framework/core/random/random_utils.h"
#include "framework/core/routines/component_routine_utils.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/character_controller.h"
#include "game/actors/components/level.h"
#include "game/battle/spawn/battle_spawn.h"
#include "game/run/bonuses/select_bonus.h"

namespace Korvastel::KX::Battle {

void RuneComponent::OnOverlapBegin(Collider& other) {
    auto* character = other.sceneObject().GetAbove<BattleCharacterController>();
    if (!character || character->category != CharacterCategory::Player) return;
    Utils::ComponentRoutineUtils::WaitForEndOfFrame(*this, [this, character = Ref(character)] {
        if (character) Handle(*character);
    });
}

void RuneComponent::Handle(IBattleActor& actor) {
    if (std::exchange(_done, true)) return;
    Guard(this, "Apply", [&] { Apply(actor); });
    sceneObject().Destroy();
}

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

// Places a rune, and another one some time after that was taken.
class SpawnRuneComponent : public Component {
public:
    std::vector<RuneInfo*> runes;
    float cooldown = 10; // seconds
    int32_t limit = 10;  // 0 for none
    void OnSwitchOn() override { StartRoutine(Spawn()); }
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

KORVASTEL_TYPE(RuneInfo, "Korvastel.KX") {}
KORVASTEL_TYPE(RuneMap, "Korvastel.KX") {
    type.Field("healRuneInfo", &RuneMap::healRuneInfo).NotNull();
    type.Field("sessionBonusRuneInfo", &RuneMap::sessionBonusRuneInfo).NotNull();
}
KORVASTEL_TYPE(HealRuneComponent, "Korvastel.KX") { type.Field("value", &HealRuneComponent::value); }
KORVASTEL_TYPE(PerkLevelUpRuneComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(SessionBonusRuneComponent, "Korvastel.KX") {}
KORVASTEL_TYPE(SpawnRuneComponent, "Korvastel.KX") {
    type.Field("runes", &SpawnRuneComponent::runes).NotEmpty();
    type.Field("cooldown", &SpawnRuneComponent::cooldown);
    type.Field("limit", &SpawnRuneComponent::limit);
}

} // namespace Korvastel::KX::Battle
