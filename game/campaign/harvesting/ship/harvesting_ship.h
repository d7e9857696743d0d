#pragma once
#include "engine/scene/component.h"
#include "framework/core/components/changeable.h"

namespace Korvastel::KX::Harvesting::Ship {

// A part of the ship that is there from one level to another.
class HarvestingShipPart : public Component {
public:
    int32_t minLevel = 0, maxLevel = 0;
};

// The ship grows: the parts below it come and go with its level.
class HarvestingShip : public Component, public virtual IChangeable {
public:
    Event<> grown; // beyond a level that it has shown
    int32_t level() const { return _level; }
    void SetLevel(int32_t level);
    void RebuildShip();
    void OnSwitchOn() override;
private:
    int32_t _level = 0;
    std::vector<Ref<HarvestingShipPart>> _parts;
};

} // namespace Korvastel::KX::Harvesting::Ship
