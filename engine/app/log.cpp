#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include <cstdio>

namespace Korvastel {

namespace {
Log::Level lowestLevel = Log::Level::Info;
Log::Capture* capture = nullptr;
const ProcessReset resetLog([] {
    lowestLevel = Log::Level::Info;
    Log::written().Clear();
});
} // namespace

void Log::SetLowestLevel(Level level) { lowestLevel = level; }
bool Log::Hears(Level level) { return level >= lowestLevel; }

Event<const Log::Line&>& Log::written() {
    static Event<const Line&> written;
    return written;
}

void Log::Write(Level level, std::string text, Object* context) {
    if (!Hears(level)) return;
    Line line{level, std::move(text), context};
    if (capture) return capture->lines.push_back(line);
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    std::string about = context ? context->ToString() : std::string();
    bool isNamed = about.empty() || line.text.find(about.substr(0, about.find(" ("))) != std::string::npos;
    std::fprintf(stderr, "%s%s%s\n", names[static_cast<int>(level)], line.text.c_str(), isNamed ? "" : (" [" + about + ']').c_str());
    written()(line);
}

Log::Capture::Capture() : _outer(std::exchange(capture, this)) {}
Log::Capture::~Capture() { capture = _outer; }
std::string Log::Capture::text() const {
    std::string text;
    for (auto& line : lines) text += line.text + '\n';
    return text;
}

} // namespace Korvastel
