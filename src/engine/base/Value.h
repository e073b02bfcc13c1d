// Any value: what travels in messages, is handed to screens, and stands in data as an argument.
//
//     bus.Announce(MessageBusType::SongChosen, song);           // made from what is there
//     if (auto song = message.data.Get<Shared<Song>>()) ...      // none when it is something else
//     int step = message.data.Get<int>(0);                       // with a fallback
//
// The kind stays exact: an int is no long. Only whole numbers and enumerations convert into each other, and
// references into their bases and interfaces. Text literals become text, never bool; a bare lambda does not
// compile, a Callback does.
#pragma once
#include "engine/base/Type.h"

namespace engine {

class Value {
public:
    Value() = default;
    Value(std::nullptr_t) {}
    Value(const char* text) : Value(std::string(text)) {}
    Value(std::string_view text) : Value(std::string(text)) {}
    template <class T>
        requires(!std::is_same_v<T, Value> && !std::is_pointer_v<T> && !std::is_array_v<T>)
    Value(T value) {
        static_assert(FullTypeName<T>().find("(lambda") == std::string_view::npos,
                      "a lambda has no owner: hand over a Callback or Handler");
        type = &ValueTypeOf<T>();
        if constexpr (isSmall<T>) {
            std::memcpy(small, &value, sizeof(T));
        } else {
            large = std::make_shared<T>(std::move(value));
        }
    }

    bool IsNone() const { return !type; }
    explicit operator bool() const { return type; }
    template <class T>
    bool Is() const {
        return type && *type->id == typeid(T);
    }

    // A reference that may be none, or an optional for everything else.
    template <class T>
    auto Get() const {
        if constexpr (canBeNone<T>) {
            T result;
            if (!ConvertTo(ValueTypeOf<T>(), &result)) result = T();
            return result;
        } else {
            std::optional<T> result;
            if (const T* same = Exactly<T>()) {
                result = *same;
            } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
                T number{};
                if (ConvertTo(ValueTypeOf<T>(), &number)) result = number;
            }
            return result;
        }
    }
    template <class T>
    T Get(T otherwise) const {
        auto result = Get<T>();
        if constexpr (canBeNone<T>) {
            return result ? result : otherwise;
        } else {
            return result ? std::move(*result) : std::move(otherwise);
        }
    }

    // The value in place, when it is exactly a T.
    template <class T>
    const T* Exactly() const {
        return Is<T>() ? static_cast<const T*>(Data()) : nullptr;
    }

    // For code that knows no types: assigns to a value of the given type when this one converts to it.
    bool ConvertTo(const ValueType& wanted, void* to) const;
    static Value From(const ValueType& type, const void* value);
    const ValueType* ValueKind() const { return type; }
    const void* Data() const { return large ? large.get() : small; }

    // "True", "0.1", a name of an enumeration, the text itself; "" for none.
    std::string ToText() const;
    friend bool operator==(const Value& a, const Value& b);

private:
    template <class T>
    static constexpr bool isSmall = std::is_trivially_copyable_v<T> && sizeof(T) <= 16;
    template <class T>
    static constexpr bool canBeNone = detail::isA<T, Ref> || detail::isA<T, Shared> || isAssetReference<T>;

    const ValueType* type = nullptr;
    std::shared_ptr<const void> large;
    alignas(8) std::byte small[16]{};
};

// The text form of any value that is described.
std::string ToText(const ValueType& type, const void* value);
// Whole numbers and enumerations as 64 bits, and back when the number fits.
std::int64_t WholeNumber(const ValueType& type, const void* value);
bool SetWholeNumber(const ValueType& type, void* value, std::int64_t number);

}  // namespace engine
