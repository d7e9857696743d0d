#include "framework/ui/binding_forms/values/authored_format.h"
#include "engine/scene/scene_object.h"

namespace Korvastel::Binding {

std::string FillFormat(Component& shower, const std::string& format, std::span<const Value> arguments) {
    std::string text;
    if (TryFormatText(format, arguments, text)) return text;
    constexpr const char* mistake = "{0}: the format \"{1}\" can't be filled with {2} arguments; it is shown as it stands.";
    Log::Write(Log::Level::Error, Format(mistake, shower.sceneObject().path(), format, arguments.size()), &shower);
    return format;
}

} // namespace Korvastel::Binding
