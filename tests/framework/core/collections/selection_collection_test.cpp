#include "framework/core/collections/selection_collection.h"
#include <gtest/gtest.h>

namespace Korvastel::Collections {

TEST(SelectionCollection, FollowsItsSource) {
    using View = SelectionCollection<int>;
    std::vector<int> source = {1, 2, 3};
    auto view = View::SelectCollection(source, [](int number) { return number * 10; });
    std::string seen;
    for (int number : view) {
        if (number == 20) source.push_back(4);
        seen += std::to_string(number) + ' ';
    }
    EXPECT_EQ(seen, "10 20 30 40 ");
    EXPECT_EQ(view.IndexOf(20), 1);
    EXPECT_EQ(view.IndexOf(25), -1);
    EXPECT_THROW(view[4], std::out_of_range);

    auto owning = View::SelectCollection(std::vector<int>{5, 6}, std::negate<>());
    EXPECT_EQ(owning[1], -6);
}

} // namespace Korvastel::Collections
