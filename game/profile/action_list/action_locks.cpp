#include "game/profile/action_list/action_locks.h"
#include "framework/core/common/common_utils.h"

namespace Korvastel::KX::ActionList {

using Json::JsonValuesUtils;

int32_t BattleSessionCounterLockItem::GetStateHashcode() const { return Utils::CommonUtils::MergeHashcode(HashCode(targetCount), currentCount); }

void BattleSessionCounterLockItemSerializer::Serialize(const BattleSessionCounterLockItem& item, const HashPtr& data) {
    data->Set("target", item.targetCount);
    data->Set("current", item.currentCount);
}
void BattleSessionCounterLockItemSerializer::Deserialize(BattleSessionCounterLockItem& item, const HashPtr& data) {
    item.targetCount = JsonValuesUtils::GetInt32(data, "target");
    item.currentCount = JsonValuesUtils::GetInt32(data, "current");
}

KORVASTEL_TYPE(BattleSessionCounterLockItem, "Korvastel.KX") {}
KORVASTEL_TYPE(BattleSessionCounterLockItemSerializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionList
