#pragma once
#include "framework/content/components/base_app_component.h"

namespace Korvastel::KX::Ads {

// Asked at every start before anything else may show an advertisement. No permission has to be asked of the player.
class AdsPermissionController : public BaseAppComponent {
public:
    void CheckPermission(const Callback<>& callback) { callback(); }
};

} // namespace Korvastel::KX::Ads
