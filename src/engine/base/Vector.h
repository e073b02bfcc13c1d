// Points, directions and sizes, as plain records of float. x points right, y up, z away from the viewer.
// Number.h has the same blends for single numbers, Matrix.h places points in their parents' space.
#pragma once
#include <cmath>

#include "engine/base/Number.h"

namespace engine {

// A record without constructors, filled with braces in the order of its fields. It can be copied
// as bytes, and so can the two larger ones.
struct Vector2 {
    float x = 0, y = 0;

    // Declared here and defined at the end of the file, because a class cannot hold a finished
    // constant of itself while it is still incomplete.
    static const Vector2 Zero, One, Up, Right;

    // Spares the square root where lengths are just compared: {3, 4} gives 25, to be held against
    // the square of the limit.
    constexpr float SquareLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquareLength()); }
    // The same direction with length 1; zero stays zero.
    Vector2 Normalized() const;
    // Returns a changed copy; the vector itself stays as it is.
    constexpr Vector2 WithX(float value) const { return {value, y}; }
    constexpr Vector2 WithY(float value) const { return {x, value}; }
    // Compares the floats exactly, with no tolerance, so results of different calculations may
    // differ by rounding.
    bool operator==(const Vector2&) const = default;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    static const Vector3 Zero, One, Up, Right, Forward;

    // Drops z; the free function WithZ below puts one back.
    constexpr Vector2 XY() const { return {x, y}; }
    constexpr float SquareLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquareLength()); }
    // Zero stays zero here too.
    Vector3 Normalized() const;
    constexpr Vector3 WithX(float value) const { return {value, y, z}; }
    constexpr Vector3 WithY(float value) const { return {x, value, z}; }
    constexpr Vector3 WithZ(float value) const { return {x, y, value}; }
    bool operator==(const Vector3&) const = default;
};

// Has just the sums, differences and scaling that LerpBeyond needs, and no length or products.
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    bool operator==(const Vector4&) const = default;
};

constexpr Vector3 WithZ(Vector2 v, float z) { return {v.x, v.y, z}; }

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
// Multiplies part by part, {2, 3} and {4, 5} to {8, 15}; Dot gives the single number.
constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
// Zero in b is not caught: that part becomes infinite, or NaN for 0 / 0.
constexpr Vector2 operator/(Vector2 a, Vector2 b) { return {a.x / b.x, a.y / b.y}; }
constexpr Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
constexpr Vector2 operator*(float f, Vector2 a) { return a * f; }
// Like the division by a vector, this one does not check for zero.
constexpr Vector2 operator/(Vector2 a, float f) { return {a.x / f, a.y / f}; }
constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
// Returns the left side itself, so assignments can be chained.
constexpr Vector2& operator+=(Vector2& a, Vector2 b) { return a = a + b; }
constexpr Vector2& operator-=(Vector2& a, Vector2 b) { return a = a - b; }
constexpr Vector2& operator*=(Vector2& a, float f) { return a = a * f; }
constexpr Vector2& operator/=(Vector2& a, float f) { return a = a / f; }

constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
// Part by part and unchecked, as for two dimensions.
constexpr Vector3 operator/(Vector3 a, Vector3 b) { return {a.x / b.x, a.y / b.y, a.z / b.z}; }
constexpr Vector3 operator*(Vector3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
constexpr Vector3 operator*(float f, Vector3 a) { return a * f; }
constexpr Vector3 operator/(Vector3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
constexpr Vector3& operator+=(Vector3& a, Vector3 b) { return a = a + b; }
constexpr Vector3& operator-=(Vector3& a, Vector3 b) { return a = a - b; }
constexpr Vector3& operator*=(Vector3& a, float f) { return a = a * f; }
constexpr Vector3& operator/=(Vector3& a, float f) { return a = a / f; }

constexpr Vector4 operator+(Vector4 a, Vector4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
constexpr Vector4 operator-(Vector4 a, Vector4 b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
constexpr Vector4 operator*(Vector4 a, float f) { return {a.x * f, a.y * f, a.z * f, a.w * f}; }

// Above 0 while the two point less than 90 degrees apart, 0 at a right angle, below 0 beyond it.
// The lengths count too, unless both are 1.
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Above 0 when b lies to the left of a.
constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
// Stands at a right angle to both inputs, and their order sets its sign: Right and Up give
// Forward, Up and Right the opposite. Parallel vectors give zero.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
// Chooses each part on its own, so the result may be neither input: {1, 5} and {3, 2} give {1, 2}.
constexpr Vector2 Min(Vector2 a, Vector2 b) { return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y}; }
constexpr Vector2 Max(Vector2 a, Vector2 b) { return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y}; }

// Lerp keeps t within 0..1, LerpBeyond does not.
constexpr Vector2 LerpBeyond(Vector2 from, Vector2 to, float t) { return from + (to - from) * t; }
// From 0 to 10, a t of 1.5 gives 15 and -0.5 gives -5.
constexpr Vector3 LerpBeyond(Vector3 from, Vector3 to, float t) { return from + (to - from) * t; }
constexpr Vector4 LerpBeyond(Vector4 from, Vector4 to, float t) { return from + (to - from) * t; }
// Clamps t first and then blends the same way, so 1.5 counts as 1.
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) { return LerpBeyond(from, to, Clamp01(t)); }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float t) { return LerpBeyond(from, to, Clamp01(t)); }
constexpr Vector4 Lerp(Vector4 from, Vector4 to, float t) { return LerpBeyond(from, to, Clamp01(t)); }
// Goes a fixed distance, not a share of the way as Lerp does, and does not overshoot. A negative
// step leads away from the target.
Vector2 MoveTowards(Vector2 from, Vector2 to, float step);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);

// The direction of v in degrees: 0 to the right, 90 up.
inline float Angle(Vector2 v) { return Angle(v.x, v.y); }
// v turned about the origin; above 0 turns counter-clockwise.
Vector2 Rotate(Vector2 v, float degrees);

// Being inline, these can stand in a header that many source files include, and being constexpr,
// they can be used in constant expressions.
inline constexpr Vector2 Vector2::Zero{0, 0}, Vector2::One{1, 1}, Vector2::Up{0, 1}, Vector2::Right{1, 0};
inline constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1}, Vector3::Up{0, 1, 0}, Vector3::Right{1, 0, 0},
    Vector3::Forward{0, 0, 1};

}  // namespace engine
