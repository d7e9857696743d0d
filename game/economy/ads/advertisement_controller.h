#pragma once
#include "framework/content/components/base_app_component.h"
#include "game/app/events/app_handlers.h"

namespace Korvastel {
class IPlatformAds;
}

namespace Korvastel::KX::Ads {

// Speaks with the platform's service for advertisements, one film at a time.
class AdvertisementController : public BaseAppComponent, public virtual Start::IAppInitializeHandler {
public:
    enum class RewardedResult { NotAvailable, Canceled, Showed };
    std::string appKeyAndroid, appKeyApple; // the game's with the service
    const std::string& appKey() const;
    bool isAvailable() const; // there is a film to show; changes are announced

    // Answers once. While a film runs, another one is Canceled at once.
    void ShowRewarded(const std::string& placement, const Callback<RewardedResult>& onRewarded);
    void RewardedVideoAdRewardedEvent();
    void RewardedVideoAdClosedEvent();

    void HandleInitialize() override; // the player has accepted the agreement by now
    void OnFrame() override;
    void OnAppPause(bool paused) override;
private:
    // Seconds of real time in which the app runs: until a reward that is told late doesn't count any more, and until a film without end
    // gives the screen back.
    static constexpr float _rewardDelay = 0.3f, _patience = 90;
    std::shared_ptr<IPlatformAds> _service;
    Callback<RewardedResult> _onRewarded; // set while a film runs
    float _timeLeft = 0;
    bool _rewardReceived = false, _wasAvailable = false;
};

// Hears, as an app component, of every film that was watched to the end.
class IRewardedAdHandler : public virtual Interface {
public:
    virtual void HandleRewardedAd() = 0;
};

} // namespace Korvastel::KX::Ads
