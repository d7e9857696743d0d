#include "engine/app/process_state.h"
#include "engine/scene/scenes.h"
#include <utility>

namespace Korvastel {

static const ProcessReset* firstReset = nullptr;

ProcessReset::ProcessReset(void (*reset)()) : _reset(reset), _next(std::exchange(firstReset, this)) {}

void ResetProcessState() {
    Scenes::DestroyAll();
    for (auto* reset = firstReset; reset; reset = reset->_next) reset->_reset();
}

} // namespace Korvastel
