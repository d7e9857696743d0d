#pragma once

namespace Korvastel {

// Static facades build themselves on first use and register here how they are emptied:
//     static const ProcessReset reset([] { services.clear(); });
class ProcessReset {
public:
    explicit ProcessReset(void (*reset)());
private:
    friend void ResetProcessState();
    void (*_reset)();
    const ProcessReset* _next;
};

// Destroys all scenes first, then empties every facade: at shutdown and between tests.
void ResetProcessState();

} // namespace Korvastel
