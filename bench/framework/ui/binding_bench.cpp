#include "bench/bench.h"
#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::BindingBench {

using namespace Bench;
using namespace Korvastel::Binding;

class Widget : public Object, public virtual IDataReceiver {
public:
    int32_t order = 0, shown = 0;
    int32_t priority() const override { return order; }
    bool receiverEnabled() const override { return true; }
    void UpdateReceiver() override { ++shown; }
};

KORVASTEL_BENCH("a changed source with 200 receivers in 5 priorities / calling their updates", 5) {
    DataEventReceivers source;
    std::vector<std::shared_ptr<Widget>> widgets;
    std::vector<IDataReceiver*> receivers;
    for (int i = 0; i < 200; ++i) {
        widgets.push_back(Make<Widget>());
        widgets.back()->order = i % 5;
        receivers.push_back(widgets.back().get());
        source.AddReceiver(*widgets.back());
    }
    source.Invoke();
    Require(Allocations([&] { source.Invoke(); }) == 0, "a change doesn't allocate");
    return Ratio([&] { source.Invoke(); }, [&] { for (auto* receiver : receivers) receiver->UpdateReceiver(); });
}

} // namespace Korvastel::BindingBench
