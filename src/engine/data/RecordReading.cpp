/*
 * Fills described values from JSON by walking the JSON and the ValueType side by side. ReadValue,
 * ReadText and ReadFields each lead to a Reader, whose Read picks a method by kind; the methods
 * for lists, maps, optionals and records call Read again for their parts. A part that does not fit
 * returns false and leaves its reason in misfit. That travels up to the nearest record field,
 * where ReadFields either logs it and goes on or, under strict rules, ends the read. What reaches
 * the top goes to the caller's problem text.
 */
#include <charconv>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/base/Vector.h"
#include "engine/data/FieldNames.h"
#include "engine/data/HeldValue.h"
#include "engine/data/Record.h"

namespace engine {
namespace {

// Serves one read: path, misfit and outermost belong to a single walk. It keeps a reference to the
// rules, and the path holds views of member names, so rules and JSON must outlive it.
class Reader {
public:
    explicit Reader(const ReadRules& rules) : rules(rules) {}

    // Whether the JSON fits. Where it does not, the value is as it was.
    bool Read(const Json& json, const ValueType& type, void* value, const Field* field = nullptr);
    // Whether the reading may go on: it does, whatever does not fit, unless all has to.
    bool ReadFields(const Json& json, const Type& type, void* object);

    bool HasFailed() const { return hasFailed; }
    std::string misfit;  // path and reason of the last value that did not fit

private:
    // An empty name marks an item of a list, and only then does the index count.
    struct Step {
        std::string_view name;
        std::size_t index;
    };
    // Where the reading is, for the log.
    class Inside {
    public:
        // Adds a step for as long as the scope lasts, so that each continue or early return takes
        // it off again.
        Inside(Reader& reader, Step step) : path(reader.path) { path.push_back(step); }
        ~Inside() { path.pop_back(); }

    private:
        std::vector<Step>& path;
    };

    bool ReadField(const Json& json, const Field& field, void* object);
    bool ReadNumber(const Json& json, const ValueType& type, void* value);
    bool ReadWhole(const Json& json, const ValueType& type, void* value);
    bool ReadEnum(const Json& json, const ValueType& type, void* value);
    bool ReadOptional(const Json& json, const ValueType& type, void* value);
    bool ReadShared(const Json& json, const ValueType& type, void* value);
    bool ReadList(const Json& json, const ValueType& type, void* value, bool extend);
    bool ReadMap(const Json& json, const ValueType& type, void* value, bool extend);
    bool ReadFloats(const Json& json, std::string_view names, float* values);
    bool ReadColor(const Json& json, Color& color);
    bool ReadCurve(const Json& json, Curve& curve);
    bool ReadGradient(const Json& json, Gradient& gradient);
    bool ReadAny(const Json& json, Value& value);

    // For parts whose type is known here. No Field goes along, so whether lists are extended
    // depends on the rules alone.
    template <class T>
    bool ReadAs(const Json& json, T& value) {
        return Read(json, ValueTypeOf<T>(), &value);
    }
    bool DoesNotFit(const Json& json, std::string_view wanted);
    bool LeadsNowhere(const Json& json, const ValueType& type);
    bool StaysEmpty(const ValueType& element);
    void Warn(const std::string& text) const;
    // noConversion is as strict as allOrNothing: the first field that does not fit ends the read.
    bool MustFail() const { return rules.allOrNothing || rules.noConversion; }
    std::string Path() const;

