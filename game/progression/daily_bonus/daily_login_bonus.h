#pragma once
#include "game/app/menu/menu_start.h"

namespace Korvastel::KX::DailyBonus {

// The ladder of daily rewards.
class DailyLoginBonusRewardController : public virtual Interface {
public:
    virtual bool hasMoreDays() const = 0;
    virtual float timeLeft() const = 0; // seconds until the next day can be claimed, never below 0
};

// Shows the daily bonus when a day can be claimed, and goes on when the form has closed.
class DailyLoginBonusMenuStart : public Object, public virtual Menu::IMenuStart {
public:
    void Start(const Callback<>& callback) override;
};

} // namespace Korvastel::KX::DailyBonus
