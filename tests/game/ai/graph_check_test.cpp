#include "engine/value/hash.h"
#include "framework/content/checking/own_checks.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Battle::AI {

static std::string MistakesIn(const std::string& phases) {
    std::string told;
    auto graph = Korvastel::Json::Hash::FromString(R"({"type":"QueueBehaviourNode","endless":true,"phases":[)" + phases + "]}");
    for (auto* check = DB::TextCheck::first; check; check = check->next)
        if (std::string_view(check->key) == "Behaviour")
            check->check(graph, nullptr, [&](auto& part, auto& mistake) { told += part + ": " + mistake + '\n'; });
    return told;
}

TEST(BehaviourCheck, TellsWhatStopsAGraph) {
    Resources::AddFile("DBLoader.asset.json", R"({"class":"DBLoaderResources"})");
    const std::string idle = R"({"type":"IdleBehaviour","duration":{"maxLength":1}})";
    const struct {
        std::string phases, mistake;
    } cases[] = {
        {idle, ""},
        {R"({"type":"QueueBehaviourNode","minLoops":1,"maxLoops":3,"phases":[]})", ""},
        {R"({"type":"ParallelBehaviourNode","phases":[{"free":true,"type":"QueueBehaviourNode","endless":true,"phases":[]},)" + idle + "]}",
         ""},
        {R"({"type":"Idle"})", "phases[0]: there is no type \"Idle\"\n"},
        {R"({"type":"IdleBehaviour"})", "phases[0].duration: is missing\n"},
        {R"({"type":"AimBehaviour","aimLength":1,"aimInfo":"Nothing"})", "phases[0].aimInfo: there is no ProjectileAimInfo \"Nothing\"\n"},
        {R"({"type":"QueueBehaviourNode","phases":[]})",
         "phases[0]: runs nothing: it must be endless, or have minLoops and a maxLoops above it\n"},
        {R"({"type":"RandomBehaviourNode","phases":[{"type":"QueueBehaviourNode","endless":true,"phases":[]}]})",
         "phases[0].phases[0]: is endless: nothing after it is reached\n"},
        {R"({"type":"WaitBehaviour"})", "phases[0]: waits for ever: nothing after it is reached\n"},
    };
    for (auto& [phases, mistake] : cases) EXPECT_EQ(MistakesIn(phases), mistake) << phases;
}

} // namespace Korvastel::KX::Battle::AI
