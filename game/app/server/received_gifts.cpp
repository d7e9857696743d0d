#include "game/app/server/received_gifts.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/core/json/json_values_utils.h"

namespace Korvastel::KX::Server {

using AppComponents::AppComponentRegistry;

bool ReceivedGifts::Has(const std::string& kind, const std::string& id) {
    auto* gifts = AppComponentRegistry::Get<ReceivedGifts>();
    return gifts && std::ranges::count(gifts->_ids[kind], id);
}
void ReceivedGifts::TellServer(const HashPtr& request, const std::string& kind) {
    auto* gifts = AppComponentRegistry::Get<ReceivedGifts>();
    auto ids = gifts ? gifts->_ids[kind] : std::vector<std::string>();
    request->Set("received", List(ids.begin(), ids.end()));
}
void ReceivedGifts::Add(const std::string& kind, const std::string& id, Transactions::AppTransaction& transaction) {
    auto* gifts = AppComponentRegistry::Get<ReceivedGifts>();
    if (!gifts) return;
    auto& ids = gifts->_ids[kind];
    ids.push_back(id);
    if (ids.size() > Most) ids.erase(ids.begin());
    Transactions::AppTransactionUtils::AddStorageChange(transaction, *gifts);
}

void ReceivedGifts::Reload(const HashPtr& data) {
    Clear();
    for (std::string kind : {Letters, Codes})
        for (std::string id : Json::JsonValuesUtils::GetEnumerable<std::string>(data, kind)) _ids[kind].push_back(id);
}
void ReceivedGifts::Write(const HashPtr& data) {
    for (std::string kind : {Letters, Codes}) data->Set(kind, List(_ids[kind].begin(), _ids[kind].end()));
}

KORVASTEL_TYPE(ReceivedGifts, "Korvastel.KX") {}

} // namespace Korvastel::KX::Server
