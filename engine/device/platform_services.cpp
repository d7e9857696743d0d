#include "engine/device/platform_services.h"
#include "engine/app/process_state.h"

namespace Korvastel {

static PlatformServices services;
static const ProcessReset resetPlatformServices([] { services = {}; });

PlatformServices& PlatformServices::current() { return services; }

} // namespace Korvastel
