#include "game/progression/rewards/generator/reward_generator_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Rewards::Generator {

using Factory::Json::JsonTables::Read;
using Json::JsonValuesUtils;

KORVASTEL_JSON(RewardListGeneratorItem::ListItem) {
    using ListItem = RewardListGeneratorItem::ListItem;
    json.Key("minAmount", &ListItem::minAmount);
    json.Key("maxAmount", &ListItem::maxAmount);
    json.Key("chance", &ListItem::chance, 1);
    json.Inline(&ListItem::item);
}
KORVASTEL_JSON(RewardListGeneratorItem) {
    json.Key("id", &RewardListGeneratorItem::id).Needed();
    json.Key("items", &RewardListGeneratorItem::list);
}
KORVASTEL_JSON(RewardPoolGeneratorItem::PoolItem) {
    using PoolItem = RewardPoolGeneratorItem::PoolItem;
    json.Key("weight", &PoolItem::weight);
    json.Key("minAmount", &PoolItem::minAmount);
    json.Key("maxAmount", &PoolItem::maxAmount);
    json.Inline(&PoolItem::item);
}
KORVASTEL_JSON(RewardPoolGeneratorItem) {
    json.Key("id", &RewardPoolGeneratorItem::id).Needed();
    json.Key("preview", &RewardPoolGeneratorItem::previewRewardSource);
    json.Key("items", &RewardPoolGeneratorItem::poolItems);
}
KORVASTEL_JSON(ReferenceRewardGeneratorItem) {
    json.Name("reward");
    json.Key("item", &ReferenceRewardGeneratorItem::id).Needed();
}

void RewardGeneratorBalance::AddData(const HashPtr& data) {
    auto add = [&]<class T>(const char* key, std::type_identity<T>) {
        for (HashPtr child : JsonValuesUtils::GetChildren(data, key)) {
            if (!child) continue;
            auto item = Make<T>();
            Read(*item, child);
            _items[item->id] = item;
        }
    };
    add("pools", std::type_identity<RewardPoolGeneratorItem>());
    add("rewards", std::type_identity<RewardListGeneratorItem>());
}

std::shared_ptr<IRewardGeneratorItem> RewardGeneratorBalance::GetRewardGeneratorItem(const std::string& id) {
    auto at = _items.find(id);
    return at == _items.end() ? nullptr : at->second;
}
void RewardGeneratorBalance::Clear() {
    _items.clear();
    MarkAsChanged();
}
void RewardGeneratorBalance::Reload(const HashPtr& data) {
    _items.clear();
    AddData(data);
    MarkAsChanged();
}

KORVASTEL_TYPE(ServerRewardBalance, "Korvastel.KX") {}
KORVASTEL_TYPE(LocalRewardBalance, "Korvastel.KX") {}

} // namespace Korvastel::KX::Rewards::Generator
