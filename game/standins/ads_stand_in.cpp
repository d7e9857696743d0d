#include "game/standins/ads_stand_in.h"
#include "engine/time/clock.h"
#include "framework/core/debugging/simulator_request_queue.h"

namespace Korvastel::KX::StandIns {

using Extended::RequestSimulation::SimulatorRequestQueue;

bool AdsStandIn::isAvailable() const { return _hasConsent && _isInitialized && Time::realNow() >= _emptyUntil; }

void AdsStandIn::Show(const std::string& placement) {
    enum Answer { Watched, Closed, Empty, None };
    auto request = std::make_shared<SimulatorRequestQueue::RequestData>();
    request->message = "An advertisement for " + placement;
    request->AddResult("Watch it", [] { return std::any(Watched); });
    request->AddResult("Close it early", [] { return std::any(Closed); });
    request->AddResult("None for a minute", [] { return std::any(Empty); });
    request->AddResult("No answer", [] { return std::any(None); });
    request->AddFinishCallback([self = Ref(this)](const std::any& value) {
        auto answer = std::any_cast<Answer>(value);
        if (!self || answer == None) return;
        if (answer == Empty) self->_emptyUntil = Time::realNow() + 60;
        if (answer == Watched) self->_rewarded();
        self->_closed();
    });
    SimulatorRequestQueue::AddRequest(request);
}

} // namespace Korvastel::KX::StandIns
