#include "game/economy/ads/ads_permission_controller.h"

namespace Korvastel::KX::Ads {

KORVASTEL_TYPE(AdsPermissionController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Ads
