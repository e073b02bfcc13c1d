#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Value.h"
#include "engine/base/Vector.h"
#include "engine/data/FieldNames.h"
#include "engine/data/HeldValue.h"
#include "engine/data/Record.h"

namespace engine {
namespace {

class Writer {
public:
    explicit Writer(const WriteRules& rules) : rules(rules) {}

    Json Write(const ValueType& type, const void* value, bool enumName = false) const {
        switch (type.kind) {
            case Kind::Bool:
                return As<bool>(value);
            case Kind::Int:
                return type.isSigned ? Json(WholeNumber(type, value)) : Json(std::uint64_t(WholeNumber(type, value)));
            case Kind::Enum:
                if (enumName || rules.enumNames) return type.type().NameOf(WholeNumber(type, value));
                return WholeNumber(type, value);
            case Kind::Float:
                return As<float>(value);
            case Kind::Double:
                return As<double>(value);
            case Kind::Text:
                return As<std::string>(value);
            case Kind::Vector2:
                return Floats("xy", value);
            case Kind::Vector3:
                return Floats("xyz", value);
            case Kind::Vector4:
                return Floats("xyzw", value);
            case Kind::Color:
                return Floats("rgba", value);
            case Kind::Curve:
                return Keys(As<Curve>(value).Keys(), [](const Curve::Key& key) {
                    return Json::List({key.time, key.value, key.in, key.out});
                });
            case Kind::Gradient:
                return Json::Object({{"colors", Keys(As<Gradient>(value).Colors(),
                                                     [](const auto& key) {
                                                         return Json::List({key.time, Floats("rgba", &key.color)});
                                                     })},
                                     {"alphas", Keys(As<Gradient>(value).Alphas(), [](const auto& key) {
                                          return Json::List({key.time, key.alpha});
                                      })}});
            case Kind::Date:
                return ToText(As<DateTime>(value), "o");
            case Kind::Record:
                return Record(type.type(), value);
            case Kind::Optional:
                return type.holder->count(value) ? Write(*type.element, At(type, value, 0), enumName) : Json();
            case Kind::Shared:
                return SharedRecord(type, value);
            case Kind::List: {
                auto list = Json::List();
                for (std::size_t i = 0; i < type.holder->count(value); ++i)
                    list.Add(Write(*type.element, At(type, value, i), enumName));
                return list;
            }
            case Kind::Map: {
                auto object = Json::Object();
                for (std::size_t i = 0; i < type.holder->count(value); ++i)
                    object.Set(ToText(*type.key, type.holder->keyAt(value, i)),
                               Write(*type.element, At(type, value, i), enumName));
                return object;
            }
            case Kind::Any: {
                const auto& any = As<Value>(value);
                return any ? Write(*any.ValueKind(), any.Data()) : Json();
            }
            case Kind::Json:
                return As<Json>(value);
            case Kind::Ref:
            case Kind::Asset:
            case Kind::Opaque:
                break;
        }
        return {};
    }

private:
    template <class T>
    static const T& As(const void* value) {
        return *static_cast<const T*>(value);
    }
    static const void* At(const ValueType& type, const void* value, std::size_t index) {
        return type.holder->at(const_cast<void*>(value), index);
    }

    static Json Floats(std::string_view names, const void* value) {
        auto object = Json::Object();
        for (std::size_t i = 0; i < names.size(); ++i)
            object.Set(names.substr(i, 1), static_cast<const float*>(value)[i]);
        return object;
    }
    static Json Keys(const auto& keys, const auto& write) {
        auto list = Json::List();
        for (const auto& key : keys) list.Add(write(key));
        return list;
    }

    static bool CanBeWritten(Kind kind) { return kind != Kind::Ref && kind != Kind::Asset && kind != Kind::Opaque; }

    Json Record(const Type& type, const void* record) const {
        auto object = Json::Object();
        WriteFields(type, record, object);
        return object;
    }
    void WriteFields(const Type& type, const void* record, Json& object) const {
        for (const auto* field : FieldNames::Of(type).Written()) {
            if (!CanBeWritten(field->type->kind)) continue;
            auto json = field->IsMember()
                            ? Write(*field->type, field->In(record), field->asName)
                            : Write(*field->type, HeldValue(*field->type, field->get, record).Data(), field->asName);
            if (!json.IsNull() || !rules.leaveOutNone) object.Set(FieldNames::NameOf(*field), std::move(json));
        }
    }
    Json SharedRecord(const ValueType& type, const void* shared) const {
        if (!type.holder->count(shared)) return {};
        const auto& real = TypeOfShared(type, shared);
        auto object = Json::Object();
        if (&real != &type.type()) object.Set("is", real.Name());
        WriteFields(real, At(type, shared, 0), object);
        return object;
    }

    const WriteRules& rules;
};

}  // namespace

Json ToJson(const ValueType& type, const void* value, const WriteRules& rules) {
    return Writer(rules).Write(type, value);
}

}  // namespace engine
