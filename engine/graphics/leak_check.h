#pragma once

namespace Korvastel {

// With the sanitizers: keeps the graphics driver's libraries loaded when the window is closed, because the leak check knows by them
// whose memory it finds.
void KeepDriverForLeakCheck();

} // namespace Korvastel
