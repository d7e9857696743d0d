#include "bench/bench.h"
#include "framework/core/components/component_storage.h"

namespace Korvastel::ComponentsBench {

using namespace Bench;
using namespace Components;

class IUpdatable : public virtual Interface {
public:
    virtual void Update() = 0;
};
class IHidden : public virtual Interface {};

template<int N> class Part : public Object, public virtual IHidden {
public:
    int value = N;
};
template<int N> class Active final : public Part<N>, public virtual IUpdatable {
public:
    void Update() override { ++this->value; }
};

// 18 components of which three are updated.
class Actor {
public:
    Actor() {
        [this]<int... N>(std::integer_sequence<int, N...>) { (Add<N>(), ...); }(std::make_integer_sequence<int, 18>());
    }
    ComponentStorage storage;
    std::vector<IUpdatable*> plain;
private:
    template<int N> void Add() {
        if constexpr (N % 6 == 3) {
            auto part = Make<Active<N>>();
            plain.push_back(part.get());
            storage.Add(part);
        } else {
            storage.Add(Make<Part<N>>());
        }
    }
};

KORVASTEL_BENCH("3 of 18 components invoked by interface / the same 3 in a vector of interface pointers", 4) {
    Actor actor;
    auto update = [&] { ComponentStorageUtils::InvokeComponents<IUpdatable>(actor.storage, [](IUpdatable& part) { part.Update(); }); };
    update();
    Require(Allocations([&] {
                ComponentStorageUtils::InvokeComponents<IUpdatable>(actor.storage, [&](IUpdatable&) { update(); });
            }) == 0,
            "invoking components allocates nothing, also from within");
    return Ratio(
        [&] {
            for (int i = 0; i < 64; ++i) update();
        },
        [&] {
            for (int i = 0; i < 64; ++i) {
                Use(i);
                for (auto* part : actor.plain) part->Update();
            }
        });
}

KORVASTEL_BENCH("a component found by class / a vector element read", 5) {
    Actor actor;
    std::vector<Object*> plain(18);
    size_t at = 7;
    return Ratio(
        [&] {
            for (int i = 0; i < 64; ++i) {
                Use(at);
                Use(actor.storage.Get<Active<9>>());
            }
        },
        [&] {
            for (int i = 0; i < 64; ++i) {
                Use(at);
                Use(plain[at]);
            }
        });
}

} // namespace Korvastel::ComponentsBench
