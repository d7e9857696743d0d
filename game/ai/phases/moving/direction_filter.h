#pragma once
#include "engine/math/vector.h"

namespace Korvastel::KX::Battle::AI {

// Changes where a phase wants to go: to the nearest of some angles, for instance.
class IDirectionFilter : public virtual Interface {
public:
    virtual Vector2 Filter(Vector2 direction) = 0;
};
using DirectionFilters = std::vector<std::shared_ptr<IDirectionFilter>>;

// Through all of them, in their order.
Vector2 Filter(const DirectionFilters& filters, Vector2 direction);

} // namespace Korvastel::KX::Battle::AI
