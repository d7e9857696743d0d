// What the screens of the season show, and what their buttons do.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/economy/store/store_bridge.h"
#include "game/progression/season/season_controller.h"

namespace Korvastel::KX::BattlePass {

using Forms::Binding::ItemModelIChangeable;
using Season = BattlePassSeason;
using Level = BattlePassSeasonLevel;

class ItemModelBattlePassController : public GUI::Following<ItemModelIChangeable, Store::IStoreBridge> {};
KORVASTEL_TYPE(ItemModelBattlePassController, "Korvastel.KX") {
    using Controller = BattlePassController;
    type.OfItem<Controller>("controller");
    type.OfItem("season", &Controller::season);
    type.OfItem("hasSeason", &Controller::hasSeason);
    type.OfItem("passShopItem", &Controller::passShopItem);
    type.OfItem("isPassOffered", &Controller::isPassOffered);
    type.OfItem("PurchasePass", &Controller::PurchasePass);
    type.OfItem("ClaimAll", &Controller::ClaimAll);
}

static bool IsNextLevelReached(Season& season) {
    return season.isCompleted() || season.points() >= season.GetLevelData(season.nextLevel())->points();
}
class ItemModelBattlePassSeason : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelBattlePassSeason, "Korvastel.KX") {
    type.OfItem<Season>("battlePassSeason");
    type.OfItem("season", &Season::season);
    type.OfItem("level", &Season::level);
    type.OfItem("nextLevel", &Season::nextLevel);
    type.OfItem("points", &Season::points);
    type.OfItem("maxLevel", &Season::maxLevel);
    type.OfItem("levels", &Season::levels);
    type.OfItem("completed", &Season::isCompleted);
    type.OfItem("currentLevelData", [](Season& season) { return season.GetLevelData(season.level()); });
    type.OfItem("nextLevelData", [](Season& season) { return season.GetLevelData(season.nextLevel()); });
    type.OfItem("currentLevelIsCompleted", &IsNextLevelReached);
    type.OfItem("hasPass", &Season::hasPass);
    type.OfItem("passPrice", &Season::passPrice);
    type.OfItem("timeLeft", &Season::timeLeft);
    type.OfItem("hasReward", &Season::hasReward);
}

static void Claim(Level& level, bool free) {
    if (auto* controller = AppComponentRegistry::Get<BattlePassController>()) controller->ClaimLevelReward(level.level(), free);
}
class ItemModelBattlePassSeasonLevel : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelBattlePassSeasonLevel, "Korvastel.KX") {
    type.OfItem<Level>("battlePassSeasonLevel");
    type.OfItem("level", &Level::level);
    type.OfItem("points", &Level::points);
    type.OfItem("freeClaimed", &Level::freeClaimed);
    type.OfItem("passClaimed", &Level::passClaimed);
    type.OfItem("completed", &Level::completed);
    type.OfItem("hasPass", &Level::hasPass);
    type.OfItem("hasFreeReward", &Level::hasFreeReward);
    type.OfItem("hasPassReward", &Level::hasPassReward);
    type.OfItem("freeRewardPreview", &Level::freeRewardPreview);
    type.OfItem("passRewardPreview", &Level::passRewardPreview);
    type.OfItem("ClaimFree", [](Level& level) { Claim(level, true); });
    type.OfItem("ClaimPass", [](Level& level) { Claim(level, false); });
}

} // namespace Korvastel::KX::BattlePass
