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

// 64 times each, so that the loop itself doesn't count.
template<class F> static double RatioToElement(const std::vector<Object*>& plain, size_t at, F&& find) {
    Require(find() == plain[at], "the right one is found");
    return Ratio(
        [&] {
            for (int i = 0; i < 64; ++i) {
                Use(at);
                Use(find());
            }
        },
        [&] {
            for (int i = 0; i < 64; ++i) {
                Use(at);
                Use(plain[at]);
            }
        });
}

KORVASTEL_BENCH("a service found among 200 / a vector element read", 5) {
    std::vector<ObjectPtr> services;
    [&]<int... N>(std::integer_sequence<int, N...>) { (services.push_back(Make<Service<N>>()), ...); }(std::make_integer_sequence<int, 200>());
    std::vector<Object*> plain;
    for (auto& service : services) plain.push_back(service.get());
    AppComponentRegistry::AddComponents(plain);
    return RatioToElement(plain, 150, [] { return AppComponentRegistry::Get<Service<150>>(); });
}

KORVASTEL_BENCH("the content item of a type / a vector element read", 5) {
    for (int i = 0; i < 200; ++i) Test::AddItem("Plain" + std::to_string(i), R"({"class":"StorageSourceInfo"})");
    Test::AddItem("Settings", R"({"class":"Settings"})");
    std::vector<Object*> plain;
    for (auto* item : DB::DBList::GetItems()) plain.push_back(&item->object());
    return RatioToElement(plain, 200, [] { return &DB::DBList::GetItem<Settings>(); });
}

} // namespace Korvastel::ServicesBench
