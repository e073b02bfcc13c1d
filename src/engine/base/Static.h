// A variable of a whole class or program. Every test starts with the value that it was made with.
//
//     static inline Static<Ref<SceneRoot>> instance;      if (instance) instance->Show();
//     static inline Static<int> played{0};                played = played + 1;
//
// Texts, lists and maps are reached by *name.
#pragma once
#include <utility>

namespace engine {

class StaticBase {
public:
    // Gives all of them their first values again.
    static void ResetAll();

protected:
    StaticBase();
    ~StaticBase() = default;
    StaticBase(const StaticBase&) = delete;
    StaticBase& operator=(const StaticBase&) = delete;
    virtual void Reset() = 0;

private:
    StaticBase* next;
};

template <class T>
class Static final : StaticBase {
public:
    Static() : first(), value() {}
    template <class U>
        requires(!std::is_same_v<std::remove_cvref_t<U>, Static>)
    explicit(false) Static(U&& initial) : first(std::forward<U>(initial)), value(first) {}

    template <class U>
    Static& operator=(U&& other) {
        value = std::forward<U>(other);
        return *this;
    }
    operator T&() { return value; }
    operator const T&() const { return value; }
    T& operator*() { return value; }
    const T& operator*() const { return value; }
    explicit operator bool() const { return static_cast<bool>(value); }

    // Through a reference to what it refers to, else to the members of the value itself.
    auto operator->() {
        if constexpr (requires { value.operator->(); }) {
            return value.operator->();
        } else {
            return &value;
        }
    }

private:
    void Reset() override { value = first; }

    const T first;
    T value;
};

}  // namespace engine
