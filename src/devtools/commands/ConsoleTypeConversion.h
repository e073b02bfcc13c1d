// The items of a console line, and how they become the parameters of a command.
#pragma once
#include <string>
#include <variant>
#include <vector>

#include "devtools/Room.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"

namespace devtools {

// What stood between brackets: a line of its own.
struct ConsoleCommandWrapper {
    // The text is not a result yet. ConvertToType takes neither text nor group from a wrapper and
    // returns false, so a nested line has to be replaced by its result before the conversion.
    std::string command;
};

// Declared first because the list and its element name each other; a vector may be named before
// its element type is complete.
struct ConsoleArgument;
using ArgumentList = std::vector<ConsoleArgument>;

// A text, a nested command, or a group from parentheses.
struct ConsoleArgument {
    std::variant<std::string, ConsoleCommandWrapper, ArgumentList> item;
};

struct ConsoleTypeConversion {
    // The item at `index` as a T; the index then moves on. Vectors and lists are given as groups.
    template <class T>
    static bool ConvertToType(const ArgumentList& args, std::size_t& index, T& value) {
        if (index >= args.size()) return false;
        const auto* text = std::get_if<std::string>(&args[index].item);
        const auto* group = std::get_if<ArgumentList>(&args[index].item);
        // Text and group have separate readers, so the kind of item must suit T: "2" never becomes
        // a Vector2, and (2) never becomes an int.
        const bool isConverted = text ? FromText(*text, value) : group && FromGroup(*group, value);
        // The index stays put on failure. After the last parameter the caller compares it with the
        // number of items, which is how items left over are noticed.
        if (isConverted) ++index;
        return isConverted;
    }

    // As the help names it.
    template <class T>
    static std::string NameOf() {
        // Lists are named by their element, so a vector of int gives "Int32[]" and a vector of
        // those "Int32[][]". A type that is neither listed nor has a value_type does not compile.
        if constexpr (std::is_same_v<T, bool>)
            return "Boolean";
        else if constexpr (std::is_same_v<T, int>)
            return "Int32";
        else if constexpr (std::is_same_v<T, std::int64_t>)
            return "Int64";
        else if constexpr (std::is_same_v<T, float>)
            return "Single";
        else if constexpr (std::is_same_v<T, std::string>)
            return "String";
        else if constexpr (std::is_same_v<T, Vector2>)
            return "Vector2";
        else if constexpr (std::is_enum_v<T>)
            return std::string(TypeOf<T>().Name());
        else
            return NameOf<typename T::value_type>() + "[]";
    }

private:
    template <class T>
    static bool FromText(const std::string& text, T& value) {
        // Stays empty for a T without a branch below, such as Vector2 or a list, and the text is
        // then refused. `value` is written only on success.
        std::optional<T> read;
        if constexpr (std::is_same_v<T, bool>)
            read = ParseBool(text);
        else if constexpr (std::is_same_v<T, int>)
            read = ParseInt(text);
        else if constexpr (std::is_same_v<T, std::int64_t>)
            read = ParseLong(text);
        else if constexpr (std::is_same_v<T, float>)
            read = ParseFloat(text);
        else if constexpr (std::is_same_v<T, std::string>)
            read = text;
        else if constexpr (std::is_enum_v<T>) {
            if (const auto number = TypeOf<T>().NumberOf(text, true)) read = static_cast<T>(*number);
        }
        if (read) value = std::move(*read);
        return read.has_value();
    }

    // Chosen for each T that has no overload below, so a group is refused for plain values.
    template <class T>
    static bool FromGroup(const ArgumentList&, T&) {
        return false;
    }
    // The size is checked first, so (1 2 3) is refused whole. If only y fails, x has already been
    // written; callers drop the value on false.
    static bool FromGroup(const ArgumentList& group, Vector2& value) {
        std::size_t index = 0;
        return group.size() == 2 && ConvertToType(group, index, value.x) && ConvertToType(group, index, value.y);
    }
    template <class T>
    static bool FromGroup(const ArgumentList& group, std::vector<T>& values) {
        // The loop has no step of its own: ConvertToType moves the index on success, and failure
        // leaves at once. An empty group gives an empty list. Values are appended, so the list
        // should come in empty.
        for (std::size_t index = 0; index < group.size();) {
            T value{};
            if (!ConvertToType(group, index, value)) return false;
            values.push_back(std::move(value));
        }
        return true;
    }
};

}  // namespace devtools
