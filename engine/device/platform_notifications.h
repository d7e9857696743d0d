#pragma once
#include "engine/object/callback.h"
#include "engine/value/time.h"

namespace Korvastel {

// What the player can allow or forbid as one kind of message. It comes without badge, light and vibration, and respects his silence.
struct NotificationChannel {
    std::string id, name, description;
    int32_t importance = 3; // the platform's usual one
    int32_t lockScreenVisibility = 0; // shows there that something has come, not what
};

struct LocalNotification {
    int32_t id = 0; // one with the same id takes its place
    std::string title, text;
    DateTime at; // on the device's local clock
};

// Messages of the game itself, shown by the device while the game rests or is closed.
class IPlatformNotifications : public virtual Interface {
public:
    virtual void Initialize(const Callback<bool>& answer) = 0; // whether the player lets it; that may take long
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void Schedule(const std::string& channelId, const LocalNotification& notification) = 0;
    virtual void CancelAll() = 0; // that were scheduled, also by an earlier run
};

} // namespace Korvastel
