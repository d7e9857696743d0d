#pragma once
#include "game/app/events/app_handlers.h"
#include "game/progression/quests/quest.h"

namespace Korvastel::KX::Quests {

namespace Balance {

// The chain of quests, in its order.
class QuestBalanceController : public BaseAppComponent, public virtual Storage::IStorageObserver {
public:
    int32_t tutorialQuestCount() const { return static_cast<int32_t>(tutorialQuests.size()); }
    const QuestDescription* GetQuest(int32_t tutorialIndex) const; // none beyond the chain's end
    const QuestDescription* GetDescription(const std::string& questId) const;
    void Clear() override { tutorialQuests.clear(); }
    void Reload(const HashPtr& data) override;
    std::vector<QuestDescription> tutorialQuests;
};

} // namespace Balance

// Walks the player through the chain: one quest is on, and claiming it starts the next.
class QuestController : public BaseAppComponent,
                        public virtual Storage::IStorageObserver,
                        public virtual Storage::IStorageWriter,
                        public virtual Start::IAppLoginHandler {
public:
    std::vector<std::shared_ptr<IQuest>> quests() const;
    void ClaimQuest(IQuest& quest);
    int32_t passedCount() const;              // quests of the chain that are behind the player
    int32_t comingCount() const;              // those after the one that is on
    std::vector<QuestTypeInfo*> next() const; // what the next two of them are about

    void HandleLoginTransaction(AppTransaction& transaction) override { CheckQuests(transaction); }
    void OnSwitchOn() override;
    void Clear() override;
    void Reload(const HashPtr& data) override;
    void Write(const HashPtr& data) override;
private:
    struct InternalQuest {
        std::string id; // of this very one, for the file
        BaseQuest* questComponent = nullptr;
    };
    void CheckQuests(AppTransaction& transaction);
    bool Activate(std::string id, const QuestDescription& description, int32_t progress);
    void DropQuests();
    int32_t _tutorialQuestIndex = 0; // of the quest that is on, or comes next
    std::vector<InternalQuest> _quests;
    Ref<SceneObject> _questRoot;
};

} // namespace Korvastel::KX::Quests
