#include "tests/support/drawn_test.h"

namespace Korvastel::Test {

Drawn::Drawn(int width, int height) { EXPECT_TRUE(Window::Open(width, height, false)); }

} // namespace Korvastel::Test
