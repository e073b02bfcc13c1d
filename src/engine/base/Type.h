// Descriptions of classes, records and enumerations.
//
// Each type states once, in its own source, what others may reach by name:
//
//     void PlayButton::Describe(TypeBuilder<PlayButton>& t) {
//         t.Base<Component>();
//         t.Field<&PlayButton::title>();
//         t.Operation<&PlayButton::OnClickPlay>();
//     }
//     REGISTER_COMPONENT(PlayButton);
//
// and JSON, tables, scene files, clips, the container and the console all work from that. Only what is
// described can be set or called from data, so a downloaded file can never reach anything else.
// A type without a Describe has that of its base.
#pragma once
#include <atomic>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ServiceKey.h"
#include "engine/base/ValueType.h"

namespace engine {

template <class T>
class TypeBuilder;
template <class E>
class EnumBuilder;

// A member, or a property behind a getter and a setter.
struct Field {
    std::string_view name;
    std::string jsonName;  // none: the name itself
    const ValueType* type = nullptr;
    std::uint32_t offset = 0;                                // of a member
    void (*get)(const void* object, void* value) = nullptr;  // of a property: constructs the value
    void (*set)(void* object, const void* value) = nullptr;

    bool replaced = false;   // remote text replaces the list instead of adding to it
    bool filesOnly = false;  // remote text never sets it
    bool asName = false;     // an enumeration written as text
    std::string emptyCell;   // what an empty cell of a table stands for
    bool optionalCell = false;
    bool ignoredCell = false;

    bool IsMember() const { return set == nullptr; }
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

// Chained behind a field: t.Field<&Song::urls>().Json("song_urls").Replaced();
class FieldOptions {
public:
    explicit FieldOptions(Field& field) : field(field) {}
    FieldOptions& Json(std::string name) { return field.jsonName = std::move(name), *this; }
    FieldOptions& Replaced() { return field.replaced = true, *this; }
    FieldOptions& FilesOnly() { return field.filesOnly = true, *this; }
    FieldOptions& AsName() { return field.asName = true, *this; }
    FieldOptions& Empty(std::string text) { return field.emptyCell = std::move(text), *this; }
    FieldOptions& Optional() { return field.optionalCell = true, *this; }
    FieldOptions& Ignored() { return field.ignoredCell = true, *this; }

private:
    Field& field;
};

// What buttons, clips and the console can call: no parameter or one.
struct Operation {
    std::string_view name;
    const ValueType* parameter = nullptr;
    void (*call)(void* object, const void* argument) = nullptr;

    // With a value that converts to the parameter; nothing happens, and the answer is false, when it does not.
    bool Run(void* object, const Value& argument) const;
};

// What the container fills in or hands to Construct or to a constructor.
struct Dependency {
    const ValueType* type = nullptr;
    std::uint32_t offset = 0;
    bool isRequired = true;
    ServiceKey key;
    std::string_view name;
};

struct Enumerator {
    std::string_view name;
    std::int64_t number = 0;
};

class Type {
public:
    std::string_view Name() const { return name; }          // "TileBase"
    std::string_view FullName() const { return fullName; }  // "gameplay::TileBase"
    const std::type_info& Id() const { return id; }
    const Type* Base() const { return base; }

    // The same type, or one that derives from it; interfaces count.
    bool Is(const Type& other) const { return Is(other.id); }
    bool Is(const std::type_info& other) const;
    // The part of an object of this type that is an `other`, or null.
    void* Cast(void* object, const std::type_info& other) const;
    // What it derives from besides its stated bases.
    std::vector<const std::type_info*> Interfaces() const;

    // Those of the bases come first.
    std::span<const Field> Fields() const { return fields; }
    const Field* FindField(std::string_view name) const;
    std::span<const engine::Operation> Operations() const { return operations; }
    const engine::Operation* FindOperation(std::string_view name) const;

