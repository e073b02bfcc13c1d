// For benchmarks: how long something takes, without what else the machine does meanwhile.
//
//     longest = std::max(longest, MsOf([&] { app.Step(); }));
#pragma once
#include <time.h>

namespace engine {

// Milliseconds that this thread has worked so far, or with CLOCK_PROCESS_CPUTIME_ID all threads together.
inline double ProcessorMs(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

template <class F>
double MsOf(F work) {
    const double before = ProcessorMs();
    work();
    return ProcessorMs() - before;
}

}  // namespace engine
