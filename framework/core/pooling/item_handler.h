#pragma once
#include "framework/core/pooling/object_pool.h"
#include <functional>
#include <tuple>

namespace Korvastel::Lambda {

// What a loop calls on each item, with state of its own. It can stand wherever a loop takes any callable.
template<class TItem> class IItemHandler {
public:
    virtual ~IItemHandler() = default;
    virtual void Handle(TItem& item) = 0;
    void operator()(TItem& item) { Handle(item); }
};

// An action, with the arguments that it gets besides the item.
template<class TItem, class... Args> class ActionItemHandler final : public IItemHandler<TItem> {
public:
    void Handle(TItem& item) override {
        std::apply([&](Args&... args) { action(item, args...); }, arguments);
    }
    std::function<void(TItem&, Args...)> action;
    std::tuple<Args...> arguments;
};

} // namespace Korvastel::Lambda

namespace Korvastel::Pooling::Lambda {

class ActionItemHandlerPoolUtils {
public:
    // Without action and arguments; the borrower sets them.
    template<class TItem, class... Args> static auto Get() {
        using Handler = Korvastel::Lambda::ActionItemHandler<TItem, Args...>;
        static ObjectPool<Handler> pool(nullptr, [](Handler& handler) {
            handler.action = nullptr;
            handler.arguments = {};
        });
        return pool.Get();
    }
};

} // namespace Korvastel::Pooling::Lambda
