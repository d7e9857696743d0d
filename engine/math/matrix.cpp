#include "engine/math/matrix.h"
#include <cstring>

namespace Korvastel {

Matrix4 Matrix4::Placement(Vector3 position, const Quaternion& rotation, Vector3 scale) {
    if (rotation == Quaternion()) return {{scale.x, 0, 0, 0, 0, scale.y, 0, 0, 0, 0, scale.z, 0, position.x, position.y, position.z, 1}};
    Vector3 x = rotation * Vector3(scale.x, 0, 0), y = rotation * Vector3(0, scale.y, 0), z = rotation * Vector3(0, 0, scale.z);
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Perspective(float fieldOfView, float aspect, float near, float far) {
    float f = 1 / std::tan(fieldOfView * DegreesToRadians / 2);
    return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0}};
}

Matrix4 Matrix4::Orthographic(float halfHeight, float aspect, float near, float far) {
    return {{1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1}};
}

Matrix4 Matrix4::operator*(const Matrix4& right) const {
    using Column = float __attribute__((vector_size(16))); // the processor works out its four numbers at once
    Column columns[4], product[4];
    std::memcpy(columns, m, sizeof m);
    for (int i = 0; i < 4; ++i) {
        const float* r = right.m + i * 4;
        product[i] = columns[0] * r[0] + columns[1] * r[1] + columns[2] * r[2] + columns[3] * r[3];
    }
    Matrix4 result;
    std::memcpy(result.m, product, sizeof product);
    return result;
}

Matrix4 Matrix4::inverse() const {
    if (*this == Matrix4()) return {}; // as most objects stand that only hold others
    // Pairs of 2 x 2 minors of the upper and the lower half.
    const float* a = m;
    float s0 = a[0] * a[5] - a[4] * a[1], s1 = a[0] * a[9] - a[8] * a[1], s2 = a[0] * a[13] - a[12] * a[1];
    float s3 = a[4] * a[9] - a[8] * a[5], s4 = a[4] * a[13] - a[12] * a[5], s5 = a[8] * a[13] - a[12] * a[9];
    float c0 = a[2] * a[7] - a[6] * a[3], c1 = a[2] * a[11] - a[10] * a[3], c2 = a[2] * a[15] - a[14] * a[3];
    float c3 = a[6] * a[11] - a[10] * a[7], c4 = a[6] * a[15] - a[14] * a[7], c5 = a[10] * a[15] - a[14] * a[11];
    float determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
    if (determinant == 0 || !std::isfinite(determinant)) return {};
    float d = 1 / determinant;
    Matrix4 r;
    r.m[0] = (a[5] * c5 - a[9] * c4 + a[13] * c3) * d;
    r.m[4] = (-a[4] * c5 + a[8] * c4 - a[12] * c3) * d;
    r.m[8] = (a[7] * s5 - a[11] * s4 + a[15] * s3) * d;
    r.m[12] = (-a[6] * s5 + a[10] * s4 - a[14] * s3) * d;
    r.m[1] = (-a[1] * c5 + a[9] * c2 - a[13] * c1) * d;
    r.m[5] = (a[0] * c5 - a[8] * c2 + a[12] * c1) * d;
    r.m[9] = (-a[3] * s5 + a[11] * s2 - a[15] * s1) * d;
    r.m[13] = (a[2] * s5 - a[10] * s2 + a[14] * s1) * d;
    r.m[2] = (a[1] * c4 - a[5] * c2 + a[13] * c0) * d;
    r.m[6] = (-a[0] * c4 + a[4] * c2 - a[12] * c0) * d;
    r.m[10] = (a[3] * s4 - a[7] * s2 + a[15] * s0) * d;
    r.m[14] = (-a[2] * s4 + a[6] * s2 - a[14] * s0) * d;
    r.m[3] = (-a[1] * c3 + a[5] * c1 - a[9] * c0) * d;
    r.m[7] = (a[0] * c3 - a[4] * c1 + a[8] * c0) * d;
    r.m[11] = (-a[3] * s3 + a[7] * s1 - a[11] * s0) * d;
    r.m[15] = (a[2] * s3 - a[6] * s1 + a[10] * s0) * d;
    return r;
}

} // namespace Korvastel
