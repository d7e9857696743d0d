#pragma once
#include "engine/scene/component.h"

class b2Body;

namespace Korvastel {

class Body;

enum class BodyType {
    Dynamic,   // pushed by what it touches
    Kinematic, // goes its way whatever stands in it
    Static
};

// A place where two colliders touch, as one of the two sees it.
struct Contact {
    Vector2 point;
    Vector2 normal;      // from the other toward the one who asks
    Collider* collider;  // the other
    Body* body;          // that one's, if any

    SceneObject& hitObject() const; // that moves as a whole: the body's, else the collider's
};

// Moves its object within the plane, together with the colliders on it and below. Physics owns x, y and the turn about z; z and the
// scale stay with the game, and so does a place or an angle that it writes. There is no gravity: the plane is seen from above.
// Two colliders touch only when one of them belongs to a dynamic body.
class Body : public Component {
public:
    BodyType type = BodyType::Dynamic;
    float mass = 1;
    float drag = 0;          // of its speed that is lost in a second; above 1 it stops sooner
    bool fixedAngle = false; // only code turns it
    Vector2 velocity;        // units per second

    // Otherwise it stands still, touches nothing and is found by no cast.
    bool simulated() const { return _simulated; }
    void setSimulated(bool simulated);
    float angle() const; // degrees, counter-clockwise
    void setAngle(float degrees);

    // Changes the velocity at once; only that of a dynamic body.
    void AddImpulse(Vector2 impulse);
    // Every point where its colliders touched others in the last step, triggers left out. Added to the list, in a stable order.
    void GetContacts(std::vector<Contact>& contacts) const;

    void OnCreate() override;
    void OnSwitchOn() override;
    void OnSwitchOff() override;
    void OnTeardown() override;
private:
    friend class PhysicsWorld;
    friend void DescribeType(TypeBuilder<Body>& type);
    struct Place {
        Vector2 position;
        float angle = 0;
        bool operator==(const Place&) const = default;
    };
    void QueueMoved();
    Place ReadPlace() const;

    bool _simulated = true;
    bool _queued = false;
    b2Body* _simulation = nullptr; // while it is switched on
    // Where it was when the simulation and the transform last agreed, as each of them tells it.
    Place _inSimulation, _inScene;
};

} // namespace Korvastel
