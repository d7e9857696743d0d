#pragma once
#include "game/economy/currencies/currency_info.h"
#include "game/rewards/generator/reward_generator.h"

namespace Korvastel::KX::Rewards {

class CurrencyRewardItem : public Object, public virtual ICountableRewardItem {
public:
    CurrencyRewardItem() = default;
    CurrencyRewardItem(Economy::CurrencyInfo* currency, int32_t amount) : currencyInfo(currency), amount(amount) {}
    Economy::CurrencyInfo* currencyInfo = nullptr;
    int32_t amount = 0;
    int32_t GetAmount() const override { return amount; }
    void Apply(AppTransaction& transaction) override;
    bool IsEqual(const IRewardItem& other) const override;
    bool Merge(const IRewardItem& other) override;
    bool isKnown() const override { return currencyInfo; }
    std::shared_ptr<ICountableRewardItem> CopySmallChange() const override { return Make<CurrencyRewardItem>(currencyInfo, amount); }
};

class CurrencyGeneratorItem : public Generator::RewardGeneratorLeaf {
public:
    Economy::CurrencyInfo* currencyInfo = nullptr;
    bool IsAvailable(Generator::RewardGeneratorProcess&) override { return currencyInfo; }
    std::shared_ptr<IRewardItem> Create(int32_t amount) const override { return Make<CurrencyRewardItem>(currencyInfo, amount); }
    std::string ToString() const override { return "GeneratorCurrency-" + (currencyInfo ? currencyInfo->name() : ""); }
};

} // namespace Korvastel::KX::Rewards
