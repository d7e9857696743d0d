#pragma once
#include "framework/ui/binding_forms/effects/effect.h"

// Effects that play others with their own time.
namespace Korvastel::Effects {

// All at once.
class GUIEffectGroup : public GUIEffect {
public:
    std::vector<Ref<GUIEffectBase>> effects;
    bool getFromChildren = false; // takes those on its object and below it instead
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
};

// Each in its own part of the time.
class GUIEffectMix : public GUIEffect {
public:
    struct Element {
        Ref<GUIEffectBase> effect;
        AnimationCurve curve;
        float start = 0, end = 1;
    };
    std::vector<Element> effects;
protected:
    void SetNormalizedTime(float value) override;
};

// One after another, in proportion to their own times, within the queue's own length.
class GUIEffectQueue : public GUIEffect {
public:
    std::vector<Ref<GUIEffect>> effects;
    void ResetDefaultTime(); // to the time that the elements take together
protected:
    bool Initialize() override;
    void SetNormalizedTime(float value) override;
private:
    int32_t _totalMilliseconds = 0; // of the elements, as long as they were at first
};

// One after another, as long as they take together.
class GUIEffectSequence : public GUIEffectBase {
public:
    struct Element {
        Ref<GUIEffectBase> effect;
    };
    std::vector<Element> elements;
    float length() const override;
protected:
    void SetNormalizedTime(float value) override;
};

} // namespace Korvastel::Effects
