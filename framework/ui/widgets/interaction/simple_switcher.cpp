#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::Extended {

// Something that screens switch on and off.
class SimpleSwitcher : public Korvastel::Binding::DataSource {
public:
    Event<> stateChanged;
    bool defaultState = false; // until it is switched

    bool currentState() const { return _currentState.value_or(defaultState); }
    void setCurrentState(bool state) {
        if (_currentState == state) return;
        _currentState = state;
        OnDataChanged();
        stateChanged();
    }
    bool hasState() const { return _currentState.has_value(); }
    void Switch() { setCurrentState(!currentState()); }
    void Activate() { setCurrentState(true); }
    void Deactivate() { setCurrentState(false); }
    void ResetState() {
        _currentState.reset();
        OnDataChanged();
    }
private:
    std::optional<bool> _currentState;
};
KORVASTEL_TYPE(SimpleSwitcher, "Korvastel.Extended") {
    type.Field("defaultState", &SimpleSwitcher::defaultState);
    type.Property("currentState", &SimpleSwitcher::currentState, &SimpleSwitcher::setCurrentState);
    type.Property("hasState", &SimpleSwitcher::hasState);
    type.Event("stateChanged", &SimpleSwitcher::stateChanged);
    type.Method("Switch", &SimpleSwitcher::Switch);
    type.Method("Activate", &SimpleSwitcher::Activate);
    type.Method("Deactivate", &SimpleSwitcher::Deactivate);
    type.Method("ResetState", &SimpleSwitcher::ResetState);
}

} // namespace Korvastel::Extended
