// Records from and to JSON and to maps, as the shared services want them: names count letter for letter, and what
// cannot be read throws std::invalid_argument.
#pragma once
#include "app/Room.h"
#include "engine/data/Record.h"

namespace app {

class JsonHelper {
public:
    // From a bare list, or from {"items": [...]}.
    template <class T>
    static std::vector<T> FromJsonToArray(std::string_view json) {
        const auto tree = Parse(json);
        const auto& items = tree.IsObject() ? tree["items"] : tree;
        return items.IsNull() ? std::vector<T>() : Read<std::vector<T>>(items);
    }
    template <class T>
    static T FromJsonToObject(std::string_view json) {
        return Read<T>(Parse(json));
    }
    template <class T>
    static std::string ToJson(const std::vector<T>& array) {
        return Json::Object({{"items", engine::ToJson(array)}}).Write();
    }
    template <class T>
    static std::string ToJson(const T& obj) {
        return WriteRecord(obj);
    }

private:
    static Json Parse(std::string_view json);
    template <class T>
    static T Read(const Json& json) {
        T record;
        std::string problem;
        if (!ReadRecord(json, record, {.exactNames = true, .problem = &problem})) throw std::invalid_argument(problem);
        return record;
    }
};

class ObjectExtensions {
public:
    using Map = Dictionary<std::string, Value>;

    // Its described members by their names.
    template <class T>
    static Map AsDictionary(const T& source) {
        return Members(TypeOf<T>(), &source);
    }
    template <class T>
    static T ToObject(const Map& map) {
        T object;
        SetMembers(TypeOf<T>(), &object, map);
        return object;
    }

private:
    static Map Members(const Type& type, const void* object);
    static void SetMembers(const Type& type, void* object, const Map& map);
};

}  // namespace app
