#pragma once
#include "framework/core/pooling/object_pool.h"
#include <functional>

namespace Korvastel::Lambda {

// What a loop does with each item, for loops that are written once and called with many things to do.
template<class T> class IItemHandler {
public:
    virtual ~IItemHandler() = default;
    virtual void Handle(T& item) = 0;
};

// Calls an action, with one argument more where it is given one.
template<class T, class TArg1 = void> class ActionItemHandler final : public IItemHandler<T> {
public:
    TArg1 arg1{};
    std::function<void(T& item, TArg1& arg1)> action;
    void Handle(T& item) override { action(item, arg1); }
};
template<class T> class ActionItemHandler<T, void> final : public IItemHandler<T> {
public:
    std::function<void(T& item)> action;
    void Handle(T& item) override { action(item); }
};

// Does with an item what a handler or a plain function says.
template<class T, class F> void Handle(F& handler, T& item) {
    if constexpr (std::derived_from<F, IItemHandler<T>>) handler.Handle(item);
    else handler(item);
}

} // namespace Korvastel::Lambda

namespace Korvastel::Pooling::Lambda {

using Korvastel::Lambda::ActionItemHandler;

template<class... Args> class ActionItemHandlerPool {
public:
    static Pooled<ActionItemHandler<Args...>> Get() { return _pool.Get(); }
private:
    static inline ObjectPool<ActionItemHandler<Args...>> _pool{nullptr, [](ActionItemHandler<Args...>& handler) { handler = {}; }};
};

class ActionItemHandlerPoolUtils {
public:
    // Without an action; it forgets the one that it is given when its scope ends.
    //     auto handler = ActionItemHandlerPoolUtils::Get<IRoomInitializer>();
    //     handler->action = std::ref(action);
    template<class... Args> static Pooled<ActionItemHandler<Args...>> Get() { return ActionItemHandlerPool<Args...>::Get(); }
};

} // namespace Korvastel::Pooling::Lambda
