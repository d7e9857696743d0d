#pragma once
#include "engine/math/quaternion.h"

namespace Korvastel {

// Column by column, as the graphics interface reads it.
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 Placement(Vector3 position, const Quaternion& rotation, Vector3 scale);
    // Cameras look along +z. Angles in degrees, the field of view is the vertical one.
    static Matrix4 Perspective(float fieldOfView, float aspect, float near, float far);
    static Matrix4 Orthographic(float halfHeight, float aspect, float near, float far);

    bool operator==(const Matrix4&) const = default;
    Matrix4 operator*(const Matrix4& right) const;
    Vector3 Point(Vector3 p) const {
        return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
                m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
    }
    Vector3 Direction(Vector3 d) const {
        return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z, m[2] * d.x + m[6] * d.y + m[10] * d.z};
    }
    // With the division by w: for what went through a projection.
    Vector3 Project(Vector3 p) const {
        float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
        return w != 0 ? Point(p) / w : Vector3();
    }
    // The identity when there is none (a scale of 0).
    Matrix4 inverse() const;
};

} // namespace Korvastel
