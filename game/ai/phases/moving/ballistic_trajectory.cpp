#include "game/ai/phases/moving/ballistic_trajectory.h"
#include "engine/math/rounding.h"

namespace Korvastel::KX::Battle::AI {

BallisticTrajectoryParams BallisticTrajectoryParams::Reach(float distance, float startSpeed, float gravity) {
    BallisticTrajectoryParams result{.startSpeed = startSpeed, .distance = distance, .gravity = gravity};
    float reach = startSpeed * startSpeed / gravity;
    result.angle = (reach > 0 ? std::asin(Clamp(distance / reach, -1.f, 1.f)) * RadiansToDegrees : 90) * 0.5f;
    result.sin = std::sin(result.angle * DegreesToRadians);
    result.cos = std::cos(result.angle * DegreesToRadians);
    result.time = 2 * startSpeed * result.sin / gravity;
    result.maxHeight = startSpeed * startSpeed * result.sin * result.sin * 0.5f / gravity;
    return result;
}

void BallisticTrajectoryProcess::Start(const BallisticTrajectoryParams& trajectoryParams) {
    _params = trajectoryParams;
    _done = false;
    _currentTime = 0;
    UpdateState(0);
}
void BallisticTrajectoryProcess::Update(float deltaTime) {
    _currentTime = Clamp(_currentTime + deltaTime, 0.f, _params.time);
    if (_currentTime >= _params.time) _done = true;
    UpdateState(_currentTime);
}
void BallisticTrajectoryProcess::UpdateState(float time) {
    _currentDistance = _params.startSpeed * _params.cos * time;
    _currentHeight = _params.startSpeed * _params.sin * time - _params.gravity * time * time * 0.5f;
}

} // namespace Korvastel::KX::Battle::AI
