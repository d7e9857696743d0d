#include "framework/content/factory/json_table.h"
#include "game/actors/actors/character_controller.h"
#include "game/ai/behaviour/behaviour_machine.h"
#include "game/ai/nodes/queue_node.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Battle::AI {

namespace {

std::string told;
IBehaviourPhase* root;

// Lasts for one update, the first of which comes with its start.
class Step final : public Object, public virtual IBehaviourPhase, public virtual IUpdatable {
public:
    std::string name;
    bool isActive() const override { return _updates < 2; }
    void Start(IBattleActor& actor) override {
        told += name;
        _updates = 0;
        _isRunning = true;
        if (name == "dies") root->Stop(actor);
    }
    void Stop(IBattleActor&) override {
        told += '.';
        _isRunning = false;
    }
    void Update() override {
        ++_updates;
        if (!_isRunning) told += "updated";
    }
private:
    bool _isRunning = false;
    int _updates = 0;
};
KORVASTEL_JSON(Step) { json.Key("name", &Step::name); }

class BehaviourNodes : public testing::Test {
protected:
    BehaviourNodes() { told.clear(); }
    std::string Play(const char* graph, int updates) {
        auto& actor = SceneObject::Create("Frog").Add<BattleCharacterController>();
        auto phase = Factory::Json::SerializerOf<IBehaviourPhase>().Deserialize(Korvastel::Json::Hash::FromString(graph));
        root = phase.get();
        phase->Start(actor);
        for (int i = 0; i < updates; ++i) BehaviourUtils::UpdatePhase(phase.get());
        told += phase->isActive() ? "|on" : "|off";
        return told;
    }
};

} // namespace

TEST_F(BehaviourNodes, AQueueRunsItsChildrenSoManyTimes) {
    EXPECT_EQ(
        Play(R"({"type":"QueueBehaviourNode","minLoops":2,"maxLoops":3,"phases":[{"type":"Step","name":"a"},{"type":"Step","name":"b"}]})",
             12),
        "a.b.a.b.|off");
}

TEST_F(BehaviourNodes, AQueueWithoutLoopsRunsNothing) {
    EXPECT_EQ(Play(R"({"type":"QueueBehaviourNode","phases":[{"type":"Step","name":"a"}]})", 3), "|off");
}

TEST_F(BehaviourNodes, AConditionPicksTheFirstChildThatMayStart) {
    EXPECT_EQ(Play(R"({"type":"ConditionBehaviourNode","phases":[
        {"type":"Step","name":"weak","lifetime":[{"type":"SelfHealthLifetime","minPercent":0,"maxercent":0.5}]},
        {"type":"Step","name":"strong"}]})",
                   1),
              "strong|off");
}

TEST_F(BehaviourNodes, AStartMayBeTheEnd) {
    EXPECT_EQ(Play(R"({"type":"QueueBehaviourNode","endless":true,"phases":[{"type":"Step","name":"dies"}]})", 0), "dies.|on");
    told.clear();
    EXPECT_EQ(Play(R"({"type":"ParallelBehaviourNode","phases":[{"type":"Step","name":"dies"},{"type":"Step","name":"b"}]})", 1),
              "dies..|on");
}

TEST_F(BehaviourNodes, AParallelNodeWaitsForThoseThatAreNotFree) {
    EXPECT_EQ(Play(R"({"type":"ParallelBehaviourNode","phases":[{"type":"Step","name":"a"},{"type":"Step","name":"b","free":true}]})", 1),
              "ab|on");
}

} // namespace Korvastel::KX::Battle::AI
