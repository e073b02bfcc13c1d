// Names of types, members and enumerators, read from the compiler, so that no name is written twice. All of this
// happens while compiling: every use of a Ref names its type.
#pragma once
#include <array>
#include <string_view>

namespace engine {

namespace detail {

template <class T>
consteval std::string_view PrettyType() {
    return __PRETTY_FUNCTION__;
}

template <auto... Constants>
consteval std::string_view PrettyConstants() {
    return __PRETTY_FUNCTION__;
}

// What stands between "[T = " and the closing bracket.
consteval std::string_view Argument(std::string_view pretty, std::string_view before) {
    const auto begin = pretty.find(before) + before.size();
    return pretty.substr(begin, pretty.size() - 1 - begin);
}

// "&ui::PlayButton::title" gives "title".
consteval std::string_view LastName(std::string_view name) {
    const auto colon = name.rfind(':');
    return colon == name.npos ? name : name.substr(colon + 1);
}

}  // namespace detail

// With its namespaces: "gameplay::TileBase".
template <class T>
consteval std::string_view FullTypeName() {
    return detail::Argument(detail::PrettyType<T>(), "[T = ");
}

// The class name alone: "TileBase"; template arguments stay.
template <class T>
consteval std::string_view TypeName() {
    auto name = FullTypeName<T>();
    const auto bracket = name.find('<');
    const auto plain = name.substr(0, bracket);
    const auto colon = plain.rfind(':');
    return colon == plain.npos ? name : name.substr(colon + 1);
}

// The names of members or enumerators: ConstantNames<&Card::title, &Card::cover>() gives "title", "cover".
template <auto... Constants>
consteval auto ConstantNames() {
    std::array<std::string_view, sizeof...(Constants)> names;
    auto list = detail::Argument(detail::PrettyConstants<Constants...>(), "[Constants = <");
    list.remove_suffix(1);
    for (auto& name : names) {
        // Commas inside of parentheses or angle brackets belong to the name of a template.
        std::size_t end = 0;
        for (int depth = 0; end < list.size() && (depth > 0 || list[end] != ','); ++end)
            depth += (list[end] == '(' || list[end] == '<') - (list[end] == ')' || list[end] == '>');
        name = detail::LastName(list.substr(0, end));
        list.remove_prefix(end < list.size() ? end + 2 : end);
    }
    return names;
}

}  // namespace engine
