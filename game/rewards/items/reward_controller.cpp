#include "game/rewards/items/reward_controller.h"
#include "engine/scene/guard.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"

namespace Korvastel::KX::Rewards {

void RewardController::ClaimReward(IRewardItem& item, AppTransaction& transaction) {
    item.Apply(transaction);
    GuardEach(AppComponentRegistry::GetAll<IRewardClaimHandler>(), "HandleClaim",
              [&](auto& handler) { handler.HandleClaim(item, transaction); });
}

bool RewardController::IsEqual(IRewardItem* first, IRewardItem* second) const {
    if (!first || !second) return first == second;
    return typeid(first->object()) == typeid(second->object()) && first->IsEqual(*second);
}

void RewardController::ShowRewards(const RewardItems& items, const Callback<>& callback) {
    StopShowing();
    _showing->Start(*this, ShowOneByOne(items), [this, callback] {
        callback();
        MarkAsChanged();
    });
}
Routine RewardController::ShowOneByOne(RewardItems items) {
    auto* form = rewardFormReference.get();
    for (auto& item : items) {
        if (!form || !item || !item->isShown()) continue;
        auto seen = std::make_shared<bool>(false);
        auto arguments = Forms::GUIFormArgArray::Create();
        arguments->Add("item", ToValue(item));
        arguments->AddCallback("callback", Callback<>([seen] { *seen = true; }));
        Forms::GUIFormManagerUtils::SimpleOpenParams params;
        params.formInfo = form;
        params.argArray = arguments;
        params.restartAppearanceOnRefresh = true;
        params.callback = [seen](Forms::GUIForm* opened) {
            if (!opened) *seen = true; // the player gets it all the same
        };
        Forms::GUIFormManagerUtils::SimpleOpen(params);
        while (!*seen) co_await NextFrame();
    }
}
void RewardController::StopShowing() {
    _showing->Stop();
    if (auto* form = rewardFormReference.get()) Forms::GUIFormManagerUtils::SimpleClose(*form, true);
    MarkAsChanged();
}

KORVASTEL_TYPE(RewardController, "Korvastel.KX") {
    type.Field("rewardFormReference", &RewardController::rewardFormReference).NotNull();
    type.Property("isShowing", &RewardController::isShowing);
}

} // namespace Korvastel::KX::Rewards
