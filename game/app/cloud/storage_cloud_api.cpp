#include "game/app/cloud/storage_cloud_api.h"
#include "engine/device/device.h"
#include "framework/core/jobs/simulated_request.h"
#include "framework/core/json/json_values_utils.h"
#include "game/app/logging/debug_utils.h"
#include "game/app/server/game_server_utils.h"

namespace Korvastel::KX::Cloud {

using namespace Server;
using Json::JsonValuesUtils;

static CloudSyncResult ReadReply(const GameServerResponse& response) {
    DebugUtils::LogFormat(DebugLevel::Debug, "Save profile in cloud. Request finished. Result: \"{0}\"", response.json);
    if (!response.isOk() || !response.json) return {.error = true};
    CloudSyncResult result;
    result.needSync = JsonValuesUtils::GetBool(response.json, "sync");
    result.profile = JsonValuesUtils::GetString(response.json, "profile");
    if (result.profile.size() > 1) result.profile = result.profile.substr(1, result.profile.size() - 2); // it comes in quotes
    return result;
}

std::shared_ptr<IAsyncJob<CloudSyncResult>> StorageCloudApi::Sync(const HashPtr& profile) {
    DebugUtils::LogFormat(DebugLevel::Debug, "Save profile in cloud. Request start");
    auto job = Make<GameServerRequestJob>(host, GameServerRequest("/profile/save", profile), GameServerUtils::CreateErrorResolver());
    return GameServerUtils::ConvertResult<CloudSyncResult>(job, &ReadReply);
}

std::shared_ptr<IAsyncJob<CloudSyncResult>> StorageCloudSimulator::Sync(const HashPtr&) {
    auto request = Extended::RequestSimulation::SimulatedRequest<CloudSyncResult>::Create("Choose cloud sync result", false);
    request->AddResults({{"Error", [] { return CloudSyncResult{.error = true}; }},
                         {"Success", [] { return CloudSyncResult(); }},
                         {"Sync (from buffer)", [] { return CloudSyncResult{.needSync = true, .profile = Device::clipboardText()}; }}});
    return request;
}

KORVASTEL_TYPE(StorageCloudApi, "Korvastel.KX") { type.Field("_host", &StorageCloudApi::host); }
KORVASTEL_TYPE(StorageCloudSimulator, "Korvastel.KX") {}

} // namespace Korvastel::KX::Cloud
