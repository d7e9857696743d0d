#include "game/standins/stand_ins.h"
#include "engine/device/platform_services.h"
#include "game/standins/ads_stand_in.h"
#include "game/standins/review_stand_in.h"
#include "game/standins/store_stand_in.h"
#include "game/standins/told_services.h"

namespace Korvastel::KX {

void StandIns::Provide() {
    auto& services = PlatformServices::current();
    services.store = Make<StoreStandIn>();
    services.ads = Make<AdsStandIn>();
    services.review = Make<ReviewStandIn>();
    ProvideToldServices(services);
}

} // namespace Korvastel::KX
