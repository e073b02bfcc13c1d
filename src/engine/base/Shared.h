// A record that several places hold and change: catalogue rows, chart notes, the profile.
// All holders see the same object; equality is identity. "->" on none throws DeadReference.
#pragma once
#include <memory>

#include "engine/base/Ref.h"

namespace engine {

template <class T>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    explicit Shared(std::shared_ptr<T> record) : record(std::move(record)) {}
    template <class U, class = decltype(detail::Accept<T>(static_cast<U*>(nullptr)))>
    Shared(const Shared<U>& other) : record(other.Pointer()) {}

    // A new record: Shared<Song>::Make() or, from a value, Shared<Song>::Make(song).
    template <class... Args>
    static Shared Make(Args&&... args) {
        return Shared(std::make_shared<T>(std::forward<Args>(args)...));
    }

    explicit operator bool() const { return record != nullptr; }
    T* operator->() const {
        if (!record) ThrowDeadReference(TypeName<T>(), false);
        return record.get();
    }
    T& operator*() const { return *operator->(); }
    T* Get() const { return record.get(); }
    const std::shared_ptr<T>& Pointer() const { return record; }

    template <class U>
    Shared<U> As() const {
        return Shared<U>(std::dynamic_pointer_cast<U>(record));
    }

    friend bool operator==(const Shared& a, const Shared& b) { return a.record == b.record; }
    friend auto operator<=>(const Shared& a, const Shared& b) { return a.record <=> b.record; }

private:
    std::shared_ptr<T> record;
};

template <class T, class... Args>
Shared<T> MakeShared(Args&&... args) {
    return Shared<T>::Make(std::forward<Args>(args)...);
}

}  // namespace engine

template <class T>
struct std::hash<engine::Shared<T>> {
    std::size_t operator()(const engine::Shared<T>& shared) const { return std::hash<T*>()(shared.Get()); }
};
