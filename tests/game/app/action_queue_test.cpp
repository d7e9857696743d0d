#include "framework/content/factory/type_factory.h"
#include "game/app/action_queue/action_queue_controller.h"
#include "game/app/action_queue/action_queue_storage.h"
#include "game/app/events/app_handlers.h"
#include "tests/game/app/player_test.h"

namespace Korvastel::KX::ActionQueue {

using namespace Storage;

namespace {

std::string shown; // what the player has seen
Callback<> finishStep;

class RewardScreen : public Object, public virtual IActionQueueStep {
public:
    int32_t gold = 0; // reward
    void Start(const Callback<>& callback) override {
        if (gold < 0) throw std::runtime_error("no such reward");
        shown += "show" + std::to_string(gold) + ' ';
        finishStep = callback;
    }
    void Clear() override { shown += "clear "; }
    void Complete(AppTransaction& transaction) override {
        if (gold < 0) throw std::runtime_error("no such reward");
        auto* purse = AppComponentRegistry::Get<Purse>();
        purse->gold += gold;
        AppTransactionUtils::AddStorageChange(transaction, *purse);
        shown += transaction.context + ":" + transaction.contextItem + ' ';
    }
};
KORVASTEL_TYPE(RewardScreen, "Test") {}

class RewardScreenSerializer : public Object, public virtual Json::IJsonSerializer<RewardScreen> {
public:
    void Serialize(const RewardScreen& step, const HashPtr& data) override { data->Set("gold", step.gold); }
    void Deserialize(RewardScreen& step, const HashPtr& data) override { step.gold = JsonValuesUtils::GetInt32(data, "gold"); }
};
KORVASTEL_TYPE(RewardScreenSerializer, "Test") {}

class ActionQueueTest : public PlayerTest {
protected:
    ActionQueueTest() {
        shown.clear();
        finishStep = {};
        AddItem("QueueObserver", R"({"class":"StorageObserverInfo","sourceReference":"Local","typeName":"Korvastel.KX.ActionQueue.ActionQueueStorage,Korvastel.KX","key":"queue"})");
        AddItem("QueueTypes", R"({"class":"SerializableTypeListInfo","list":[
            {"key":"default","typeName":"Korvastel.KX.ActionQueue.ActionQueueDefaultItem,Korvastel.KX","serializerTypeName":"Korvastel.KX.ActionQueue.ActionQueueDefaultItemSerializer,Korvastel.KX"},
            {"key":"screen","typeName":"Korvastel.KX.ActionQueue.RewardScreen,Test","serializerTypeName":"Korvastel.KX.ActionQueue.RewardScreenSerializer,Test"}]})");
        DB::DBList::Clear();
        auto& app = SceneObject::Create("queue");
        queue = &app.Add<ActionQueueStorage>();
        controller = &app.Add<ActionQueueController>();
        storage->setEnabled(false);
        storage->setEnabled(true); // with the new observer
        auto sources = Make<ActionQueueSourceList>();
        sources->list.emplace_back(queue);
        ActionQueueUtils::actionQueueSource() = sources;
        Login();
    }
    void Add(std::vector<int32_t> rewards, bool asFirst = false) {
        auto transaction = AppTransaction::Create("Quest", "q1", true);
        auto item = Make<ActionQueueDefaultItem>();
        for (int32_t gold : rewards) {
            auto step = Make<RewardScreen>();
            step->gold = gold;
            item->steps.push_back(step);
        }
        ActionQueueUtils::AddQueueItem(item, *transaction, asFirst);
        ActionQueueUtils::ShowActionQueueOnComplete(*transaction);
        ActionQueueUtils::ShowActionQueueOnComplete(*transaction);
        transaction->Complete();
        Frames();
    }
    void Tap() {
        auto finish = finishStep;
        finish();
        finish(); // a double tap counts once
        Frames(2);
    }
    std::string Shown() { return std::exchange(shown, {}); }
    ActionQueueStorage* queue;
    ActionQueueController* controller;
};

} // namespace

TEST_F(ActionQueueTest, ShowsOneScreenAfterAnotherAndRewardsWhenAnItemIsDone) {
    Add({1, 2});
    Add({5});
    EXPECT_EQ(Shown(), "show1 ");
    Tap();
    EXPECT_EQ(Shown(), "show2 ");
    EXPECT_EQ(purse->gold, 100);
    controller->SetWaiting(true);
    Tap();
    EXPECT_EQ(Shown(), "Quest:q1 Quest:q1 ");
    EXPECT_EQ(purse->gold, 103);
    Frames(3);
    EXPECT_EQ(Shown(), ""); // something else has the player's attention
    controller->SetWaiting(false);
    Frames();
    EXPECT_EQ(Shown(), "show5 ");
    Tap();
    EXPECT_FALSE(controller->isShowing());
    EXPECT_EQ(purse->gold, 108);
}

TEST_F(ActionQueueTest, OpensNothingBehindTheLoadingScreen) {
    struct Loading : Object, virtual Start::IAppLoading {
        bool is = true;
        bool isLoading() const override { return is; }
    };
    auto loading = Make<Loading>();
    AppComponentRegistry::AddComponent(*loading);
    Add({1}); // as a login does for a new level
    EXPECT_EQ(Shown(), "");
    loading->is = false;
    ActionQueueUtils::ShowQueue();
    Frames();
    EXPECT_EQ(Shown(), "show1 ");
    AppComponentRegistry::RemoveComponent(*loading);
}

TEST_F(ActionQueueTest, AFaultyStepCostsOnlyItself) {
    Log::Capture log;
    Add({5, -1, 7});
    Add({1});
    Tap();
    EXPECT_EQ(Shown(), "show5 show7 ");
    Tap();
    EXPECT_EQ(purse->gold, 112);
    EXPECT_EQ(queue->storageItems().size(), 1u);
    Tap();
    EXPECT_FALSE(controller->isShowing());
    EXPECT_EQ(log.lines.size(), 2u);
}

TEST_F(ActionQueueTest, AnAppThatEndsGivesNothing) {
    Add({1});
    controller->sceneObject().SetActive(false);
    Tap(); // the form closes with the app
    EXPECT_EQ(Shown(), "show1 clear ");
    EXPECT_EQ(purse->gold, 100);
}

TEST_F(ActionQueueTest, WhatWasNotDoneIsShownAgainAfterARestart) {
    Add({1, 2});
    Tap();
    auto late = finishStep;
    ActionQueueUtils::StopQueue();
    EXPECT_EQ(Shown(), "show1 show2 clear ");
    late();
    Frames();
    EXPECT_EQ(Shown(), "");
    Add({7}, true);
    EXPECT_EQ(Shown(), "show7 ");
    Frame::AppPause(true);
    ActionQueueUtils::StopQueue();
    Shown();
    Login();
    ASSERT_EQ(queue->storageItems().size(), 2u);
    ActionQueueUtils::ShowQueue();
    Frames();
    EXPECT_EQ(Shown(), "show7 ");
    Tap();
    Tap();
    Tap();
    EXPECT_EQ(Shown(), "Quest:q1 show1 show2 Quest:q1 Quest:q1 ");
    EXPECT_EQ(purse->gold, 110);
    EXPECT_TRUE(queue->storageItems().empty());
}

} // namespace Korvastel::KX::ActionQueue
