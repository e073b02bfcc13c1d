#include "engine/base/Number.h"

#include <charconv>
#include <limits>

namespace engine {
namespace {

std::string_view Trimmed(std::string_view text) {
    const auto blank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && blank(text.front())) text.remove_prefix(1);
    while (!text.empty() && blank(text.back())) text.remove_suffix(1);
    return text;
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    text = Trimmed(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, value);
    if (rest != end || text.empty()) return std::nullopt;
    if (error == std::errc()) return value;
    return std::nullopt;
}

}  // namespace

int ToInt(double value) {
    if (std::isnan(value)) return 0;
    if (!(value > -2147483649.0 && value < 2147483648.0)) return std::numeric_limits<int>::min();
    return static_cast<int>(value);
}

int64_t ToLong(double value) {
    if (std::isnan(value)) return 0;
    if (!(value >= -0x1p63 && value < 0x1p63)) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(value);
}

float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

bool Near(float a, float b) {
    const float largest = std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(1e-6f * largest, 8 * std::numeric_limits<float>::denorm_min());
}

// In double and reduced first, so that quarter turns are exact and large angles stay right.
float Sin(float degrees) {
    const double turn = std::remainder(static_cast<double>(degrees), 360.0);
    if (turn == 180 || turn == -180) return 0;
    return static_cast<float>(std::sin(turn * (3.14159265358979323846 / 180)));
}

float Cos(float degrees) {
    const double turn = std::remainder(static_cast<double>(degrees), 360.0);
    if (turn == 90 || turn == -90) return 0;
    return static_cast<float>(std::cos(turn * (3.14159265358979323846 / 180)));
}

float Angle(float x, float y) { return std::atan2(y, x) * (180 / Pi); }

float Repeat(float value, float length) {
    const float rest = value - std::floor(value / length) * length;
    return rest > 0 && rest < length ? rest : 0;
}

float AngleBetween(float from, float to) {
    const float way = Repeat(to - from, 360);
    return way > 180 ? way - 360 : way;
}

std::optional<int> ParseInt(std::string_view text) { return Parse<int>(text); }
std::optional<int64_t> ParseLong(std::string_view text) { return Parse<int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return Parse<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text); }

std::optional<bool> ParseBool(std::string_view text) {
    text = Trimmed(text);
    const auto is = [text](std::string_view word) {
        if (text.size() != word.size()) return false;
        for (size_t i = 0; i < word.size(); ++i)
            if ((text[i] | 0x20) != word[i]) return false;
        return true;
    };
    if (is("true")) return true;
    if (is("false")) return false;
    return std::nullopt;
}

}  // namespace engine
