#pragma once
#include "framework/content/modules/app_modules.h"
#include "framework/core/jobs/async_job_queue.h"

namespace Korvastel::KX::Start {

// The steps of the app's start, in their order. Modules are placed below the root.
void AddInitializers(Extended::AsyncJobQueue& queue, SceneObject& root, const DB::App::AppPackageInfo* package);

} // namespace Korvastel::KX::Start
