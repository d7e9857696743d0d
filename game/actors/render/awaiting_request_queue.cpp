#include "game/actors/render/awaiting_request_queue.h"
#include "engine/scene/guard.h"
#include "engine/time/clock.h"
#include "framework/core/jobs/async_job_utils.h"

namespace Korvastel::KX::Characters {

void AwaitingRequestQueue::AddRequest(std::shared_ptr<IAwaitingRequest> request) {
    _queue.push_back(std::move(request));
    Work();
}
void AwaitingRequestQueue::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    Work();
}
void AwaitingRequestQueue::Work() {
    if (_isWorking || !isOn() || _queue.empty()) return;
    _isWorking = true;
    StartRoutine(C_MakeTexture());
}
void AwaitingRequestQueue::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    _isWorking = false; // its routine is stopped
}

std::shared_ptr<IAwaitingRequest> AwaitingRequestQueue::TakeAlive() {
    while (!_queue.empty()) {
        auto request = std::move(_queue.front());
        _queue.pop_front();
        bool alive = false;
        Guard(&request->object(), "isAlive", [&] { alive = request->isAlive(); });
        if (alive) return request;
    }
    return nullptr;
}

Routine AwaitingRequestQueue::C_MakeTexture() {
    while (auto request = TakeAlive()) {
        int64_t frame = Time::frame();
        std::shared_ptr<Jobs::IAsyncJob> job; // that has started
        Guard(&request->object(), "GetRequestJob", [&] {
            if (auto made = request->GetRequestJob(); made && made->Start()) job = made;
        });
        if (job) {
            auto done = Jobs::AsyncJobUtils::AsYieldInstruction(job, false);
            co_await done;
        }
        if (Time::frame() == frame) co_await NextFrame();
    }
    _isWorking = false;
}

KORVASTEL_TYPE(AwaitingRequestQueue, "Korvastel.KX") {}

} // namespace Korvastel::KX::Characters
