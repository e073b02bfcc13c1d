// What code that knows no types needs to handle any value: its kind, size, and how it is copied or filled.
// JSON, tables, scene files, clips and messages all work through these small tables, one per type.
#pragma once
#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Ref.h"
#include "engine/base/Shared.h"
#include "engine/base/Vector.h"

namespace engine {

// Declaring these is enough here: KindOf just compares them as types, and the tables take the
// address of TypeOf without calling it.
class Type;
class Value;
class Json;
class Curve;
class Gradient;
class DateTime;
class AssetObject;
template <class T>
class Asset;
template <class T>
const Type& TypeOf();

// Tells code such as ToText which cast is right for a void pointer. Int covers several widths, so
// size and isSigned must be read along with it.
enum class Kind : std::uint8_t {
    Bool,
    Int,  // whole numbers of every width
    Enum,
    Float,
    Double,
    Text,
    Vector2,
    Vector3,
    Vector4,
    Color,
    Curve,
    Gradient,
    Date,
    Record,  // a described class, by value
    Optional,
    List,
    Map,
    Ref,
    Shared,
    Asset,
    Any,  // a Value
    Json,
    Opaque,  // can be copied, and that is all
};

// Lists, maps, optionals and shared records hold elements; references point to an object.
struct Holder {
    // Entries a type does not support stay null, so callers check before calling. Optionals and
    // shared records count 0 or 1.
    std::size_t (*count)(const void* holder) = nullptr;
    // The index is not checked and must be below count. In a list the address holds until the list
    // grows or is cleared.
    void* (*at)(void* holder, std::size_t index) = nullptr;
    const void* (*keyAt)(const void* holder, std::size_t index) = nullptr;  // maps
    // Just maps read the key, and they need one of their exact key type; lists, optionals and
    // shared records ignore it.
    void* (*add)(void* holder, const void* key) = nullptr;  // a new default element, or the one of the key
    void (*clear)(void* holder) = nullptr;
    // A null target is no failure: it empties the reference and returns true.
    bool (*point)(void* reference, Tracked* target) = nullptr;  // false when the target is of another class
    Tracked* (*target)(const void* reference) = nullptr;
    bool (*pointAsset)(void* reference, const Asset<AssetObject>& target) = nullptr;  // likewise
    // Shared records whose class others derive from: the class of the one that is there, and a new one taken over,
    // given as its part of the declared class.
    const std::type_info& (*classOf)(const void* shared) = nullptr;
    // Takes ownership of the record. The pointer must be to the declared class before it turns
    // into void*, since the cast back cannot adjust it for a derived one.
    void (*adopt)(void* shared, void* record) = nullptr;
};

// The functions take void pointers and check nothing: the caller guarantees that the memory holds
// a value of this very type. Entries that do not apply are null.
struct ValueType {
    Kind kind;
    bool isSigned;
    bool isPlain;  // copied as bytes
    std::uint32_t size;
    const std::type_info* id;
    std::string_view name;
    // A function instead of a reference, so that the table can be finished while compiling and the
    // Type is fetched when somebody asks.
    const Type& (*type)();  // Record, Enum; what a Ref, Shared or Asset refers to
    // The table of what a list, optional or map holds. It is null for a Shared, whose record is
    // reached through type instead.
    const ValueType* element;
    const ValueType* key;
    const Holder* holder;
    void (*construct)(void* place);                // null without a default constructor
    // Wants raw memory of the right size and alignment, while assign wants a living value. What
    // construct or copy makes must be ended by one destroy.
    void (*copy)(void* place, const void* value);  // constructs
    // Null where the type has no copy assignment.
    void (*assign)(void* to, const void* from);
    void (*destroy)(void* value);
    bool (*equal)(const void* a, const void* b);  // null where nobody says what is equal
};

// The kind of an asset reference is stated beside its template.
template <class T>
inline constexpr bool isAssetReference = false;

namespace detail {

// Matches templates whose parameters are all types: isA<std::vector<int>, std::vector> is true,
// isA<int, std::vector> false.
template <class T, template <class...> class Template>
inline constexpr bool isA = false;
template <class... Args, template <class...> class Template>
inline constexpr bool isA<Template<Args...>, Template> = true;

// The first match wins, so the order counts. Bool stands before the integral types because C++
// counts it among them, and Describe comes near the end, so that a class with a kind of its own
// keeps it. A class that inherits Describe is a Record too.
template <class T>
constexpr Kind KindOf() {
    if constexpr (std::is_same_v<T, bool>)
        return Kind::Bool;
    else if constexpr (std::is_enum_v<T>)
        return Kind::Enum;
    else if constexpr (std::is_integral_v<T>)
        return Kind::Int;
    else if constexpr (std::is_same_v<T, float>)
        return Kind::Float;
    else if constexpr (std::is_same_v<T, double>)
        return Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>)
        return Kind::Text;
    else if constexpr (std::is_same_v<T, Vector2>)
        return Kind::Vector2;
    else if constexpr (std::is_same_v<T, Vector3>)
        return Kind::Vector3;
    else if constexpr (std::is_same_v<T, Vector4>)
        return Kind::Vector4;
    else if constexpr (std::is_same_v<T, Color>)
        return Kind::Color;
    else if constexpr (std::is_same_v<T, Curve>)
        return Kind::Curve;
    else if constexpr (std::is_same_v<T, Gradient>)
        return Kind::Gradient;
    else if constexpr (std::is_same_v<T, DateTime>)
        return Kind::Date;
    else if constexpr (std::is_same_v<T, Value>)
        return Kind::Any;
    else if constexpr (std::is_same_v<T, Json>)
        return Kind::Json;
    else if constexpr (isA<T, std::optional>)
        return Kind::Optional;
    else if constexpr (isA<T, std::vector>)
        return Kind::List;
    else if constexpr (isA<T, Dictionary>)
        return Kind::Map;
    else if constexpr (isA<T, Ref>)
        return Kind::Ref;
    else if constexpr (isA<T, Shared>)
        return Kind::Shared;
    else if constexpr (isAssetReference<T>)
        return Kind::Asset;
    else if constexpr (requires { &T::Describe; })
        return Kind::Record;
    else
        return Kind::Opaque;
}

// Types that hold nothing get a null holder.
template <class T>
struct HolderOf {
    static constexpr const Holder* value = nullptr;
};

template <class T>
struct HolderOf<std::vector<T>> {
    // std::vector packs bools into bits, so at could not return the address of one.
    static_assert(!std::is_same_v<T, bool>, "a list of bools has no elements to point at: use another type");
    using List = std::vector<T>;
    // Adding puts a default element at the end, which may move the others and leave earlier
    // addresses stale. There are no keys, so keyAt stays null.
    static constexpr Holder table{
        .count = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .at = [](void* list, std::size_t index) -> void* { return &(*static_cast<List*>(list))[index]; },
        .add = [](void* list, const void*) -> void* { return &static_cast<List*>(list)->emplace_back(); },
        .clear = [](void* list) { static_cast<List*>(list)->clear(); },
    };
    static constexpr const Holder* value = &table;
};

template <class K, class V>
struct HolderOf<Dictionary<K, V>> {
    using Map = Dictionary<K, V>;
    // The same index gives the value through at and its key through keyAt, which lets a caller
    // walk both side by side.
    static constexpr Holder table{
        .count = [](const void* map) { return static_cast<const Map*>(map)->Count(); },
        .at = [](void* map, std::size_t index) -> void* { return &static_cast<Map*>(map)->ValueAt(index); },
        .keyAt = [](const void* map, std::size_t index) -> const void* {
            return &static_cast<const Map*>(map)->At(index).first;
        },
        .add = [](void* map, const void* key) -> void* {
            // The key is read as a K without a check, so neither null nor another type will do.
            return &(*static_cast<Map*>(map))[*static_cast<const K*>(key)];
        },
        .clear = [](void* map) { static_cast<Map*>(map)->Clear(); },
    };
    static constexpr const Holder* value = &table;
};

template <class T>
struct HolderOf<std::optional<T>> {
    using Optional = std::optional<T>;
    // The index has no meaning here. Calling at needs a count of 1, for an empty optional has
    // nothing to point at; add replaces a present value with a fresh default one.
    static constexpr Holder table{
        .count = [](const void* optional) -> std::size_t {
            return static_cast<const Optional*>(optional)->has_value();
        },
        .at = [](void* optional, std::size_t) -> void* { return &**static_cast<Optional*>(optional); },
        .add = [](void* optional, const void*) -> void* { return &static_cast<Optional*>(optional)->emplace(); },
        .clear = [](void* optional) { static_cast<Optional*>(optional)->reset(); },
    };
    static constexpr const Holder* value = &table;
};

// These three serve every Shared<T> by reading it as a SharedRecord, which holds as long as that
// part lies at the very start of it.
inline std::size_t SharedCount(const void* shared) { return *static_cast<const SharedRecord*>(shared) ? 1 : 0; }
inline void* SharedAt(void* shared, std::size_t) { return static_cast<SharedRecord*>(shared)->Address(); }
inline void SharedClear(void* shared) { *static_cast<SharedRecord*>(shared) = {}; }

template <class T>
constexpr void AllowDerived(Holder& holder) {
    // The adopted record is owned as a T and may be of a derived class, so deleting it needs a
    // virtual destructor. Without one, classOf and adopt stay null.
    if constexpr (std::has_virtual_destructor_v<T>) {
        holder.classOf = [](const void* shared) -> const std::type_info& {
            // The first star reads the Shared, the second the record in it, so the Shared must not
            // be empty.
            const T& record = **static_cast<const Shared<T>*>(shared);
            // Given a reference to a class with virtual functions, typeid names the class of the
            // actual object, not T.
            return typeid(record);
        };
        holder.adopt = [](void* shared, void* record) {
            *static_cast<Shared<T>*>(shared) = Shared<T>(std::unique_ptr<T>(static_cast<T*>(record)));
        };
    }
}

template <class T>
struct HolderOf<Shared<T>> {
    // Built by a lambda that runs while compiling, because AllowDerived adds its two entries to
    // the common ones just for some classes.
    static constexpr Holder table = [] {
        Holder holder{
            .count = &SharedCount,
            .at = &SharedAt,
            .add = [](void* shared, const void*) -> void* {
                // A class without a default constructor, such as an abstract one, gets no new
                // record: the Shared stays as it was, and the result is whatever Get returns for
                // it.
                if constexpr (std::is_default_constructible_v<T>) {
                    *static_cast<Shared<T>*>(shared) = Shared<T>::Make();
                }
                return static_cast<Shared<T>*>(shared)->Get();
            },
            .clear = &SharedClear,
        };
        AllowDerived<T>(holder);
        return holder;
    }();
    static constexpr const Holder* value = &table;
};

template <class T>
struct HolderOf<Ref<T>> {
    // No count and no at: a reference points to an object but holds no element, so code that walks
    // elements finds null entries here.
    static constexpr Holder table{
        .clear = [](void* reference) { *static_cast<Ref<T>*>(reference) = nullptr; },
        .point =
            [](void* reference, Tracked* target) {
                // The cast looks at the real object, so it also reaches an interface beside
                // Tracked. A Lamp offered to a Ref<Named> fails and leaves the reference alone,
                // while a null target passes and clears it.
                auto* object = dynamic_cast<T*>(target);
                if (target && !object) return false;
                *static_cast<Ref<T>*>(reference) = object;
                return true;
            },
        .target = [](const void* reference) -> Tracked* {
            // T may be an interface that does not derive from Tracked; then the object is searched
            // for its Tracked part while running. An empty reference gives null.
            return dynamic_cast<Tracked*>(static_cast<const Ref<T>*>(reference)->Get());
        },
    };
    static constexpr const Holder* value = &table;
};

// Splits a type into the parts its table points to: void for Element or Key leaves that pointer
// null, and Described is the class handed to TypeOf.
template <class T>
struct ElementOf {
    using Element = void;
    using Key = void;
    using Described = T;
};
template <class T>
struct ElementOf<std::vector<T>> {
    using Element = T;
    using Key = void;
    using Described = void;
};
// Has the same parts as a list: one element, no key.
template <class T>
struct ElementOf<std::optional<T>> : ElementOf<std::vector<T>> {};
template <class K, class V>
struct ElementOf<Dictionary<K, V>> {
    using Element = V;
    using Key = K;
    using Described = void;
};
// The record counts as Described, not as Element, so its members are found through its Type.
template <class T>
struct ElementOf<Shared<T>> {
    using Element = void;
    using Key = void;
    using Described = T;
};
template <class T>
struct ElementOf<Ref<T>> : ElementOf<Shared<T>> {};

// Lists and the like promise equality even where their elements have none.
template <class T>
constexpr bool HasEquality() {
    // Asks the element instead, at every depth: a list of optionals of X has equality when X has
    // it. Otherwise Equal would be chosen for such a list and fail to compile. For maps just the
    // values are asked, not the keys.
    if constexpr (isA<T, std::vector> || isA<T, std::optional> || isA<T, Dictionary>) {
        return HasEquality<typename ElementOf<T>::Element>();
    } else {
        return std::equality_comparable<T>;
    }
}

// Functions, for each lambda would become three.
template <class T>
struct ValueActions {
    // The empty parentheses matter: they set a plain number to zero instead of leaving it unset.
    static void Construct(void* place) { new (place) T(); }
    static void Copy(void* place, const void* value) { new (place) T(*static_cast<const T*>(value)); }
    static void Assign(void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
    static void Destroy(void* value) { static_cast<T*>(value)->~T(); }
    static bool Equal(const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); }
};
// Every Shared<T> goes through this one, so two of them compare by IsSameAs and T needs no
// operator== of its own.
template <>
inline bool ValueActions<SharedRecord>::Equal(const void* a, const void* b) {
    return static_cast<const SharedRecord*>(a)->IsSameAs(*static_cast<const SharedRecord*>(b));
}

// Declared here and defined at the end, so that a table can take the address of another before
// that one is filled.
template <class T>
struct ValueTable {
    static const ValueType type;
};
template <>
struct ValueTable<void> {};

template <class T>
constexpr const ValueType* MaybeValueType() {
    // Decided while compiling, because there is no table for void to take an address of.
    if constexpr (std::is_void_v<T>) {
        return nullptr;
    } else {
        return &ValueTable<T>::type;
    }
}

template <class T>
constexpr ValueType MakeValueType() {
    static_assert(std::is_copy_constructible_v<T>, "only what can be copied is a value");
    using Parts = ElementOf<T>;
    using Actions = ValueActions<std::conditional_t<isA<T, Shared>, SharedRecord, T>>;
    constexpr Kind kind = KindOf<T>();
    // The braces set every pointer to null, and the conditions below fill in what the type
    // supports.
    ValueType type{};
    type.kind = kind;
    type.isSigned = std::is_signed_v<T>;
    // An enumeration itself never counts as signed, so the type beneath it is asked. WholeNumber
    // needs this to read negative enumerators.
    if constexpr (std::is_enum_v<T>) type.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    type.isPlain = std::is_trivially_copyable_v<T>;
    type.size = sizeof(T);
    type.id = &typeid(T);
    type.name = FullTypeName<T>();
    // Kinds that describe no class leave type null; for a list, Described is void and has no Type.
    if constexpr (kind == Kind::Record || kind == Kind::Enum || kind == Kind::Ref || kind == Kind::Shared ||
                  kind == Kind::Asset)
        type.type = &TypeOf<typename Parts::Described>;
    // Tables chain this way: a list of lists of int points to the table of the inner list, and
    // that one to the table of int.
    type.element = MaybeValueType<typename Parts::Element>();
    type.key = MaybeValueType<typename Parts::Key>();
    type.holder = HolderOf<T>::value;
    // A type without a default constructor still gets a table, but code that must make an empty
    // value first, as Operation::Run does, cannot use it.
    if constexpr (std::is_default_constructible_v<T>) type.construct = &Actions::Construct;
    type.copy = &Actions::Copy;
    if constexpr (std::is_copy_assignable_v<T>) type.assign = &Actions::Assign;
    type.destroy = &Actions::Destroy;
    if constexpr (HasEquality<T>()) type.equal = &Actions::Equal;
    return type;
}

// Finished while compiling: nothing is filled in at the start, and asking for it costs nothing.
template <class T>
constinit const ValueType ValueTable<T>::type = MakeValueType<T>();

}  // namespace detail

// The table lives as long as the program, so a Value can keep a plain pointer to it.
template <class T>
const ValueType& ValueTypeOf() {
    return detail::ValueTable<T>::type;
}

}  // namespace engine
