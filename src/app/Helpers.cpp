/*
 * Stateless helpers for texts, addresses, indexes and dates. NumberOf and IsIndex do the
 * untemplated part of StringToEnum and TryGetValue, which hand back the caller's default when
 * these find nothing.
 */
#include "app/Helpers.h"

#include <charconv>

#include "app/LogV2.h"
#include "app/StringExtensions.h"
#include "engine/base/Text.h"
#include "songs/catalogue/ConfigSongData.h"

namespace app {

std::string Helpers::ValidatePath(std::string_view path) {
    std::string valid(path);
    std::erase_if(valid, [](char c) { return c == '"' || c == ',' || c == '%'; });
    // Trimmed last, as blanks inside quotes reach the ends only once the quotes are gone.
    return std::string(Trim(valid));
}

std::string Helpers::GetFileNameInUrl(std::string_view url, std::string_view version) {
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole text is the name.
    auto name = Replace(url.substr(url.rfind('/') + 1), ".txt", "");
    for (char& c : name)
        if (c == '?' || c == '=' || c == '&') c = '_';
    return version.empty() ? name : name + "_" + std::string(version);
}

std::string Helpers::ProcessURL(const std::string& url, std::string& compressType) {
    try {
        compressType = UriExtensions::ParseQueryString(url).Get("type");
    } catch (const std::invalid_argument&) {
        compressType = "";
    }
    return compressType.empty() ? url : url.substr(0, url.rfind('.')) + "." + compressType;
}

int Helpers::GetParamValueInUrl(std::string_view url, std::string_view param) {
    try {
        const auto text = UriExtensions::ParseQueryString(url).Get(std::string(param));
        int value = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        // from_chars stops at the first character that does not fit, so "12x" needs the check of
        // end to be refused.
        if (error == std::errc() && end == text.data() + text.size()) return value;
        LogV2::LogWarning("no number under \"" + std::string(param) + "\" in an address");
    } catch (const std::exception& failure) {
        LogV2::LogWarning(failure.what());
    }
    return -1;
}

Color Helpers::ColorFromHex(std::string_view hexString) {
    int parts[4] = {};
    // "FF8000" gives 255, 128 and 0; the fourth part stays 0, as does a pair that is no number.
    for (std::size_t i = 0; i < 4 && i * 2 < hexString.size(); ++i) {
        const auto pair = hexString.substr(i * 2, 2);
        std::from_chars(pair.data(), pair.data() + pair.size(), parts[i], 16);
    }
    return {parts[0] / 255.0f, parts[1] / 255.0f, parts[2] / 255.0f, parts[3] / 255.0f};
}

void Helpers::ValidateSongConfig(const songs::ConfigSongData& songConfig, const std::string& fileName) {
    for (const auto& song : songConfig)
        for (const auto& part : Split(song->str_SongClip, ';')) {
            char* end = nullptr;
            std::strtof(part.c_str(), &end);
            // For an empty part strtof leaves end at the terminator, as after a full number, so it
            // is tested on its own.
            if (part.empty() || *end)
                Log::Error("[Editor] Error parse str_SongClip: " + song->songName + "\n" + fileName);
        }
}

std::int64_t Helpers::NumberOf(const Type& type, std::string_view name, std::int64_t otherwise) {
    if (name.empty()) return otherwise;
    if (const auto number = type.NumberOf(name)) return *number;
    LogV2::Log(std::string(name) + " undefined");
    return otherwise;
}

bool CollectionExtension::IsIndex(int index, std::size_t count) {
    // Tested before the cast, which would make -1 a huge number and log the other message.
    if (index < 0) {
        LogV2::LogWarning("try get value error, index invalid " + std::to_string(index));
    } else if (static_cast<std::size_t>(index) >= count) {
        LogV2::LogWarning("try get value error, index out of range index " + std::to_string(index) +
                          " list count: " + std::to_string(count));
    } else {
        return true;
    }
    return false;
}

std::string GameUtils::ToStringHide(std::string_view str) {
    const int length = CharacterCount(str);
    // Counted in characters, not bytes: 20 give 6 stars, 5 give the least of 3. Up to 3 characters
    // are hidden whole.
    const int hidden = std::max(3, static_cast<int>(length * 0.3));
    if (length <= hidden) return "***";
    return std::string(hidden, '*') + std::string(str.substr(FirstCharacters(str, hidden).size()));
}

DateTime GameUtils::UnixTimeToDateTime(std::int64_t milliseconds) {
    // Whole division drops the rest: 1999 becomes 1000.
    return DateTime::FromUnixMs(milliseconds / 1000 * 1000);
}

std::int64_t DateTimeExtensions::TotalSeconds(DateTime dateTime) {
    return (dateTime - DateTime(1970, 1, 1)).ticks / 10'000'000;
}

DateTime DateTimeExtensions::StartOfWeek(DateTime dt, Weekday startOfWeek) {
    // Adding 7 keeps the remainder from going negative; a Sunday in a week from Monday goes back 6
    // days, a Monday stays.
    const int days = (static_cast<int>(dt.DayOfWeek()) - static_cast<int>(startOfWeek) + 7) % 7;
    return dt.AddDays(-days).Date();
}

}  // namespace app
