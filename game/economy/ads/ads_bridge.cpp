#include "game/economy/ads/ads_bridge.h"
#include "framework/core/json/json_values_utils.h"

namespace Korvastel::KX::Ads {

using Json::JsonValuesUtils;

void AdsWatchHistory::AddWatch(const std::string& id) {
    auto at = std::find_if(_items.begin(), _items.end(), [&](auto& item) { return item.id == id; });
    if (at == _items.end()) at = _items.insert(at, {id});
    ++at->watchAmount;
    at->lastWatchAt = DateTime::UtcNow();
}
int32_t AdsWatchHistory::totalWatchCount() const {
    int32_t sum = 0;
    for (auto& item : _items) sum += item.watchAmount;
    return sum;
}
void AdsWatchHistory::Reload(const HashPtr& data) {
    _items.clear();
    for (HashPtr child : JsonValuesUtils::GetChildren(data, "watchHistoryItems"))
        if (child)
            _items.push_back({JsonValuesUtils::GetString(child, "id"), JsonValuesUtils::GetInt32(child, "watchAmount"),
                              JsonValuesUtils::GetDateTime(child, "lastWatchAt").ToUtc()});
}
void AdsWatchHistory::Write(const HashPtr& data) {
    data->Remove("watchHistoryItems");
    for (auto& item : _items) {
        auto child = JsonValuesUtils::AddChildToList(data, "watchHistoryItems");
        child->Set("id", item.id);
        child->Set("watchAmount", item.watchAmount);
        JsonValuesUtils::Set(child, "lastWatchAt", item.lastWatchAt);
    }
}

} // namespace Korvastel::KX::Ads
