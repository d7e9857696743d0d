#include "framework/core/components/changeable.h"
#include "engine/scene/guard.h"

namespace Korvastel::Subscriptions {

void IChangeable::MarkAsChanged() { GuardEach(changed(), &object(), "changed"); }

KORVASTEL_TYPE(IChangeable, "Korvastel.Utils") {
    type.Event("changed", &IChangeable::changed);
    type.Method("MarkAsChanged", &IChangeable::MarkAsChanged);
}

} // namespace Korvastel::Subscriptions
