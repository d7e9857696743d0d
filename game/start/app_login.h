#pragma once
#include "framework/core/jobs/async_job.h"

namespace Korvastel::KX::Start {

// Loads the player's data into all that keeps some, lets the app handle it, and opens the menu or a newcomer's first battle.
class AppLogin {
public:
    // With updateCloudSave the server's copy is asked for, and counts when it is newer.
    static std::shared_ptr<Jobs::IAsyncJob> CreateLoginJob(bool updateCloudSave);
    static void Login(bool updateCloudSave, const Callback<>& callback);
    static std::shared_ptr<Jobs::IAsyncJob> CreateReloadDataJob();
};

} // namespace Korvastel::KX::Start
