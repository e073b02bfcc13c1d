// An owner and what to call on it, as one value: callable, comparable, hashable, and dead with its owner.
//
//     Handler<void(int)> handler(this, &ScoreView::OnScore);
//
// Two handlers made from the same owner and method are equal, so a list finds one again. A lambda needs an
// owner too; its handler equals only its own copies. Whoever calls through a kept list asks Hears() first.
#pragma once
#include <array>
#include <cstring>
#include <memory>

#include "engine/base/Ref.h"

namespace engine {

namespace detail {

template <class T>
T* ObjectOf(T* owner) {
    return owner;
}
template <class T>
T* ObjectOf(const Ref<T>& owner) {
    return owner.Get();
}

// The part of a handler that does not depend on its signature.
struct HandlerData {
    using Method = std::array<std::byte, 16>;

    Ref<Tracked> owner;
    void* object = nullptr;         // the owner as the class that declares the method
    Method method{};                // a member function pointer, or zeros
    std::shared_ptr<void> closure;  // a lambda
    void (*call)() = nullptr;       // knows the signature

    friend bool operator==(const HandlerData& a, const HandlerData& b) {
        return a.owner == b.owner && a.object == b.object && a.method == b.method && a.closure == b.closure;
    }
    std::size_t Hash() const;
};

template <class O>
Ref<Tracked> TrackedOwner(O* owner) {
    if constexpr (std::is_base_of_v<Tracked, O>) {
        return Ref<Tracked>(owner);
    } else {
        return Ref<Tracked>(dynamic_cast<Tracked*>(owner));
    }
}

}  // namespace detail

template <class Signature>
class Handler;

template <class R, class... Args>
class Handler<R(Args...)> {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template <class O, class C>
    Handler(const O& owner, R (C::*method)(Args...)) {
        Bind(detail::ObjectOf(owner), method);
    }
    // A method whose parameters or result only convert to those of the handler, or a lambda.
    template <class O, class F>
    Handler(const O& owner, F function) {
        if constexpr (std::is_member_function_pointer_v<F>) {
            Bind(detail::ObjectOf(owner), function);
        } else {
            data.owner = detail::TrackedOwner(detail::ObjectOf(owner));
            data.closure = std::make_shared<F>(std::move(function));
            data.call = reinterpret_cast<void (*)()>(&CallClosure<F>);
        }
    }

    // The result of a handler without a living owner is a default one.
    R operator()(Args... args) const {
        if (!Hears()) return R();
        return reinterpret_cast<R (*)(const detail::HandlerData&, Args...)>(data.call)(data,
                                                                                       std::forward<Args>(args)...);
    }

    bool Hears() const { return data.owner.Hears(); }
    explicit operator bool() const { return Hears(); }
    const Ref<Tracked>& Owner() const { return data.owner; }
    const detail::HandlerData& Data() const { return data; }

    friend bool operator==(const Handler&, const Handler&) = default;

private:
    template <class O, class M>
    void Bind(O* owner, M method) {
        if (!owner) return;
        data.owner = detail::TrackedOwner(owner);
        data.object = ObjectFor(owner, method);
        static_assert(sizeof(method) <= sizeof(data.method));
        std::memcpy(data.method.data(), &method, sizeof(method));
        data.call = reinterpret_cast<void (*)()>(&CallMethod<M>);
    }

    template <class O, class C, class F>
    static void* ObjectFor(O* owner, F C::*) {
        return const_cast<std::remove_const_t<C>*>(static_cast<C*>(owner));
    }

    template <class C, class F>
    static C* ClassOf(F C::*);

    template <class M>
    static R CallMethod(const detail::HandlerData& data, Args... args) {
        M method;
        std::memcpy(&method, data.method.data(), sizeof(method));
        auto* object = static_cast<decltype(ClassOf(method))>(data.object);
        return static_cast<R>((object->*method)(std::forward<Args>(args)...));
    }

    template <class F>
    static R CallClosure(const detail::HandlerData& data, Args... args) {
        return static_cast<R>((*static_cast<F*>(data.closure.get()))(std::forward<Args>(args)...));
    }

    detail::HandlerData data;
};

}  // namespace engine

template <class Signature>
struct std::hash<engine::Handler<Signature>> {
    std::size_t operator()(const engine::Handler<Signature>& handler) const { return handler.Data().Hash(); }
};
