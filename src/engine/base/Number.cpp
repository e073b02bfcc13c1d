/*
 * Converts, compares and wraps numbers and parses them from text, with an answer for the edge
 * cases too. Parsing trims first, then lets std::from_chars read, which ignores the locale, and
 * accepts the result only if the whole text was used up.
 */
#include "engine/base/Number.h"

#include <charconv>
#include <limits>

#include "engine/base/Text.h"

namespace engine {
namespace {

// Nothing before the digits but one sign.
std::string_view Digits(std::string_view text) {
    text = Trim(text);
    // from_chars takes no plus sign. "+-5" keeps its plus and is therefore refused.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

template <class Whole>
std::optional<Whole> ParseWhole(std::string_view text) {
    text = Digits(text);
    Whole value{};
    const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // "12a" and "1.5" stop before the end. A number too large is read to its end, so the error
    // needs its own check.
    if (text.empty() || rest != text.data() + text.size() || error != std::errc()) return std::nullopt;
    return value;
}

// "1,234,567.8" without its commas; as it is when they don't part thousands.
std::string WithoutGroups(std::string_view text) {
    const size_t end = std::min(text.find_first_of(".eE"), text.size());
    size_t from = end;
    std::string result(text);
    // Goes from right to left, so that positions in text still hold in result after an erasure. In
    // "1,234,567.8" the commas stand 4 before the point and 4 before each other, and both go;
    // "12,34" stays as it is, and parsing then fails at the comma.
    for (size_t comma; (comma = text.substr(0, from).rfind(',')) != text.npos; from = comma) {
        if (from - comma != 4 || comma == 0) return std::string(text);
        result.erase(comma, 1);
    }
    return result;
}

template <class Real>
std::optional<Real> ParseReal(std::string_view text) {
    text = Digits(text);
    std::string plain;
    if (text.find(',') != text.npos) text = plain = WithoutGroups(text);
    Real value{};
    const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || rest != text.data() + text.size()) return std::nullopt;
    // from_chars reports too large and too small alike; a minus after the first character, as in
    // an exponent, tells them apart. As a float "1e-60" gives 0 and "1e60" nothing.
    const bool tiny = error == std::errc::result_out_of_range && text.find('-', 1) != text.npos;
    if (tiny) return Real(0);
    // from_chars also accepts "inf" and "nan", which are refused here.
    if (error != std::errc() || !std::isfinite(value)) return std::nullopt;
    return value;
}

}  // namespace

int ToInt(double value) {
    if (std::isnan(value)) return 0;
    // The fraction is dropped, so 2147483647.9 still fits. The cast is undefined outside these
    // limits.
    if (!(value > -2147483649.0 && value < 2147483648.0)) return std::numeric_limits<int>::min();
    return static_cast<int>(value);
}

int64_t ToLong(double value) {
    if (std::isnan(value)) return 0;
    // The lower limit is included here, as a double can't tell -2^63 - 1 from -2^63.
    if (!(value >= -0x1p63 && value < 0x1p63)) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(value);
}

float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

bool Near(float a, float b) {
    const float largest = std::max(std::abs(a), std::abs(b));
    // The second term lets 0 equal 0, since the comparison is strict.
    return std::abs(a - b) < std::max(1e-6f * largest, 8 * std::numeric_limits<float>::denorm_min());
}

// In double and reduced first, so that quarter turns are exact and large angles stay right.
float Sin(float degrees) {
    const double turn = std::remainder(static_cast<double>(degrees), 360.0);
    // The remainder lies within -180..180. Pi is rounded, so std::sin would give a tiny number
    // instead of 0 for a half turn.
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
    // For a value just below 0 the sum can round up to length itself, which becomes 0. A length of
    // 0 gives not-a-number, which fails both comparisons and ends as 0 too.
    return rest > 0 && rest < length ? rest : 0;
}

float AngleBetween(float from, float to) {
    // From 350 to 10 the way is -340, which wraps to 20; from 10 to 350 it is 340, which becomes
    // -20.
    const float way = Repeat(to - from, 360);
    return way > 180 ? way - 360 : way;
}

std::optional<int> ParseInt(std::string_view text) { return ParseWhole<int>(text); }
std::optional<int64_t> ParseLong(std::string_view text) { return ParseWhole<int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return ParseReal<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return ParseReal<double>(text); }

std::optional<bool> ParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualIgnoringCase(text, "true")) return true;
    if (EqualIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

}  // namespace engine
