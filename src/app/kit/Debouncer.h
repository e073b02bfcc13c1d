// Runs only the last of a burst of requests, once it has been quiet for a while: a search is not sent for every key.
// It counts real time, and what is still due when the debouncer ends never runs.
#pragma once
#include "app/Room.h"
#include "engine/motion/After.h"

namespace app {

class Debouncer : public Tracked {
public:
    // interval: milliseconds.
    void Debounce(Callback<> action, double interval) {
        timer.Cancel();
        timer = AfterReal(this, interval / 1000, [action] { action(); });
    }

private:
    DelayedCall timer;
};

}  // namespace app
