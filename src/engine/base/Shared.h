// A record that several places hold and change: catalogue rows, chart notes, the profile.
// All holders see the same object; equality is identity. "->" on none throws DeadReference.
#pragma once
#include <memory>

#include "engine/base/Ref.h"

namespace engine {

// What all of them are made of. One pointer type serves all records, for each further one costs every source that only
// names them.
class SharedRecord {
public:
    explicit operator bool() const { return record != nullptr; }
    bool IsSameAs(const SharedRecord& other) const { return record == other.record; }
    void* Address() const { return record.get(); }

protected:
    template <class U>
    friend class Shared;

    std::shared_ptr<void> record;
};

template <class T>
class Shared : public SharedRecord {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    // Takes over a new record.
    explicit Shared(std::unique_ptr<T> made) { record = std::move(made); }
    template <class U, class = decltype(detail::Accept<T>(static_cast<U*>(nullptr)))>
    Shared(const Shared<U>& other) {
        record = std::shared_ptr<void>(other.record, static_cast<T*>(other.Get()));
    }

    // A new record: Shared<Song>::Make() or, from a value, Shared<Song>::Make(song).
    template <class... Args>
    static Shared Make(Args&&... args) {
        Shared made;
        made.record = std::make_shared<T>(std::forward<Args>(args)...);
        return made;
    }

    T* operator->() const {
        if (!record) ThrowDeadReference(TypeName<T>(), false);
        return Get();
    }
    T& operator*() const { return *operator->(); }
    T* Get() const { return static_cast<T*>(record.get()); }

    // Something within the record, which lives as long as the whole.
    template <class U>
    Shared<U> Part(U& part) const {
        Shared<U> shared;
        shared.record = std::shared_ptr<void>(record, &part);
        return shared;
    }
    template <class U>
    Shared<U> As() const {
        Shared<U> same;
        if (auto* object = dynamic_cast<U*>(Get())) same.record = std::shared_ptr<void>(record, object);
        return same;
    }

    friend bool operator==(const Shared& a, const Shared& b) { return a.record == b.record; }
    friend auto operator<=>(const Shared& a, const Shared& b) { return a.record <=> b.record; }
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
