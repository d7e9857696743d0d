#include "framework/core/time/sync_timer.h"
#include "engine/app/process_state.h"

namespace Korvastel::Extended {

static std::shared_ptr<Security::SyncDateTimer> timer;
static const ProcessReset resetSyncTimer([] { timer = nullptr; });

Security::SyncDateTimer& ServerTime::timer() {
    if (!Extended::timer) Extended::timer = Make<Security::SyncDateTimer>(std::make_shared<Security::SystemLocalTimer>());
    return *Extended::timer;
}

} // namespace Korvastel::Extended
