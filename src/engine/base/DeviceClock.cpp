/*
 * Estimates how far the sound device's seconds have moved from the host's. Report puts a reading
 * into a ring without locks, Update drains it on the main thread, and Take keeps the readings that
 * can still be the largest of the last four seconds; the front one becomes the offset.
 */
#include "engine/base/DeviceClock.h"

namespace engine {
namespace {

constexpr double Memory = 4;          // seconds
constexpr double StoodStill = 0.050;  // callbacks are late, but never by so much,
constexpr double RanDry = 0.003;      // and not all of a second by this

}  // namespace

double HostTime() {
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void DeviceClock::Report(int64_t samplesBefore, int rate, double hostTime) {
    const uint32_t at = written.load(std::memory_order_relaxed);
    // The counters run on and wrap; their difference is the fill. When the ring is full the new
    // report is dropped, as the sound thread may not wait.
    if (rate <= 0 || at - read.load(std::memory_order_acquire) == reports.size()) return;
    reports[at % reports.size()] = {hostTime, static_cast<double>(samplesBefore) / rate - hostTime};
    written.store(at + 1, std::memory_order_release);
}

bool DeviceClock::Update() {
    uint32_t at = read.load(std::memory_order_relaxed);
    for (const uint32_t end = written.load(std::memory_order_acquire); at != end; ++at)
        Take(reports[at % reports.size()]);
    read.store(at, std::memory_order_release);
    if (!largest.empty()) offset = largest.front().offset;
    return !largest.empty();
}

void DeviceClock::Close() {
    read.store(written.load(std::memory_order_acquire), std::memory_order_release);
    largest.clear();
}

// Callbacks come late, never early: so the largest difference is the true one.
void DeviceClock::Take(Reading reading) {
    if (!largest.empty() && reading.offset < largest.front().offset - StoodStill) largest.clear();
    while (!largest.empty() && largest.back().offset <= reading.offset) largest.pop_back();
    largest.push_back(reading);
    while (largest.front().host < reading.host - Memory) largest.pop_front();
    const auto latest = std::ranges::find_if(largest, [&](const Reading& r) { return r.host > reading.host - 1; });
    // The list falls, so latest is the largest of the last second. If it lies over 3 ms below the
    // front, the older readings no longer hold and go.
    if (latest->offset < largest.front().offset - RanDry) largest.erase(largest.begin(), latest);
}

}  // namespace engine
