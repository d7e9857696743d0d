#pragma once
#include "engine/device/platform_notifications.h"
#include "framework/content/components/base_app_component.h"
#include "game/app/events/app_handlers.h"

// What the phone reminds the player of while the game rests or is closed.
namespace Korvastel::KX::SelfNotifications {

struct SelfNotificationData {
    std::string id;
    float seconds = 0; // from now
    std::string title, text;
};

class ISelfNotificationFactory : public virtual Interface {
public:
    virtual std::optional<SelfNotificationData> CreateNotification() const = 0; // none when there is nothing to wait for
};

class ISelfNotificationApi : public virtual Interface {
public:
    virtual void SetNotifications(const std::vector<SelfNotificationData>& notifications) = 0; // in place of all earlier ones
};

namespace Android {
class SelfNotificationApi : public Object, public virtual ISelfNotificationApi {
public:
    explicit SelfNotificationApi(std::shared_ptr<IPlatformNotifications> service) : _service(std::move(service)) {}
    void Initialize(const Callback<bool>& callback); // whether the player lets it
    void SetNotifications(const std::vector<SelfNotificationData>& notifications) override;
private:
    static LocalNotification CreateNotification(const SelfNotificationData& data);
    static constexpr const char* channelId = "korvastel_kx_channel";
    std::shared_ptr<IPlatformNotifications> _service;
    bool _isInitialized = false;
};
} // namespace Android

class SelfNotificationController : public Object {
public:
    std::shared_ptr<ISelfNotificationApi> api; // none until the platform has answered
    std::vector<ISelfNotificationFactory*> notificationFactories; // content
    void UpdateNotifications(bool create); // or only takes back what was planned
private:
    void CrateNotifications(std::vector<SelfNotificationData>& result) const;
};

// Plans the reminders when the app goes to rest or ends, and takes them back when it is there again.
class SelfNotificationsInitializer : public BaseAppComponent, public virtual Start::IAppInitializeHandler {
public:
    void OnSwitchOn() override;
    void HandleInitialize() override; // the phone may ask the player now; before, the agreement did
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;
private:
    void HandleAnswer(bool success);
    std::shared_ptr<SelfNotificationController> _notificationController;
    std::shared_ptr<ISelfNotificationApi> _api;
    bool _isPaused = false;
};

} // namespace Korvastel::KX::SelfNotifications
