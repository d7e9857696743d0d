#include "game/collection/items/weapon_stats.h"
#include "engine/math/rounding.h"
#include "framework/content/components/base_app_component.h"
#include "framework/core/collections/array_utils.h"
#include "game/characters/stats/stat_utils.h"

namespace Korvastel::KX::Weapons {

using Inventory::IInventoryItem;
using Inventory::InventoryItemFeat;
using Inventory::InventoryItemStat;
using Inventory::ItemFeats;

static WeaponBalanceContainer* Balance() { return AppComponentRegistry::Get<WeaponBalanceContainer>(); }

ItemStats WeaponStatsProvider::GetStats(IInventoryItem& item) {
    auto& weapon = *Cast<IInventoryWeapon>(&item);
    ItemStats stats;
    if (!Balance()) return stats;
    if (auto* row = Balance()->GetWeaponBaseBalance(weapon)) stats = row->baseStats;
    for (auto& modifier : Balance()->GetModifiersOf(weapon)) stats.insert(stats.end(), modifier->stats.begin(), modifier->stats.end());
    return stats;
}

ItemStats WeaponStatsProvider::GetMenuVisualStats(IInventoryItem& item) {
    auto* row = Balance() ? Balance()->GetWeaponBaseBalance(*Cast<IInventoryWeapon>(&item)) : nullptr;
    if (!row) return {};
    auto& map = Stats::StatUtils::Map();
    auto total = [&](const Stats::StatInfo* info) {
        Stats::StatCalculation calculation;
        for (auto& stat : row->baseStats)
            if (stat->statInfo == info) calculation.AddModifier(stat->amount, stat->modifierOrder);
        return Truncate(calculation.GetTotalValue());
    };
    int32_t damage = total(map.attackDamageInfo), speed = total(map.attackSpeedInfo), amount = total(map.baseProjectileAmountInfo);
    int32_t damagePerSecond = Truncate(Stats::StatUtils::GetDamagePerSecond(static_cast<float>(damage), static_cast<float>(speed)));
    ItemStats lines;
    auto add = [&](Stats::StatInfo* info, int32_t value, std::string text) {
        auto line = lines.emplace_back(Make<InventoryItemStat>());
        line->statInfo = info;
        line->amount = static_cast<float>(value);
        line->formattedValue = std::move(text);
    };
    add(map.attackDamageInfo, damage, amount > 1 ? Format("{0}x{1}", damage, amount) : std::to_string(damage));
    add(map.attackSpeedInfo, speed, std::to_string(speed));
    add(map.damagePerSecondInfo, damagePerSecond, std::to_string(damagePerSecond));
    return lines;
}

static int32_t IndexOf(const InventoryItemFeat& feat) { return feat.rarityInfo ? feat.rarityInfo->index : 0; }

ItemFeats WeaponStatsProvider::GetFeats(IInventoryItem& item) {
    auto& weapon = *Cast<IInventoryWeapon>(&item);
    ItemFeats feats;
    if (!Balance() || !Balance()->GetWeaponBaseBalance(weapon)) return feats;
    for (auto& modifier : Balance()->GetModifiersOf(weapon)) {
        auto feat = CreateFeatFromModifier(*modifier);
        Utils::ArrayUtils::InsertAfter(feats, feat, [&](auto& other) { return IndexOf(*other) >= IndexOf(*feat); });
    }
    return feats;
}

std::shared_ptr<InventoryItemFeat> WeaponStatsProvider::CreateFeatFromModifier(const WeaponModifier& modifier) {
    auto feat = Make<InventoryItemFeat>();
    feat->positive = true;
    feat->rarityInfo = modifier.rarityInfo;
    feat->text = modifier.id + "@Description";
    feat->mechanics = modifier.mechanics;
    return feat;
}

} // namespace Korvastel::KX::Weapons
