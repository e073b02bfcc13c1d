// Puts values into texts: Format("{0} of {1:N0}", 3, 12000) gives "3 of 12,000". Never fails: a brace that belongs
// to nothing or a number without an argument stays as it stands, for many patterns come from translators.
// Numbers read the same in every language; halves are rounded away from zero.
//
// After the colon: N0 F3 D2 P1 X4 E2 G, or digits as they shall appear: 0.00  #0.00  #,##0  00  0%.
// Dates and spans take their own patterns, see DateTime.h. {0,8} fills with blanks on the left, {0,-8} on the right.
#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Value.h"

namespace engine {

// "True", "False", the name of an enumeration's value; floats with the fewest digits that read back as the same number.
std::string ToText(bool value);
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(double value);
std::string ToText(float value);
inline std::string ToText(std::integral auto value) {
    if constexpr (std::is_signed_v<decltype(value)>)
        return ToText(static_cast<int64_t>(value));
    else
        return ToText(static_cast<uint64_t>(value));
}
template <class E>
    requires std::is_enum_v<E>
std::string ToText(E value) {
    return TypeOf<E>().NameOf(static_cast<int64_t>(value));
}

std::string NumberText(double value, std::string_view format);
std::string NumberText(float value, std::string_view format);
std::string NumberText(int64_t value, std::string_view format);

// One value on its way into a text. Enumerations give their names; a type with formats of its own has a
// ToText(value, format) beside it.
class FormatArgument {
public:
    FormatArgument(bool value) : kind(Bool), whole(value) {}
    FormatArgument(std::signed_integral auto value) : kind(Whole), whole(value) {}
    FormatArgument(std::unsigned_integral auto value) : kind(Unsigned), whole(static_cast<int64_t>(value)) {}
    FormatArgument(float value) : kind(Float), real(value) {}
    FormatArgument(double value) : kind(Double), real(value) {}
    FormatArgument(const char* value) : kind(Text), text(value ? value : "") {}
    FormatArgument(std::string_view value) : kind(Text), text(value) {}
    FormatArgument(const std::string& value) : kind(Text), text(value) {}
    FormatArgument(char value) : kind(Letter), whole(value) {}

    template <class T>
        requires std::is_class_v<T> || std::is_enum_v<T>
    FormatArgument(const T& value) : kind(Other), other{&value, &Write<T>} {}

    std::string Write(std::string_view format) const;

private:
    enum Kind : uint8_t { Bool, Whole, Unsigned, Float, Double, Text, Letter, Other };

    template <class T>
    static std::string Write(const void* value, std::string_view format) {
        const T& known = *static_cast<const T*>(value);
        if constexpr (requires { ToText(known, format); }) {
            return ToText(known, format);
        } else {
            return ToText(ValueTypeOf<T>(), value);
        }
    }

    struct Foreign {
        const void* value;
        std::string (*write)(const void* value, std::string_view format);
    };

    Kind kind;
    union {
        int64_t whole;
        double real;
        std::string_view text;
        Foreign other;
    };
};

std::string FormatList(std::string_view pattern, const FormatArgument* arguments, int count);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    if constexpr (sizeof...(Values) == 0) {
        return FormatList(pattern, nullptr, 0);
    } else {
        const FormatArgument arguments[] = {values...};
        return FormatList(pattern, arguments, sizeof...(Values));
    }
}

}  // namespace engine
