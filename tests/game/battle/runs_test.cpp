#include "tests/game/battle/played_runs.h"
#include <malloc.h>

namespace Korvastel::Test {

namespace {

const char* Setting(const char* name, const char* otherwise) {
    auto* text = std::getenv(name);
    return text ? text : otherwise;
}

void Print(const std::string& stage, uint64_t seed, const RunReport& run) {
    static constexpr const char* ends[] = {"won", "died", "given up", "STUCK"};
    std::printf("%s %d: %s in room %d", stage.c_str(), static_cast<int>(seed), ends[static_cast<int>(run.end)], static_cast<int>(run.rooms.size()));
    for (auto& room : run.rooms) std::printf(" | %ds %de %dx %d%%", int(room.seconds), room.enemyCount, room.hits, int(room.lost * 100));
    std::printf(" %s\n", run.problem.c_str());
    std::fflush(stdout);
}

} // namespace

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