    std::span<const Dependency> Injected() const { return injected; }
    std::span<const Dependency> ConstructArguments() const { return constructArguments; }
    std::span<const Dependency> ConstructorArguments() const { return constructorArguments; }

    // Runs Construct(...) of this type (not of its bases) with the values of ConstructArguments().
    void (*construct)(void* object, void* const* arguments) = nullptr;
    // Makes an object with the values of ConstructorArguments(); both null where the type cannot be made.
    Tracked* (*make)(void* const* arguments) = nullptr;
    void* (*create)() = nullptr;
    void (*afterRead)(void* record) = nullptr;

    int executionOrder = 0;
    std::uint32_t overriddenHooks = 0;  // which engine hooks a component's class has of its own

    // Enumerations. A number without a member gives its digits.
    std::span<const Enumerator> Enumerators() const { return enumerators; }
    std::string NameOf(std::int64_t number) const;
    std::optional<std::int64_t> NumberOf(std::string_view name, bool ignoreCase = false) const;

    // Found by short name or full name; a short name that two classes share finds neither and is logged.
    static const Type* Find(std::string_view name);
    static std::vector<const Type*> FindAll(const std::type_info& base);
    // Logs double names and wrong bases. The program calls it once, before anything is read.
    static void CheckAll();

private:
    template <class T>
    friend const Type& TypeOf();
    template <class T>
    friend class TypeBuilder;
    template <class E>
    friend class EnumBuilder;

    Type(std::string_view name, std::string_view fullName, const std::type_info& id, void (*describe)(Type&))
        : name(name), fullName(fullName), id(id), describe(describe) {}
    const Type& Described();
    void TakeBase(const Type& from, std::uint32_t offset);
    // Builders call these for every member of every class: what they do inline, compilers do thousands of times.
    Field& Add(std::string_view name, const ValueType& type, std::uint32_t offset);
    Field& Add(std::string_view name, const ValueType& type, void (*get)(const void*, void*),
               void (*set)(void*, const void*));
    void Add(std::string_view name, const ValueType* parameter, void (*call)(void*, const void*));
    void Add(Dependency dependency);

    // This class and all that it derives from, with their places in an object.
    struct Part {
        const std::type_info* id;
        std::ptrdiff_t offset;
    };

    std::string_view name;
    std::string_view fullName;
    const std::type_info& id;
    void (*describe)(Type&);
    std::atomic<bool> isDescribed{false};
    const Type* base = nullptr;
    std::vector<Field> fields;
    std::vector<engine::Operation> operations;
    std::vector<Dependency> injected;
    std::vector<Dependency> constructArguments;
    std::vector<Dependency> constructorArguments;
    std::vector<Enumerator> enumerators;
    std::vector<Part> parts;
};

namespace detail {

template <class... Args>
struct Arguments {
    static constexpr std::size_t count = sizeof...(Args);
    using First = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Args..., void*>>>;

    template <class T, auto Method>
    static void Call(void* object, const void* argument) {
        if constexpr (count == 0) {
            (static_cast<T*>(object)->*Method)();
        } else {
            (static_cast<T*>(object)->*Method)(*static_cast<const First*>(argument));
        }
    }
    template <class T, auto Method>
    static void CallAll(void* object, void* const* arguments) {
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            (static_cast<T*>(object)->*Method)(*static_cast<std::remove_cvref_t<Args>*>(arguments[I])...);
        }(std::index_sequence_for<Args...>());
    }
    template <class T>
    static Tracked* Make(void* const* arguments) {
        return [&]<std::size_t... I>(std::index_sequence<I...>) -> Tracked* {
            return new T(*static_cast<std::remove_cvref_t<Args>*>(arguments[I])...);
        }(std::index_sequence_for<Args...>());
    }
    static std::vector<Dependency> List(std::initializer_list<std::string_view> names, bool areRequired = true) {
        std::vector<Dependency> list{
            Dependency{.type = &ValueTypeOf<std::remove_cvref_t<Args>>(), .isRequired = areRequired}...};
        for (std::size_t i = 0; i < std::min(names.size(), list.size()); ++i) list[i].name = names.begin()[i];
        return list;
    }
};

template <class C, class R, class... Args>
Arguments<Args...> ArgumentsOf(R (C::*)(Args...));
template <class C, class R, class... Args>
Arguments<Args...> ArgumentsOf(R (C::*)(Args...) const);

template <class R, class C>
std::remove_cvref_t<R> ResultOf(R (C::*)() const);
template <class R, class C>
std::remove_cvref_t<R> ResultOf(R (C::*)());

template <class B>
B DescribedClass(void (*)(TypeBuilder<B>&));

}  // namespace detail

template <class T>
class TypeBuilder {
public:
    explicit TypeBuilder(Type& type) : type(type) {}

