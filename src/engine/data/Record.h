// Records from JSON and back, through their descriptions (Type.h):
//
//     if (!ReadRecord(text, config)) config = Config();
//     if (auto action = ReadRecord<ActionRecord>(text)) Run(*action);
//     Files::Save(path, WriteRecord(config));
//
// Any described value can stand for the record, also a list or a Dictionary. Unless the rules say otherwise,
// reading forgives: members may be absent, null, unknown or written in other letter case; "9" fills a number,
// 9 a text, and a text that holds JSON fills a record. What fits in no way leaves the field as it was and costs
// one line in the log, with the member's path. Bad text gives false, leaves the record alone and logs nothing.
// Each record that has been read runs its AfterRead. Usable on any thread.
#pragma once
#include <concepts>

#include "engine/base/DateTime.h"
#include "engine/base/Type.h"
#include "engine/data/Json.h"

namespace engine {

// References to objects and assets, which only higher rooms can follow.
class Links {
public:
    virtual ~Links() = default;
    // Answers whether the JSON means something for a value of this type.
    virtual bool Read(const ValueType& type, void* value, const Json& json) = 0;
};

struct ReadRules {
    bool exactNames = false;     // letter case of member names counts
    bool nullIsNone = false;     // null empties optionals and shared records instead of changing nothing
    bool noConversion = false;   // a value of another kind does not fit, whatever it says
    bool allOrNothing = false;   // one value that does not fit fails the whole read, and nothing changes
    bool extend = false;         // lists get more items unless they are marked as replaced, maps are merged by key
    bool isRemote = false;       // fields for files only are passed over
    bool reportUnknown = false;  // members that no field takes cost a line in the log
    DateTime::Zoned dates = DateTime::Zoned::KeepUtc;
    std::string source;              // begins each line in the log, as the name of a file; else the record's class does
    Links* links = nullptr;          // without them references stay as they are
    std::string* problem = nullptr;  // receives why a read gave false
};

struct WriteRules {
    bool enumNames = false;     // all enumerations as names, not just the fields that say so
    bool leaveOutNone = false;  // instead of writing null for empty optionals and shared records
    bool indented = false;
};

// For code that knows no types. `value` is one of that type; false leaves it as it was.
bool ReadValue(const Json& json, const ValueType& type, void* value, const ReadRules& rules = {});
bool ReadText(std::string_view text, const ValueType& type, void* value, const ReadRules& rules = {});
// Sets the fields that the JSON object names, on any described object.
bool ReadFields(const Json& json, const Type& type, void* object, const ReadRules& rules = {});
Json ToJson(const ValueType& type, const void* value, const WriteRules& rules = {});
std::string WriteValue(const ValueType& type, const void* value, const WriteRules& rules = {});

template <class T>
bool ReadRecord(std::string_view text, T& record, const ReadRules& rules = {}) {
    return ReadText(text, ValueTypeOf<T>(), &record, rules);
}
template <class T, std::same_as<Json> J>
bool ReadRecord(const J& json, T& record, const ReadRules& rules = {}) {
    return ReadValue(json, ValueTypeOf<T>(), &record, rules);
}

// A new one, or none.
template <class T>
std::optional<T> ReadRecord(std::string_view text, const ReadRules& rules = {}) {
    std::optional<T> record(std::in_place);
    if (!ReadRecord(text, *record, rules)) record.reset();
    return record;
}
template <class T, std::same_as<Json> J>
std::optional<T> ReadRecord(const J& json, const ReadRules& rules = {}) {
    std::optional<T> record(std::in_place);
    if (!ReadRecord(json, *record, rules)) record.reset();
    return record;
}

// Members in the order of their description. A property is written only when it has a JSON name of its own,
// for others stand for members that are written already.
template <class T>
Json ToJson(const T& record, const WriteRules& rules = {}) {
    return ToJson(ValueTypeOf<T>(), &record, rules);
}
template <class T>
std::string WriteRecord(const T& record, const WriteRules& rules = {}) {
    return WriteValue(ValueTypeOf<T>(), &record, rules);
}

}  // namespace engine
