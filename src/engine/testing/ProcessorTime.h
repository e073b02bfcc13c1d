// For benchmarks: how long something takes, without what else the machine does meanwhile.
//
//     longest = std::max(longest, MsOf([&] { app.Step(); }));
#pragma once
#include <malloc.h>
#include <time.h>

namespace engine {

// Milliseconds that this thread has worked so far, or with CLOCK_PROCESS_CPUTIME_ID all threads together.
inline double ProcessorMs(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// All that is allocated, also the large blocks, which are mapped one by one.
inline size_t BytesHeld() {
    const auto held = mallinfo2();
    return held.uordblks + held.hblkhd;
}

template <class F>
double MsOf(F work) {
    const double before = ProcessorMs();
    work();
    return ProcessorMs() - before;
}

}  // namespace engine
