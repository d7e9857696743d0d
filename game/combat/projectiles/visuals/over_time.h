#pragma once
#include "engine/scene/routine.h"

// Small routines for parts of templates. Battle time.
namespace Korvastel::KX::Battle {

// Calls with the part of the time that has passed, in every frame, at last with 1.
Routine OverTime(float length, std::function<void(float part)> show);
// At once when there is nothing to wait for.
Routine After(float seconds, std::function<void()> call);

} // namespace Korvastel::KX::Battle
