#include "engine/app/process_state.h"
#include "engine/scene/scenes.h"
#include <algorithm>
#include <vector>

namespace Korvastel {

static std::vector<void (*)()>& Resets() {
    static std::vector<void (*)()> resets;
    return resets;
}

ProcessReset::ProcessReset(void (*reset)()) { Resets().push_back(reset); }

void ResetProcessState() {
    Scenes::DestroyAll();
    std::reverse(Resets().begin(), Resets().end());
    for (auto* reset : Resets()) reset();
}

} // namespace Korvastel
