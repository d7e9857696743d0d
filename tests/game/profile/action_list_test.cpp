#include "game/basics/hooks/battle_start_params.h"
#include "game/profile/action_list/action_locks.h"
#include "tests/game/app/player_test.h"

namespace Korvastel::KX::ActionList {

using namespace Storage;

namespace {

// Gives gold when its lock opens.
class Present : public Object, public virtual IActionListItem, public virtual IBattleSessionResultTransactionHandler {
public:
    BattleSessionCounterLockItem lock;
    int32_t enabled = 0;
    bool done() const override { return !lock.isLocked(); }
    void Enable() override { ++enabled; }
    void Disable() override { --enabled; }
    int32_t GetStateHashcode() const override { return lock.GetStateHashcode(); }
    void HandleResult(BattleSessionResult& result, AppTransaction& transaction) override { lock.HandleResult(result, transaction); }
    void Complete(AppTransaction& transaction) override {
        auto* purse = AppComponentRegistry::Get<Purse>();
        purse->gold += 50;
        AppTransactionUtils::AddStorageChange(transaction, *purse);
    }
};
KORVASTEL_TYPE(Present, "Test") {}

class PresentSerializer : public Object, public virtual Json::IJsonSerializer<Present> {
public:
    void Serialize(const Present& item, const HashPtr& data) override { _lock->Serialize(item.lock, data); }
    void Deserialize(Present& item, const HashPtr& data) override { _lock->Deserialize(item.lock, data); }
private:
    std::shared_ptr<BattleSessionCounterLockItemSerializer> _lock = Make<BattleSessionCounterLockItemSerializer>();
};
KORVASTEL_TYPE(PresentSerializer, "Test") {}

class ActionListTest : public PlayerTest {
protected:
    ActionListTest() {
        AddItem("ListObserver", R"({"class":"StorageObserverInfo","sourceReference":"Local","typeName":"Korvastel.KX.ActionList.ActionListStorage,Korvastel.KX","key":"list"})");
        AddItem("ListTypes", R"({"class":"SerializableTypeListInfo","list":[
            {"key":"present","typeName":"Korvastel.KX.ActionList.Present,Test","serializerTypeName":"Korvastel.KX.ActionList.PresentSerializer,Test"}]})");
        DB::DBList::Clear();
        list = &SceneObject::Create("list").Add<ActionListStorage>();
        storage->setEnabled(false);
        storage->setEnabled(true); // with the new observer
        Login();
    }
    std::shared_ptr<Present> Add(int32_t battles) {
        auto present = Make<Present>();
        present->lock.targetCount = battles;
        auto transaction = AppTransaction::Create("Quest", "", true);
        ActionListUtils::AddActionItem(present, *transaction);
        Finish(*transaction);
        return present;
    }
    static std::shared_ptr<Battle::BattleStartParams> StartBattle() {
        auto battle = Make<Battle::BattleStartParams>();
        for (auto* modifier : AppComponentRegistry::GetAll<Battle::IBattleStartParamsModifier>()) modifier->Apply(*battle);
        return battle;
    }
    static void EndBattle(const Battle::BattleStartParams& battle) {
        auto result = Make<BattleSessionResult>();
        auto transaction = AppTransaction::Create("BattleResult", "", true);
        Components::ComponentStorageUtils::InvokeComponents<IBattleSessionResultTransactionHandler>(
            battle.componentStorage, [&](auto& handler) { handler.HandleResult(*result, *transaction); });
        Finish(*transaction);
    }
    static void Finish(AppTransaction& transaction) {
        transaction.Complete();
        Background::WaitForWork();
        Frames(2);
    }
    ActionListStorage* list;
};

} // namespace

TEST_F(ActionListTest, AnItemActsAfterItsBattlesAlsoAcrossARestart) {
    auto present = Add(3);
    EndBattle(*StartBattle());
    EndBattle(*StartBattle());
    EXPECT_NE(File().find(R"("type":"present","target":3,"current":2)"), std::string::npos);
    Login();
    EXPECT_EQ(present->enabled, 0); // another one stands in its place
    ASSERT_EQ(list->storageItems().size(), 1u);
    EXPECT_EQ(purse->gold, 100);
    EndBattle(*StartBattle());
    EXPECT_EQ(purse->gold, 150);
    EXPECT_TRUE(list->storageItems().empty());
    EXPECT_NE(File().find(R"({"name":"list","data":{}})"), std::string::npos);
    EndBattle(*StartBattle());
    EXPECT_EQ(purse->gold, 150);
}

TEST_F(ActionListTest, AnItemThatIsDoneActsAtOnce) {
    Add(0);
    EXPECT_EQ(purse->gold, 150);
    EXPECT_EQ(File().find("present"), std::string::npos);
}

TEST_F(ActionListTest, OnlyWhatIsInTheListOfARunningAppTakesPartInBattles) {
    auto present = Add(5);
    list->setEnabled(false);
    EXPECT_EQ(present->enabled, 0);
    EXPECT_TRUE(StartBattle()->componentStorage.internalComponents().empty());
    list->setEnabled(true);
    EXPECT_EQ(present->enabled, 1);
    auto battle = StartBattle();
    EXPECT_EQ(battle->componentStorage.internalComponents().size(), 1u);
    list->Clear(); // the running battle keeps the item
    EndBattle(*battle);
    EXPECT_EQ(present->lock.currentCount, 1);
    std::weak_ptr<Present> left = present;
    present.reset();
    battle.reset();
    EXPECT_TRUE(left.expired());
}

TEST_F(ActionListTest, WhatCannotBeReadIsLeftOut) {
    HashPtr data = Json::Hash::FromString(R"({"items":[{"id":"a","type":"gone"},{"id":"b","type":"present","target":2}]})");
    Log::Capture log;
    list->Reload(data);
    EXPECT_TRUE(log.Contains("Can't deserialize action queue item from data\n\"{\"id\":\"a\",\"type\":\"gone\"}\""));
    ASSERT_EQ(list->storageItems().size(), 1u);
    EXPECT_EQ(list->storageItems()[0]->id, "b");
}

} // namespace Korvastel::KX::ActionList
