#include "engine/graphics/particle_system.h"
#include "engine/scene/scene_object.h"
#include "game/combat/shot_parts/template_visuals.h"

// Parts of templates that adapt to the length of a beam or the radius of an area attack.
namespace Korvastel::KX::Battle {

class ParticleSystemDistanceRenderer : public Component, public virtual IProjectileDistanceRenderer {
public:
    void SetDistance(float distance) override { sceneObject().Need<ParticleSystem>().length = distance; }
};

class PositionDistanceRenderer : public Component, public virtual IProjectileDistanceRenderer {
public:
    Vector3 basePosition, positionPerDistance;
    void SetDistance(float distance) override { transform().setLocalPosition(basePosition + positionPerDistance * distance); }
};

class ScaleDistanceRenderer : public Component, public virtual IProjectileDistanceRenderer {
public:
    Vector3 baseScale, scalePerDistance;
    void SetDistance(float distance) override { transform().setLocalScale(baseScale + scalePerDistance * distance); }
};

class ScaleRadiusRenderer : public Component, public virtual IProjectileRadiusRenderer {
public:
    Vector3 baseScale, multiplier{1, 1, 1};
    float defaultRadius = 1;
    void SetRadius(float radius) override { transform().setLocalScale(baseScale + multiplier * (radius / defaultRadius)); }
};

KORVASTEL_TYPE(ParticleSystemDistanceRenderer, "Korvastel.KX") {}
KORVASTEL_TYPE(PositionDistanceRenderer, "Korvastel.KX") {
    type.Field("basePosition", &PositionDistanceRenderer::basePosition);
    type.Field("positionPerDistance", &PositionDistanceRenderer::positionPerDistance);
}
KORVASTEL_TYPE(ScaleDistanceRenderer, "Korvastel.KX") {
    type.Field("baseScale", &ScaleDistanceRenderer::baseScale);
    type.Field("scalePerDistance", &ScaleDistanceRenderer::scalePerDistance);
}
KORVASTEL_TYPE(ScaleRadiusRenderer, "Korvastel.KX") {
    type.Field("baseScale", &ScaleRadiusRenderer::baseScale);
    type.Field("multiplier", &ScaleRadiusRenderer::multiplier);
    type.Field("defaultRadius", &ScaleRadiusRenderer::defaultRadius);
}

} // namespace Korvastel::KX::Battle
