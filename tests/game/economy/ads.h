#pragma once
#include "game/economy/ads/ads_bridge.h"

namespace Korvastel::Test {

// Shows an advertisement until the test closes it.
class Advertiser : public Object, public virtual KX::Ads::IAdsBridge, public virtual KX::Storage::IStorageWriter {
public:
    KX::Ads::AdsItem revive;
    Callback<KX::Ads::AdsResult> closed;
    float GetCurrentCooldown(const KX::Ads::AdsItem&) override { return 0; }
    bool IsReady(const KX::Ads::AdsItem&) override { return true; }
    void ShowReward(KX::Ads::AdsItem&, const Callback<KX::Ads::AdsResult>& callback) override { closed = callback; }
    KX::Ads::AdsItem* GetItem(const std::string& id) override { return id == "revive" || id == revive.id ? &revive : nullptr; }
    void Write(const HashPtr&) override {}
};

} // namespace Korvastel::Test
