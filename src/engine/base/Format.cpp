/*
 * Writes numbers by patterns and fills the holes of format strings. A number first becomes a
 * Decimal, a string of digits with a point, so that rounding works on decimal digits and not on
 * binary fractions. Write then picks a standard format, such as "N2", or hands the pattern to
 * ByPicture, which cuts it into sections and writes one through Picture. FormatList finds the
 * holes, has the arguments write themselves with the hole's format, and pads the result. Digit
 * counts and widths asked for by a pattern are capped, and a hole that cannot be read stays as it
 * stands.
 */
#include "engine/base/Format.h"

#include <charconv>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr int MostDigits = 99;  // patterns come from outside

// A number as its decimal digits: 0.digits x 10^point. Zero has none.
struct Decimal {
    // 12.5 is digits 125 with point 2, 0.05 is 5 with point -1. Digits carry no zeros at the end.
    bool negative = false;
    std::string digits;
    int point = 0;

    // Keeps so many places behind the decimal sign; halves go away from zero.
    void Round(int places) {
        // The number of digits that stay: 2.345 is 2345 with point 1, so two places keep 3, the 5
        // rounds up and 2.35 is left. Below 0 the first digit lies too far behind to round up; at
        // 0, 0.5 still becomes 1.
        const int keep = point + places;
        if (keep >= static_cast<int>(digits.size())) return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        if (up) Increase();
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        // What rounds to zero loses its sign too: -0.001 with two places is 0.00.
        if (digits.empty()) *this = {};
    }

    // Adds one in the last digit. If all are nines the number gets a digit more: 9.99 with one
    // place is cut to 99, turns to 100, and point goes from 1 to 2.
    void Increase() {
        size_t at = digits.size();
        while (at > 0 && digits[at - 1] == '9') digits[--at] = '0';
        if (at > 0) {
            ++digits[at - 1];
        } else {
            digits.insert(0, 1, '1');
            ++point;
        }
    }

    // 1200 is 12 with point 4, so the zeros come back here. Below 1 the result is empty, and
    // callers decide whether to write a 0.
    std::string Whole() const {
        if (point <= 0) return {};
        std::string whole = digits.substr(0, point);
        whole.resize(point, '0');
        return whole;
    }

    std::string Fraction() const {
        if (point >= static_cast<int>(digits.size())) return {};
        return point >= 0 ? digits.substr(point) : std::string(-point, '0') + digits;
    }
};

// to_chars gives the fewest digits that read back as the same Real, so a float must come in as
// float: 0.1f is 0.1, but as a double it would show many more digits. NaN and infinity have no
// digits and must be caught before.
template <class Real>
Decimal FromReal(Real value) {
    Decimal result;
    result.negative = std::signbit(value);
    if (value == 0) return {};
    char text[64];
    const char* end = std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific).ptr;
    const char* exponent = std::find<const char*>(text, end, 'e');
    for (const char* c = text; c != exponent; ++c)
        if (*c != '.') result.digits += *c;
    while (result.digits.size() > 1 && result.digits.back() == '0') result.digits.pop_back();
    int power = 0;
    // from_chars takes a minus but no plus, so the plus is skipped.
    std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
    // Here one digit stands before the decimal sign, in Decimal none: 1.25e+01 gives 125 with
    // point 2.
    result.point = power + 1;
    return result;
}

Decimal FromWhole(uint64_t size, bool negative) {
    Decimal result{negative, size ? std::to_string(size) : "", 0};
    result.point = static_cast<int>(result.digits.size());
    while (!result.digits.empty() && result.digits.back() == '0') result.digits.pop_back();
    return result;
}

// Negating as unsigned also works for the lowest int64_t, whose size no int64_t can hold.
uint64_t Size(int64_t value) { return value < 0 ? 0 - static_cast<uint64_t>(value) : value; }

std::string Plain(const Decimal& number) {
    std::string text = number.negative ? "-" : "";
    const std::string whole = number.Whole(), fraction = number.Fraction();
    text += whole.empty() ? "0" : whole;
    return fraction.empty() ? text : text + '.' + fraction;
}

