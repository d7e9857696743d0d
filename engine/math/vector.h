#pragma once
#include "engine/math/rounding.h"

// x points right, y up, z away from the viewer.
namespace Korvastel {

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x_, float y_) : x(x_), y(y_) {}

    constexpr bool operator==(const Vector2&) const = default;
    constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : y; }
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }

    constexpr float sqrMagnitude() const { return x * x + y * y; }
    float magnitude() const { return std::sqrt(sqrMagnitude()); }
    // A vector too short to have a direction stays zero.
    Vector2 normalized() const {
        float length = magnitude();
        return length > 1e-5f ? *this / length : Vector2();
    }
};
constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr Vector2 LerpUnclamped(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x_, float y_, float z_ = 0) : x(x_), y(y_), z(z_) {}
    constexpr Vector3(Vector2 v, float z_ = 0) : x(v.x), y(v.y), z(z_) {}
    constexpr Vector2 xy() const { return {x, y}; }

    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }

    constexpr float sqrMagnitude() const { return x * x + y * y + z * z; }
    float magnitude() const { return std::sqrt(sqrMagnitude()); }
    Vector3 normalized() const {
        float length = magnitude();
        return length > 1e-5f ? *this / length : Vector3();
    }
};
constexpr Vector3 operator*(float f, Vector3 v) { return v * f; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }

inline bool IsFinite(Vector2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }
inline bool IsFinite(Vector3 v) { return IsFinite(v.xy()) && std::isfinite(v.z); }

} // namespace Korvastel
