#include "game/app/server/game_server_utils.h"
#include "engine/device/device.h"
#include "framework/content/localisation/db_text.h"
#include "game/app/server/identifier_controller.h"
#include "game/app/storage/storage_observers.h"

namespace Korvastel::KX::Server {

std::string GameServerHost::host() const { return port == 80 ? address + "/" : Format("{0}:{1}/", address, port); }

const GameServerHost& GameServerSettings::GetHost() const {
    for (auto& host : debugHosts)
        if (host.enabled) return host;
    return mainHost;
}
Storage::StorageSourceInfo* GameServerSettings::storageSource() const { return storageSourceReference.get(); }

std::shared_ptr<GameServerRequestJob> GameServerUtils::CreateRequestJob(std::string command, HashPtr json) {
    auto& settings = DB::DBList::GetItem<GameServerSettings>();
    if (!json) json = std::make_shared<Json::Hash>();
    auto job = Make<GameServerRequestJob>(settings.GetHost().host(), GameServerRequest(std::move(command), std::move(json)), CreateErrorResolver());
    job->debug = settings.logsEnabled;
    return job;
}

std::shared_ptr<const IGameServerErrorResolver> GameServerUtils::CreateErrorResolver() {
    auto list = std::make_shared<GameServerErrorResolverList>();
    list->resolvers = {std::make_shared<NetworkCustomErrorResolver>(), std::make_shared<NetworkErrorResolver>()};
    return list;
}

void GameServerUtils::AddIdentity(const HashPtr& json) {
    json->Set("id", IdentifierController::registeredId());
    json->Set("version", Device::version());
    json->Set("platform", Device::platform());
}
void GameServerUtils::AddDefaultInput(const HashPtr& json) {
    AddIdentity(json);
    auto* language = DB::DBText::currentLanguage();
    json->Set("language", language ? language->name() : DB::DBText::DefaultLanguage);
}

KORVASTEL_TYPE(GameServerHost, "Korvastel.KX") {
    type.Field("_host", &GameServerHost::address).NotEmpty();
    type.Field("_port", &GameServerHost::port);
}
KORVASTEL_TYPE(GameServerSettings::DebugHost, "Korvastel.KX") {
    type.Field("_host", &GameServerSettings::DebugHost::address).NotEmpty();
    type.Field("_port", &GameServerSettings::DebugHost::port);
    type.Field("enabled", &GameServerSettings::DebugHost::enabled);
}
KORVASTEL_TYPE(GameServerSettings, "Korvastel.KX") {
    type.Field("_mainHost", &GameServerSettings::mainHost);
    type.Field("_debugHosts", &GameServerSettings::debugHosts);
    type.Field("_storageSourceReference", &GameServerSettings::storageSourceReference).NotNull();
    type.Field("_logsEnabled", &GameServerSettings::logsEnabled);
}

} // namespace Korvastel::KX::Server
