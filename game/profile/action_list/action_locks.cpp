#include "game/profile/action_list/action_locks.h"
#include "framework/core/common/common_utils.h"
#include "game/app/storage/stored_count.h"

namespace Korvastel::KX::ActionList {

int32_t BattleSessionCounterLockItem::GetStateHashcode() const { return Utils::CommonUtils::MergeHashcode(HashCode(targetCount), currentCount); }

void BattleSessionCounterLockItemSerializer::Serialize(const BattleSessionCounterLockItem& item, const HashPtr& data) {
    data->Set("target", item.targetCount);
    data->Set("current", item.currentCount);
}
void BattleSessionCounterLockItemSerializer::Deserialize(BattleSessionCounterLockItem& item, const HashPtr& data) {
    item.targetCount = Storage::ReadCount(data, "target");
    item.currentCount = Storage::ReadCount(data, "current");
}

KORVASTEL_TYPE(BattleSessionCounterLockItem, "Korvastel.KX") {}
KORVASTEL_TYPE(BattleSessionCounterLockItemSerializer, "Korvastel.KX") {}

} // namespace Korvastel::KX::ActionList
