// What routines and tasks wait for, beside each other:
//
//     co_await Seconds(0.5);
//     co_await Until([view] { return !view || view->IsClosed(); });
//
// Waits for frames, time or a test never end in the frame in which they began. Those who wait go on in the order in
// which they began to. With a token, a cancelled wait throws Cancelled.
#pragma once
#include <concepts>
#include <functional>

#include "engine/task/Coroutine.h"

namespace engine {

namespace detail {
class FrameWait;
}

class [[nodiscard("nothing waits without co_await")]] Wait {
public:
    enum class Kind : std::uint8_t { Frames, Game, Real, Test, FrameEnd };

    Wait(Kind kind, double amount, CancelToken token, std::function<bool()> test = {})
        : kind(kind), amount(amount), token(std::move(token)), test(std::move(test)) {}

    detail::FrameWait operator co_await() const;

private:
    friend detail::FrameWait;
    Kind kind;
    double amount;
    CancelToken token;
    std::function<bool()> test;
};

Wait NextFrame(CancelToken token = {});
Wait Frames(int count, CancelToken token = {});
// Game time: faster or slower with Time::scale, and none at all while the game stands still.
Wait Seconds(double seconds, CancelToken token = {});
// For downloads and whatever else must go on while the game stands still.
Wait RealSeconds(double seconds, CancelToken token = {});
// Tested once in each of the frames that follow.
Wait Until(std::function<bool()> test, CancelToken token = {});
// After drawing, when all sizes are known; asked for at that moment, at the end of the next frame.
Wait FrameEnd(CancelToken token = {});

namespace detail {

class FrameWait : public Waiting {
public:
    explicit FrameWait(const Wait& wait) : Waiting(wait.token), wait(wait) {}
    ~FrameWait();

    bool await_ready() const { return token.Cancelled(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        Begin(*handle.promise().coroutine);
    }
    void await_resume() const;

    void Resume() override;
    bool Test() { return waiter->Ask(wait.test, failure); }

private:
    void Begin(Coroutine& coroutine);

    Wait wait;
    std::exception_ptr failure;
};

}  // namespace detail

inline detail::FrameWait Wait::operator co_await() const { return detail::FrameWait(*this); }

// Whatever answers `keepWaiting()`: co_await request; a request that has gone is not waited for any longer.
template <class Object>
    requires requires(const Object& object) {
        { object->keepWaiting() } -> std::convertible_to<bool>;
    }
detail::FrameWait operator co_await(Object object) {
    return detail::FrameWait(Until([object] { return !object || !object->keepWaiting(); }));
}

}  // namespace engine
