/*
 * Turns each kind of wait into an entry of the WaitQueue: co_await makes a FrameWait, Begin queues
 * it with the moment it is due, and the queue calls Resume, after which await_resume throws or
 * lets the coroutine go on.
 */
#include "engine/task/Wait.h"

#include "engine/base/Time.h"
#include "engine/task/WaitQueue.h"

namespace engine {

Wait NextFrame(CancelToken token) { return Frames(1, std::move(token)); }
Wait Frames(int count, CancelToken token) { return {Wait::Kind::Frames, static_cast<double>(count), std::move(token)}; }
Wait Seconds(double seconds, CancelToken token) { return {Wait::Kind::Game, seconds, std::move(token)}; }
Wait RealSeconds(double seconds, CancelToken token) { return {Wait::Kind::Real, seconds, std::move(token)}; }
Wait Until(std::function<bool()> test, CancelToken token) {
    return {Wait::Kind::Test, 0, std::move(token), std::move(test)};
}
Wait FrameEnd(CancelToken token) { return {Wait::Kind::FrameEnd, 0, std::move(token)}; }

namespace detail {

void FrameWait::Begin(Coroutine& coroutine) {
    if (coroutine.Stopped()) return;
    waiter = &coroutine;
    auto& queue = WaitQueue::Get();
    using Kind = WaitQueue::Entry::Kind;
    const auto frame = static_cast<double>(Time::Frame());
    switch (wait.kind) {
        case Wait::Kind::Frames:
            // Frames(1) begun in frame 10 is due in frame 11.
            queue.Add(*this, Kind::Frames, frame + wait.amount);
            break;
        case Wait::Kind::Game:
            queue.Add(*this, Kind::Game, Time::Game() + wait.amount - TimeTolerance);
            break;
        case Wait::Kind::Real:
            queue.Add(*this, Kind::Real, Time::Real() + wait.amount - TimeTolerance);
            break;
        case Wait::Kind::Test:
            queue.Add(*this, Kind::Test, 0);
            break;
        case Wait::Kind::FrameEnd:
            queue.AddFrameEnd(*this);
            break;
    }
}

FrameWait::~FrameWait() {
    // order is nonzero while the queue still points here; a coroutine destroyed in the middle of a
    // wait must leave no pointer behind.
    if (order) WaitQueue::Get().Remove(*this);
}

void FrameWait::Resume() {
    // Must come before waiter->Resume(), in which the coroutine may run on and destroy this
    // object.
    order = 0;  // whoever calls this has taken it out of the queue
    waiter->Resume();
}

void FrameWait::await_resume() const {
    // A failed test is reported before a cancellation.
    if (failure) std::rethrow_exception(failure);
    token.ThrowIfCancelled();
}

}  // namespace detail

}  // namespace engine