// Places below 0 write all digits there are. Otherwise the number must already be rounded to
// places + 1 digits, for resize would cut the rest without rounding.
std::string Scientific(const Decimal& number, int places, size_t exponentDigits) {
    std::string digits = number.digits.empty() ? "0" : number.digits;
    if (places >= 0) digits.resize(places + 1, '0');
    const int power = number.digits.empty() ? 0 : number.point - 1;
    std::string exponent = std::to_string(std::abs(power));
    if (exponent.size() < exponentDigits) exponent.insert(0, exponentDigits - exponent.size(), '0');
    return (number.negative ? "-" : "") + digits.substr(0, 1) + (digits.size() > 1 ? "." + digits.substr(1) : "") +
           (power < 0 ? "E-" : "E+") + exponent;
}

std::string Shortest(const Decimal& number) {
    // 1e14 has point 15 and is written out, 1e15 becomes 1E+15; 0.00001 stays, 0.000001 becomes
    // 1E-06.
    const bool readable = number.point > -5 && number.point <= 15;
    return readable ? Plain(number) : Scientific(number, -1, 2);
}

std::string Grouped(std::string whole) {
    for (int at = static_cast<int>(whole.size()) - 3; at > 0; at -= 3) whole.insert(at, 1, ',');
    return whole;
}

std::string Fixed(Decimal number, int places, bool grouped) {
    number.Round(places);
    std::string whole = number.Whole(), fraction = number.Fraction();
    if (whole.empty()) whole = "0";
    fraction.resize(places, '0');
    return (number.negative ? "-" : "") + (grouped ? Grouped(whole) : whole) + (places ? "." + fraction : "");
}

// A pattern such as "#,##0.00" cut into what stands for digits and what stands for itself.
struct Picture {
    struct Piece {
        enum { Digit, Point, Literal } kind;
        char sign;  // '0' or '#' for a digit
    };
    std::vector<Piece> pieces;
    // "#,##0.00" has 4 whole places, 1 of them filled with a zero if need be, and 2 places behind
    // the point that are always written.
    int wholePlaces = 0, wholeZeros = 0, places = 0, zeros = 0, percents = 0;
    bool grouped = false;

    explicit Picture(std::string_view pattern) {
        bool behind = false;
        for (size_t i = 0; i < pattern.size(); ++i) {
            const char c = pattern[i];
            if (c == '0' || c == '#') {
                pieces.push_back({Piece::Digit, c});
                if (behind) {
                    ++places;
                    if (c == '0') zeros = places;
                } else {
                    ++wholePlaces;
                    // Behind a 0 each further whole place is filled too: "0##" writes 5 as 005.
                    if (c == '0' || wholeZeros) ++wholeZeros;
                }
            } else if (c == '.') {
                if (!behind) pieces.push_back({Piece::Point, c});
                behind = true;
            } else if (c == ',') {
                if (wholePlaces && !behind) grouped = true;
            } else if (c == '\\' && i + 1 < pattern.size()) {
                pieces.push_back({Piece::Literal, pattern[++i]});
            } else if (c == '\'' || c == '"') {
                while (++i < pattern.size() && pattern[i] != c) pieces.push_back({Piece::Literal, pattern[i]});
            } else {
                if (c == '%') ++percents;
                pieces.push_back({Piece::Literal, c});
            }
        }
    }

    // The number must be rounded to this picture's places, since digits without a place behind the
    // point are left out. The minus sign is the caller's.
    std::string Write(const Decimal& number) const {
        std::string whole = number.Whole(), fraction = number.Fraction();
        if (static_cast<int>(whole.size()) < wholeZeros) whole.insert(0, wholeZeros - whole.size(), '0');
        if (static_cast<int>(fraction.size()) < zeros) fraction.resize(zeros, '0');

        std::string text;
        size_t next = 0, nextBehind = 0;
        int placesLeft = wholePlaces;
        bool behind = false;
        for (const Piece& piece : pieces) {
            if (piece.kind == Piece::Literal) {
                text += piece.sign;
            } else if (piece.kind == Piece::Point) {
                behind = true;
                if (!fraction.empty()) text += '.';
            } else if (behind) {
                if (nextBehind < fraction.size()) text += fraction[nextBehind++];
            } else {
                // The first place takes all digits that have no place of their own.
                for (--placesLeft; static_cast<int>(whole.size() - next) > placesLeft; ++next) {
                    // A comma goes before a digit when the digits left are a multiple of three.
                    // For 1234567 in "#,##0" the first place writes 1,234 and the other three add
                    // ,567.
                    if (grouped && next > 0 && (whole.size() - next) % 3 == 0) text += ',';
                    text += whole[next];
                }
            }
        }
        return text;
    }
};

