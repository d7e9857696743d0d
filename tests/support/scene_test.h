#pragma once
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/content/resources.h"
#include "engine/content/tree.h"
#include "engine/scene/scenes.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include <gtest/gtest.h>

namespace Korvastel::Test {

// Runs frames of one physics step each.
inline void Frames(int count = 1, double seconds = 0.02) {
    for (int i = 0; i < count; ++i) Frame::Run(seconds, true);
}

// The game's own content, for tests that need its fonts or files.
void OpenContent();

} // namespace Korvastel::Test
