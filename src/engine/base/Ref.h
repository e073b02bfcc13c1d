// References to objects that others may destroy at any time.
//
// A Ref is the only way to store a reference to an object or component. It reads as none from the moment
// in which the object is destroyed, so it can be kept in fields, lambdas and lists without a thought;
// "->" on none throws DeadReference, which names the place in the log. Raw pointers live within one call.
// Plain classes that subscribe to events, own tweens or host routines derive from Tracked and get the same.
#pragma once
#include <atomic>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/base/DeadReference.h"
#include "engine/base/TypeName.h"

namespace engine {

class Tracked;

// What remains of an object until the last Ref to it has gone.
class Life {
public:
    enum class State : std::uint8_t {
        Alive,
        Destroyed,  // every Ref reads none; code that already runs goes on
        LastHooks,  // OnDisable and OnDestroy of its tree run: Refs read again, event handlers stay silent
        Gone,       // the memory may have been freed
    };

    bool Reads() const { return state == State::Alive || state == State::LastHooks; }
    bool Hears() const { return state == State::Alive; }

    void AddRef() { refs.fetch_add(1, std::memory_order_relaxed); }
    void RemoveRef() {
        if (refs.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }

    // Who made the object on the heap and hands its end to us calls Own() once, then Release() in place
    // of delete. Coroutines of the object hold it, so its memory outlasts them.
    void Own() { owned = true; }
    void Hold() { ++holds; }
    std::uint32_t Holds() const { return holds; }
    void Release();

    const std::uint64_t number;  // order of creation
    State state = State::Alive;

private:
    friend Tracked;
    explicit Life(Tracked* object);

    Tracked* object;
    std::atomic<std::uint32_t> refs{1};
    std::atomic<std::uint32_t> holds{1};
    bool owned = false;
};

class Tracked {
public:
    Tracked() : trackedLife(new Life(this)) {}
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        trackedLife->state = Life::State::Gone;
        trackedLife->RemoveRef();
    }

    Life& TrackedLife() const { return *trackedLife; }

private:
    Life* trackedLife;
};

[[noreturn]] void ThrowDeadReference(std::string_view type, bool wasSet);

namespace detail {

// Tells whether U* converts to T* where a conversion is tried, and never earlier: a concept would remember
// the "no" that it gave while a class was only declared.
template <class T>
void Accept(T*);

template <class T>
Life* LifeOf(T* object) {
    if (!object) return nullptr;
    if constexpr (std::is_base_of_v<Tracked, T>) {
        return &object->TrackedLife();
    } else {
        auto* tracked = dynamic_cast<const Tracked*>(object);  // T is an interface
        return tracked ? &tracked->TrackedLife() : nullptr;
    }
}

}  // namespace detail

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : Ref(object, detail::LifeOf(object)) {}
    Ref(const Ref& other) : Ref(other.object, other.life) {}
    Ref(Ref&& other) noexcept : object(other.object), life(other.life) {
        other.object = nullptr;
        other.life = nullptr;
    }
    template <class U, class = decltype(detail::Accept<T>(static_cast<U*>(nullptr)))>
    Ref(const Ref<U>& other) : Ref(other.object, other.life) {}
    ~Ref() {
        if (life) life->RemoveRef();
    }
    Ref& operator=(Ref other) noexcept {
        Swap(other);
        return *this;
    }

    explicit operator bool() const { return life && life->Reads(); }
    T* operator->() const {
        if (!*this) ThrowDeadReference(TypeName<T>(), life != nullptr);
        return object;
    }
    T& operator*() const { return *operator->(); }

    // For the length of one call; null when the object has gone.
    T* Get() const { return *this ? object : nullptr; }

    // The same object as a U, or none when it is not one.
    template <class U>
    Ref<U> As() const {
        return *this ? Ref<U>(dynamic_cast<U*>(object)) : Ref<U>();
    }

    // False also for none and for an object that is being destroyed.
    bool Hears() const { return life && life->Hears(); }

    // Identity lasts beyond the object's death; comparing with nullptr asks whether it reads as none.
    friend bool operator==(const Ref& a, const Ref& b) { return a.life == b.life; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    friend std::strong_ordering operator<=>(const Ref& a, const Ref& b) { return a.Number() <=> b.Number(); }

    std::uint64_t Number() const { return life ? life->number : 0; }

protected:
    void Swap(Ref& other) noexcept {
        std::swap(object, other.object);
        std::swap(life, other.life);
    }

    T* object = nullptr;
    Life* life = nullptr;

private:
    template <class U>
    friend class Ref;

    Ref(T* object, Life* life) : object(life ? object : nullptr), life(life) {
        if (life) life->AddRef();
    }
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const { return std::hash<std::uint64_t>()(ref.Number()); }
};