    const ReadRules& rules;
    std::string_view outermost;  // class that begins the lines in the log when no source is known
    std::vector<Step> path;
    bool hasFailed = false;
};

// Looked up by the number of Json::Kind, so the order must follow that enumeration. Whole and real
// numbers share one wording.
constexpr std::string_view KindNames[] = {"null",   "true or false", "a number", "a number",
                                          "a text", "a list",        "an object"};

// Steps items, 2 and name give items[2].name: a dot comes only before a name that is not the first
// step.
std::string Reader::Path() const {
    std::string text;
    for (const auto& step : path) {
        if (step.name.empty())
            text += "[" + std::to_string(step.index) + "]";
        else
            (text += text.empty() ? "" : ".") += step.name;
    }
    return text;
}

// Never tells the value itself: it may be a key or a password.
bool Reader::DoesNotFit(const Json& json, std::string_view wanted) {
    if (!misfit.empty() || hasFailed) return false;  // the innermost one tells most
    // Gives lines such as "items[2].count: a text is no whole number that fits". The path has to
    // be taken now, for the steps are gone by the time the text is logged.
    misfit = Path() + (path.empty() ? "" : ": ") + std::string(KindNames[int(json.GetKind())]) + " is no " +
             std::string(wanted);
    return false;
}

// Names of objects and assets are no secrets, and whoever edits a scene looks for them.
bool Reader::LeadsNowhere(const Json& json, const ValueType& type) {
    if (!rules.links || !json.IsText()) return DoesNotFit(json, type.name);
    if (misfit.empty()) misfit = Path() + ": there is no " + json.Text();
    return false;
}

void Reader::Warn(const std::string& text) const {
    Log::Warning((rules.source.empty() ? std::string(outermost) : rules.source) + ": " + text);
}

bool Reader::ReadFields(const Json& json, const Type& type, void* object) {
    // Only the first record sets it; records within it find it filled.
    if (outermost.empty()) outermost = type.Name();
    const auto& names = FieldNames::Of(type);
    // The members of the JSON lead, not the fields, so a field that is not mentioned is not
    // touched.
    for (const auto& [name, value] : json.Members()) {
        const auto* field = names.Find(name, rules.exactNames);
        if (!field) {
            // "is" names the class for ReadShared and is no field, so it is not reported.
            if (rules.reportUnknown && name != "is") {
                const Inside inside(*this, {name, 0});
                Warn(Path() + ": " + std::string(type.Name()) + " has no such field");
            }
            continue;
        }
        // Passed over before it is read, so a misfit in it neither costs a line nor fails a strict
        // read.
        if (field->filesOnly && rules.isRemote) continue;
        const Inside inside(*this, {name, 0});
        if (ReadField(value, *field, object)) continue;
        // Fields read earlier are already set at this point. ReadValue makes up for that by
        // reading into a copy under these rules.
        if (MustFail()) {
            hasFailed = true;
            return false;
        }
        // The reason holds its path already. Taking it out empties misfit; otherwise DoesNotFit
        // would keep the old reason and the next line would repeat it.
        Warn(std::exchange(misfit, {}));
    }
    // Runs once all members are in, and not for a record at which a strict read has stopped.
    // Records inside have had theirs by then.
    if (type.afterRead) Guarded([&] { type.afterRead(object); });
    return true;
}

bool Reader::ReadField(const Json& json, const Field& field, void* object) {
    if (field.IsMember()) return Read(json, *field.type, field.In(object), &field);
    // A property has no place in memory to read into. A copy starts with what the getter gives, so
    // {"x": 1} keeps the y of a vector, and the setter is called only if the JSON fits.
    HeldValue value(*field.type, field.get, object);
    if (!Read(json, *field.type, value.Data(), &field)) return false;
    Guarded([&] { field.set(object, value.Data()); });
    return true;
}

// Kinds for which a text is taken as JSON of its own. Color is not among them because its texts
// are colours, nor Optional because its element gets its own turn in ReadOptional.
bool IsStructure(Kind kind) {
    return kind == Kind::Record || kind == Kind::List || kind == Kind::Map || kind == Kind::Shared ||
           kind == Kind::Vector2 || kind == Kind::Vector3 || kind == Kind::Vector4 || kind == Kind::Curve ||
           kind == Kind::Gradient;
}

bool Reader::Read(const Json& json, const ValueType& type, void* value, const Field* field) {
    // A field marked as replaced starts its list or map afresh even when the rules extend.
    const bool extend = rules.extend && !(field && field->replaced);
    // Null counts as fitting and changes nothing, except that nullIsNone empties holders. Json and
    // Any can hold a null themselves and take it as a value.
    if (json.IsNull() && type.kind != Kind::Json && type.kind != Kind::Any) {
        if (rules.nullIsNone && (type.kind == Kind::Optional || type.kind == Kind::Shared)) type.holder->clear(value);
        return true;
    }
    if (json.IsText() && !rules.noConversion) {
        const bool isText = type.kind == Kind::Text || type.kind == Kind::Json || type.kind == Kind::Any;
        // An empty text says nothing about a number or a record, so the value stays. Optionals go
        // on, because one that holds a text must be able to receive "".
        if (json.TextView().empty() && !isText && type.kind != Kind::Optional) return true;
        if (IsStructure(type.kind)) {
            const auto inner = ReadJson(json.TextView());
            // A text within the text is refused, so this unpacks one layer and cannot go on
            // through quotes in quotes. The field goes along to keep its replaced mark.
            return inner && !inner->IsText() ? Read(*inner, type, value, field) : DoesNotFit(json, "JSON");
        }
    }

    switch (type.kind) {
        case Kind::Bool:
            if (json.IsBool()) return *static_cast<bool*>(value) = json.Bool(), true;
            if (rules.noConversion) return DoesNotFit(json, "truth value");
            // Words are tried first, then numbers written as text: "0.0" gives false and "2" gives
            // true.
            if (const auto truth = ParseBool(json.TextView())) return *static_cast<bool*>(value) = *truth, true;
            if (const auto number = json.IsText() ? ParseDouble(json.TextView()) : std::nullopt)
                return *static_cast<bool*>(value) = *number != 0, true;
            if (json.IsNumber()) return *static_cast<bool*>(value) = json.Number() != 0, true;
            return DoesNotFit(json, "truth value");
        case Kind::Int:
            return ReadWhole(json, type, value);
        case Kind::Enum:
            return ReadEnum(json, type, value);
        case Kind::Float:
        case Kind::Double:
            return ReadNumber(json, type, value);
        case Kind::Text:
            if (!json.IsText() && rules.noConversion) return DoesNotFit(json, "text");
            *static_cast<std::string*>(value) = json.ToText();
            return true;
        case Kind::Vector2:
            return ReadFloats(json, "xy", static_cast<float*>(value));
        case Kind::Vector3:
            return ReadFloats(json, "xyz", static_cast<float*>(value));
        case Kind::Vector4:
            return ReadFloats(json, "xyzw", static_cast<float*>(value));
        case Kind::Color:
            return ReadColor(json, *static_cast<Color*>(value));
        case Kind::Curve:
            return ReadCurve(json, *static_cast<Curve*>(value));
        case Kind::Gradient:
            return ReadGradient(json, *static_cast<Gradient*>(value));
        case Kind::Date: {
            const auto date = DateTime::Parse(json.TextView(), rules.dates);
            if (date) *static_cast<DateTime*>(value) = *date;
            return date || DoesNotFit(json, "date");
        }
        case Kind::Record:
            if (!json.IsObject()) return DoesNotFit(json, "record");
            // Reads straight into the record. Under forgiving rules this is true however many
            // fields did not fit, so one bad field does not cost a list its whole item.
            return ReadFields(json, type.type(), value);
        case Kind::Optional:
            return ReadOptional(json, type, value);
        case Kind::Shared:
            return ReadShared(json, type, value);
        case Kind::List:
            return ReadList(json, type, value, extend);
        case Kind::Map:
            return ReadMap(json, type, value, extend);
        case Kind::Any:
            return ReadAny(json, *static_cast<Value*>(value));
        case Kind::Json:
            *static_cast<Json*>(value) = json;
            return true;
        case Kind::Ref:
        case Kind::Asset:
        case Kind::Opaque:
            // Only links can fill these kinds. Without links, or when they find nothing, the value
            // does not fit.
            return (rules.links && rules.links->Read(type, value, json)) || LeadsNowhere(json, type);
    }
    return false;
}

bool Reader::ReadWhole(const Json& json, const ValueType& type, void* value) {
    if (json.IsNumber()) {
        // Unsigned numbers of 64 bits need their own way, as their upper half does not fit the
        // signed type that SetWholeNumber takes.
        const bool isHuge = !type.isSigned && type.size == 8;
        const double number = std::trunc(json.Number());  // too coarse to judge large whole numbers by
        // Real numbers are judged by their whole part, so -0.5 passes as zero for an unsigned
        // field. The upper bounds are exclusive because 2^63 and 2^64 are exact as doubles while
        // the largest integers are not: 2^63 - 1 would round up to 2^63. That is why whole numbers
        // for the signed way are compared as integers.
        const bool isInRange = json.GetKind() == Json::Kind::Real
                                   ? number >= (isHuge ? 0 : -0x1p63) && number < (isHuge ? 0x1p64 : 0x1p63)
                               : isHuge ? number >= 0
                                        : json.UnsignedWhole() <= std::uint64_t(INT64_MAX);
        // For the unsigned way the bits are handed over in a signed number: 2^64 - 1 travels as
        // -1.
        if (isInRange && SetWholeNumber(type, value, isHuge ? std::int64_t(json.UnsignedWhole()) : json.Whole()))
            return true;
    } else if (json.IsText() && !rules.noConversion) {
        if (const auto number = ParseLong(json.TextView()))
            if ((type.isSigned || *number >= 0) && SetWholeNumber(type, value, *number)) return true;
    }
    return DoesNotFit(json, "whole number that fits");
}

// JSON has no numbers for these: they are written as texts.
std::optional<double> BoundlessNumber(std::string_view text) {
    if (text == "Infinity") return INFINITY;
    if (text == "-Infinity") return -INFINITY;
    if (text == "NaN") return NAN;
    return std::nullopt;
}

bool Reader::ReadNumber(const Json& json, const ValueType& type, void* value) {
    auto number = json.IsNumber() ? json.Number() : rules.noConversion ? std::nullopt : ParseDouble(json.TextView());
    // Tried even under noConversion, since these texts are the only form such numbers have in
    // JSON.
    if (!number) number = BoundlessNumber(json.TextView());
    const bool isFloat = type.kind == Kind::Float;
    // 1e300 is finite as a double but not as a float and is refused, while a written Infinity
    // passes.
    if (!number || (isFloat && std::isfinite(*number) && !std::isfinite(float(*number))))
        return DoesNotFit(json, "number that fits");
    if (isFloat)
        *static_cast<float*>(value) = float(*number);
    else
        *static_cast<double*>(value) = *number;
    return true;
}

// By name or number; several names parted by commas add up.
bool Reader::ReadEnum(const Json& json, const ValueType& type, void* value) {
    // A number, also one in a text, need not belong to a named entry. Under noConversion ReadWhole
    // refuses the text.
    if (json.IsNumber() || ParseLong(json.TextView())) return ReadWhole(json, type, value);
    std::int64_t sum = 0;
    // "Red, Blue" is cut at the comma and freed of spaces. "Red," is accepted, because nothing is
    // left after the comma, but "Red,,Blue" fails at the empty name between.
    for (auto rest = json.TextView(); !rest.empty();) {
        const auto end = std::min(rest.find(','), rest.size());
        const auto name = rest.substr(0, end);
        const auto first = name.find_first_not_of(' ');
        const auto number =
            first == name.npos ? std::nullopt
                               : type.type().NumberOf(name.substr(first, name.find_last_not_of(' ') - first + 1), true);
        if (!number) return DoesNotFit(json, type.type().Name());
        // Joined bit by bit, so a name given twice counts once.
        sum |= *number;
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    // JSON without text passes the loop with a sum of 0 and must not be taken for the entry 0.
    return (!json.TextView().empty() && SetWholeNumber(type, value, sum)) || DoesNotFit(json, type.type().Name());
}

bool Reader::ReadOptional(const Json& json, const ValueType& type, void* value) {
    // Works on a copy of the present element, or on a new one, so that a partial record keeps its
    // other fields and a misfit leaves the optional alone.
    HeldValue element(*type.element);
    if (type.holder->count(value)) type.element->assign(element.Data(), type.holder->at(value, 0));
    if (!Read(json, *type.element, element.Data())) return false;
    // Read has accepted "" without changing the element. Stopping here keeps an empty optional
    // empty instead of giving it a default number.
    if (json.IsText() && json.TextView().empty() && type.element->kind != Kind::Text) return true;
    type.element->assign(type.holder->add(value, nullptr), element.Data());
    return true;
}

// Fills the record that is there, or a new one. "is" names its class where that derives from the declared one.
bool Reader::ReadShared(const Json& json, const ValueType& type, void* value) {
    if (!json.IsObject()) return DoesNotFit(json, "record");
    const auto& holder = *type.holder;
    // The class of the record that is there, which may derive from the declared one. Without "is"
    // that record is filled as what it is.
    const auto* record = holder.count(value) ? &TypeOfShared(type, value) : nullptr;
    if (const auto name = json["is"].TextView(); !name.empty()) {
        const auto* wanted = name == type.type().Name() ? &type.type() : Type::Find(name);
        // The class must derive from the declared one and be one that can be created; otherwise
        // the old record stays.
        if (!wanted || !wanted->Is(type.type()) || !wanted->create || !holder.adopt)
            return DoesNotFit(json, type.type().Name());
        // Another class means a new record, and nothing of the old one is carried over. With the
        // same class the present one is filled further. Cast turns the pointer into one to the
        // declared class, which is what the holder keeps.
        if (wanted != record) holder.adopt(value, wanted->Cast(wanted->create(), type.type().Id()));
        record = wanted;
    }
    if (!record) {
        // Where the declared class cannot be created, the holder gives null and only an "is" could
        // have helped.
        if (!holder.add(value, nullptr)) return DoesNotFit(json, type.type().Name());
        record = &type.type();
    }
    return ReadFields(json, *record, holder.at(value, 0));
}

// One missing picture must not cost the others their places.
bool Reader::StaysEmpty(const ValueType& element) {
    // Only references are forgiven here. A misfit of another kind fails the list or map around it.
    if (MustFail() || (element.kind != Kind::Ref && element.kind != Kind::Asset)) return false;
    Warn(std::exchange(misfit, {}));
    return true;
}

bool Reader::ReadList(const Json& json, const ValueType& type, void* value, bool extend) {
    if (!json.IsList()) return DoesNotFit(json, "list");
    // Kept because the list is changed in place: [1, "x"] for whole numbers fails at the second
    // item, after the old items are gone, and then gets them back.
    HeldValue before(type, value);
    if (!extend) type.holder->clear(value);
    for (std::size_t i = 0; i < json.Size(); ++i) {
        const Inside inside(*this, {{}, i});
        auto* element = type.holder->add(value, nullptr);
        // A null item fits without changing anything, so the element just added stays and later
        // items keep their places.
        if (Read(json[i], *type.element, element) || StaysEmpty(*type.element)) continue;
        type.assign(value, before.Data());
        return false;
    }
    return true;
}

bool Reader::ReadMap(const Json& json, const ValueType& type, void* value, bool extend) {
    if (!json.IsObject()) return DoesNotFit(json, "map");
    HeldValue before(type, value);
    if (!extend) type.holder->clear(value);
    HeldValue key(*type.key);
    const HeldValue fresh(*type.element);
    for (const auto& [name, member] : json.Members()) {
        const Inside inside(*this, {name, 0});
        // JSON has only texts as keys, so the name goes through Read as a text and can become a
        // number or an enumeration entry.
        bool fits = Read(Json(name), *type.key, key.Data());
        if (fits) {
            auto* element = type.holder->add(value, key.Data());
            // A key that is there already starts anew: extending merges the entries of a map, not
            // the insides of an entry.
            type.element->assign(element, fresh.Data());
            fits = Read(member, *type.element, element) || StaysEmpty(*type.element);
        }
        if (fits) continue;
        type.assign(value, before.Data());
        return false;
    }
    return true;
}

// [1, 2] or {"x": 1, "y": 2}, where what is left out stays.
bool Reader::ReadFloats(const Json& json, std::string_view names, float* values) {
    if (!json.IsObject() && !(json.IsList() && json.Size() <= names.size())) return DoesNotFit(json, "vector");
    // Four places are enough for the longest names, "rgba" and "xyzw". Starting from the present
    // values, {"x": 5} turns (1, 2, 3) into (5, 2, 3), and a misfit in a later part leaves the
    // vector whole.
    float read[4];
    std::copy_n(values, names.size(), read);
    for (std::size_t i = 0; i < names.size(); ++i)
        if (!ReadAs(json.IsList() ? json[i] : json[names.substr(i, 1)], read[i])) return false;
    std::copy_n(read, names.size(), values);
    return true;
}

// "#RRGGBBAA", a name, or numbers like a vector.
bool Reader::ReadColor(const Json& json, Color& color) {
    // Relies on r, g, b and a lying one after another as floats.
    if (!json.IsText()) return ReadFloats(json, "rgba", &color.r);
    const auto read = Color::FromHtml(json.TextView());
    if (read) color = *read;
    return read || DoesNotFit(json, "colour");
}

// [[time, value, slope before, slope after], ...]; without slopes the lines between the keys are straight.
bool Reader::ReadCurve(const Json& json, Curve& curve) {
    if (!json.IsList()) return DoesNotFit(json, "curve");
    std::vector<Curve::Key> keys;
    for (const auto& item : json.Items()) {
        auto& key = keys.emplace_back();
        // Slopes may be missing: they read as null and keep the defaults of the key.
        if (item.Size() < 2 || !ReadAs(item[0], key.time) || !ReadAs(item[1], key.value) || !ReadAs(item[2], key.in) ||
            !ReadAs(item[3], key.out))
            return DoesNotFit(item, "key of a curve");
    }
    for (std::size_t i = 1; i < keys.size(); ++i) {
        auto &from = keys[i - 1], &to = keys[i];
        // Keys (0, 0) and (2, 1) give 0.5 for both ends of the line between them. Two keys at the
        // same time get 0 instead of a division by zero.
        const float slope = to.time == from.time ? 0 : (to.value - from.value) / (to.time - from.time);
        // Only a key written with exactly two numbers takes the straight slope. Keys and items run
        // in step, so the same index serves both.
        if (json[i - 1].Size() == 2) from.out = slope;
        if (json[i].Size() == 2) to.in = slope;
    }
    curve = Curve(std::move(keys));
    return true;
}

// {"colors": [[time, colour], ...], "alphas": [[time, opacity], ...]}
bool Reader::ReadGradient(const Json& json, Gradient& gradient) {
    if (!json.IsObject()) return DoesNotFit(json, "gradient");
    // Both lists are complete before the gradient is replaced, so a bad key leaves the old one.
    std::vector<Gradient::ColorKey> colors;
    for (const auto& item : json["colors"].Items()) {
        auto& key = colors.emplace_back();
        if (!ReadAs(item[0], key.time) || !ReadAs(item[1], key.color)) return false;
    }
    std::vector<Gradient::AlphaKey> alphas;
    for (const auto& item : json["alphas"].Items()) {
        auto& key = alphas.emplace_back();
        if (!ReadAs(item[0], key.time) || !ReadAs(item[1], key.alpha)) return false;
    }
    gradient = Gradient(std::move(colors), std::move(alphas));
    return true;
}

bool Reader::ReadAny(const Json& json, Value& value) {
    switch (json.GetKind()) {
        case Json::Kind::Null:
            return value = Value(), true;
        case Json::Kind::Bool:
            return value = json.Bool(), true;
        case Json::Kind::Whole:
            return value = json.Whole(), true;
        case Json::Kind::Real:
            return value = json.Number(), true;
        case Json::Kind::Text:
            return value = json.Text(), true;
        case Json::Kind::List: {
            // Items come back here through Read, to any depth. The result needs no look, because a
            // Value takes every kind of JSON.
            std::vector<Value> items;
            ReadAs(json, items);
            return value = std::move(items), true;
        }
        case Json::Kind::Object: {
            Dictionary<std::string, Value> members;
            ReadAs(json, members);
            return value = std::move(members), true;
        }
    }
    return false;
}

}  // namespace

bool ReadValue(const Json& json, const ValueType& type, void* value, const ReadRules& rules) {
    Reader reader(rules);
    bool fits = false;
    // Inside a record this would fit and change nothing. As the whole input it is a failure, so
    // the caller learns that no record was given.
    if (json.IsNull() || (IsStructure(type.kind) && json.IsText() && json.TextView().empty())) {
        reader.misfit = "there is nothing";
    } else if (rules.allOrNothing || rules.noConversion) {
        // Strict rules may stop halfway, so the caller's value is assigned only after everything
        // has fitted.
        HeldValue copy(type, value);
        fits = reader.Read(json, type, copy.Data());
        if (fits) type.assign(value, copy.Data());
    } else {
        // False here means that the value as a whole did not fit. Fields within it that did not
        // fit have been logged and do not count.
        fits = reader.Read(json, type, value);
    }
    if (!fits && rules.problem) *rules.problem = std::move(reader.misfit);
    return fits;
}

bool ReadText(std::string_view text, const ValueType& type, void* value, const ReadRules& rules) {
    // ReadJson itself gives the reason for bad text; ReadValue gives one for JSON that does not
    // fit.
    const auto json = ReadJson(text, rules.problem);
    return json && ReadValue(*json, type, value, rules);
}

bool ReadFields(const Json& json, const Type& type, void* object, const ReadRules& rules) {
    Reader reader(rules);
    // Under forgiving rules any object gives true, even if none of its members found a field.
    const bool fits = json.IsObject() && reader.ReadFields(json, type, object);
    if (!fits && rules.problem) *rules.problem = std::move(reader.misfit);
    return fits;
}

}  // namespace engine
