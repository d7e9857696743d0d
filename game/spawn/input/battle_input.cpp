#include "game/spawn/input/battle_input.h"
#include "engine/app/log.h"
#include "engine/device/input.h"
#include "engine/scene/scenes.h"
#include "game/actors/actors/actor_utils.h"
#include "game/basics/tools/battle_math_utils.h"

namespace Korvastel::KX::Battle {

void BattleInputController::SetupPlayer(BattleCharacterController& character) {
    auto& control = ActorUtils::AddRuntimeComponent<PlayerControl>(character);
    std::vector<IPlayerInputSource*> sources;
    sceneObject().GetAll(sources);
    for (auto* source : sources) source->SetPlayer(control);
}

void TouchJoystickInput::SetPlayer(PlayerControl& playerControl) {
    _playerControl = &playerControl;
    auto* joystick = Scenes::Find<Joystick>();
    if (!joystick) return Log::Warning("No {0}", "Joystick");
    joystick->report = {this, &TouchJoystickInput::HandleReport};
    joystick->Reset();
}
void UIInputDirection::SetDirection(Vector2 direction) {
    _uiAngles = {0, 0, BattleMathUtils::GetAngle(Vector2(-direction.x, direction.y))};
    MarkAsChanged();
}

void TouchJoystickInput::HandleReport(Joystick& joystick, Vector2 amount) {
    if (auto* direction = joystick.sceneObject().Get<UIInputDirection>()) direction->SetDirection(amount);
    if (!_playerControl) return;
    _playerControl->SetMoving(amount.sqrMagnitude() > 0);
    _playerControl->SetDirection(amount);
}

void KeyboardInput::OnFrame() {
    if (!_playerControl) return;
    Vector2 direction(Input::Axis("Horizontal"), Input::Axis("Vertical"));
    if (direction.sqrMagnitude() > 0) {
        _playerControl->SetMoving(true);
        _playerControl->SetDirection(direction.sqrMagnitude() > 1 ? direction.normalized() : direction);
        _hasInput = true;
    } else if (std::exchange(_hasInput, false)) {
        _playerControl->SetMoving(false);
        _playerControl->SetDirection({});
    }
}

KORVASTEL_TYPE(BattleInputController, "Korvastel.KX") {}
KORVASTEL_TYPE(UIInputDirection, "Korvastel.KX") {
    type.Property("uiAngles", &UIInputDirection::uiAngles);
    type.Method("SetDirection", &UIInputDirection::SetDirection);
}
KORVASTEL_TYPE(TouchJoystickInput, "Korvastel.KX") {}
KORVASTEL_TYPE(KeyboardInput, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle
