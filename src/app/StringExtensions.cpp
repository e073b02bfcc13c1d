/*
 * Cuts text into pieces and lines, takes accents off letters, and reads name=value pairs out of an
 * address. The functions are static and work on their arguments alone. The one thing kept between
 * calls is the accent map, built at its first use.
 */
#include "app/StringExtensions.h"

#include "engine/base/Text.h"

namespace app {

std::vector<std::string> StringSplit::SplitSingleChar(std::string_view s, char c, bool showEmpty) {
    // Text without the separator comes back whole, even when it is empty and showEmpty is false.
    if (s.find(c) == s.npos) return {std::string(s)};
    auto pieces = engine::Split(s, c);
    // Only one empty piece goes here: with showEmpty, "a,,b," gives "a", "", "b"; without it, "a",
    // "b".
    if (pieces.back().empty()) pieces.pop_back();
    if (!showEmpty) std::erase(pieces, "");
    return pieces;
}

std::vector<std::string> StringExtensionMethods::GetLines(std::string_view str, bool removeEmptyLines) {
    // "\r\n" has to be replaced first; otherwise "a\r\nb" would become three lines, the middle one
    // empty.
    auto lines = engine::Split(engine::Replace(engine::Replace(str, "\r\n", "\n"), "\r", "\n"), '\n');
    if (removeEmptyLines) std::erase(lines, "");
    return lines;
}

std::string StringExtensions::StripVietnameseAccent(std::string_view s) {
    struct Letter {
        std::string_view plain, marked;
    };
    static constexpr Letter letters[] = {
        {"a", "àáạảãâầấậẩẫăằắặẳẵ"},
        {"A", "ÀÁẠẢÃÂẦẤẬẨẪĂẰẮẶẲẴ"},
        {"e", "èéẹẻẽêềếệểễ"},
        {"E", "ÈÉẸẺẼÊỀẾỆỂỄ"},
        {"o", "òóọỏõôồốộổỗơờớợởỡ"},
        {"O", "ÒÓỌỎÕÔỒỐỘỔỖƠỜỚỢỞỠ"},
        {"u", "ùúụủũưừứựửữ"},
        {"U", "ÙÚỤỦŨƯỪỨỰỬỮ"},
        {"i", "ìíịỉĩ"},
        {"I", "ÌÍỊỈĨ"},
        {"d", "đ"},
        {"D", "Đ"},
        {"y", "ỳýỵỷỹ"},
        {"Y", "ỲÝỴỶỸ"},
    };
    static const auto plainOf = [] {
        std::unordered_map<char32_t, char> map;
        for (const auto& letter : letters)
            for (std::size_t at = 0; at < letter.marked.size();)
                map[engine::NextCodePoint(letter.marked, at)] = letter.plain[0];
        return map;
    }();
    std::string plain;
    for (std::size_t at = 0; at < s.size();) {
        const auto begin = at;
        const auto found = plainOf.find(engine::NextCodePoint(s, at));
        if (found != plainOf.end()) {
            plain += found->second;
        } else {
            // Copies the bytes of the whole code point, so a character that is not in the table
            // passes unchanged.
            plain += s.substr(begin, at - begin);
        }
    }
    return plain;
}

std::string StringExtensions::StripWhiteSpace(std::string_view s) { return engine::Replace(s, " ", ""); }

engine::Dictionary<std::string, std::string> UriExtensions::ParseQueryString(std::string_view uri) {
    engine::Dictionary<std::string, std::string> values;
    const auto isName = [](char c) { return c == '_' || c == '.' || std::isalnum(static_cast<unsigned char>(c)); };
    for (auto at = uri.find_first_of("?&"); at != uri.npos; at = uri.find_first_of("?&", at + 1)) {
        // Behind the last separator the search gives npos, and substr cuts the huge count down to
        // the end of the text.
        const auto part = uri.substr(at + 1, uri.find_first_of("?&", at + 1) - at - 1);
        const auto equals = part.find('=');
        // Skips parts without a name, a '=' or a value. Only the first '=' separates: "a=b=c"
        // gives "a" the value "b=c".
        if (equals == 0 || equals == part.npos || equals + 1 == part.size()) continue;
        const auto name = part.substr(0, equals);
        if (name[0] != '.' && std::ranges::all_of(name, isName))
            values.Add(std::string(name), std::string(part.substr(equals + 1)));
    }
    return values;
}

}  // namespace app
