#include "bench/bench.h"
#include "engine/content/tree.h"
#include "framework/core/pooling/list_pool.h"
#include "framework/core/scene/instance_pool.h"

namespace Korvastel::PoolingBench {

using namespace Bench;
using namespace Pooling;

class Part : public Component {
public:
    void OnFrame() override {}
};
KORVASTEL_TYPE(Part, "Bench") {}

KORVASTEL_BENCH("borrowing and filling a pooled list of 100 / filling a list that is kept", 1.5) {
    std::vector<int> kept;
    auto fill = [](std::vector<int>& list) {
        for (int i = 0; i < 100; ++i) list.push_back(i);
        Use(list);
    };
    auto borrow = [&] { fill(*ListPoolUtils::Get<int>()); };
    borrow();
    Require(Allocations(borrow) == 0, "a pooled list allocates nothing once warm");
    return Ratio(borrow, [&] {
        kept.clear();
        fill(kept);
    });
}

KORVASTEL_BENCH("taking and recycling a pooled instance of 50 objects / copying and destroying it", 0.25) {
    auto& source = SceneObject::Create("source");
    for (int i = 1; i < 50; ++i) SceneObject::Create("part", i % 7 == 1 ? &source : source.children().back().get()).Add<Part>();
    auto& parent = SceneObject::Create("parent");
    InstancePoolManager manager(parent);
    auto takeAndRecycle = [&] { PoolUtils::Recycle(manager.PoolClone(source, &parent, true)); };
    takeAndRecycle();
    Require(Allocations(takeAndRecycle) == 0, "a pooled instance allocates nothing once warm");
    return Ratio(takeAndRecycle, [&] { SceneObject::Copy(source, &parent).DestroyNow(); });
}

} // namespace Korvastel::PoolingBench
