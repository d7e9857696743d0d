#pragma once
#include "framework/core/jobs/async_job.h"
#include "framework/core/random/seeded_random.h"
#include "framework/ui/binding_forms/forms/form_info.h"
#include "game/collection/crafting/craft_balance.h"

namespace Korvastel::KX::Weapons::Craft {

using Actions::IWeaponCraftAction;

// Draws actions from a list, by their weights and a seed. Pools over the same records know of one another's draws.
class WeaponCraftActionPool {
public:
    struct ActionData {
        std::shared_ptr<IWeaponCraftAction> action;
        float weight = 0;
        float penalty = 0; // as much as the weight while it is taken
    };
    using ActionList = std::vector<std::shared_ptr<ActionData>>;
    WeaponCraftActionPool(int32_t seed, ActionList list) : actionList(std::move(list)), randomSource(seed) {}

    std::shared_ptr<IWeaponCraftAction> TakeItem(const std::function<bool(const IWeaponCraftAction&)>& filter); // none when nothing is left
    void ReturnAction(const IWeaponCraftAction& action);

    ActionList actionList;
    SeededRandom randomSource;
};

// The making of one weapon. All that it offers follows from its seed and from what was chosen before.
class WeaponCraftProcess : public Object {
public:
    struct ModifierRollData {
        std::string poolId;
        int32_t rollAmount = 0; // still to come
        WeaponCraftActionPool::ActionList actionPool;
    };
    explicit WeaponCraftProcess(int32_t seed) : randomSource(seed) {}
    SeededRandom randomSource;
    const std::shared_ptr<WeaponCraftState> state = Make<WeaponCraftState>();
    int32_t rollsUsedCount = 0;
    std::vector<ModifierRollData> modifierRolls; // by their first use
    bool isDone = false; // all is chosen

    // The base weapons of these rarities.
    static WeaponCraftActionPool::ActionList CreateWeaponPool(const std::vector<WeaponCraftRarity>& rarities);
    // A pool offers what is no rarer than the weapon was when the pool was first used.
    void AddModifierRoll(const std::string& poolId, int32_t amount);
};

// Lets the player choose one of three actions. Without any the result is none.
class SelectWeaponCraftActionJob : public AsyncJob<std::shared_ptr<IWeaponCraftAction>> {
public:
    static constexpr int32_t selectionCount = 3;
    SelectWeaponCraftActionJob(WeaponCraftActionPool actionPool, std::shared_ptr<WeaponCraftState> craftState)
        : pool(std::move(actionPool)), craftState(std::move(craftState)) {}
    WeaponCraftActionPool pool;
    std::shared_ptr<WeaponCraftState> craftState;
    int32_t rollsTotalCount = 0, rollsUsedCount = 0;
    bool hasForm = true; // false when the player could not be asked

    std::shared_ptr<IWeaponCraftAction> result() const override { return _result; }
    void Cancel(); // closes the form; nobody is told
protected:
    bool StartJob() override;
private:
    void HandleFormCallback(const std::shared_ptr<IWeaponCraftAction>& selected);
    void HandleMissingForm();
    std::shared_ptr<IWeaponCraftAction> _result;
    std::shared_ptr<SelectWeaponCraftActionTransfer> _transfer;
    Forms::GUIFormInfo* _selectionFormInfo = nullptr; // while it is open
};

} // namespace Korvastel::KX::Weapons::Craft
