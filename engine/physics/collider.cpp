#include "engine/physics/physics_world.h"
#include "engine/scene/scene_object.h"

namespace Korvastel {

Collider::~Collider() {
    for (auto* other : _ignored) std::erase(other->_ignored, this);
}

Body* Collider::body() const { return sceneObject().GetAbove<Body>(Search::All); }

void Collider::setOffset(Vector2 offset) {
    _offset = offset;
    MarkReshaped();
}
void Collider::MarkReshaped() {
    _reshaped = true;
    QueueMoved();
}

Collider::Placement Collider::InWorld() const {
    auto& m = transform().localToWorld().m;
    return {{m[0], m[1]}, {m[4], m[5]}, {m[12], m[13]}};
}
void Collider::GetOutline(const Placement& placement, std::vector<Vector2>& corners, float& radius) const {
    corners.clear();
    radius = 0;
    GetOutline(corners, radius);
    for (auto& corner : corners) corner = placement(corner + _offset);
    radius *= std::max(placement.x.magnitude(), placement.y.magnitude());
}

Bounds Collider::bounds() const {
    std::vector<Vector2> corners;
    float radius;
    GetOutline(InWorld(), corners, radius);
    Bounds bounds{corners.empty() ? Vector3(transform().position().xy()) : Vector3(corners[0]), {}};
    for (auto& corner : corners) bounds.Encapsulate(Vector3(corner));
    bounds.extents += Vector3(radius, radius);
    return bounds;
}

Vector2 Collider::Nearest(Vector2 point) const {
    std::vector<Vector2> corners;
    float radius;
    GetOutline(InWorld(), corners, radius);
    if (corners.empty()) return point;
    bool inside = false;
    Vector2 nearest = corners[0];
    for (size_t i = 0; i < corners.size(); ++i) {
        Vector2 from = corners[i], edge = corners[(i + 1) % corners.size()] - from, way = point - from;
        if ((from.y > point.y) != (from.y + edge.y > point.y) && way.x < edge.x * way.y / edge.y) inside = !inside;
        float along = edge == Vector2() ? 0 : Clamp01(Dot(way, edge) / edge.sqrMagnitude());
        Vector2 onEdge = from + edge * along;
        if ((point - onEdge).sqrMagnitude() < (point - nearest).sqrMagnitude()) nearest = onEdge;
    }
    Vector2 away = point - nearest;
    if (inside || away.sqrMagnitude() <= radius * radius) return point;
    return nearest + away.normalized() * radius;
}

void Collider::Ignore(Collider& other, bool ignore) {
    if (&other == this || Ignores(other) == ignore) return;
    if (ignore) {
        _ignored.push_back(&other);
        other._ignored.push_back(this);
    } else {
        std::erase(_ignored, &other);
        std::erase(other._ignored, this);
    }
    _refilter = true;
    QueueMoved();
}
bool Collider::Ignores(const Collider& other) const { return std::find(_ignored.begin(), _ignored.end(), &other) != _ignored.end(); }

void Collider::OnCreate() { transform().moved.Add({this, &Collider::QueueMoved}); }
void Collider::OnSwitchOn() { QueueMoved(); }
void Collider::OnSwitchOff() { PhysicsWorld::Get().Remove(*this); }
void Collider::QueueMoved() { PhysicsWorld::Get().QueueMoved(*this); }

void BoxCollider::setSize(Vector2 size) {
    _size = size;
    MarkReshaped();
}
void BoxCollider::GetOutline(std::vector<Vector2>& corners, float&) const {
    Vector2 half = _size / 2;
    corners.insert(corners.end(), {-half, {half.x, -half.y}, half, {-half.x, half.y}});
}

void CircleCollider::setRadius(float radius) {
    _radius = radius;
    MarkReshaped();
}
void CircleCollider::GetOutline(std::vector<Vector2>& corners, float& radius) const {
    corners.emplace_back();
    radius = _radius;
}

void PolygonCollider::setPoints(std::vector<Vector2> points) {
    _points = std::move(points);
    MarkReshaped();
}
void PolygonCollider::GetOutline(std::vector<Vector2>& corners, float&) const { corners = _points; }

KORVASTEL_TYPE(Collider, "Korvastel.Engine") {
    type.Field("trigger", &Collider::trigger);
    type.Field("offset", &Collider::_offset);
}
KORVASTEL_TYPE(BoxCollider, "Korvastel.Engine") { type.Field("size", &BoxCollider::_size); }
KORVASTEL_TYPE(CircleCollider, "Korvastel.Engine") { type.Field("radius", &CircleCollider::_radius); }
KORVASTEL_TYPE(PolygonCollider, "Korvastel.Engine") { type.Field("points", &PolygonCollider::_points); }

} // namespace Korvastel
