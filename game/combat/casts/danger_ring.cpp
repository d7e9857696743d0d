#include "engine/graphics/figure_color.h"
#include "engine/graphics/particle_system.h"
#include "engine/scene/scene_object.h"
#include "engine/time/clock.h"
#include "game/combat/projectiles/template_visuals.h"
#include "game/shots/projectiles/projectile_manager.h"

namespace Korvastel::KX::Battle {

// The looks of an area attack, on its root. The edge lies there at once, what is inside grows until it strikes; then all of it flashes,
// its particles fly, and when it is over it fades. It is drawn for a radius of 1.
class DangerRing : public Component,
                   public virtual IProjectileRadiusRenderer,
                   public virtual IAppearanceAnimation,
                   public virtual IActivationAnimation,
                   public virtual IHideAnimationRoot {
public:
    Ref<Transform> inside;
    float flash = 0.05f, farewell = 0.3f; // seconds

    void SetRadius(float radius) override { transform().setLocalScale({radius, radius, 1}); }
    void Appear(float announced) override {
        StopAllRoutines();
        StartRoutine(Grow(announced));
    }
    void Activate() override {
        StopAllRoutines();
        SetGrown(1);
        for (auto* particles : sceneObject().AllBelow<ParticleSystem>()) particles->Play();
        StartRoutine(Flash());
    }
    float length() const override { return farewell; }
    void Hide() override {
        for (auto* particles : sceneObject().AllBelow<ParticleSystem>()) particles->Stop();
        StartRoutine(Fade());
    }
    void OnCreate() override { _color = &sceneObject().GetOrAdd<FigureColor>(); }
    void OnSwitchOff() override {
        StopAllRoutines();
        if (!_color) return;
        _color->cover = Color(0, 0, 0, 0);
        _color->opacity = 1;
    }
private:
    void SetGrown(float part) {
        if (inside) inside->setLocalScale({part, part, 1});
    }
    Routine Grow(float announced) {
        for (double startedAt = Time::now(); Time::now() < startedAt + announced; co_await NextFrame())
            SetGrown(static_cast<float>(Time::now() - startedAt) / announced);
        SetGrown(1);
    }
    Routine Flash() {
        _color->cover = Color::White();
        co_await Seconds(flash);
        _color->cover = Color(0, 0, 0, 0);
    }
    Routine Fade() {
        for (double startedAt = Time::now(); Time::now() < startedAt + farewell; co_await NextFrame())
            _color->opacity = 1 - static_cast<float>(Time::now() - startedAt) / farewell;
    }
    Ref<FigureColor> _color;
};

KORVASTEL_TYPE(DangerRing, "Korvastel.KX") {
    type.Field("inside", &DangerRing::inside);
    type.Field("flash", &DangerRing::flash);
    type.Field("farewell", &DangerRing::farewell);
}

} // namespace Korvastel::KX::Battle
