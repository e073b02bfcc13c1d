/*
 * Turns colours into other forms and back: hue, saturation and value, HTML text and bytes. HTML
 * text is gathered in one 32-bit number with red in the highest byte, which FromRgba takes apart;
 * the named colours are stored the same way. Writing goes through ToBytes, so light beyond 1 is
 * clamped there.
 */
#include "engine/base/Color.h"

#include <algorithm>
#include <cstdio>

namespace engine {
namespace {

struct Named {
    std::string_view name;
    uint32_t rgba;
};

// Names are in small letters, as FromHtml lowers its text before it compares.
constexpr Named Names[] = {
    {"aqua", 0x00ffffff},    {"black", 0x000000ff},    {"blue", 0x0000ffff},      {"brown", 0xa52a2aff},
    {"cyan", 0x00ffffff},    {"darkblue", 0x0000a0ff}, {"fuchsia", 0xff00ffff},   {"gray", 0x808080ff},
    {"green", 0x008000ff},   {"grey", 0x808080ff},     {"lightblue", 0xadd8e6ff}, {"lime", 0x00ff00ff},
    {"magenta", 0xff00ffff}, {"maroon", 0x800000ff},   {"navy", 0x000080ff},      {"olive", 0x808000ff},
    {"orange", 0xffa500ff},  {"purple", 0x800080ff},   {"red", 0xff0000ff},       {"silver", 0xc0c0c0ff},
    {"teal", 0x008080ff},    {"white", 0xffffffff},    {"yellow", 0xffff00ff},
};

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    const char lower = c | 0x20;
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

Color FromRgba(uint32_t rgba) { return Color::FromBytes(rgba >> 24, rgba >> 16 & 255, rgba >> 8 & 255, rgba & 255); }

}  // namespace

Color Color::FromHsv(float hue, float saturation, float value, float alpha) {
    const float h = Repeat(hue, 1) * 6;
    // The circle has six sectors; the remainder brings an h of exactly 6 back to the first. Hue
    // 0.5 with full saturation and value gives h 3, part 0, p 0 and q 1, so cyan.
    const int sector = static_cast<int>(h) % 6;
    const float part = h - std::floor(h);
    const float p = value * (1 - saturation), q = value * (1 - saturation * part),
                t = value * (1 - saturation * (1 - part));
    switch (sector) {
        case 0:
            return {value, t, p, alpha};
        case 1:
            return {q, value, p, alpha};
        case 2:
            return {p, value, t, alpha};
        case 3:
            return {p, q, value, alpha};
        case 4:
            return {t, p, value, alpha};
        default:
            return {value, p, q, alpha};
    }
}

Color::Hsv Color::ToHsv() const {
    const float high = std::max({r, g, b}), range = high - std::min({r, g, b});
    if (range <= 0) return {0, 0, high};
    // The strongest channel picks the third of the circle, the other two the place in it. Red 1
    // with green 0 and blue 0.5 gives -0.5 sixths, which wraps to 11/12.
    const float sixths = high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range;
    return {Repeat(sixths / 6, 1), range / high, high};
}

std::optional<Color> Color::FromHtml(std::string_view text) {
    if (text.empty()) return std::nullopt;
    if (text[0] != '#') {
        std::string name(text);
        for (char& c : name) c = c >= 'A' && c <= 'Z' ? c + 32 : c;
        for (const Named& named : Names)
            if (named.name == name) return FromRgba(named.rgba);
        return std::nullopt;
    }
    text.remove_prefix(1);
    const bool brief = text.size() == 3 || text.size() == 4;
    if (!brief && text.size() != 6 && text.size() != 8) return std::nullopt;
    uint32_t rgba = 0;
    for (char c : text) {
        const int digit = HexDigit(c);
        if (digit < 0) return std::nullopt;
        // A short digit stands for two equal ones, and 17 doubles it: 8 becomes 136, or 0x88. So
        // #f80 reads as ff8800, and the line after the loop adds full opacity.
        rgba = brief ? rgba << 8 | digit * 17 : rgba << 4 | digit;
    }
    if (text.size() == 3 || text.size() == 6) rgba = rgba << 8 | 255;
    return FromRgba(rgba);
}

std::string Color::ToHtml() const {
    const auto bytes = ToBytes();
    char text[9];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", bytes[0], bytes[1], bytes[2], bytes[3]);
    return text;
}

std::string Color::ToHtmlOpaque() const { return ToHtml().substr(0, 6); }

std::array<uint8_t, 4> Color::ToBytes() const {
    const auto byte = [](float channel) { return static_cast<uint8_t>(Round(Clamp01(channel) * 255)); };
    return {byte(r), byte(g), byte(b), byte(a)};
}

}  // namespace engine
