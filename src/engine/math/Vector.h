/*
 * Does float arithmetic on two, three and four coordinates, and compares whole-number pairs and
 * triples exactly. The float operators take their operands by value, and the compound ones assign
 * a fresh result back, so the operand may be the very object that changes. Float equality goes
 * through the squared length of the difference; lengths, distances and normalising take a root,
 * which is why they are not constexpr. Vector2 and Vector3 turn into each other without a cast.
 */
#pragma once

#include <cmath>
#include <cstdint>

namespace Engine {

/// Two vectors are equal when their squared distance is below this: sums in another order still compare equal.
inline constexpr float kEqualSquaredDistance = 1e-10f;

/// A length of this or less has no direction: normalising gives zero.
inline constexpr float kShortestDirection = 1e-5f;

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}

    constexpr Vector2 operator+(Vector2 v) const { return {x + v.x, y + v.y}; }
    constexpr Vector2 operator-(Vector2 v) const { return {x - v.x, y - v.y}; }
    // Axis by axis, not a dot product: (2, 3) * (4, 5) gives (8, 15), where Dot gives 23.
    constexpr Vector2 operator*(Vector2 v) const { return {x * v.x, y * v.y}; }
    constexpr Vector2 operator/(Vector2 v) const { return {x / v.x, y / v.y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 v) { return *this = *this + v; }
    constexpr Vector2& operator-=(Vector2 v) { return *this = *this - v; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr Vector2& operator/=(float f) { return *this = *this / f; }
    // Equality does not carry over from pair to pair: x values of 0, 0.000008 and 0.000016 equal
    // their neighbours, yet the first differs from the last. So it is no basis for hashing or for
    // keys.
    constexpr bool operator==(Vector2 v) const { return (*this - v).SquaredLength() < kEqualSquaredDistance; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalized() const {
        const float length = Length();
        // Comparing before dividing keeps a zero vector from becoming not-a-number. Callers must
        // expect a zero result as well as one of length 1.
        return length > kShortestDirection ? *this / length : Vector2();
    }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Implicit, so that a Vector2 fits wherever a Vector3 is wanted; its depth is then 0.
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    /// Dropping the depth is as common as reading a coordinate, so it needs no cast.
    constexpr operator Vector2() const { return {x, y}; }

    // Only declared here: a constexpr value of the class's own type needs the complete type, so
    // the definition follows the class.
    static const Vector3 one;

    constexpr Vector3 operator+(Vector3 v) const { return {x + v.x, y + v.y, z + v.z}; }
    constexpr Vector3 operator-(Vector3 v) const { return {x - v.x, y - v.y, z - v.z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    /// Axis by axis, as scales apply.
    constexpr Vector3 operator*(Vector3 v) const { return {x * v.x, y * v.y, z * v.z}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(Vector3 v) { return *this = *this + v; }
    constexpr Vector3& operator-=(Vector3 v) { return *this = *this - v; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr Vector3& operator/=(float f) { return *this = *this / f; }
    constexpr bool operator==(Vector3 v) const { return (*this - v).SquaredLength() < kEqualSquaredDistance; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Normalized() const {
        const float length = Length();
        return length > kShortestDirection ? *this / length : Vector3();
    }
};

inline constexpr Vector3 Vector3::one{1, 1, 1};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    constexpr Vector4() = default;
    constexpr Vector4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
    constexpr Vector4 operator+(Vector4 v) const { return {x + v.x, y + v.y, z + v.z, w + v.w}; }
    constexpr Vector4 operator-(Vector4 v) const { return {x - v.x, y - v.y, z - v.z, w - v.w}; }
    constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
    constexpr float SquaredLength() const { return x * x + y * y + z * z + w * w; }
    constexpr bool operator==(Vector4 v) const { return (*this - v).SquaredLength() < kEqualSquaredDistance; }
};

struct Vector2Int {
    int32_t x = 0, y = 0;
    // Exact, without the tolerance of the float vectors.
    constexpr bool operator==(const Vector2Int&) const = default;
};

struct Vector3Int {
    int32_t x = 0, y = 0, z = 0;
    constexpr bool operator==(const Vector3Int&) const = default;
};

constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }
constexpr Vector3 operator*(float f, Vector3 v) { return v * f; }

inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// The x axis crossed with the y axis gives (0, 0, 1), and swapping the operands flips the sign.
// The length of the result is twice the area of the triangle that the two vectors span.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

}  // namespace Engine
