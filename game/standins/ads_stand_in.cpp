#include "game/standins/ads_stand_in.h"
#include "engine/time/clock.h"
#include "framework/core/debugging/simulator_request_queue.h"

namespace Korvastel::KX::StandIns {

bool AdsStandIn::isAvailable() const { return _hasConsent && _isInitialized && Time::realNow() >= _emptyUntil; }

void AdsStandIn::Show(const std::string& placement) {
    enum Answer { Watched, Closed, Empty, None };
    Extended::RequestSimulation::Ask<Answer>(
        "An advertisement for " + placement,
        {{"Watch it", Watched}, {"Close it early", Closed}, {"None for a minute", Empty}, {"No answer", None}},
        [self = Ref(this)](Answer answer) {
            if (!self || answer == None) return;
            if (answer == Empty) self->_emptyUntil = Time::realNow() + 60;
            if (answer == Watched) self->_rewarded();
            self->_closed();
        });
}

} // namespace Korvastel::KX::StandIns
