#include "game/market/crates/crate_balance.h"
#include "framework/content/factory/json_table.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/widgets/texts/text_formats.h"

namespace Korvastel::KX::Crates {

struct CrateDropSection {
    struct Drop {
        std::string id, rewardId, title, description;
        CrateVisualInfo* icon = nullptr;
        std::vector<std::shared_ptr<CrateDropRarityDescription>> rarities;
    };
    std::vector<Drop> drops;
};
KORVASTEL_JSON(CrateDropRarityDescription) {
    json.Key("rarity", &CrateDropRarityDescription::rarityInfo).Needed();
    json.Key("chance", &CrateDropRarityDescription::chance);
}
KORVASTEL_JSON(CrateDropSection::Drop) {
    using Drop = CrateDropSection::Drop;
    json.Key("id", &Drop::id).Needed();
    json.Key("rewardId", &Drop::rewardId);
    json.Key("icon", &Drop::icon);
    json.Key("title", &Drop::title);
    json.Key("description", &Drop::description);
    json.Key("rarities", &Drop::rarities);
}
KORVASTEL_JSON(CrateDropSection) { json.Key("crateDropDescriptions", &CrateDropSection::drops); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<CrateDropSection>, "crateOdds");

void CrateBalanceController::Reload(const HashPtr& data) {
    _dropDescriptions.clear();
    CrateDropSection read;
    Factory::Json::JsonTables::Read(read, data);
    for (auto& drop : read.drops) {
        auto description = Make<CrateDropDescription>();
        description->id = drop.id;
        description->receipt->visualInfo = drop.icon;
        description->receipt->title = drop.title;
        description->receipt->description = drop.description;
        description->receipt->rewardId = drop.rewardId;
        description->rarities = std::move(drop.rarities);
        std::erase_if(description->rarities, [](auto& rarity) { return !rarity->rarityInfo; });
        std::sort(description->rarities.begin(), description->rarities.end(),
                  [](auto& a, auto& b) { return a->rarityInfo->index < b->rarityInfo->index; });
        _dropDescriptions.push_back(std::move(description));
    }
    MarkAsChanged();
}

class ItemModelICrateBalance : public Forms::Binding::ItemModelIChangeable {};
class ItemModelCrateDropDescription : public Binding::ItemModel {};
class ItemModelCrateDropRarityDescription : public Binding::ItemModel {};

KORVASTEL_TYPE(CrateBalanceController, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateDropDescription, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateDropRarityDescription, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelICrateBalance, "Korvastel.KX") {
    type.OfItem<ICrateBalance>("balace"); // screens know these two by just these letters
    type.OfItem("crat\u0443DropDescriptions", &ICrateBalance::GetDropDescriptions);
}
KORVASTEL_TYPE(ItemModelCrateDropDescription, "Korvastel.KX") {
    type.OfItem<CrateDropDescription>("description");
    type.OfItem("receipt", &CrateDropDescription::receipt);
    type.OfItem("rarities", &CrateDropDescription::rarities);
}
KORVASTEL_TYPE(ItemModelCrateDropRarityDescription, "Korvastel.KX") {
    using Rarity = CrateDropRarityDescription;
    type.OfItem<Rarity>("description");
    type.OfItem("rarityInfo", &Rarity::rarityInfo);
    type.OfItem("chance", &Rarity::chance);
    type.OfItem("chanceFormatted", [](Rarity& rarity) { return Extended::TextFormat::GameTextFormatUtils::FormatPercent(rarity.chance, 100); });
}

} // namespace Korvastel::KX::Crates
