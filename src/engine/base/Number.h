// Arithmetic that the whole game counts with: rounding, conversions that cannot fail, blends and angles,
// and numbers read from text. Results are the same on every machine and in every language.
// Angles are in degrees. For numbers written as text see Format.h.
#pragma once
#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>
#include <type_traits>

namespace engine {

inline constexpr float Pi = 3.14159265f;
inline constexpr float Infinity = __builtin_inff();

// Halves go to the even neighbour: 2.5 and 1.5 both give 2.
inline float Round(float value) { return std::nearbyint(value); }
inline double Round(double value) { return std::nearbyint(value); }

// Drops the fraction. Not-a-number gives 0, whatever lies out of range the smallest integer.
int ToInt(double value);
int64_t ToLong(double value);
inline int RoundToInt(double value) { return ToInt(std::nearbyint(value)); }
inline int FloorToInt(double value) { return ToInt(std::floor(value)); }
inline int CeilToInt(double value) { return ToInt(std::ceil(value)); }

// Unlike std::clamp harmless when the limits are crossed: the lower one wins.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
    return value < low || high < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) { return value > 0 ? (value < 1 ? value : 1) : 0; }  // not-a-number gives 0

// Lerp keeps t within 0..1; LerpBeyond goes on outside, for eases that overshoot.
constexpr float LerpBeyond(float from, float to, float t) { return from + (to - from) * t; }
constexpr float Lerp(float from, float to, float t) { return LerpBeyond(from, to, Clamp01(t)); }
// Where value lies between the two, 0..1; 0 when they are equal.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
float MoveTowards(float from, float to, float step);

// Equal but for the rounding of a few operations.
bool Near(float a, float b);

float Sin(float degrees);
float Cos(float degrees);
// The direction of (x, y): 0 to the right, 90 up.
float Angle(float x, float y);
// Value modulo length, never negative.
float Repeat(float value, float length);
// The short way from one angle to another, -180..180.
float AngleBetween(float from, float to);

// The whole text has to be a number, white space around it aside, else there is none: so for a fraction where a whole
// number is wanted, and for what does not fit. The decimal sign is a point; commas may part thousands of a float.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
// "true" and "false" in any case.
std::optional<bool> ParseBool(std::string_view text);

}  // namespace engine
