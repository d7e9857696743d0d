#include "game/run/perks/perk_balance.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Battle::Perks {

KORVASTEL_JSON(PoolElementBalance) {
    json.Key("perkInfo", &PoolElementBalance::perkInfo).Needed();
    json.Key("weight", &PoolElementBalance::weight);
    json.Key("penalty", &PoolElementBalance::penalty);
}
KORVASTEL_JSON(PoolBalance) {
    json.Key("id", &PoolBalance::id).Needed();
    json.Key("elements", &PoolBalance::elements);
}
KORVASTEL_JSON(PerkBalance) {
    json.Key("perkInfo", &PerkBalance::perkInfo).Needed();
    json.Key("value", &PerkBalance::value);
    json.Key("timer", &PerkBalance::timer);
    json.Key("basedOnLuck", &PerkBalance::basedOnLuck);
}
KORVASTEL_JSON(PerkBalanceController) {
    json.Key("perks", &PerkBalanceController::_perks);
    json.Key("pools", &PerkBalanceController::_pools);
}

static std::vector<HashPtr> Objects(const HashPtr& data, std::string_view key) {
    std::vector<HashPtr> objects;
    for (HashPtr child : Json::JsonValuesUtils::GetChildren(data, key))
        if (child) objects.push_back(child);
    return objects;
}

void PerkBalanceController::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    auto pools = Objects(data, "pools");
    for (size_t i = 0; i < pools.size(); ++i) {
        auto elements = Objects(pools[i], "elements");
        size_t index = 0;
        std::erase_if(_pools[i].elements, [&](const PoolElementBalance& element) {
            auto& json = elements[index++];
            if (!element.perkInfo) Log::Warning("Unknown perk\n{0}", Value(json));
            return !element.perkInfo;
        });
    }
    MarkAsChanged();
}
void PerkBalanceController::Clear() {
    _perks.clear();
    _pools.clear();
    MarkAsChanged();
}

std::vector<std::string> PerkBalanceController::GetPools() const {
    std::vector<std::string> ids;
    for (auto& pool : _pools) ids.push_back(pool.id);
    return ids;
}
const std::vector<PoolElementBalance>& PerkBalanceController::GetPoolElements(const std::string& id) const {
    static const std::vector<PoolElementBalance> none;
    auto pool = std::ranges::find(_pools, id, &PoolBalance::id);
    return pool == _pools.end() ? none : pool->elements;
}
PerkBalance PerkBalanceController::Find(const IPerkInfo& perkInfo) const {
    auto perk = std::ranges::find(_perks, &perkInfo, &PerkBalance::perkInfo);
    return perk == _perks.end() ? PerkBalance() : *perk;
}

static const DB::TextCheck section("Data", &Factory::Json::CheckText<PerkBalanceController>, "perks");

KORVASTEL_TYPE(PerkBalanceController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle::Perks
