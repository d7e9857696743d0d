#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/content/database/item_reference.h"
#include "framework/ui/binding_forms/forms/form_info.h"
#include "game/economy/prices/shop_item.h"
#include "game/rewards/crates/crate_receipt.h"
#include "game/rewards/items/reward_item.h"

namespace Korvastel::KX::Crates {

// One crate that is being opened.
class CrateResult : public Object {
public:
    std::shared_ptr<CrateReceipt> crateReceipt;
    Rewards::RewardItems rewardItems; // of the last one: of all that were opened together
    int32_t crateIndex = 0, crateAmount = 0; // the third of five; both 0 for one alone
    List strip; // of several, seen on the way: the last things found, then a receipt for each that is still closed
    std::shared_ptr<Shop::IShopItem> shopItem; // it came from
    std::shared_ptr<Shop::IShopItem> offerShopItem; // several of that at once
    bool isLast() const { return crateIndex >= crateAmount; }
    bool inQueue() const { return crateAmount > 0; }
    DB::IDBItem* bestRarity() const;
};

// Shows how crates are opened. Each form calls "callback" when the player has seen it.
class CrateController : public BaseAppComponent {
public:
    DB::ItemReference<Forms::IGUIFormInfo> crateFormReference; // the lid: "item" is the receipt, "result" all the rest
    DB::ItemReference<Forms::IGUIFormInfo> crateRewardFormReference; // what comes out, one by one: "item", "source" is the result
    DB::ItemReference<Forms::IGUIFormInfo> crateResultFormReference; // all of it: "item" is the result
    void OpenCrate(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback);
    void ShowRewards(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback);
    void OpenCrateResult(const std::shared_ptr<CrateResult>& crate, const Callback<>& callback); // only the last one's
    void Close(); // whatever is open of these
private:
    Rewards::RewardItems _found; // in the crates before, of those that are opened together
};

} // namespace Korvastel::KX::Crates
