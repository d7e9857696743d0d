#include "engine/app/log.h"
#include "framework/core/state/action_counter.h"
#include "framework/core/state/bool_request.h"
#include "framework/core/state/compressed_bool_array.h"
#include "framework/core/state/multi_comparer.h"
#include "framework/core/state/typed_proxy_storage.h"
#include <gtest/gtest.h>

namespace Korvastel::Extended {

TEST(BoolRequest, TellsWhetherTheStateChanged) {
    BoolRequest request;
    EXPECT_FALSE(request.Dec());
    EXPECT_TRUE(request.Inc());
    EXPECT_FALSE(request.Inc());
    EXPECT_FALSE(request.Dec());
    EXPECT_TRUE(request.Dec());
    EXPECT_TRUE(request.Set(INT32_MAX));
    EXPECT_FALSE(request.Inc());
    EXPECT_FALSE(request.Set(-1));
    EXPECT_TRUE(request.state());
    EXPECT_TRUE(request.Set(0));
}

TEST(ActionCounter, EndsAtItsLimit) {
    EXPECT_TRUE(ActionCounter().done());
    ActionCounter counter(2);
    counter.Increase();
    EXPECT_FALSE(counter.done());
    counter.Increase();
    EXPECT_TRUE(counter.done());
    counter.unlimited = true;
    EXPECT_FALSE(counter.done());
    counter.unlimited = false;
    counter.Restart();
    EXPECT_FALSE(counter.done());
}

TEST(CompressedBoolArray, KeepsTheStoredForm) {
    CompressedBoolArray flags;
    flags.SetState(1000, false);
    flags.SetState(40, true);
    EXPECT_EQ(flags.GetChunks(), (std::vector<int32_t>{0, 256}));
    flags.SetState(31, true);
    EXPECT_EQ(flags.GetChunks()[0], INT32_MIN);
    EXPECT_TRUE(flags.GetState(31) && flags.GetState(40));
    EXPECT_FALSE(flags.GetState(30) || flags.GetState(1000));
    flags.SetState(40, false);
    flags.Erase();
    EXPECT_EQ(flags.GetChunks().size(), 1u);
    flags.SetState(31, false);
    flags.Erase();
    EXPECT_TRUE(flags.GetChunks().empty());
}

TEST(TypedProxyStorage, FindsHandlersOfExactlyOneClass) {
    struct Price : Object {};
    struct Discount : Price {};
    struct Handler {};
    TypedProxyStorage<Handler> storage;
    auto handler = std::make_shared<Handler>();
    storage.Add<Price>(handler);
    EXPECT_THROW(storage.Add<Price>(handler), std::invalid_argument);
    Price price;
    Discount discount;
    EXPECT_EQ(storage.GetFor(price), handler.get());
    Log::Capture log;
    EXPECT_EQ(storage.GetFor(discount), nullptr);
    EXPECT_EQ(log.text(), "Unknown Handler type: \"Discount\"\n");
    EXPECT_TRUE(storage.Remove(typeid(Price)));
    EXPECT_FALSE(storage.Remove(typeid(Price)));
}

TEST(MultiComparer, TriesItsKeysInOrder) {
    struct Item {
        int rarity;
        std::string name;
    };
    MultiComparer<Item> order;
    order.Add(&Item::rarity, true, [](const Item& item) { return item.rarity > 0; });
    order.Add(&Item::name, [](const std::string& a, const std::string& b) { return a.compare(b); });
    std::vector<Item> items = {{1, "b"}, {2, "d"}, {1, "a"}, {2, "c"}};
    std::stable_sort(items.begin(), items.end(), order);
    std::string names;
    for (auto& item : items) names += item.name;
    EXPECT_EQ(names, "cdab");
    EXPECT_GT(order.Compare({0, "z"}, {9, "a"}), 0); // the first key can't be used
    EXPECT_EQ(order.Compare({1, "a"}, {1, "a"}), 0);
}

} // namespace Korvastel::Extended
