#pragma once
#include "engine/object/object.h"
#include <string>

namespace Korvastel::KX {

class GameMechanicUtils : public Object {
public:
    // What kind of mechanic an item is: "ActorModifier". Empty for one that is none; of several kinds the first counts.
    static std::string GetMechanicType(Object* item);
};

} // namespace Korvastel::KX
