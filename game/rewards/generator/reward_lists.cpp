#include "game/rewards/generator/reward_lists.h"
#include "engine/math/saturate.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Rewards::Generator {

using Utils::RandomUtils;

bool RewardListGeneratorItem::IsAvailable(RewardGeneratorProcess& process) {
    return list.empty() ||
           std::any_of(list.begin(), list.end(), [&](auto& entry) { return entry.item && entry.item->IsAvailable(process); });
}
void RewardListGeneratorItem::Apply(RewardGeneratorProcess& process, int32_t amount) {
    for (; amount > 0 && !list.empty() && process.mayDraw(); --amount) {
        for (auto& entry : list) {
            int32_t seed = process.seed; // for the chance and the amount
            process.UpdateSeed();
            if (RandomUtils::IsChance(entry.chance, seed) && entry.item && entry.item->IsAvailable(process))
                entry.item->Apply(process, RandomUtils::RangeBySeed(entry.minAmount, entry.maxAmount, seed));
        }
    }
}

bool RewardPoolGeneratorItem::IsAvailable(RewardGeneratorProcess& process) {
    return std::any_of(poolItems.begin(), poolItems.end(), [&](auto& entry) { return entry.item && entry.item->IsAvailable(process); });
}
void RewardPoolGeneratorItem::Apply(RewardGeneratorProcess& process, int32_t amount) {
    std::vector<const PoolItem*> available;
    for (auto& entry : poolItems)
        if (entry.item && entry.item->IsAvailable(process)) available.push_back(&entry);
    if (available.empty()) return;
    int32_t seed = process.seed;
    auto picked = RandomUtils::RandomItem(available, seed, [](auto* entry) { return entry->weight; });
    process.UpdateSeed();
    if (!picked) return;
    int32_t each = RandomUtils::RangeBySeed(picked->minAmount, picked->maxAmount, seed);
    picked->item->Apply(process, Saturate(int64_t{amount} * each));
}
void RewardPoolGeneratorItem::InsertPreview(RewardGeneratorProcess& process, int32_t amount) {
    auto item = previewRewardSource ? previewRewardSource->GetPreviewRewardItem(amount) : nullptr;
    if (item) process.AddRewardItem(std::move(item));
}

bool ReferenceRewardGeneratorItem::IsAvailable(RewardGeneratorProcess& process) {
    bool available = false;
    process.Resolve(id, [&](auto& item) { available = item.IsAvailable(process); });
    return available;
}
void ReferenceRewardGeneratorItem::Apply(RewardGeneratorProcess& process, int32_t amount) {
    process.Resolve(id, [&](auto& item) { item.Apply(process, amount); });
}
void ReferenceRewardGeneratorItem::InsertPreview(RewardGeneratorProcess& process, int32_t amount) {
    process.Resolve(id, [&](auto& item) { item.InsertPreview(process, amount); });
}

} // namespace Korvastel::KX::Rewards::Generator
