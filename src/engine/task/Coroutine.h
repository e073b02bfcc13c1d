// What routines and tasks have in common: the part of a coroutine that lasts beyond its frame, and how it waits.
// Game code needs none of this; see Routine.h, Task.h and Wait.h.
#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/task/CancelToken.h"

namespace engine::detail {

class Coroutine;
class EndWait;

// Something that ends once. Coroutines that wait for it go on in the frame's step for them, never inside End().
class Ending : public std::enable_shared_from_this<Ending> {
public:
    virtual ~Ending() = default;

    bool Ended() const { return ended; }
    void End();
    void Then(std::function<void()> next);  // runs inside End(), or at once when it has ended

    std::exception_ptr failure;
    bool failureSeen = false;

private:
    friend EndWait;
    bool ended = false;
    std::vector<EndWait*> waits;
    std::vector<std::function<void()>> then;
};

// Coroutines that end together. A coroutine leaves its list when it ends.
class CoroutineList {
public:
    CoroutineList() = default;
    CoroutineList(const CoroutineList&) = delete;
    CoroutineList& operator=(const CoroutineList&) = delete;

    void Add(Coroutine& coroutine);
    void Remove(Coroutine& coroutine);

    Coroutine* first = nullptr;
};

class Coroutine : public Ending {
public:
    ~Coroutine() override;

    // From here on it owns itself, until its end.
    void Own(const std::shared_ptr<Coroutine>& self, CoroutineList& list);
    // Runs it to its first wait. False when that has happened before.
    bool Begin(const std::shared_ptr<Coroutine>& self, CoroutineList& list);
    void Resume();
    // Asks whether a wait is over; it also is when the test throws. The test may stop the very coroutine that owns it.
    bool Ask(const std::function<bool()>& test, std::exception_ptr& thrown);
    // Never resumes it again. The frame goes at once or, while its code is running, at its next wait.
    void Stop();
    bool Stopped() const { return stopped; }
    // The same without a word to those who wait for it.
    void Drop();
    // After its last line.
    void Finish();

    // The object whose member function it is: its memory stays until the coroutine has ended.
    void Keep(const Tracked& object);
    void Keep(std::shared_ptr<const void> object) { shared = std::move(object); }

    std::coroutine_handle<> frame;
    CoroutineList* list = nullptr;

private:
    friend CoroutineList;
    bool HasLostObject() const;
    void DestroyFrame();

    std::shared_ptr<Coroutine> self;
    std::shared_ptr<const void> shared;
    Life* object = nullptr;
    Coroutine* previous = nullptr;
    Coroutine* next = nullptr;
    bool begun = false;
    bool running = false;
    bool stopped = false;
};

// A wait lives in the frame of the coroutine that waits, and leaves all queues when the frame goes.
class Waiting {
public:
    Waiting(const Waiting&) = delete;
    Waiting& operator=(const Waiting&) = delete;

    virtual void Resume() = 0;

    std::uint64_t order = 0;  // in which waits began; 0 when this one is not in a queue
    CancelToken token;

protected:
    explicit Waiting(CancelToken token) : token(std::move(token)) {}
    ~Waiting() = default;

    Coroutine* waiter = nullptr;
};

// For the end of a routine, a task or whatever else ends.
class EndWait : public Waiting {
public:
    EndWait(std::shared_ptr<Ending> ending, CancelToken token);
    ~EndWait() { Leave(); }

    bool await_ready() const { return !ending || ending->Ended() || token.Cancelled(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        Begin(*handle.promise().coroutine);
    }
    void await_resume() const { token.ThrowIfCancelled(); }

    void Resume() override;

protected:
    void Begin(Coroutine& coroutine);

    std::shared_ptr<Ending> ending;

private:
    void Leave();
};

// The end of a coroutine: its frame goes, then those who wait are told.
struct Finishing {
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const noexcept {
        handle.promise().coroutine->Finish();
    }
    void await_resume() const noexcept {}
};

// What a coroutine must not take: it lives longer than the call that starts it.
template <class Parameter>
constexpr bool CheckParameter() {
    static_assert(!std::is_reference_v<Parameter>,
                  "a coroutine takes its parameters by value: what a reference names may be gone after a wait");
    static_assert(!std::is_same_v<Parameter, std::string_view>,
                  "a coroutine takes texts as std::string: what a view shows may be gone after a wait");
    return true;
}

// A promise for a coroutine that is a member function, whose constructor gets the object first, or a lambda.
template <class Promise, class Object>
class MemberPromise : public Promise {
public:
    MemberPromise() = default;
    template <class... Parameters>
    explicit MemberPromise(Object& object, Parameters&...) : object(&object) {}

    // A lambda's class is complete only later, so its body must not be needed for the type of the result.
    typename Promise::Result get_return_object() {
        auto result = this->Make(std::coroutine_handle<MemberPromise>::from_promise(*this));
        if constexpr (std::is_base_of_v<Tracked, Object>) {
            this->coroutine->Keep(*object);
        } else if constexpr (requires { object->weak_from_this(); }) {
            this->coroutine->Keep(object->weak_from_this().lock());
        } else {
            static_assert(std::is_empty_v<Object>,
                          "a class whose member functions are coroutines derives from Tracked; a lambda that is one "
                          "captures nothing, for captures die at the first wait; all parameters go by value");
        }
        return result;
    }

private:
    Object* object = nullptr;
};

template <class Promise>
class FreePromise : public Promise {
public:
    typename Promise::Result get_return_object() {
        return this->Make(std::coroutine_handle<FreePromise>::from_promise(*this));
    }
};

template <class Promise, class... Parameters>
struct ChoosePromise {
    using Type = FreePromise<Promise>;
};
template <class Promise, class First, class... Others>
struct ChoosePromise<Promise, First, Others...> {
    using Object = std::remove_reference_t<First>;
    static constexpr bool isMember = std::is_lvalue_reference_v<First> && std::is_class_v<Object>;
    static_assert(CheckParameter<std::conditional_t<isMember, void, First>>());
    static_assert((CheckParameter<Others>() && ...));
    using Type = std::conditional_t<isMember, MemberPromise<Promise, Object>, FreePromise<Promise>>;
};

}  // namespace engine::detail
