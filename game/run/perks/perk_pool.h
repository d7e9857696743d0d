#pragma once
#include "framework/core/random/seeded_random.h"
#include "game/run/perks/perk.h"

namespace Korvastel::KX::Battle::Perks {

// How often each perk is out of the pools: offered now, or taken.
class PerkList : public Object {
public:
    int32_t GetPerkCounter(const IPerkInfo& perkInfo) const;
    void Take(IPerkInfo& perkInfo) { ++CounterOf(perkInfo); }
    void Return(IPerkInfo& perkInfo) { --CounterOf(perkInfo); }
private:
    struct PerkData {
        IPerkInfo* perkInfo;
        int32_t counter;
    };
    int32_t& CounterOf(IPerkInfo& perkInfo);
    std::vector<PerkData> _perks;
};

using PerkFilter = std::function<bool(const IPerkInfo& perkInfo)>;

class IPerkPool : public virtual Interface {
public:
    virtual int32_t GetPerksLeft() = 0;
    virtual IPerkInfo* PopPerk(const PerkFilter& filter = {}) = 0; // none when nothing is left that passes
    virtual void ReturnPerk(IPerkInfo& perkInfo) = 0;
};

// Draws perks by weight. Each copy that is out of the pools takes its penalty off a perk's weight, in every pool of the battle.
class PerkPool : public Object, public virtual IPerkPool {
public:
    PerkPool(std::shared_ptr<PerkList> perkList, int32_t seed) : _perkList(std::move(perkList)), _random(seed) {}
    void AddPerk(IPerkInfo& perkInfo, float weight, float penalty) { _perks.push_back({&perkInfo, weight, penalty}); }
    int32_t GetPerksLeft() override;
    bool HasMore() { return GetPerksLeft() > 0; }
    IPerkInfo* PopPerk(const PerkFilter& filter = {}) override;
    void ReturnPerk(IPerkInfo& perkInfo) override { _perkList->Return(perkInfo); }
private:
    struct PerkData {
        IPerkInfo* perkInfo;
        float weight, penalty;
    };
    float GetWeight(const PerkData& perk) const;
    std::shared_ptr<PerkList> _perkList;
    std::vector<PerkData> _perks;
    SeededRandom _random;
    int32_t _drawCounter = 0;
};

// How often offers may still be exchanged.
class PerkRerollCounter : public Object {
public:
    int32_t max = 0, used = 0;
    int32_t left() const { return max - used; }
    bool HasReroll() const { return used < max; }
    void OnReroll() { ++used; }
};

namespace PerkPoolUtils {
// Gives an offer back, but for one copy of what was picked.
void ReturnPerks(IPerkPool& pool, const std::vector<IPerkInfo*>& offered, const IPerkInfo* picked = nullptr);
} // namespace PerkPoolUtils

} // namespace Korvastel::KX::Battle::Perks
