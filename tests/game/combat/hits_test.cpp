#include "game/basics/hooks/battle_layers.h"
#include "game/combat/hits/filters/ignore_filters.h"
#include "game/combat/hits/filters/once_filter.h"
#include "game/combat/hits/handlers/hit_modifier.h"
#include "game/shots/damage/damage_receivers.h"
#include "game/shots/projectiles/hit_helper.h"
#include "game/shots/projectiles/hit_utils.h"
#include "game/shots/projectiles/projectile_filters.h"
#include "tests/game/combat/fight.h"

namespace Korvastel::KX::Battle {

namespace {

class Hits : public Fight {
protected:
    // A body's hit of 10, with the handlers that these items make.
    HitData Hit(BattleCharacterController& target, std::initializer_list<const char*> modifiers, int32_t damage = 10) {
        Components::ComponentStorage parts;
        HitInitData init;
        init.owner = &hero;
        init.componentStorage = &parts;
        for (const char* name : modifiers) Item<IHitInitModifier>(name).Apply(init);
        HitHelper helper;
        helper.AddComponentStorage(parts);
        HitData hit;
        hit.hitSource = hit.owner = &hero;
        hit.damage.initialValue = damage;
        hit.targetActor = &target;
        hit.target = &target.sceneObject();
        helper.ReleaseHit(hit);
        Korvastel::Test::Frames();
        return hit;
    }
    BattleCharacterController& hero = Character({}, CharacterFaction::Player);
    BattleCharacterController& frog = Character({3, 0});
};

} // namespace

TEST_F(Hits, TheNearestThatNoFilterRejectsCounts) {
    auto& far = Character({6, 0});
    std::vector<HelperHitData> found;
    HitHelper::FindHits(HitHelper::CreateDefaultHitCastParams({-2, 0}, {10, 0}, 0), found);
    ASSERT_EQ(found.size(), 3u);
    HitHelper helper;
    auto once = Make<OnceHitFilter>();
    HitData earlier;
    earlier.targetActor = &hero;
    once->HandleHit(earlier);
    helper.AddComponent(once, 0);
    helper.AddComponent(Make<SceneObjectHitFilter>(frog.sceneObject()), 0);
    helper.FilterHits(found, 1);
    auto* valid = HitHelper::GetValidHit(found);
    ASSERT_TRUE(valid);
    EXPECT_EQ(valid->hitActor, &far);
}

TEST_F(Hits, WallsBehindTheOwnerDontCountButCharactersDo) {
    BackHitFilter back;
    back.owner = &hero.transform();
    struct {
        Vector2 point;
        IBattleActor* actor;
        bool ignored;
    } cases[] = {{{0, -1}, nullptr, true}, {{1, 0}, nullptr, false}, {{0, 1}, nullptr, false}, {{0, -1}, &frog, false}};
    for (auto& [point, actor, ignored] : cases) EXPECT_EQ(back.IgnoreHit({0, point, nullptr, actor}), ignored) << point.x << ' ' << point.y;
}

TEST_F(Hits, ASourceHurtsAgainOnlyAfterItsCooldown) {
    CooldownTableHitFilter filter;
    auto isIgnored = [&](int32_t hitId) { return filter.IgnoreHit({hitId, {}, &frog.sceneObject(), &frog}); };
    IncomingDamageData damage;
    damage.attackType = &Item<AttackTypeInfo>("Touch");
    hits->OnHit(frog, damage); // no source, no cooldown
    damage.hitId = 7;
    hits->OnHit(frog, damage);
    EXPECT_TRUE(isIgnored(7));
    EXPECT_FALSE(isIgnored(8));
    EXPECT_FALSE(isIgnored(0));
    Seconds(0.6f);
    EXPECT_FALSE(isIgnored(7));
}

TEST_F(Hits, SafetyAfterABlowLastsEquallyLongWheneverItBegins) {
    PlayerDamageFilter safety;
    safety.cooldown = 1;
    IncomingDamageData blow;
    HitCooldownTable sources;
    for (int i = 0; i < 20; ++i) {
        EXPECT_TRUE(safety.CanApply(blow));
        EXPECT_FALSE(sources.HasCooldown(7));
        safety.HandleDamage(blow);
        sources.StartCooldown(7, 1);
        Korvastel::Test::Frames(49);
        EXPECT_FALSE(safety.CanApply(blow));
        EXPECT_TRUE(sources.HasCooldown(7));
        Korvastel::Test::Frames();
    }
}

TEST_F(Hits, AdditionsAreOfTheInitialDamageAndDontCompound) {
    Stats::StatUtils::IncreaseStatValue(hero.stats(), Stat("Sure"), 1);
    Stats::StatUtils::IncreaseStatValue(hero.stats(), Stat("Half"), 0.5f);
    auto hit = Hit(frog, {"DealDamage", "Critical", "Critical"}, 7);
    EXPECT_TRUE(hit.damage.isCritical);
    EXPECT_EQ(hit.damage.additional, 6) << "twice 3.5, cut off";
    EXPECT_EQ(Health(frog), 87);
}

TEST_F(Hits, CriticalHitsCanDoMore) {
    auto& statuses = frog.componentStorage().Need<CharacterStatusManagerComponent>();
    Hit(frog, {"BurnOnCritical"});
    EXPECT_TRUE(statuses.statuses().empty());
    Hit(frog, {"Burn"});
    EXPECT_EQ(statuses.statuses().size(), 1u);
}

TEST_F(Hits, MasksTakeLayersByNumberAndName) {
    uint32_t mask = 0;
    HitUtils::SetLayerMask(mask, 63, true);
    EXPECT_EQ(mask, 1u << 31);
    HitUtils::SetLayerMask(mask, "HalfObstacle", true);
    EXPECT_EQ(mask, 1u << 31 | 1u << BattleLayers::HalfObstacle());
    HitUtils::SetLayerMask(mask, "No layer", true);
    HitUtils::SetLayerMask(mask, "HalfObstacle", false);
    EXPECT_EQ(mask, 1u << 31);
}

} // namespace Korvastel::KX::Battle
