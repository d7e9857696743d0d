#include "game/app/logging/debug_utils.h"
#include "engine/app/process_state.h"
#include "engine/types/types.h"
#include "engine/value/utf8.h"

namespace Korvastel::KX {

static const ProcessReset resetDebugUtils([] { DebugUtils::minLevel = DebugLevel::Debug; });

Log::Level DebugUtils::ToLogTypeFilter(DebugLevel level) {
    return level == DebugLevel::Error ? Korvastel::Log::Level::Error : level == DebugLevel::Warning ? Korvastel::Log::Level::Warning : Korvastel::Log::Level::Info;
}

void DebugUtils::Write(DebugLevel level, std::string text) {
    bool isGrey = level == DebugLevel::Debug;
    if (isGrey) text.insert(0, "<color=#7F7F7F>");
    if (text.size() > MaxLength) {
        size_t end = 0;
        for (size_t count = 0; count < MaxLength && end < text.size(); ++count) Utf8::Next(text, end);
        if (end < text.size()) text.replace(end, text.npos, "<...>");
    }
    if (isGrey) text += "</color>";
    Korvastel::Log::Write(ToLogTypeFilter(level), std::move(text));
}

KORVASTEL_ENUM(DebugLevel, {"Debug", DebugLevel::Debug}, {"Log", DebugLevel::Log}, {"Warning", DebugLevel::Warning}, {"Error", DebugLevel::Error});

} // namespace Korvastel::KX
