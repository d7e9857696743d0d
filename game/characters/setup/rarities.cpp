#include "game/characters/setup/rarities.h"
#include "framework/content/database/db_list.h"

namespace Korvastel::KX::Inventory::Rarities {

RarityInfo* Next(const RarityInfo& rarity) {
    RarityInfo* next = nullptr;
    for (auto* other : DB::DBList::GetItems<RarityInfo>())
        if (other->index > rarity.index && (!next || other->index < next->index)) next = other;
    return next;
}
RarityInfo* Top() {
    RarityInfo* top = nullptr;
    for (auto* other : DB::DBList::GetItems<RarityInfo>())
        if (!top || other->index > top->index) top = other;
    return top;
}

} // namespace Korvastel::KX::Inventory::Rarities
