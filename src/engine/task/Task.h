// Work with a result that comes later:
//
//     Task<int> Ranking::Place(std::string song) {
//         auto answer = co_await Ask("place", song);
//         co_return ToInt(answer);
//     }
//     int place = co_await ranking->Place(song);
//
// A task begins at once and runs to its first wait inside the call. Several may wait for it, also after its end; each
// gets the result, or the exception that ended it. Dropping a task stops nothing: it goes on without anybody. Only a
// CancelToken ends it early. A failure that nobody waits for is logged. Main thread only; see OnWorker for others.
#pragma once
#include <optional>

#include "engine/task/Coroutine.h"
#include "engine/task/Wait.h"

namespace engine {

template <class T = void>
class Task;

namespace detail {

struct Nothing {};
template <class T>
using Stored = std::conditional_t<std::is_void_v<T>, Nothing, T>;

template <class T>
struct TaskState : Coroutine {
    std::optional<Stored<T>> value;
};

[[noreturn]] void ThrowFailure(Ending& task);  // also when it has not ended yet
void Fail(Ending& task, std::exception_ptr failure);
void BeginTask(const std::shared_ptr<Coroutine>& task);

template <class T>
class TaskWait : public EndWait {
public:
    TaskWait(std::shared_ptr<TaskState<T>> state, CancelToken token) : EndWait(state, std::move(token)), state(state) {
        if (state) state->failureSeen = true;
    }

    T await_resume() {
        if (!state) ThrowDeadReference("Task", false);
        token.ThrowIfCancelled();
        if (!state->value) ThrowFailure(*state);
        if constexpr (std::is_void_v<T>) {
            return;
        } else if constexpr (std::is_copy_constructible_v<T>) {
            ending.reset();
            if (state.use_count() == 1) return std::move(*state->value);  // nobody else can ask for it
            return *state->value;
        } else {
            return std::move(*state->value);
        }
    }

private:
    std::shared_ptr<TaskState<T>> state;
};

template <class T>
class TaskPromiseBase {
public:
    using Result = Task<T>;

    std::suspend_never initial_suspend() const noexcept { return {}; }
    Finishing final_suspend() const noexcept { return {}; }
    void unhandled_exception() const { Fail(*coroutine, std::current_exception()); }

    TaskState<T>* coroutine = nullptr;

protected:
    Task<T> Make(std::coroutine_handle<> frame);
};

template <class T>
class TaskPromise : public TaskPromiseBase<T> {
public:
    template <class Value = T>
    void return_value(Value&& value) {
        this->coroutine->value.emplace(std::forward<Value>(value));
    }
};
template <>
class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    void return_void() { coroutine->value.emplace(); }
};

}  // namespace detail

template <class T>
class Task {
public:
    Task() = default;  // none: waiting for it throws

    bool Done() const { return state && state->Ended(); }
    bool Failed() const { return Done() && !state->value; }
    // Only of a task that is done; throws what ended it.
    const detail::Stored<T>& Result() const {
        if (!state) ThrowDeadReference("Task", false);
        state->failureSeen = true;
        if (!Done() || !state->value) detail::ThrowFailure(*state);
        return *state->value;
    }

    detail::TaskWait<T> operator co_await() const& { return {state, {}}; }
    detail::TaskWait<T> operator co_await() && { return {std::move(state), {}}; }
    // Gives up waiting when the token is cancelled. The task itself goes on, unless it knows the token too.
    [[nodiscard]] detail::TaskWait<T> With(CancelToken token) const { return {state, std::move(token)}; }

    friend std::shared_ptr<detail::Ending> EndingOf(const Task& task) { return task.state; }

private:
    friend detail::TaskPromiseBase<T>;
    template <class U>
    friend class TaskSource;
    explicit Task(std::shared_ptr<detail::TaskState<T>> state) : state(std::move(state)) {}

    std::shared_ptr<detail::TaskState<T>> state;
};

// A task that is ended by hand, by whoever learns of the result. Copies are the same source; only the first end
// counts, and the operations tell whether they were it.
template <class T = void>
class TaskSource {
public:
    template <class... Value>
    bool Complete(Value&&... value) const {
        if (state->Ended()) return false;
        state->value.emplace(std::forward<Value>(value)...);
        state->End();
        return true;
    }
    bool Fail(std::exception_ptr failure) const {
        if (state->Ended()) return false;
        detail::Fail(*state, std::move(failure));
        state->End();
        return true;
    }
    template <class Exception>
    bool Fail(Exception exception) const {
        return Fail(std::make_exception_ptr(std::move(exception)));
    }

    Task<T> AsTask() const { return Task<T>(state); }

private:
    std::shared_ptr<detail::TaskState<T>> state = std::make_shared<detail::TaskState<T>>();
};

// A task that has already ended.
inline Task<> ReadyTask() {
    TaskSource<> source;
    source.Complete();
    return source.AsTask();
}
template <class T>
Task<std::decay_t<T>> ReadyTask(T&& value) {
    TaskSource<std::decay_t<T>> source;
    source.Complete(std::forward<T>(value));
    return source.AsTask();
}

template <class T>
Task<T> detail::TaskPromiseBase<T>::Make(std::coroutine_handle<> frame) {
    auto state = std::make_shared<TaskState<T>>();
    state->frame = frame;
    coroutine = state.get();
    BeginTask(state);
    return Task<T>(std::move(state));
}

}  // namespace engine

template <class T, class... Parameters>
struct std::coroutine_traits<engine::Task<T>, Parameters...> {
    using promise_type = typename engine::detail::ChoosePromise<engine::detail::TaskPromise<T>, Parameters...>::Type;
};
