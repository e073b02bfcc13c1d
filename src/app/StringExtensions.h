// Texts from tables, servers and players, cut up and cleaned.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Dictionary.h"

namespace app {

class StringSplit {
public:
    // Empty pieces are left out unless showEmpty says so, and always behind the last separator.
    static std::vector<std::string> SplitSingleChar(std::string_view s, char c, bool showEmpty = false);
};

class StringExtensionMethods {
public:
    static std::vector<std::string> GetLines(std::string_view str, bool removeEmptyLines = false);
};

class StringExtensions {
public:
    // "Điệu" gives "Dieu": a search finds songs however they are typed.
    static std::string StripVietnameseAccent(std::string_view s);
    static std::string Sanitize(std::string_view s) { return StripVietnameseAccent(s); }
    static std::string StripWhiteSpace(std::string_view s);  // blanks only
};

class UriExtensions {
public:
    // The values as they stand, not unescaped. Throws std::invalid_argument when a name occurs twice.
    static engine::Dictionary<std::string, std::string> ParseQueryString(std::string_view uri);
};

}  // namespace app
