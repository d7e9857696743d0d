#include "engine/types/type_builder.h"
#include "framework/core/collections/linq_replacement.h"
#include <gtest/gtest.h>
#include <list>
#include <set>

namespace Korvastel::Utils {

using Linq = LinqReplacement;
using Numbers = std::vector<int>;

static auto IsEven = [](int x) { return x % 2 == 0; };

struct Thing : Object {
    explicit Thing(int n = 0) : number(n) {}
    int number;
};
struct Record { // no reference, no plain value
    std::string name;
    int count = 0;
};

TEST(LinqReplacement, WorksOnlyAsFarAsTheWalkGoes) {
    Numbers numbers{1, 2, 3};
    int calls = 0;
    auto doubled = Linq::Select(numbers, [&](int x) { return ++calls, x * 2; });
    EXPECT_EQ(calls, 0);
    for (int x : doubled)
        if (x == 2) break;
    EXPECT_EQ(calls, 1);
    auto large = Linq::Where(doubled, [](int x) { return x > 2; });
    EXPECT_EQ(Linq::ToArray(large), (Numbers{4, 6}));
    EXPECT_EQ(calls, 4); // once for each element, though filtered
    numbers = {5};
    EXPECT_EQ(Linq::ToArray(large), (Numbers{10})); // nothing is kept between walks
}

TEST(LinqReplacement, KeepsTemporariesAndOtherSequences) {
    auto make = [] {
        auto odd = Linq::Where(std::vector<std::string>{"one", "three", "", "five"}, [](auto& text) { return !text.empty(); });
        return Linq::Select(odd, [](const std::string& text) { return text + "!"; });
    };
    EXPECT_EQ(Linq::ToList(make()), (std::vector<std::string>{"one!", "three!", "five!"}));
    std::vector<Record> records{{"a", 1}, {"b", 2}};
    for (Record& record : Linq::Where(records, [](auto& r) { return r.count > 1; })) record.name = "found";
    EXPECT_EQ(Linq::ToArray(Linq::Select(records, &Record::name)), (std::vector<std::string>{"a", "found"}));
}

TEST(LinqReplacement, LetsTheListChangeDuringTheWalk) {
    std::vector<char> letters{'a', 'b', 'c'};
    std::string seen;
    for (char letter : Linq::Where(letters, [](char) { return true; })) {
        seen += letter;
        std::erase(letters, letter);
    }
    EXPECT_EQ(seen, "ac");
}

TEST(LinqReplacement, FlattensListsOfEveryKind) {
    std::vector<Numbers> rows{{}, {1, 2}, {}, {3}, {}};
    EXPECT_EQ(Linq::ToArray(Linq::SelectMany(rows, [](auto& row) -> auto& { return row; })), (Numbers{1, 2, 3}));
    Numbers counts{0, 2, 0, 1};
    EXPECT_EQ(Linq::ToArray(Linq::SelectMany(counts, [](int n) { return Numbers(static_cast<size_t>(n), n); })), (Numbers{2, 2, 1}));
    EXPECT_EQ(Linq::Count(Linq::SelectMany(rows, [](auto& row) { return Linq::Where(row, IsEven); })), 1);
}

TEST(LinqReplacement, FindsReferencesAndValuesAsThemselvesAndRecordsByPointer) {
    Numbers numbers{1, 2, 3, 4};
    EXPECT_EQ(Linq::FirstOrDefault(numbers, IsEven), 2);
    EXPECT_EQ(Linq::FirstOrDefault(Numbers(), IsEven), 0);
    std::vector<Record> records{{"a", 1}, {"b", 2}};
    Record* found = Linq::FirstOrDefault(records, [](auto& r) { return r.count == 2; });
    EXPECT_EQ(found, &records[1]);
    std::optional<Record> taken = Linq::FirstOrDefault(std::vector<Record>{{"a", 1}}); // from a temporary
    EXPECT_EQ(taken->name, "a");
    auto thing = Make<Thing>(7);
    std::vector<std::shared_ptr<Thing>> things{Make<Thing>(1), thing};
    std::shared_ptr<Thing> seven = Linq::FirstOrDefault(things, [](auto& t) { return t->number == 7; });
    EXPECT_EQ(seven, thing);
    EXPECT_TRUE(Linq::Contains(things, thing));
    EXPECT_TRUE(Linq::Contains(std::set<int>{1, 2}, 2));
}

TEST(LinqReplacement, FollowsItsRulesForNumbers) {
    EXPECT_EQ(Linq::Sum(Numbers{std::numeric_limits<int>::max(), 1}, std::identity()), std::numeric_limits<int>::min());
    EXPECT_EQ(Linq::Sum(std::vector<float>{16777216, 1, 1}, std::identity()), 16777216);
    float nan = std::nanf("");
    EXPECT_TRUE(std::isnan(Linq::Max(std::vector<float>{nan, 1, 2})));
    EXPECT_EQ(Linq::Max(std::vector<float>{1, nan, 2}), 2);
    EXPECT_EQ(Linq::Min(Numbers{3, 7, 1}, [](int x) { return -x; }), -7);
    EXPECT_TRUE(Linq::All(Numbers(), IsEven));
    EXPECT_FALSE(Linq::Any(Numbers()));
}

TEST(LinqReplacement, NamesItsErrors) {
    auto message = [](auto&& call) -> std::string {
        try {
            call();
        } catch (const std::exception& error) { return error.what(); }
        return "";
    };
    EXPECT_EQ(message([] { Linq::First(Numbers()); }), "The source sequence is empty");
    EXPECT_EQ(message([] { Linq::Max(Numbers()); }), "The source sequence is empty");
    EXPECT_EQ(message([] { Linq::ElementAt(Numbers{1, 2, 3}, 3); }), "no elemenet at 3");
    EXPECT_EQ(message([] { Linq::ElementAt(std::list<int>{1}, -1); }), "no elemenet at -1");
    EXPECT_NE(message([] { Linq::ToDictionary(Numbers{1, 2, 3}, IsEven, std::identity()); }), "");
    std::vector<ObjectPtr> objects{Make<Thing>(1), nullptr, Make<Box<int>>(5)};
    auto things = Linq::Cast<Thing>(objects);
    int seen = 0;
    EXPECT_NE(message([&] {
                  for (auto thing : things) seen += thing ? thing->number : 10;
              }), "");
    EXPECT_EQ(seen, 11);
}

} // namespace Korvastel::Utils
