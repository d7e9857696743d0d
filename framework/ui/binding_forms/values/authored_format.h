#pragma once
#include "engine/scene/component.h"
#include "engine/value/format.h"

namespace Korvastel::Binding {

// Fills a format that content gives to a component. A broken one, or one that asks for an argument that isn't there, is told in
// the log and shown as it stands.
std::string FillFormat(Component& shower, const std::string& format, std::span<const Value> arguments);

} // namespace Korvastel::Binding
