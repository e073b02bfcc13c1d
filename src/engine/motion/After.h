// A call that comes later:
//
//     hint = After(this, 3, &View::ShowHint);
//     hint.Cancel();
//
// It comes in the first frame in which the time has passed, at the earliest in the next one, and not at all once its
// owner has gone; whether the owner is active does not matter. What waits for several things is a routine's work.
#pragma once
#include "engine/base/Handler.h"

namespace engine {

class DelayedCall {
public:
    DelayedCall() = default;  // none
    void Cancel();
    bool IsPending() const;

private:
    friend DelayedCall CallLater(Handler<void()> call, double seconds, bool inRealTime);
    std::uint64_t number = 0;
};

DelayedCall CallLater(Handler<void()> call, double seconds, bool inRealTime);

// In game time: it waits while the game stands still.
template <class O, class F>
DelayedCall After(const O& owner, double seconds, F call) {
    return CallLater({owner, std::move(call)}, seconds, false);
}
template <class O, class F>
DelayedCall AfterReal(const O& owner, double seconds, F call) {
    return CallLater({owner, std::move(call)}, seconds, true);
}

}  // namespace engine
