#include "engine/graphics/figure_color.h"
#include "engine/scene/scene_object.h"
#include "engine/time/clock.h"
#include "game/combat/projectiles/template_visuals.h"

namespace Korvastel::KX::Battle {

// The ground of an area attack. Its edge lies there at once, what is inside grows until it strikes, and then all of it flashes.
// It is drawn for a radius of 1.
class DangerRing : public Component, public virtual IProjectileRadiusRenderer, public virtual IAppearanceAnimation, public virtual IActivationAnimation {
public:
    Ref<Transform> inside;
    float flash = 0.05f; // seconds
    void SetRadius(float radius) override { transform().setLocalScale({radius, radius, 1}); }
    void Appear(float length) override {
        StopAllRoutines();
        StartRoutine(Grow(length));
    }
    void Activate() override {
        StopAllRoutines();
        SetGrown(1);
        StartRoutine(Flash());
    }
    void OnSwitchOff() override {
        StopAllRoutines();
        if (auto* color = sceneObject().Get<FigureColor>()) color->cover = Color(0, 0, 0, 0);
    }
private:
    void SetGrown(float part) {
        if (inside) inside->setLocalScale({part, part, 1});
    }
    Routine Grow(float length) {
        double startedAt = Time::now();
        while (Time::now() < startedAt + length) {
            SetGrown(static_cast<float>(Time::now() - startedAt) / length);
            co_await NextFrame();
        }
        SetGrown(1);
    }
    Routine Flash() {
        auto& color = sceneObject().GetOrAdd<FigureColor>();
        color.cover = Color::White();
        co_await Seconds(flash);
        color.cover = Color(0, 0, 0, 0);
    }
};

KORVASTEL_TYPE(DangerRing, "Korvastel.KX") {
    type.Field("inside", &DangerRing::inside);
    type.Field("flash", &DangerRing::flash);
}

} // namespace Korvastel::KX::Battle
