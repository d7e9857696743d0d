#include "framework/ui/binding_forms/effects/transform_effects.h"
#include "engine/ui/rect_transform.h"
#include "framework/core/scene/animation_utils.h"

namespace Korvastel::Effects {

void GUIEffectMoving::SetNormalizedTime(float value) { transform().setLocalPosition(LerpUnclamped(startLocalPosition, endLocalPosition, value)); }
void GUIEffectRotating::SetNormalizedTime(float value) { transform().setLocalEuler(LerpUnclamped(_startLocalAngles, _endLocalAngles, value)); }
void GUIEffectScaling::SetNormalizedTime(float value) { transform().setLocalScale(LerpUnclamped(_startLocalScale, _endLocalScale, value)); }

bool GUIEffectUIMoving::Initialize() {
    _rect = Cast<RectTransform>(&transform());
    return _rect;
}
void GUIEffectUIMoving::SetNormalizedTime(float value) { _rect->setAnchoredPosition(LerpUnclamped(_startAnchorPosition, _endAnchorPosition, value)); }

void GUIEffectTransformLerp::SetNormalizedTime(float value) {
    if (!from || !to) return;
    transform().setPosition(Lerp(from->position(), to->position(), value));
    transform().setRotation(Quaternion::Lerp(from->rotation(), to->rotation(), value));
    transform().setLocalScale(Lerp(from->localScale(), to->localScale(), value));
}

bool GUIEffectAnimation::Initialize() {
    if (!animation) animation = sceneObject().GetBelow<AnimationPlayer>();
    auto* clip = customClip ? customClip.get() : animation ? animation->clip.get() : nullptr;
    _state = animation && clip ? animation->FindState(clip->name()) : nullptr;
    if (_state) _state->speed = 0;
    return _state;
}
void GUIEffectAnimation::SetNormalizedTime(float value) {
    if (animation) Utils::AnimationUtils::SetClipProgress(*animation, *_state, value);
}

KORVASTEL_TYPE(GUIEffectMoving, "Korvastel.Effects") {
    type.Field("startLocalPosition", &GUIEffectMoving::startLocalPosition);
    type.Field("endLocalPosition", &GUIEffectMoving::endLocalPosition);
    type.Property("startLocalPosition", &GUIEffectMoving::startLocalPosition);
    type.Property("endLocalPosition", &GUIEffectMoving::endLocalPosition);
}
KORVASTEL_TYPE(GUIEffectRotating, "Korvastel.Effects") {
    type.Field("_startLocalAngles", &GUIEffectRotating::_startLocalAngles);
    type.Field("_endLocalAngles", &GUIEffectRotating::_endLocalAngles);
}
KORVASTEL_TYPE(GUIEffectScaling, "Korvastel.Effects") {
    type.Field("_startLocalScale", &GUIEffectScaling::_startLocalScale);
    type.Field("_endLocalScale", &GUIEffectScaling::_endLocalScale);
}
KORVASTEL_TYPE(GUIEffectUIMoving, "Korvastel.Effects") {
    type.Field("_startAnchorPosition", &GUIEffectUIMoving::_startAnchorPosition);
    type.Field("_endAnchorPosition", &GUIEffectUIMoving::_endAnchorPosition);
}
KORVASTEL_TYPE(GUIEffectTransformLerp, "Korvastel.Effects") {
    type.Field("from", &GUIEffectTransformLerp::from).NotNull();
    type.Field("to", &GUIEffectTransformLerp::to).NotNull();
}
KORVASTEL_TYPE(GUIEffectAnimation, "Korvastel.Effects") {
    type.Field("customClip", &GUIEffectAnimation::customClip);
    type.Field("animation", &GUIEffectAnimation::animation);
}

} // namespace Korvastel::Effects
