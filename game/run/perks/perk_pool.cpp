#include "game/run/perks/perk_pool.h"
#include "framework/core/random/random_utils.h"

namespace Korvastel::KX::Battle::Perks {

int32_t PerkList::GetPerkCounter(const IPerkInfo& perkInfo) const {
    auto known = std::ranges::find(_perks, &perkInfo, &PerkData::perkInfo);
    return known == _perks.end() ? 0 : known->counter;
}
int32_t& PerkList::CounterOf(IPerkInfo& perkInfo) {
    auto known = std::ranges::find(_perks, &perkInfo, &PerkData::perkInfo);
    return known == _perks.end() ? _perks.emplace_back(PerkData{&perkInfo, 0}).counter : known->counter;
}

float PerkPool::GetWeight(const PerkData& perk) const {
    return perk.weight - static_cast<float>(_perkList->GetPerkCounter(*perk.perkInfo)) * perk.penalty;
}

int32_t PerkPool::GetPerksLeft() {
    return static_cast<int32_t>(std::ranges::count_if(_perks, [&](const PerkData& perk) { return GetWeight(perk) > 0; }));
}

IPerkInfo* PerkPool::PopPerk(const PerkFilter& filter) {
    int32_t seed = Utils::CommonUtils::MergeHashcode(_random.Next(), _drawCounter++);
    auto drawn = Utils::RandomUtils::RandomItem(
        _perks, seed, [&](const PerkData& perk) { return !filter || filter(*perk.perkInfo) ? GetWeight(perk) : 0.f; });
    if (!drawn) return nullptr;
    _perkList->Take(*drawn->perkInfo);
    return drawn->perkInfo;
}

void PerkPoolUtils::ReturnPerks(IPerkPool& pool, const std::vector<IPerkInfo*>& offered, const IPerkInfo* picked) {
    for (auto* perkInfo : offered) {
        if (perkInfo && perkInfo == picked) picked = nullptr;
        else if (perkInfo) pool.ReturnPerk(*perkInfo);
    }
}

} // namespace Korvastel::KX::Battle::Perks
