#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/core/state/typed_proxy_storage.h"
#include "game/app/transactions/app_transaction.h"
#include "game/economy/prices/price.h"

namespace Korvastel::KX::Economy {

using Transactions::AppTransaction;

// Pending: the player pays in the store, which gives him the goods in a transaction of its own.
enum class PriceSpendResult { Error, Canceled, Success, Pending };

// Found as an app component. Nobody can afford a price that is missing.
class IPriceController : public virtual Interface {
public:
    virtual bool CanAfford(IPrice* price) = 0;
    virtual bool IsFree(IPrice* price) = 0;
    // As part of the transaction, which the caller completes on Success only. The answer may come in a later frame, when an advertisement
    // has been watched.
    virtual void Spend(IPrice* price, AppTransaction& transaction, const Callback<PriceSpendResult>& callback) = 0;
};

// Asked when the player wants something that he can't afford. True when it took care of that.
class IPriceLackResolver : public virtual Interface {
public:
    virtual bool Resolve(IPrice* price) = 0;
};
// Hears of every price that was paid, or will be in the store.
class IPriceSpendHandler : public virtual Interface {
public:
    virtual void HandleSpend(IPrice& price, AppTransaction& transaction) = 0;
};

// Where everything in the game is paid. Each class of prices has its handler.
class PriceController : public BaseAppComponent, public virtual IPriceController, public virtual IPriceLackResolver {
public:
    bool CanAfford(IPrice* price) override;
    bool IsFree(IPrice* price) override;
    void Spend(IPrice* price, AppTransaction& transaction, const Callback<PriceSpendResult>& callback) override;
    bool Resolve(IPrice* price) override;
    void OnCreate() override;
    void OnSwitchOn() override; // what can be afforded changes with every currency
private:
    IPriceController* HandlerOf(IPrice* price) { return price ? _handlers.GetFor(*price) : nullptr; }
    Extended::TypedProxyStorage<IPriceController> _handlers;
    std::vector<std::shared_ptr<IPriceLackResolver>> _lackResolvers;
};

} // namespace Korvastel::KX::Economy
