#include "bench/bench.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/content/database/db_list.h"
#include "tests/support/content.h"

namespace Korvastel::ServicesBench {

using namespace Bench;
using AppComponents::AppComponentRegistry;

template<int N> class Service final : public Object {};
class Settings final : public DB::DBItem {};
KORVASTEL_TYPE(Settings, "Bench") {}

// 64 finds each, so that the loop itself doesn't count.
template<class... F> static double RatioToElement(const std::vector<Object*>& plain, size_t at, F&&... finds) {
    size_t next = at;
    Require(((finds() == plain[next++]) && ...), "the right one is found");
    auto repeat = [&](auto&& read) {
        for (size_t i = 0; i < 64 / sizeof...(F); ++i) {
            size_t place = at;
            (read(place++, finds), ...);
        }
    };
    return Ratio(
        [&] {
            repeat([](size_t place, auto& find) {
                Use(place);
                Use(find());
            });
        },
        [&] {
            repeat([&](size_t place, auto&) {
                Use(place);
                Use(plain[place]);
            });
        });
}

KORVASTEL_BENCH("a service found among 200 / a vector element read", 5) {
    std::vector<ObjectPtr> services;
    [&]<int... N>(std::integer_sequence<int, N...>) { (services.push_back(Make<Service<N>>()), ...); }(std::make_integer_sequence<int, 200>());
    std::vector<Object*> plain;
    for (auto& service : services) plain.push_back(service.get());
    AppComponentRegistry::AddComponents(plain);
    // Eight in turn: how quickly a single one is found depends on where the program was loaded.
    return [&]<int... N>(std::integer_sequence<int, N...>) {
        return RatioToElement(plain, 150, [] { return AppComponentRegistry::Get<Service<150 + N>>(); }...);
    }(std::make_integer_sequence<int, 8>());
}

KORVASTEL_BENCH("the content item of a type / a vector element read", 5) {
    for (int i = 0; i < 200; ++i) Test::AddItem("Plain" + std::to_string(i), R"({"class":"StorageSourceInfo"})");
    Test::AddItem("Settings", R"({"class":"Settings"})");
    std::vector<Object*> plain;
    for (auto* item : DB::DBList::GetItems()) plain.push_back(&item->object());
    return RatioToElement(plain, 200, [] { return &DB::DBList::GetItem<Settings>(); });
}

} // namespace Korvastel::ServicesBench
