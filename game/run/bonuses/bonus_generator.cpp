#include "game/run/bonuses/bonus_generator.h"
#include "framework/content/factory/json_table.h"
#include "framework/core/random/random_utils.h"
#include "game/actors/stats/stat_utils.h"

namespace Korvastel::KX::Battle {

using Utils::RandomUtils;

namespace {

template<class Bonus, class F> bool Has(const BonusGeneratorProcess& process, F&& fits) {
    return std::ranges::any_of(process.bonusItems, [&](auto& drawn) {
        auto* bonus = Cast<Bonus>(drawn.get());
        return bonus && fits(*bonus);
    });
}

class CurrencySessionBonusGeneratorItemController final : public Object, public virtual ISessionBonusGeneratorItemController {
public:
    bool IsAvailable(ISessionBonusGeneratorItem& item, const BonusGeneratorProcess& process) override {
        return !Has<CurrencySessionBonusItem>(process, [info = As(item).currencyInfo](auto& bonus) { return bonus.currencyInfo == info; });
    }
    void Apply(ISessionBonusGeneratorItem& item, BonusGeneratorProcess& process) override {
        auto& currency = As(item);
        int32_t amount = RandomUtils::RangeBySeed(currency.minAmount, currency.maxAmount, process.randomSource->GetNextSeed());
        if (currency.roundAmount > 0) amount = currency.roundAmount * (amount / currency.roundAmount);
        process.bonusItems.push_back(Make<CurrencySessionBonusItem>(currency.currencyInfo, amount));
    }
private:
    static CurrencySessionBonusGeneratorItem& As(ISessionBonusGeneratorItem& item) { return dynamic_cast<CurrencySessionBonusGeneratorItem&>(item.object()); }
};

class StatSessionBonusGeneratorItemController final : public Object, public virtual ISessionBonusGeneratorItemController {
public:
    bool IsAvailable(ISessionBonusGeneratorItem& item, const BonusGeneratorProcess& process) override {
        return !Has<StatSessionBonusItem>(process, [info = As(item).statInfo](auto& bonus) { return bonus.statInfo == info; });
    }
    void Apply(ISessionBonusGeneratorItem& item, BonusGeneratorProcess& process) override {
        auto& stat = As(item);
        float amount = RandomUtils::RangeBySeed(stat.minAmount, stat.maxAmount, process.randomSource->GetNextSeed());
        process.bonusItems.push_back(Make<StatSessionBonusItem>(stat.statInfo, Stats::StatUtils::Round(amount, stat.roundAmount), stat.isPercent));
    }
private:
    static StatSessionBonusGeneratorItem& As(ISessionBonusGeneratorItem& item) { return dynamic_cast<StatSessionBonusGeneratorItem&>(item.object()); }
};

class PerkSessionBonusGeneratorItemController final : public Object, public virtual ISessionBonusGeneratorItemController {
public:
    bool IsAvailable(ISessionBonusGeneratorItem&, const BonusGeneratorProcess& process) override {
        return !Has<PerkSessionBonusItem>(process, [](auto&) { return true; });
    }
    void Apply(ISessionBonusGeneratorItem&, BonusGeneratorProcess& process) override { process.bonusItems.push_back(Make<PerkSessionBonusItem>()); }
};

} // namespace

bool TypedCompositeSessionBonusGeneratorItemController::IsAvailable(ISessionBonusGeneratorItem& item, const BonusGeneratorProcess& process) {
    auto* controller = _controllers.GetFor(item);
    return controller && controller->IsAvailable(item, process);
}
void TypedCompositeSessionBonusGeneratorItemController::Apply(ISessionBonusGeneratorItem& item, BonusGeneratorProcess& process) {
    if (auto* controller = _controllers.GetFor(item)) controller->Apply(item, process);
}

std::shared_ptr<ISessionBonusGeneratorItemController> BonusGenerator::CreateDefaultController() {
    auto controller = Make<TypedCompositeSessionBonusGeneratorItemController>();
    controller->AddController<CurrencySessionBonusGeneratorItem>(Make<CurrencySessionBonusGeneratorItemController>());
    controller->AddController<PerkSessionBonusGeneratorItem>(Make<PerkSessionBonusGeneratorItemController>());
    controller->AddController<StatSessionBonusGeneratorItem>(Make<StatSessionBonusGeneratorItemController>());
    return controller;
}

void BonusGenerator::Generate(BonusGeneratorProcess& process, int32_t amount) const {
    for (int32_t i = 0; i < amount; ++i) {
        std::vector<ISessionBonusGeneratorItem*> candidates;
        for (auto& item : items)
            if (item && generatorItemController->IsAvailable(*item, process)) candidates.push_back(item.get());
        if (candidates.empty()) return;
        generatorItemController->Apply(*RandomUtils::RandomItem(candidates, process.randomSource->GetNextSeed()), process);
    }
}

KORVASTEL_JSON(CurrencySessionBonusGeneratorItem) {
    json.Key("item", &CurrencySessionBonusGeneratorItem::currencyInfo).Needed();
    json.Key("minAmount", &CurrencySessionBonusGeneratorItem::minAmount);
    json.Key("maxAmount", &CurrencySessionBonusGeneratorItem::maxAmount);
    json.Key("roundAmount", &CurrencySessionBonusGeneratorItem::roundAmount);
}
KORVASTEL_JSON(StatSessionBonusGeneratorItem) {
    json.Key("item", &StatSessionBonusGeneratorItem::statInfo).Needed();
    json.Key("minAmount", &StatSessionBonusGeneratorItem::minAmount);
    json.Key("maxAmount", &StatSessionBonusGeneratorItem::maxAmount);
    json.Key("isPercent", &StatSessionBonusGeneratorItem::isPercent);
    json.Key("roundAmount", &StatSessionBonusGeneratorItem::roundAmount);
}
KORVASTEL_JSON(PerkSessionBonusGeneratorItem) {}

} // namespace Korvastel::KX::Battle
