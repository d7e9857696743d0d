#include "game/analytics/tarvo/tarvo_event.h"

namespace Korvastel::KX::Analytics::Tarvo {

DefaultTarvoEvent::DefaultTarvoEvent(std::string name, std::initializer_list<std::string> eventTags) : eventName(std::move(name)) {
    for (auto& tag : eventTags) AddTag(tag);
}

void DefaultTarvoEvent::AddResource(const std::string& name, float delta) {
    Value& sum = (*resources)[name];
    sum = (sum.If<float>() ? *sum.If<float>() : 0) + delta;
}
void DefaultTarvoEvent::AddTag(const std::string& tag) {
    if (!tag.empty() && std::find(tags.begin(), tags.end(), Value(tag)) == tags.end()) tags.emplace_back(tag);
}

HashPtr DefaultTarvoEvent::GetJson() const {
    auto json = std::make_shared<Json::Hash>();
    json->Set("event", eventName);
    json->Set("resources", resources);
    json->Set("tags", tags);
    PrepareJson(*json);
    for (auto& [key, value] : *profile) json->Set(key, value);
    return json;
}
void DefaultTarvoPurchase::PrepareJson(Json::Hash& json) const {
    json.Remove("resources");
    json.Remove("tags");
    json.Set("sku", sku);
    json.Set("price", price);
    json.Set("currency", currency);
    json.Set("transactionID", transactionID);
    json.Set("receipt", receipt);
}

} // namespace Korvastel::KX::Analytics::Tarvo
