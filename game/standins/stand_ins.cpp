#include "game/standins/stand_ins.h"
#include "engine/device/platform_services.h"
#include "game/standins/ads_stand_in.h"
#include "game/standins/store_stand_in.h"

namespace Korvastel::KX {

void StandIns::Provide() {
    auto& services = PlatformServices::current();
    services.store = Make<StoreStandIn>();
    services.ads = Make<AdsStandIn>();
}

} // namespace Korvastel::KX