    template <class B>
    void Base() {
        static_assert(std::is_base_of_v<B, T> && !std::is_same_v<B, T>);
        auto* object = reinterpret_cast<T*>(std::uintptr_t{4096});
        type.TakeBase(TypeOf<B>(), static_cast<std::uint32_t>(reinterpret_cast<char*>(static_cast<B*>(object)) -
                                                              reinterpret_cast<char*>(object)));
    }

    // Lower runs earlier; 0 where nothing is said.
    void ExecutionOrder(int order) { type.executionOrder = order; }

    template <auto Member>
    FieldOptions Field() {
        return FieldOptions(AddField(ConstantNames<Member>()[0], Member));
    }
    // Many plain ones at once.
    template <auto... Members>
    void Fields() {
        static constexpr auto names = ConstantNames<Members...>();
        std::size_t index = 0;
        (AddField(names[index++], Members), ...);
    }
    template <auto Getter, auto Setter>
    FieldOptions Property(std::string_view name) {
        using V = decltype(detail::ResultOf(Getter));
        return FieldOptions(type.Add(
            name, ValueTypeOf<V>(),
            [](const void* object, void* value) {
                new (value) V((const_cast<T*>(static_cast<const T*>(object))->*Getter)());
            },
            [](void* object, const void* value) {
                (static_cast<T*>(object)->*Setter)(*static_cast<const V*>(value));
            }));
    }

    template <auto Method>
    void Operation() {
        using Arguments = decltype(detail::ArgumentsOf(Method));
        static_assert(Arguments::count <= 1, "data can hand over one argument at most");
        const ValueType* parameter = nullptr;
        if constexpr (Arguments::count == 1) parameter = &ValueTypeOf<typename Arguments::First>();
        type.Add(ConstantNames<Method>()[0], parameter, &Arguments::template Call<T, Method>);
    }
    template <auto... Methods>
    void Operations() {
        (Operation<Methods>(), ...);
    }

    // Filled by the container before OnCreate. Required ones that nobody registered are logged and stay none.
    template <auto Member>
    void Inject(ServiceKey key = {}) {
        AddInjected(ConstantNames<Member>()[0], Member, true, std::move(key));
    }
    template <auto Member>
    void InjectOptional(ServiceKey key = {}) {
        AddInjected(ConstantNames<Member>()[0], Member, false, std::move(key));
    }
    // Called by the container with its arguments, after the members are set. Names are only needed where a
    // registration hands over an argument of its own.
    template <auto Method>
    void Construct(std::initializer_list<std::string_view> names = {}) {
        TakeConstruct<Method>(names, true);
    }
    // The same where every argument may be none.
    template <auto Method>
    void ConstructOptional(std::initializer_list<std::string_view> names = {}) {
        TakeConstruct<Method>(names, false);
    }
    // The constructor by which the container makes it, where that has parameters:
    //     t.Constructor<int, Ref<SignalBus>>({"priority", "bus"});
    template <class... Args>
    void Constructor(std::initializer_list<std::string_view> names = {}) {
        type.constructorArguments = detail::Arguments<Args...>::List(names);
        type.make = &detail::Arguments<Args...>::template Make<T>;
    }