std::vector<std::string> Sections(std::string_view pattern) {
    std::vector<std::string> sections(1);
    char quote = 0;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (c == ';' && !quote) {
            sections.emplace_back();
            continue;
        }
        // Quotes and backslashes stay in the section, as Picture reads them again; the sign behind
        // a backslash is copied below without being looked at.
        if (c == '\\' && i + 1 < pattern.size())
            sections.back() += pattern[i++];
        else if (quote ? c == quote : c == '\'' || c == '"')
            quote = quote ? 0 : c;
        sections.back() += pattern[i];
    }
    return sections;
}

// Patterns for above zero, below zero and zero, parted by ";"; the first one serves where another is missing.
std::string ByPicture(Decimal number, std::string_view pattern) {
    const auto sections = Sections(pattern);
    // A section for numbers below zero brings its own sign: -5 in "0;(0)" is (5), in "0" it is -5.
    const bool own = number.negative && sections.size() > 1 && !sections[1].empty();
    const Picture picture(own ? sections[1] : sections[0]);
    // Each % multiplies by 100, before rounding: 0.256 in "0%" goes from point 0 to 2 and rounds
    // to 26%.
    if (!number.digits.empty()) number.point += 2 * picture.percents;
    number.Round(picture.places);
    // Decided after rounding, so 0.4 in "0;-0;none" writes none.
    if (number.digits.empty() && sections.size() > 2) return Picture(sections[2]).Write(number);
    return (number.negative && !own ? "-" : "") + picture.Write(number);
}

std::string Write(Decimal number, std::string_view format) {
    if (format.empty()) return Shortest(number);
    const char letter = format[0] & ~0x20;
    int places = -1;
    const char* end = format.data() + format.size();
    // One letter, alone or with nothing but a number behind it.
    const bool standard = letter >= 'A' && letter <= 'Z' &&
                          (format.size() == 1 || std::from_chars(format.data() + 1, end, places).ptr == end);
    if (!standard) return ByPicture(number, format);
    places = std::min(places, MostDigits);
    const int usual = places < 0 ? 2 : places;
    switch (letter) {
        case 'N':
            return Fixed(number, usual, true);
        case 'F':
            return Fixed(number, usual, false);
        case 'P':
            if (!number.digits.empty()) number.point += 2;
            return Fixed(number, usual, true) + '%';
        case 'D': {
            number.Round(0);
            std::string whole = number.Whole();
            const size_t least = std::max(places, 1);
            if (whole.size() < least) whole.insert(0, least - whole.size(), '0');
            return (number.negative ? "-" : "") + whole;
        }
        case 'E': {
            const int digits = places < 0 ? 6 : places;
            // Leaves digits + 1 digits wherever the point is: 12345 with E2 keeps 123 and becomes
            // 1.23E+004.
            number.Round(digits + 1 - number.point);
            return Scientific(number, digits, 3);
        }
        case 'G':
            // Here places counts all digits, not those behind the point: 1234.5 with G3 is 1230.
            if (places > 0) number.Round(places - number.point);
            return Shortest(number);
        case 'R':
            return Shortest(number);
        default:
            return ByPicture(number, format);
    }
}

template <class Real>
std::string RealText(Real value, std::string_view format) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    return Write(FromReal(value), format);
}

