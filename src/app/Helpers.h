// Small things that many screens and services need: names of cached files, picks from lists, texts into values.
#pragma once
#include <unordered_set>

#include "app/Room.h"
#include "engine/base/Color.h"
#include "engine/base/Random.h"

namespace songs {
class ConfigSongData;
}

namespace app {

class Helpers {
public:
    static std::string ValidatePath(std::string_view path);
    // The name under which a download is kept: "https://a/b/list.txt?v=2" with version "3" gives "list_v_2_3".
    static std::string GetFileNameInUrl(std::string_view url, std::string_view version = "");
    // With a "type" in the query, the address of the packed file, and how it is packed.
    static std::string ProcessURL(const std::string& url, std::string& compressType);
    static int GetParamValueInUrl(std::string_view url, std::string_view param);  // -1 when there is none
    static Color ColorFromHex(std::string_view hexString);                        // without alpha digits: transparent
    // For checking a file of the catalogue: logs each song whose tracks do not begin at numbers.
    static void ValidateSongConfig(const songs::ConfigSongData& songConfig, const std::string& fileName);

    template <class T>
    static void Shuffle(std::vector<T>& list) {
        Random::Shuffle(list);
    }
    template <class E>
    static E StringToEnum(std::string_view strEnumValue, E defaultValue) {
        return static_cast<E>(NumberOf(TypeOf<E>(), strEnumValue, static_cast<std::int64_t>(defaultValue)));
    }
    template <class T>
    static std::unordered_set<T> ToHashSet(const std::vector<T>& source) {
        return {source.begin(), source.end()};
    }

private:
    static std::int64_t NumberOf(const Type& type, std::string_view name, std::int64_t otherwise);
};

class CollectionExtension {
public:
    template <class T>
    static T GetRandom(const std::vector<T>& source) {
        return source.empty() ? T() : source[Random::Int(0, static_cast<int>(source.size()))];
    }
    template <class T>
    static T TryGetValue(const std::vector<T>& source, int index, T defaultValue = T()) {
        return IsIndex(index, source.size()) ? source[index] : defaultValue;
    }

private:
    static bool IsIndex(int index, std::size_t count);  // logs why not
};

template <class K1, class K2, class V>
class MultiKeyDictionary : public Dictionary<K1, Dictionary<K2, V>> {
public:
    bool ContainsKey(const K1& key1, const K2& key2) const {
        const auto* inner = this->Find(key1);
        return inner && inner->Has(key2);
    }
};

class GameUtils {
public:
    // An address or id for the log: the first characters become stars.
    static std::string ToStringHide(std::string_view str);
    static DateTime UnixTimeToDateTime(std::int64_t milliseconds);  // whole seconds
};

class DateTimeExtensions {
public:
    static std::int64_t TotalSeconds(DateTime dateTime);  // since 1970
    static DateTime StartOfWeek(DateTime dt, Weekday startOfWeek);
};

}  // namespace app
