#pragma once

namespace Korvastel {

// Static facades build themselves on first use and register here how they are emptied:
//     static const ProcessReset reset([] { services.clear(); });
// None may need another one to be still full, or empty already: every second time they run the other way round, so that tests notice.
class ProcessReset {
public:
    explicit ProcessReset(void (*reset)());
};

// Destroys all scenes first, then empties every facade: at shutdown and between tests.
void ResetProcessState();

} // namespace Korvastel
