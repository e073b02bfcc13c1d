/*
 * Walks a value along its ValueType and puts it out as JSON. One Writer template does the walk for
 * both results: ToJson gives it a TreeWriter and gets a Json tree, WriteValue gives it a
 * JsonWriter and gets text. Plain kinds go out in one call, while lists, maps and records open a
 * bracket and come back to Write for each part. WriteRules are asked on the way, for the names of
 * enum values and for members that would be null.
 */
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Value.h"
#include "engine/base/Vector.h"
#include "engine/data/FieldNames.h"
#include "engine/data/HeldValue.h"
#include "engine/data/JsonTree.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Record.h"

namespace engine {
namespace {

// Takes what JsonWriter takes.
class TreeWriter : public JsonTree {
public:
    void PutText(std::string_view value) { Put(value); }
    // The tree needs the bracket only here, to choose between object and list; any bracket but '{'
    // opens a list.
    void Open(char bracket) { JsonTree::Open(bracket == '{' ? Json::Object() : Json::List()); }
    void Close(char) { JsonTree::Close(); }
};

// The cast is unchecked: the caller must have matched the kind of the type to T first.
template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// Takes one float per letter, by position: "xyz" gives x, y and z the floats 0, 1 and 2. The value
// must therefore begin with that many floats, without gaps and in that order.
Json Floats(std::string_view names, const void* value) {
    auto object = Json::Object();
    for (std::size_t i = 0; i < names.size(); ++i) object.Set(names.substr(i, 1), static_cast<const float*>(value)[i]);
    return object;
}

Json Keys(const auto& keys, const auto& write) {
    auto list = Json::List();
    for (const auto& key : keys) list.Add(write(key));
    return list;
}

// A key is a list, not an object, so the order time, value, in, out is part of the format.
Json CurveKeys(const Curve& curve) {
    return Keys(curve.Keys(), [](const auto& key) { return Json::List({key.time, key.value, key.in, key.out}); });
}

// Colors and alphas are two lists, each key with its own time, as their numbers may differ.
Json GradientKeys(const Gradient& gradient) {
    const auto color = [](const auto& key) { return Json::List({key.time, Floats("rgba", &key.color)}); };
    const auto alpha = [](const auto& key) { return Json::List({key.time, key.alpha}); };
    return Json::Object({{"colors", Keys(gradient.Colors(), color)}, {"alphas", Keys(gradient.Alphas(), alpha)}});
}

template <class Output>
class Writer {
public:
    Writer(Output& out, const WriteRules& rules) : out(out), rules(rules) {}

