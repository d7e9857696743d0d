#pragma once
#include "framework/content/database/db_item.h"
#include "game/progression/reminders/self_notifications.h"

namespace Korvastel::KX::SelfNotifications {

// One reminder. Its words are the item's texts "Title" and "Text".
class SelfNotificationInfo : public DB::DBItem, public virtual ISelfNotificationFactory {
public:
    std::optional<SelfNotificationData> CreateNotification() const override;
protected:
    virtual float GetSecondsLeft() const = 0;
};

} // namespace Korvastel::KX::SelfNotifications
