#include "bench/bench.h"
#include "framework/content/delegates/message_delegate.h"
#include "framework/content/delegates/property_delegate.h"

namespace Korvastel::DelegatesBench {

using namespace Bench;
using namespace Delegates;

class Slider : public Object {
public:
    float value() const { return _value; }
    void setValue(float value) { _value = value; }
    void Move(float by, int32_t steps) { _value += by * static_cast<float>(steps); }
private:
    float _value = 0;
};
KORVASTEL_TYPE(Slider, "Bench") {
    type.Property("value", &Slider::value, &Slider::setValue);
    type.Method("Move", &Slider::Move);
}

KORVASTEL_BENCH("a float read and written by a member path / by two std::function", 3) {
    auto slider = Make<Slider>();
    auto path = PropertyDelegate::Create(*slider, "value");
    Require(path.Initialize<float>(), "the property is found");
    std::function<float()> get = [target = slider.get()] { return target->value(); };
    std::function<void(float)> set = [target = slider.get()](float value) { target->setValue(value); };
    return Ratio(
        [&] {
            for (int i = 0; i < 64; ++i) path.SetValue(path.GetValue<float>() + 1);
        },
        [&] {
            for (int i = 0; i < 64; ++i) set(get() + 1);
        });
}

KORVASTEL_BENCH("a method of two arguments called by its path / by a std::function", 9) { // 5 to 8 on a processor that others use, too
    auto slider = Make<Slider>();
    MessageDelegate path;
    path.target = slider.get();
    path.methodName = "Move";
    path.argsCount = 2;
    Require(path.Initialize(), "the method is found");
    std::function<void(float, int32_t)> move = [target = slider.get()](float by, int32_t steps) { target->Move(by, steps); };
    return Ratio(
        [&] {
            for (int i = 0; i < 64; ++i) path.Invoke(0.5f, i);
        },
        [&] {
            for (int i = 0; i < 64; ++i) move(0.5f, i);
        });
}

} // namespace Korvastel::DelegatesBench
