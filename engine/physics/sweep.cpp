#include "engine/physics/sweep.h"

namespace Korvastel {

// Overlapping from the start, with the centre outside the shape.
void Sweep::Touch(b2Vec2 nearest, Meeting& meeting) const {
    meeting = {0, nearest, from - nearest};
    if (meeting.normal.Normalize() == 0) meeting.normal = -direction;
}

bool Sweep::MeetsCircle(b2Vec2 center, float circleRadius, Meeting& meeting) const {
    b2Vec2 away = from - center;
    float reach = radius + circleRadius;
    float gap = away.LengthSquared() - reach * reach;
    if (gap <= 0) {
        float length = away.Length();
        if (length <= circleRadius) meeting = {0, from, -direction};
        else Touch(center + (circleRadius / length) * away, meeting);
        return true;
    }
    float approach = -b2Dot(away, direction);
    float root = approach * approach - gap;
    if (approach <= 0 || root < 0) return false;
    float travel = approach - std::sqrt(root);
    if (travel > distance) return false;
    b2Vec2 normal = (1 / reach) * (away + travel * direction);
    meeting = {travel, center + circleRadius * normal, normal};
    return true;
}

static b2Vec2 NearestOnEdge(b2Vec2 a, b2Vec2 b, b2Vec2 p) {
    b2Vec2 edge = b - a;
    float along = b2Dot(p - a, edge);
    float whole = edge.LengthSquared();
    return along <= 0 ? a : along >= whole ? b : a + (along / whole) * edge;
}

bool Sweep::Meets(const b2PolygonShape& polygon, Meeting& meeting) const {
    // Through the polygon whose edges are moved out by the radius. Its corners stick out beyond the rounded ones.
    float enter = 0, leave = distance;
    int entered = -1;
    bool inside = true;
    for (int i = 0; i < polygon.m_count; ++i) {
        float height = b2Dot(polygon.m_normals[i], from - polygon.m_vertices[i]);
        float climb = b2Dot(polygon.m_normals[i], direction);
        inside &= height <= 0;
        height -= radius;
        if (height > 0) {
            if (height > -climb * leave) return false; // out of reach, or moving away
            float at = height / -climb;
            if (at > enter || entered < 0) {
                enter = at;
                entered = i;
            }
        } else if (climb > 0 && height > -climb * leave) {
            leave = -height / climb;
        }
        if (enter > leave) return false;
    }
    if (inside) {
        meeting = {0, from, -direction};
        return true;
    }
    auto corner = [&](int i) { return polygon.m_vertices[i == polygon.m_count ? 0 : i]; };
    if (entered < 0) {
        b2Vec2 nearest = polygon.m_vertices[0];
        for (int i = 0; i < polygon.m_count; ++i) {
            b2Vec2 candidate = NearestOnEdge(corner(i), corner(i + 1), from);
            if (b2DistanceSquared(from, candidate) < b2DistanceSquared(from, nearest)) nearest = candidate;
        }
        if (b2DistanceSquared(from, nearest) > radius * radius) return MeetsCircle(nearest, 0, meeting); // a corner, which may lie ahead
        Touch(nearest, meeting);
        return true;
    }
    b2Vec2 normal = polygon.m_normals[entered];
    b2Vec2 point = from + enter * direction - radius * normal;
    if (radius > 0) {
        b2Vec2 a = corner(entered), b = corner(entered + 1);
        float along = b2Dot(point - a, b - a);
        if (along < 0) return MeetsCircle(a, 0, meeting);
        if (along > b2DistanceSquared(a, b)) return MeetsCircle(b, 0, meeting);
    }
    meeting = {enter, point, normal};
    return true;
}

} // namespace Korvastel
