// A course of events that takes more than one frame, written down as it happens:
//
//     Routine ReviveView::CountDown(int seconds) {
//         for (int left = seconds; left > 0; --left) {
//             number->SetText(Format("{0}", left));
//             co_await Seconds(1);
//         }
//         OnTimeOut.Raise();
//     }
//     counting = RunRoutine(CountDown(5));      // shows "5" before the call returns
//
// A routine begins when it is given to a component's RunRoutine, and runs to its first wait inside that call. It ends
// early when the component's object is deactivated or destroyed, or by its handle. What it throws is logged and ends
// this routine only. For a result, or work that must not end with its object, see Task.h.
#pragma once
#include "engine/task/Coroutine.h"
#include "engine/task/Wait.h"

namespace engine {

class Routine;
class RoutineHandle;

namespace detail {

class RoutinePromise {
public:
    using Result = Routine;

    std::suspend_always initial_suspend() const noexcept { return {}; }
    Finishing final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() const;

    Coroutine* coroutine = nullptr;

protected:
    Routine Make(std::coroutine_handle<> frame);
};

// A routine inside another: it runs where the other runs, and is stopped with it.
class InnerWait : public EndWait {
public:
    explicit InnerWait(std::shared_ptr<Coroutine> inner) : EndWait(inner, {}), inner(std::move(inner)) {}
    ~InnerWait() {
        if (inner) inner->Stop();
    }

    bool await_ready() const { return !inner; }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> handle) {
        return Start(*handle.promise().coroutine);
    }
    void await_resume() const {}

private:
    bool Start(Coroutine& outer);

    std::shared_ptr<Coroutine> inner;
};

}  // namespace detail

class [[nodiscard("a routine does nothing until it is given to RunRoutine")]] Routine {
public:
    Routine() = default;

    detail::InnerWait operator co_await() const { return detail::InnerWait(coroutine); }

private:
    friend class RoutineHost;
    friend detail::RoutinePromise;
    explicit Routine(std::shared_ptr<detail::Coroutine> coroutine) : coroutine(std::move(coroutine)) {}

    std::shared_ptr<detail::Coroutine> coroutine;
};

// A routine that has been started. Dropping the handle changes nothing; an empty one has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;

    bool Running() const { return coroutine && !coroutine->Ended(); }
    // Also from inside the routine itself: it then runs on to its next wait, and no further.
    void Stop() const {
        if (coroutine) coroutine->Stop();
    }
    // Waits for its end, however it comes.
    detail::EndWait operator co_await() const { return detail::EndWait(coroutine, {}); }

private:
    friend class RoutineHost;
    explicit RoutineHandle(std::shared_ptr<detail::Coroutine> coroutine) : coroutine(std::move(coroutine)) {}

    std::shared_ptr<detail::Coroutine> coroutine;
};

// Where routines run; each component has one. What still runs when it goes is stopped.
class RoutineHost {
public:
    ~RoutineHost() { StopRoutines(); }

    RoutineHandle RunRoutine(Routine routine);
    void StopRoutines();

private:
    detail::CoroutineList routines;
};

// For routines that outlive the screens, and those of plain classes.
RoutineHost& SharedRunner();

}  // namespace engine

template <class... Parameters>
struct std::coroutine_traits<engine::Routine, Parameters...> {
    using promise_type = typename engine::detail::ChoosePromise<engine::detail::RoutinePromise, Parameters...>::Type;
};
