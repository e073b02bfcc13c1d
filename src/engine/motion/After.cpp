/*
 * Keeps calls that wait for a time and runs those that are due, once per StepCalls. Handles hold
 * just a number, by which Cancel and IsPending look the call up, so a handle may outlive its call.
 */
#include "engine/motion/After.h"

#include "engine/base/Guard.h"
#include "engine/base/Time.h"
#include "engine/motion/Motion.h"

namespace engine {

namespace {

struct Pending {
    std::uint64_t number;
    double due;  // early by what sums of frame times are off, else half of all calls would come a frame late
    bool inRealTime;
    std::int64_t frame;
    Handler<void()> call;
};

struct Calls {
    std::vector<Pending> pending;
    std::vector<Pending> due;
    std::uint64_t last = 0;
};

Calls& Now() {
    // Never freed, so that it can still be used while other statics are being destroyed at exit.
    static auto& calls = *new Calls;
    return calls;
}

auto Find(std::uint64_t number) {
    auto& pending = Now().pending;
    return std::find_if(pending.begin(), pending.end(), [&](const Pending& one) { return one.number == number; });
}

}  // namespace

DelayedCall CallLater(Handler<void()> call, double seconds, bool inRealTime) {
    DelayedCall handle;
    // Numbers start at 1 and aren't reused, even after ClearCalls: an empty handle, with 0, finds
    // nothing, and an old one can't cancel a newer call.
    handle.number = ++Now().last;
    const double now = inRealTime ? Time::Real() : Time::Game();
    Now().pending.push_back({handle.number, now + seconds - 1e-6, inRealTime, Time::Frame(), std::move(call)});
    return handle;
}

void DelayedCall::Cancel() {
    if (const auto found = Find(number); found != Now().pending.end()) Now().pending.erase(found);
}

bool DelayedCall::IsPending() const {
    const auto found = Find(number);
    return found != Now().pending.end() && found->call.Hears();
}

void Motion::StepCalls() {
    auto& [pending, due, last] = Now();
    const double game = Time::Game(), real = Time::Real();
    // Copies first, because calls may add to `pending` or erase from it while they run. One made
    // in this frame waits, even with 0 seconds.
    for (const auto& one : pending)
        if (one.due <= (one.inRealTime ? real : game) && one.frame != Time::Frame()) due.push_back(one);
    if (due.empty()) return;
    // Calls due at the same time run in the order they were made.
    std::sort(due.begin(), due.end(),
              [](const Pending& a, const Pending& b) { return a.due != b.due ? a.due < b.due : a.number < b.number; });
    const auto now = std::exchange(due, {});
    for (const auto& one : now) {
        const auto found = Find(one.number);
        if (found == pending.end()) continue;  // cancelled by one before it
        // Erased before it runs, so it is no longer pending inside its own call.
        pending.erase(found);
        Guarded([&] { one.call(); });
    }
}

void Motion::ClearCalls() { Now().pending.clear(); }

}  // namespace engine
