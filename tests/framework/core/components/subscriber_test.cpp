#include "framework/core/components/changeable.h"
#include "framework/core/components/subscriber.h"
#include <gtest/gtest.h>

namespace Korvastel::Subscriptions {

struct Source : Object, virtual IChangeable {
    explicit Source(char name_) : name(name_) {}
    Event<>& changed() override { return event; }
    Event<> event;
    char name;
};
struct Listener : Object, virtual ISubscriber<Source> {
    void Subscribe(Source* source) override { calls += {'+', source ? source->name : '0'}; }
    void Unsubscribe(Source* source) override { calls += {'-', source ? source->name : '0'}; }
    std::string Calls() { return std::exchange(calls, {}); }
    std::string calls;
};

TEST(DynamicSourceSubscription, FollowsTheCurrentSourceWhileEnabled) {
    Source a('a'), b('b');
    Listener listener;
    DynamicSourceSubscription<Source> subscription;
    subscription.UpdateSource(&a, listener);
    subscription.UpdateSource(&b, listener);
    subscription.Disable(listener);
    EXPECT_EQ(listener.Calls(), "");
    subscription.Enable(listener);
    subscription.Enable(listener);
    subscription.UpdateSource(&b, listener);
    EXPECT_EQ(listener.Calls(), "+b");
    subscription.UpdateSource(&a, listener);
    subscription.ClearSource(listener);
    EXPECT_EQ(listener.Calls(), "-b+a-a");
    {
        Source shortLived('s');
        subscription.UpdateSource(&shortLived, listener);
    }
    subscription.UpdateSource(&b, listener);
    subscription.Disable(listener);
    EXPECT_EQ(listener.Calls(), "+s+b-b");
}

TEST(SubscriberProxy, PassesSourcesOfItsType) {
    Source a('a');
    Object other;
    Listener listener;
    SubscriberProxy<Source> proxy(listener);
    proxy.Subscribe(&a);
    proxy.Unsubscribe(nullptr);
    EXPECT_THROW(proxy.Subscribe(&other), std::bad_cast);
    EXPECT_EQ(listener.Calls(), "+a-0");
}

} // namespace Korvastel::Subscriptions
