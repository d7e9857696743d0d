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

class ItemModelICrateBalance : public Forms::Binding::ItemModelIChangeable {
public:
    ICrateBalance* balance() const { return GetItem<ICrateBalance>(); }
    CrateDropDescriptions dropDescriptions() const { return balance() ? balance()->GetDropDescriptions() : CrateDropDescriptions(); }
};
class ItemModelCrateDropDescription : public Binding::ItemModel {
public:
    CrateDropDescription* description() const { return GetItem<CrateDropDescription>(); }
    std::shared_ptr<CrateReceipt> receipt() const { return description() ? description()->receipt : nullptr; }
    std::vector<std::shared_ptr<CrateDropRarityDescription>> rarities() const {
        return description() ? description()->rarities : std::vector<std::shared_ptr<CrateDropRarityDescription>>();
    }
};
class ItemModelCrateDropRarityDescription : public Binding::ItemModel {
public:
    CrateDropRarityDescription* description() const { return GetItem<CrateDropRarityDescription>(); }
    Inventory::RarityInfo* rarityInfo() const { return description() ? description()->rarityInfo : nullptr; }
    float chance() const { return description() ? description()->chance : 0; }
    std::string chanceFormatted() const { return Extended::TextFormat::GameTextFormatUtils::FormatPercent(chance(), 100); }
};

KORVASTEL_TYPE(CrateBalanceController, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateDropDescription, "Korvastel.KX") {}
KORVASTEL_TYPE(CrateDropRarityDescription, "Korvastel.KX") {}
KORVASTEL_TYPE(ItemModelICrateBalance, "Korvastel.KX") {
    type.Property("balace", &ItemModelICrateBalance::balance); // screens know these two by just these letters
    type.Property("crat\u0443DropDescriptions", &ItemModelICrateBalance::dropDescriptions);
}
KORVASTEL_TYPE(ItemModelCrateDropDescription, "Korvastel.KX") {
    type.Property("description", &ItemModelCrateDropDescription::description);
    type.Property("receipt", &ItemModelCrateDropDescription::receipt);
    type.Property("rarities", &ItemModelCrateDropDescription::rarities);
}
KORVASTEL_TYPE(ItemModelCrateDropRarityDescription, "Korvastel.KX") {
    type.Property("description", &ItemModelCrateDropRarityDescription::description);
    type.Property("rarityInfo", &ItemModelCrateDropRarityDescription::rarityInfo);
    type.Property("chance", &ItemModelCrateDropRarityDescription::chance);
    type.Property("chanceFormatted", &ItemModelCrateDropRarityDescription::chanceFormatted);
}

} // namespace Korvastel::KX::Crates
