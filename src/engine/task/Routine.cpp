/*
 * Starts and stops the routines of a host, and lets one routine run inside another. The coroutine
 * moves from the Routine into its handle, while the host finds it through its list.
 */
#include "engine/task/Routine.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"

namespace engine {

RoutineHandle RoutineHost::RunRoutine(Routine routine) {
    auto coroutine = std::move(routine.coroutine);
    if (coroutine && !coroutine->Begin(coroutine, routines)) {
        Log::Warning("a routine was started twice: it runs only once");
    }
    return RoutineHandle(std::move(coroutine));
}

void RoutineHost::StopRoutines() {
    while (routines.first) routines.first->Stop();
}

RoutineHost& SharedRunner() {
    static auto* runner = new RoutineHost;  // outlives every static object
    return *runner;
}

namespace detail {

Routine RoutinePromise::Make(std::coroutine_handle<> frame) {
    auto state = std::make_shared<Coroutine>();
    state->frame = frame;
    coroutine = state.get();
    return Routine(std::move(state));
}

void RoutinePromise::unhandled_exception() const {
    try {
        // Thrown again only to sort it by type: Cancelled ends the routine silently, anything else
        // is logged.
        throw;
    } catch (const Cancelled&) {
    } catch (...) {
        LogCaught();
    }
}

bool InnerWait::Start(Coroutine& outer) {
    if (outer.Stopped()) return true;
    inner->Begin(inner, *outer.list);
    // An inner routine that has already ended lets the outer go on at once, unless the outer was
    // stopped meanwhile.
    if (inner->Ended()) return outer.Stopped();
    EndWait::Begin(outer);
    return true;
}

}  // namespace detail

}  // namespace engine
