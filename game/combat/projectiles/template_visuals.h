#pragma once
#include "engine/object/object.h"

// What templates of shots and area attacks have for the eye: parts on their objects that are found by these interfaces. Seconds and units.
namespace Korvastel::KX::Battle {

// Plays a farewell.
class IHideAnimation : public virtual Interface {
public:
    virtual void Hide(float length) = 0;
};
// Announces an area attack, which strikes when the length is over.
class IAppearanceAnimation : public virtual Interface {
public:
    virtual void Appear(float length) = 0;
};
// The moment in which it strikes.
class IActivationAnimation : public virtual Interface {
public:
    virtual void Activate() = 0;
};

class IProjectileDistanceRenderer : public virtual Interface {
public:
    virtual void SetDistance(float distance) = 0;
};
class IProjectileRadiusRenderer : public virtual Interface {
public:
    virtual void SetRadius(float radius) = 0;
};

} // namespace Korvastel::KX::Battle