    // Runs each time a record has been read.
    template <auto Method>
    void AfterRead() {
        type.afterRead = [](void* record) { (static_cast<T*>(record)->*Method)(); };
    }

private:
    template <class V, class C>
    static std::uint32_t OffsetOf(V C::* member) {
        V T::* own = member;
        std::ptrdiff_t offset;
        static_assert(sizeof(own) == sizeof(offset));
        std::memcpy(&offset, &own, sizeof(offset));
        return static_cast<std::uint32_t>(offset);
    }
    template <class V, class C>
    engine::Field& AddField(std::string_view name, V C::* member) {
        return type.Add(name, ValueTypeOf<V>(), OffsetOf(member));
    }
    template <auto Method>
    void TakeConstruct(std::initializer_list<std::string_view> names, bool areRequired) {
        using Arguments = decltype(detail::ArgumentsOf(Method));
        type.constructArguments = Arguments::List(names, areRequired);
        type.construct = &Arguments::template CallAll<T, Method>;
    }
    template <class V, class C>
    void AddInjected(std::string_view name, V C::* member, bool isRequired, ServiceKey key) {
        type.Add({&ValueTypeOf<V>(), OffsetOf(member), isRequired, std::move(key), name});
    }

    Type& type;
};

// An enumeration states its names beside it:
//     void Describe(EnumBuilder<Mood>& e) { e.Values<Mood::Calm, Mood::Warm>(); }
template <class E>
class EnumBuilder {
public:
    explicit EnumBuilder(Type& type) : type(type) {}
    template <E... Members>
    void Values() {
        static constexpr auto names = ConstantNames<Members...>();
        std::size_t index = 0;
        (type.enumerators.push_back({names[index++], static_cast<std::int64_t>(Members)}), ...);
    }
    // Where two members share a number, or text and name differ.
    void Value(std::string_view name, E member) {
        type.enumerators.push_back({name, static_cast<std::int64_t>(member)});
    }

private:
    Type& type;
};

namespace detail {

template <class T>
void DescribeInto(Type& type) {
    if constexpr (std::is_enum_v<T>) {
        if constexpr (requires(EnumBuilder<T>& e) { Describe(e); }) {
            EnumBuilder<T> builder(type);
            Describe(builder);
        }
    } else {
        TypeBuilder<T> builder(type);
        if constexpr (std::is_default_constructible_v<T>) {
            type.create = []() -> void* { return new T(); };
            if constexpr (std::is_base_of_v<Tracked, T>) type.make = [](void* const*) -> Tracked* { return new T(); };
        }
        if constexpr (requires { T::template OverriddenHooks<T>(); })
            type.overriddenHooks = T::template OverriddenHooks<T>();
        if constexpr (requires { T::Describe(builder); }) {
            T::Describe(builder);
        } else if constexpr (requires { &T::Describe; }) {
            builder.template Base<decltype(DescribedClass(&T::Describe))>();
        }
    }
}

}  // namespace detail

template <class T>
const Type& TypeOf() {
    static Type type(TypeName<T>(), FullTypeName<T>(), typeid(T), &detail::DescribeInto<T>);
    return type.Described();
}

// One for each registered class, linked while the program loads.
struct TypeRegistration {
    TypeRegistration(std::string_view fullName, const Type& (*type)());

    std::string_view fullName;
    const Type& (*type)();
    TypeRegistration* next;
};

#define ENGINE_JOINED(a, b) a##b
#define ENGINE_UNIQUE(name, line) ENGINE_JOINED(name, line)
// Makes a class known by name, to files above all. In the class's source, inside its namespace.
#define REGISTER_TYPE(T)                                                                                        \
    static ::engine::TypeRegistration ENGINE_UNIQUE(typeRegistration, __COUNTER__)(::engine::FullTypeName<T>(), \
                                                                                   &::engine::TypeOf<T>)
#define REGISTER_COMPONENT(T) REGISTER_TYPE(T)

}  // namespace engine
