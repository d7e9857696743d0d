#include "game/standins/review_stand_in.h"
#include "framework/core/debugging/simulator_request_queue.h"

namespace Korvastel::KX::StandIns {

void ReviewStandIn::Ask(const Callback<>& over) {
    Extended::RequestSimulation::Ask<bool>("The store asks for a rating", {{"Done", true}, {"No answer", false}}, [over](bool isAnswered) {
        if (isAnswered) over();
    });
}

} // namespace Korvastel::KX::StandIns
