#include "engine/time/clock.h"
#include "framework/content/components/base_app_component.h"
#include "game/actors/actors/character_controller.h"
#include "game/battle/session/battle_session.h"

namespace Korvastel::KX::Battle {

// A light that leaves whoever fell and flies to the player. It begins anew whenever its effect does.
class FlyingLight : public Component {
public:
    float delay = 0.25f, length = 0.4f; // seconds
    float height = 0.8f; // at which it arrives
    void OnCreate() override { _scale = transform().localScale(); }
    void OnSwitchOn() override { StartRoutine(Fly()); }
    void OnSwitchOff() override { StopAllRoutines(); }
private:
    Routine Fly() {
        transform().setLocalPosition({});
        transform().setLocalScale({});
        co_await Seconds(delay);
        Vector3 start = transform().position();
        for (double startedAt = Time::now(); Time::now() < startedAt + length;) {
            auto* session = AppComponentRegistry::Get<BattleSession>();
            if (!session || !session->playerController) break;
            float progress = static_cast<float>(Time::now() - startedAt) / length;
            Vector3 goal = session->playerController->transform().position() - Vector3(0, 0, height);
            transform().setPosition(Lerp(start, goal, progress * progress)); // it lingers, then darts
            transform().setLocalScale(_scale);
            co_await NextFrame();
        }
        transform().setLocalScale({});
    }
    Vector3 _scale;
};

KORVASTEL_TYPE(FlyingLight, "Korvastel.KX") {
    type.Field("delay", &FlyingLight::delay);
    type.Field("length", &FlyingLight::length);
    type.Field("height", &FlyingLight::height);
}

} // namespace Korvastel::KX::Battle
