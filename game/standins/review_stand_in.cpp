#include "game/standins/review_stand_in.h"
#include "framework/core/debugging/simulator_request_queue.h"

namespace Korvastel::KX::StandIns {

using Extended::RequestSimulation::SimulatorRequestQueue;

void ReviewStandIn::Ask(const Callback<>& over) {
    auto request = std::make_shared<SimulatorRequestQueue::RequestData>();
    request->message = "The store asks for a rating";
    request->AddResult("Done", [] { return std::any(true); });
    request->AddResult("No answer", [] { return std::any(false); });
    request->AddFinishCallback([over](const std::any& answered) {
        if (std::any_cast<bool>(answered)) over();
    });
    SimulatorRequestQueue::AddRequest(request);
}

} // namespace Korvastel::KX::StandIns
