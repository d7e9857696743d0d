#pragma once
#include "engine/device/platform_ads.h"

namespace Korvastel::KX::StandIns {

class AdsStandIn : public Object, public virtual IPlatformAds {
public:
    void SetConsent(bool given) override { _hasConsent = given; }
    void Initialize(const std::string&) override { _isInitialized = true; }
    void SetPaused(bool) override {}
    bool isAvailable() const override;
    void Show(const std::string& placement) override;
    Event<>& rewarded() override { return _rewarded; }
    Event<>& closed() override { return _closed; }
private:
    bool _hasConsent = false, _isInitialized = false;
    double _emptyUntil = 0; // real seconds
    Event<> _rewarded, _closed;
};

} // namespace Korvastel::KX::StandIns
