#include "game/rewards/generator/reward_generator_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Rewards::Generator {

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

struct RewardData {
    std::vector<std::shared_ptr<RewardPoolGeneratorItem>> pools;
    std::vector<std::shared_ptr<RewardListGeneratorItem>> rewards;
};
KORVASTEL_JSON(RewardData) {
    json.Key("pools", &RewardData::pools);
    json.Key("rewards", &RewardData::rewards);
}
static const DB::TextCheck section("Data", &Factory::Json::CheckText<RewardData>, "rewards");

void RewardGeneratorBalance::AddData(const HashPtr& data) {
    RewardData read;
    Factory::Json::JsonTables::Read(read, data);
    for (auto& pool : read.pools) _items[pool->id] = pool;
    for (auto& list : read.rewards) _items[list->id] = list;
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
