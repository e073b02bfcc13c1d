// A colour as red, green, blue and opacity, each 0..1; light may exceed 1. Not premultiplied: drawing does that.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Number.h"

namespace engine {

struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    static const Color White, Black, Clear, Gray, Red, Green, Blue, Yellow, Cyan, Magenta;

    // Hue, saturation and value, each 0..1. Hue goes round: 1 is red again.
    static Color FromHsv(float hue, float saturation, float value, float alpha = 1);
    // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "red"; none for anything else.
    static std::optional<Color> FromHtml(std::string_view text);
    static constexpr Color FromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }

    struct Hsv {
        float hue, saturation, value;
    };
    Hsv ToHsv() const;
    // "RRGGBBAA", without the sign before it; the other one leaves the opacity out.
    std::string ToHtml() const;
    std::string ToHtmlOpaque() const;
    // Red, green, blue and opacity, clamped to 0..255.
    std::array<uint8_t, 4> ToBytes() const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // How bright the eye finds it.
    constexpr float Luminance() const { return 0.299f * r + 0.587f * g + 0.114f * b; }
    bool operator==(const Color&) const = default;
};

// Channel by channel, the opacity too.
constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
constexpr Color operator*(Color c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
constexpr Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
constexpr Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
// Lerp keeps t within 0..1, LerpBeyond does not.
constexpr Color LerpBeyond(Color from, Color to, float t) { return from + (to - from) * t; }
constexpr Color Lerp(Color from, Color to, float t) { return LerpBeyond(from, to, Clamp01(t)); }

inline constexpr Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Clear{0, 0, 0, 0},
    Color::Gray{0.5f, 0.5f, 0.5f, 1}, Color::Red{1, 0, 0, 1}, Color::Green{0, 1, 0, 1}, Color::Blue{0, 0, 1, 1},
    Color::Yellow{1, 0.92f, 0.016f, 1}, Color::Cyan{0, 1, 1, 1}, Color::Magenta{1, 0, 1, 1};

}  // namespace engine