// A negative int64_t arrives as its two's complement, so -1 gives sixteen f. The format must not
// be empty; IsHexadecimal sees to that.
std::string Hexadecimal(uint64_t value, std::string_view format) {
    char text[16];
    std::string digits(text, std::to_chars(text, text + sizeof text, value, 16).ptr);
    if (format[0] == 'X') digits = Upper(digits);
    int least = 0;
    std::from_chars(format.data() + 1, format.data() + format.size(), least);
    least = std::min(least, MostDigits);
    if (static_cast<int>(digits.size()) < least) digits.insert(0, least - digits.size(), '0');
    return digits;
}

bool IsHexadecimal(std::string_view format) { return !format.empty() && (format[0] == 'X' || format[0] == 'x'); }

// "{index,width:format}", the braces left out.
struct Hole {
    int index = 0, width = 0;
    std::string_view format;

    static std::optional<Hole> Read(std::string_view text) {
        Hole hole;
        // The first colon ends the head, so a comma in the format, as in "{0:#,##0}", is no width.
        const size_t colon = text.find(':');
        if (colon != text.npos) hole.format = text.substr(colon + 1);
        const std::string_view head = text.substr(0, colon);
        const size_t comma = head.find(',');
        const auto index = ParseInt(head.substr(0, comma));
        if (!index || *index < 0) return std::nullopt;
        hole.index = *index;
        if (comma == head.npos) return hole;
        const auto width = ParseInt(head.substr(comma + 1));
        if (!width) return std::nullopt;
        hole.width = Clamp(*width, -1000, 1000);
        return hole;
    }
};

void AppendFilled(std::string& text, const std::string& value, int width) {
    const int blanks = width ? std::max(std::abs(width) - CharacterCount(value), 0) : 0;
    if (width > 0) text.append(blanks, ' ');
    text += value;
    if (width < 0) text.append(blanks, ' ');
}

}  // namespace

std::string ToText(bool value) { return value ? "True" : "False"; }
std::string ToText(int64_t value) { return std::to_string(value); }
std::string ToText(uint64_t value) { return std::to_string(value); }
std::string ToText(double value) { return RealText(value, {}); }
std::string ToText(float value) { return RealText(value, {}); }

std::string NumberText(double value, std::string_view format) { return RealText(value, format); }
std::string NumberText(float value, std::string_view format) { return RealText(value, format); }

std::string NumberText(int64_t value, std::string_view format) {
    if (format.empty()) return std::to_string(value);
    if (IsHexadecimal(format)) return Hexadecimal(value, format);
    return engine::Write(FromWhole(Size(value), value < 0), format);
}

std::string FormatArgument::Write(std::string_view format) const {
    switch (kind) {
        case Bool:
            return ToText(whole != 0);
        case Whole:
            return NumberText(whole, format);
        case Unsigned:
            // An unsigned value from 2^63 on looks negative in whole. Hexadecimal wants the bits
            // as they are; the cases below cast it back.
            if (whole >= 0 || IsHexadecimal(format)) return NumberText(whole, format);
            if (format.empty()) return ToText(static_cast<uint64_t>(whole));
            return engine::Write(FromWhole(static_cast<uint64_t>(whole), false), format);
        case Float:
            return NumberText(static_cast<float>(real), format);
        case Double:
            return NumberText(real, format);
        case Text:
            return std::string(text);
        case Letter:
            return std::string(1, static_cast<char>(whole));
        case Other:
            return other.write(other.value, format);
    }
    return {};
}

std::string FormatList(std::string_view pattern, const FormatArgument* arguments, int count) {
    std::string text;
    for (size_t at = 0; at < pattern.size(); ++at) {
        const char c = pattern[at];
        const bool brace = c == '{' || c == '}';
        if (brace && at + 1 < pattern.size() && pattern[at + 1] == c) {
            ++at;
        } else if (c == '{') {
            const size_t end = pattern.find('}', at);
            const auto hole = end == pattern.npos ? std::nullopt : Hole::Read(pattern.substr(at + 1, end - at - 1));
            // Otherwise the brace is written as it is and the rest follows as plain text: "{5}"
            // with one argument stays "{5}".
            if (hole && hole->index < count) {
                AppendFilled(text, arguments[hole->index].Write(hole->format), hole->width);
                at = end;
                continue;
            }
        }
        text += c;
    }
    return text;
}

}  // namespace engine