    // The first switch returns for kinds that need no bracket of their own. `enumName` is handed
    // on to the elements of optionals, lists and maps, so a list of enum values in a field with
    // `asName` is written as names. Members of a nested record go by their own field instead.
    void Write(const ValueType& type, const void* value, bool enumName = false) {
        switch (type.kind) {
            case Kind::Bool:
                return out.Put(As<bool>(value));
            case Kind::Int:
                // The cast keeps the upper half of the unsigned range positive, up to
                // 18446744073709551615.
                return out.Put(type.isSigned ? Json(WholeNumber(type, value))
                                             : Json(std::uint64_t(WholeNumber(type, value))));
            case Kind::Enum:
                if (enumName || rules.enumNames) return out.PutText(type.type().NameOf(WholeNumber(type, value)));
                return out.Put(WholeNumber(type, value));
            case Kind::Float:
                return out.Put(As<float>(value));
            case Kind::Double:
                return out.Put(As<double>(value));
            case Kind::Text:
                return out.PutText(As<std::string>(value));
            case Kind::Vector2:
                return out.Put(Floats("xy", value));
            case Kind::Vector3:
                return out.Put(Floats("xyz", value));
            case Kind::Vector4:
                return out.Put(Floats("xyzw", value));
            case Kind::Color:
                return out.Put(Floats("rgba", value));
            case Kind::Curve:
                return out.Put(CurveKeys(As<Curve>(value)));
            case Kind::Gradient:
                return out.Put(GradientKeys(As<Gradient>(value)));
            case Kind::Date:
                return out.PutText(ToText(As<DateTime>(value), "o"));
            case Kind::Json:
                return out.Put(As<Json>(value));
            case Kind::Ref:
            case Kind::Asset:
            case Kind::Opaque:
                // Inside a list such an element becomes null, so those after it keep their index.
                // As fields of a record these kinds are left out by WriteFields.
                return out.Put(Json());
            default:
                break;
        }
        // This must precede every bracket and every look inside: below it, an Optional, Any or
        // Shared is known to hold something.
        if (IsNone(type, value)) return out.Put(Json());
        switch (type.kind) {
            case Kind::Optional:
                return Write(*type.element, At(type, value, 0), enumName);
            case Kind::Any:
                // The held value brings its own type, and `enumName` stops here: an enum value in
                // it is named only by the rules.
                return Write(*As<Value>(value).ValueKind(), As<Value>(value).Data());
            case Kind::List:
                out.Open('[');
                for (std::size_t i = 0; i < type.holder->count(value); ++i)
                    Write(*type.element, At(type, value, i), enumName);
                return out.Close(']');
            default:
                break;
        }
        out.Open('{');
        if (type.kind == Kind::Map) {
            for (std::size_t i = 0; i < type.holder->count(value); ++i) {
                // Names in JSON are text, so a key of any type is converted, without a look at
                // `rules.enumNames`.
                const auto name = ToText(*type.key, type.holder->keyAt(value, i));
                out.Name(name);
                Write(*type.element, At(type, value, i), enumName);
            }
        } else if (type.kind == Kind::Shared) {
            const auto& real = TypeOfShared(type, value);
            // "is" comes first and only where the object is of another type than declared: a
            // GlowingSkin in a Shared<Skin> gets it, a Skin does not.
            if (&real != &type.type()) {
                out.Name("is");
                out.PutText(real.Name());
            }
            WriteFields(real, At(type, value, 0));
        } else {
            WriteFields(type.type(), value);
        }
        out.Close('}');
    }

private:
    static const void* At(const ValueType& type, const void* value, std::size_t index) {
        return type.holder->at(const_cast<void*>(value), index);
    }

    // Whether null would be written.
    static bool IsNone(const ValueType& type, const void* value) {
        if (type.kind == Kind::Any)
            return !As<Value>(value) || IsNone(*As<Value>(value).ValueKind(), As<Value>(value).Data());
        if (type.kind == Kind::Json) return As<Json>(value).IsNull();
        if (type.kind == Kind::Shared) return !type.holder->count(value);
        // Looks through the layers: an optional that holds a null Json is none as well. Empty
        // lists, empty texts and zeros are not.
        if (type.kind == Kind::Optional) return !type.holder->count(value) || IsNone(*type.element, At(type, value, 0));
        return false;
    }

    void WriteFields(const Type& type, const void* record) {
        for (const auto* field : FieldNames::Of(type).Written()) {
            if (const auto kind = field->type->kind; kind == Kind::Ref || kind == Kind::Asset || kind == Kind::Opaque)
                continue;
            if (field->IsMember())
                WriteField(*field, field->In(record));
            else
                WriteField(*field, HeldValue(*field->type, field->get, record).Data());
        }
    }
    void WriteField(const Field& field, const void* value) {
        // Has to be settled before the name is out, since a name must be followed by a value.
        if (rules.leaveOutNone && IsNone(*field.type, value)) return;
        out.Name(FieldNames::NameOf(field));
        Write(*field.type, value, field.asName);
    }

    Output& out;
    const WriteRules& rules;
};

}  // namespace

Json ToJson(const ValueType& type, const void* value, const WriteRules& rules) {
    TreeWriter tree;
    Writer(tree, rules).Write(type, value);
    return std::move(tree.root);
}

std::string WriteValue(const ValueType& type, const void* value, const WriteRules& rules) {
    JsonWriter json(rules.indented);
    Writer(json, rules).Write(type, value);
    return std::move(json.text);
}

}  // namespace engine
