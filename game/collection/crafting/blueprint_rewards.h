#pragma once
#include "game/collection/crafting/craft_menu.h"
#include "game/rewards/generator/currency_reward.h"

namespace Korvastel::KX::Rewards {

using Weapons::WeaponBlueprintInfo;

class WeaponBlueprintRewardItem : public CurrencyRewardItem {
public:
    using CurrencyRewardItem::CurrencyRewardItem;
    WeaponBlueprintInfo* blueprintInfo() const { return Cast<WeaponBlueprintInfo>(currencyInfo); }
    bool isKnown() const override { return blueprintInfo(); } // another currency is none
};

} // namespace Korvastel::KX::Rewards
