#pragma once
#include "framework/content/components/base_app_component.h"
#include "game/app/events/app_handlers.h"
#include "game/app/storage/storage_observers.h"

namespace Korvastel::KX::Statistics {

class ProfileStatistics : public Object {
public:
    int32_t sessionCount() const { return _sessionCount; } // logins so far
    const DateTime& createdAt() const { return _createdAt; } // UTC, of the first login
    void AddNewSession();
    void Clear();
    void Reload(const HashPtr& data);
    void Write(const HashPtr& data) const;
private:
    int32_t _sessionCount = 0;
    DateTime _createdAt{0, DateTime::Kind::Utc};
};

// Counts logins. Others read them from the ProfileStatistics, which are an app component of their own.
class AppStatisticsController : public BaseAppComponent,
                                public virtual Storage::IStorageObserver,
                                public virtual Storage::IStorageWriter,
                                public virtual Start::IAppLoginHandler {
public:
    void Clear() override { _profileStatistics->Clear(); }
    void Reload(const HashPtr& data) override;
    void Write(const HashPtr& data) override;
    void HandleLoginTransaction(Transactions::AppTransaction& transaction) override;
    void OnSwitchOn() override;
    void OnSwitchOff() override;
private:
    std::shared_ptr<ProfileStatistics> _profileStatistics = Make<ProfileStatistics>();
};

} // namespace Korvastel::KX::Statistics
