#include "game/campaign/stages/campaign_controller.h"
#include "game/collection/inventory/inventory_controller.h"
#include "tests/game/battle/played_runs.h"
#include "tests/game/battle/range_battle.h"
#include <malloc.h>

namespace Korvastel::Test {

using AppComponents::AppComponentRegistry;

namespace {

const char* Setting(const char* name, const char* otherwise) {
    auto* text = std::getenv(name);
    return text ? text : otherwise;
}

void Print(const std::string& stage, uint64_t seed, const RunReport& run) {
    static constexpr const char* ends[] = {"won", "died", "given up", "STUCK"};
    std::printf("%s %d: %s in room %d", stage.c_str(), static_cast<int>(seed), ends[static_cast<int>(run.end)], static_cast<int>(run.rooms.size()));
    for (auto& room : run.rooms) {
        std::printf(" | %s %ds %de %dx %d%%", room.name.c_str(), int(room.seconds), room.enemyCount, room.hits, int(room.lost * 100));
        for (auto& [who, count] : room.blows) std::printf(" %s*%d", who.c_str(), count);
    }
    std::printf(" %s\n", run.problem.c_str());
    std::fflush(stdout);
}

// What lives in the scenes, and what the program holds in memory.
struct Remains {
    size_t objects = 0, bytes = mallinfo2().uordblks;
    Remains() {
        for (auto& root : Scenes::roots()) Count(*root);
    }
    void Count(const SceneObject& object) {
        objects += 1 + object.components().size();
        for (auto& child : object.children()) Count(*child);
    }
};

} // namespace

TEST_F(PlayedRuns, DISABLED_Endurance) {
    EnterMenu();
    const char* battles[] = {"Pond", "Well", "Nest", "Ring", "Hollow", "Squall", "OldStump", "Sporefall", "Columns", "Starstorm", "Steps", "Gate"};
    int first = std::atoi(Setting("SEED", "1")), count = std::atoi(Setting("RUNS", "200"));
    for (int seed = first; seed < first + count; ++seed) {
        std::string battle = battles[seed % 12];
        bool isHarvest = battle == "Squall" || battle == "Sporefall" || battle == "Starstorm";
        auto run = Play([&] { isHarvest ? StartHarvest(battle) : StartStage(battle); },
                        seed % 3 ? PlayerSkill::Careful() : PlayerSkill::FirstTime(), static_cast<uint64_t>(seed), {0.02f, 0.02f, 0.1f, seed % 2 == 0});
        Print(battle, static_cast<uint64_t>(seed), run);
        ASSERT_EQ(run.problem, "");
        EnterMenu();
        if (seed % 12 == 0) {
            Remains remains;
            std::printf("after %d runs: %zu objects, %zu KB\n", seed, remains.objects, remains.bytes / 1024);
        }
    }
}

// Its battle begins anew whenever it is over.
TEST_F(RangeBattle, GoesOnForEver) {
    Start();
    PlayerBot bot(PlayerSkill::Careful(), 1);
    int battles = 0;
    Ref<KX::Battle::BattleSession> known;
    for (int frame = 0; frame < 40'000 && battles < 5; ++frame) {
        auto* session = AppComponents::AppComponentRegistry::Get<KX::Battle::BattleSession>();
        if (session && known.get() != session) {
            known = session;
            ++battles;
        }
        bot.Act();
        Frames();
    }
    EXPECT_EQ(battles, 5);
}

TEST_F(PlayedRuns, SameSeedAndInputsGiveTheSameBattle) {
    EnterMenu();
    for (const char* stage : {"Lilies", "Ring", "OldStump", "Gate", "Well"}) {
        std::string first;
        for (int round = 0; round < 2; ++round) {
            Play(stage, PlayerSkill::FirstTime(), 5);
            EnterMenu();
            if (round == 0) first = trace;
        }
        EXPECT_TRUE(trace == first) << stage;
    }
}

// What the player does between two runs: takes what waits for him, learns and puts on the best.
void Grow() {
    auto& campaign = *AppComponentRegistry::Get<KX::Campaign::CampaignController>();
    for (auto& stage : campaign.stages())
        for (auto milestone = stage->GetCurrentMilestone(); milestone && milestone->isCompleted; milestone = stage->GetCurrentMilestone())
            campaign.ClaimMilestone(*milestone);
    auto& inventory = *AppComponentRegistry::Get<KX::Inventory::InventoryController>();
    auto character = inventory.currentCharacter();
    for (int level = 0; level != character->level;) {
        level = character->level;
        inventory.UpgradeCharacter(*character->characterInfo);
    }
    for (auto& slot : inventory.slots()) {
        auto worn = slot->equippedItem();
        if (slot->items().empty()) continue;
        auto best = slot->items().front();
        if (!worn || best->rarityInfo()->index > worn->rarityInfo()->index) inventory.EquipItem(*slot, best);
    }
}

TEST_F(PlayedRuns, DISABLED_Campaign) {
    EnterMenu();
    auto seed = static_cast<uint64_t>(std::atoi(Setting("SEED", "1"))) * 1000;
    for (const char* stage : {"Pond", "Lilies", "Reeds", "Nest", "Hollow", "Caps", "Roots", "OldStump", "Columns", "Steps", "MirrorCourt", "Gate"}) {
        for (int attempt = 1; attempt <= 10; ++attempt) {
            Grow();
            EnterMenu();
            auto& inventory = *AppComponentRegistry::Get<KX::Inventory::InventoryController>();
            std::printf("level %d careful ", inventory.currentCharacter()->level);
            auto run = Play(stage, PlayerSkill::Careful(), ++seed);
            Print(stage, seed, run);
            ASSERT_EQ(run.problem, "");
            EnterMenu();
            if (run.end == RunReport::End::Won) break;
        }
        std::printf("first-time ");
        auto run = Play(stage, PlayerSkill::FirstTime(), ++seed);
        Print(stage, seed, run);
        EnterMenu();
    }
}

TEST_F(PlayedRuns, DISABLED_Series) {
    EnterMenu();
    std::string stage = Setting("STAGE", "Pond");
    int count = std::atoi(Setting("RUNS", "3"));
    auto skill = Setting("SKILL", "careful") == std::string("careful") ? PlayerSkill::Careful() : PlayerSkill::FirstTime();
    int first = std::atoi(Setting("SEED", "1"));
    for (int seed = first; seed < first + count; ++seed) {
        auto run = Play(stage, skill, static_cast<uint64_t>(seed));
        Print(stage, static_cast<uint64_t>(seed), run);
        ASSERT_EQ(run.problem, "");
        EnterMenu();
    }
}

} // namespace Korvastel::Test
