#pragma once
#include "engine/animation/animation_player.h"
#include "framework/ui/binding_forms/effects/effect.h"

namespace Korvastel {
class RectTransform;
}

// Effects that move, turn, size or pose their own object.
namespace Korvastel::Effects {

class GUIEffectMoving : public GUIEffect {
public:
    Vector3 startLocalPosition, endLocalPosition;
protected:
    void SetNormalizedTime(float value) override;
};

class GUIEffectRotating : public GUIEffect {
protected:
    void SetNormalizedTime(float value) override;
private:
    friend void DescribeType(TypeBuilder<GUIEffectRotating>& type);
    Vector3 _startLocalAngles, _endLocalAngles; // degrees
};

class GUIEffectScaling : public GUIEffect {
protected:
    void SetNormalizedTime(float value) override;
private:
    friend void DescribeType(TypeBuilder<GUIEffectScaling>& type);
    Vector3 _startLocalScale, _endLocalScale{1, 1, 1};
};

class GUIEffectUIMoving : public GUIEffect {
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
private:
    friend void DescribeType(TypeBuilder<GUIEffectUIMoving>& type);
    Vector2 _startAnchorPosition, _endAnchorPosition;
    RectTransform* _rect = nullptr;
};

// Between the placements of two other objects, wherever they are.
class GUIEffectTransformLerp : public GUIEffect {
public:
    Ref<Transform> from, to;
protected:
    bool Initialize() override { return from && to; }
    void SetNormalizedTime(float value) override;
};

// Shows one moment of a clip. The player is its object's own, or the first below, unless another is named.
class GUIEffectAnimation : public GUIEffect {
public:
    Ref<AnimationClip> customClip; // in place of the player's default one
    Ref<AnimationPlayer> animation;
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
private:
    AnimationPlayer::State* _state = nullptr;
};

} // namespace Korvastel::Effects
