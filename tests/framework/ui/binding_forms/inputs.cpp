#include "tests/framework/ui/binding_forms/inputs.h"

namespace Korvastel::Binding {

KORVASTEL_TYPE(Inputs, "Test") {
    type.Property("a", &Inputs::a);
    type.Property("b", &Inputs::b);
    type.Property("c", &Inputs::c);
}

} // namespace Korvastel::Binding
