#include "framework/content/components/base_app_component.h"

namespace Korvastel::AppComponents {

void BaseAppComponent::MarkAsChanged() {
    IChangeable::MarkAsChanged();
    AppComponentChanges::MarkAsChanged(typeid(*this));
}

KORVASTEL_TYPE(BaseAppComponent, "Korvastel.AppComponents") {}

} // namespace Korvastel::AppComponents
