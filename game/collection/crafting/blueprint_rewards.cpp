#include "game/collection/crafting/blueprint_rewards.h"
#include "framework/content/factory/json_table.h"
#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::KX::Rewards {

KORVASTEL_JSON(WeaponBlueprintRewardItem) {
    json.Name("blueprint");
    json.Base<CurrencyRewardItem>();
}

class WeaponBlueprintGeneratorItem : public Generator::RewardGeneratorLeaf {
public:
    WeaponBlueprintInfo* blueprintInfo = nullptr;
    bool IsAvailable(Generator::RewardGeneratorProcess&) override { return blueprintInfo; }
    std::shared_ptr<IRewardItem> Create(int32_t amount) const override { return Make<WeaponBlueprintRewardItem>(blueprintInfo, amount); }
};
KORVASTEL_JSON(WeaponBlueprintGeneratorItem) {
    json.Name("blueprint");
    json.Key("item", &WeaponBlueprintGeneratorItem::blueprintInfo).Needed();
}

class WeaponBlueprintRewardItemModel : public Binding::ItemModel {};
KORVASTEL_TYPE(WeaponBlueprintRewardItem, "Korvastel.KX") {}
KORVASTEL_TYPE(WeaponBlueprintRewardItemModel, "Korvastel.KX") {
    type.OfItem<WeaponBlueprintRewardItem>("rewardItem");
    type.OfItem("blueprintInfo", &WeaponBlueprintRewardItem::blueprintInfo);
    type.OfItem("amount", &WeaponBlueprintRewardItem::amount);
}

} // namespace Korvastel::KX::Rewards
