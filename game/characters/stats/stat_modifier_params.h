#pragma once
#include "framework/content/database/item_reference.h"
#include "game/characters/stats/stat.h"

namespace Korvastel::KX::Stats {

// A change of one stat, as items list them.
struct SerializedStatModifierParams {
    DB::ItemReference<StatInfo> statReference;
    StatModifierOrder order = StatModifierOrder::Plane;
    float value = 0;

    StatInfo* statInfo() const { return statReference.get(); }
    void AddTo(IAdvancedStatContainer& container) const {
        if (auto* info = statInfo()) container.AddModifier(info, value, order);
    }
};

} // namespace Korvastel::KX::Stats
