#include "engine/physics/physics_world.h"
#include "engine/scene/scene_object.h"

namespace Korvastel {

float Body::angle() const { return transform().euler().z; }
void Body::setAngle(float degrees) {
    Vector3 turn = transform().euler();
    transform().setEuler({turn.x, turn.y, degrees});
}

void Body::setSimulated(bool simulated) {
    _simulated = simulated;
    if (_simulation) _simulation->SetEnabled(simulated);
}

void Body::AddImpulse(Vector2 impulse) {
    if (type == BodyType::Dynamic) velocity += impulse / mass;
}

void Body::GetContacts(std::vector<Contact>& contacts) const { PhysicsWorld::Get().GetContacts(*this, contacts); }

void Body::OnCreate() { transform().moved.Add({this, &Body::QueueMoved}); }
void Body::OnSwitchOn() { PhysicsWorld::Get().Add(*this); }
void Body::OnSwitchOff() { PhysicsWorld::Get().Remove(*this); }
void Body::OnTeardown() { PhysicsWorld::Get().QueueCollidersBelow(*this); }
Body::Place Body::ReadPlace() const { return {transform().position().xy(), angle()}; }
void Body::QueueMoved() { PhysicsWorld::Get().QueueMoved(*this); }

KORVASTEL_ENUM(BodyType, {"Dynamic", BodyType::Dynamic}, {"Kinematic", BodyType::Kinematic}, {"Static", BodyType::Static});
KORVASTEL_TYPE(Body, "Korvastel.Engine") {
    type.Field("type", &Body::type);
    type.Field("simulated", &Body::_simulated);
    type.Field("mass", &Body::mass);
    type.Field("drag", &Body::drag);
    type.Field("fixedAngle", &Body::fixedAngle);
    type.Field("velocity", &Body::velocity);
}

} // namespace Korvastel
