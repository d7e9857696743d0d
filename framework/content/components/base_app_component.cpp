#include "framework/content/components/base_app_component.h"
#include "engine/scene/guard.h"

namespace Korvastel::AppComponents {

void BaseAppComponent::MarkAsChanged() {
    GuardEach(_changed, this, "changed"); // a screen that fails hides the news from nobody else, and undoes nothing
    AppComponentChanges::MarkAsChanged(typeid(*this));
}

KORVASTEL_TYPE(BaseAppComponent, "Korvastel.AppComponents") {}

} // namespace Korvastel::AppComponents

namespace Korvastel::Subscriptions {
KORVASTEL_TYPE(IChangeable, "Korvastel.Utils") {
    type.Event("changed", &IChangeable::changed);
    type.Method("MarkAsChanged", &IChangeable::MarkAsChanged);
}
} // namespace Korvastel::Subscriptions
