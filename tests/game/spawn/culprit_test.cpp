#include "engine/app/log.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/passport.h"
#include "game/actors/attachments/battle_attachments.h"
#include "game/battle/result/damage_counters.h"
#include "game/battle/session/battle_session.h"
#include "game/run/traps/trap.h"
#include "tests/game/battle/test_room.h"

namespace Korvastel::KX::Battle {

// Also when nobody is left to point at.
TEST(Culprit, IsNamedWhateverItWas) {
    auto& room = OpenRoom();
    auto& session = SceneObject::Create("Session").Add<BattleSession>();
    session.result = Make<Result::BattleSessionResult>();
    for (auto* initializer : AppComponentRegistry::GetAll<IBattleInitializer>()) initializer->InitializeBattle(session);
    auto& culprit = session.result->componentStorage.Need<Result::BattleCulpritComponent>();
    auto& rings = AppComponentRegistry::Get<BattleAttachments>()->sceneObject();
    Log::Capture log; // he has neither a weapon nor a stick
    auto fallTo = [&](const Kept<IBattleActor>& owner) {
        auto& player = Spawn(room, "Ida", {}, CharacterFaction::Player, CharacterCategory::Player);
        IncomingDamageData blow{.owner = owner, .initialValue = 9999};
        blow.attackType = DB::DBList::GetItem<AttackTypeInfo>("Smoulder", true);
        blow.damageType = DB::DBList::GetItem<DamageTypeInfo>("Fire", true);
        ActorUtils::Damage(player, blow);
        EXPECT_FALSE(ActorUtils::IsAliveActor(player));
        return culprit.item->name();
    };
    auto& trap = SceneObject::Copy(*Resources::Load<SceneObject>("Run/Traps/Spikes"));
    Kept<IBattleActor> thorn(&Spawn(room, "Thorn", {3, 3}, CharacterFaction::Opponent));
    Kept<IBattleActor> gone(&Spawn(room, "Frog", {3, 0}, CharacterFaction::Opponent));
    gone.last()->sceneObject().DestroyNow();

    EXPECT_EQ(fallTo(nullptr), "Fire");
    EXPECT_FALSE(culprit.character);
    EXPECT_EQ(fallTo(gone), "Frog");
    EXPECT_TRUE(culprit.character);
    EXPECT_FALSE(rings.FindBelow("Culprit"));
    EXPECT_EQ(fallTo(trap.Get<TrapBaseDamageComponent>()), "Spikes");
    EXPECT_FALSE(culprit.character);
    EXPECT_EQ(fallTo(thorn), "Thorn");
    EXPECT_TRUE(rings.FindBelow("Culprit"));
}

// Mirrors throw his shots back at him.
TEST(Culprit, WhoHurtHimselfDoesntStayForEver) {
    auto& room = OpenRoom();
    Log::Capture log; // he has neither a weapon nor a stick
    auto& player = Spawn(room, "Ida", {}, CharacterFaction::Player, CharacterCategory::Player);
    std::weak_ptr<void> kept = player.Share();
    ActorUtils::Damage(player, {.owner = &player, .initialValue = 1});
    player.sceneObject().Destroy();
    Korvastel::Test::Frames(2);
    EXPECT_TRUE(kept.expired());
}

} // namespace Korvastel::KX::Battle
