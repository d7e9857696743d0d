#include "engine/scene/guard.h"
#include "engine/scene/scene_object.h"
#include "framework/ui/binding_forms/effects/effect_player.h"
#include "game/basics/tools/over_time.h"
#include "game/combat/shot_parts/template_visuals.h"
#include "game/shots/projectiles/projectile_manager.h"

// How shots disappear. Without a root they vanish at once.
namespace Korvastel::KX::Battle {

class HideRootEvent : public Component, public virtual IHideAnimationRoot {
public:
    Event<> hideBegin;
    float length() const override { return _length; }
    void Hide() override {
        GuardEach(hideBegin, this, "hideBegin");
        GuardEach(sceneObject().AllBelow<IHideAnimation>(), "Hide", [&](IHideAnimation& animation) { animation.Hide(_length); });
    }
private:
    friend void DescribeType(TypeBuilder<HideRootEvent>& type);
    float _length = 0.25f; // seconds
};

// Shrinks to nothing.
class HideByScale : public Component, public virtual IHideAnimation {
public:
    void OnCreate() override { _defaultScale = transform().localScale(); }
    void OnSwitchOn() override { transform().setLocalScale(_defaultScale); }
    void Hide(float length) override {
        StopAllRoutines();
        StartRoutine(OverTime(length, [this](float part) { transform().setLocalScale(_defaultScale * (1 - part)); }));
    }
private:
    Vector3 _defaultScale;
};

// Plays the effect on its own object.
class HideEffectPlayer : public Component, public virtual IHideAnimation {
public:
    float desiredLength = 0; // seconds, if the shot takes longer to disappear
    void OnSwitchOn() override { sceneObject().Need<Effects::GUIEffectPlayer>().ResetEffect(); }
    void Hide(float length) override {
        sceneObject().Need<Effects::GUIEffect>().defaultTime = std::min(desiredLength, length);
        sceneObject().Need<Effects::GUIEffectPlayer>().RestartEffect();
    }
};

KORVASTEL_TYPE(HideRootEvent, "Korvastel.KX") {
    type.Event("hideBegin", &HideRootEvent::hideBegin);
    type.Field("_length", &HideRootEvent::_length);
}
KORVASTEL_TYPE(HideByScale, "Korvastel.KX") {}
KORVASTEL_TYPE(HideEffectPlayer, "Korvastel.KX") { type.Field("desiredLength", &HideEffectPlayer::desiredLength); }

} // namespace Korvastel::KX::Battle
