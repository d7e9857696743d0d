#include "framework/core/pooling/list_pool.h"
#include <gtest/gtest.h>

namespace Korvastel::Pooling {

struct Record {
    int gets = 0, value = 0;
};

TEST(ObjectPool, HandsOutAgainWhatCameBack) {
    ObjectPool<Record> pool([](Record& record) { ++record.gets; }, [](Record& record) { record.value = 0; });
    {
        auto a = pool.Get(), b = pool.Get();
        a->value = 5;
        EXPECT_EQ(pool.countAll(), 2);
        EXPECT_EQ(pool.countInactive(), 0);
    }
    EXPECT_EQ(pool.countInactive(), 2);
    auto first = pool.Get(), second = pool.Get();
    EXPECT_NE(first, second);
    EXPECT_EQ(first->value + second->value, 0);
    EXPECT_EQ(pool.countAll(), 2);
#ifndef KORVASTEL_SANITIZE // there the memory is fresh
    EXPECT_EQ(first->gets, 2);
    auto* last = first.get();
    second.reset();
    first.reset();
    EXPECT_EQ(pool.Get().get(), last);
#endif
}

TEST(ListPool, GivesEmptyListsThatNestAndComeBackAlsoAfterAnError) {
    auto borrow = [] {
        auto outer = ListPoolUtils::Get<int>();
        EXPECT_TRUE(outer->empty());
        outer->assign({1, 2, 3});
        auto inner = ListPoolUtils::Get<int>();
        EXPECT_TRUE(inner->empty());
        inner->push_back(4);
        EXPECT_EQ(outer->size(), 3u);
        throw std::runtime_error("ends the scope");
    };
    EXPECT_THROW(borrow(), std::runtime_error);
    EXPECT_THROW(borrow(), std::runtime_error);
}

} // namespace Korvastel::Pooling
