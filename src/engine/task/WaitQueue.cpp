/*
 * Holds the waits of coroutines and resumes them in the order in which they began, by a number
 * that grows with each. RunWaits goes through the entries for frames, time and tests, RunFrameEnd
 * through those for the end of the frame; both weave in the waiters in ready, whose task or
 * routine has ended. A wait that ends leaves a null pointer in its entry until the list is swept,
 * because resumed code may add or remove waits during the walk.
 */
#include "engine/task/WaitQueue.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Time.h"

namespace engine::detail {

WaitQueue& WaitQueue::Get() {
    static auto* queue = new WaitQueue;  // outlives every static object
    return *queue;
}

void WaitQueue::Add(Waiting& waiting, Entry::Kind kind, double due) {
    waiting.order = ++lastOrder;
    entries.push_back({waiting.order, due, &waiting, static_cast<std::uint32_t>(Time::Frame()), kind,
                       static_cast<bool>(waiting.token)});
}

void WaitQueue::AddFrameEnd(Waiting& waiting) {
    waiting.order = ++lastOrder;
    frameEnds.push_back({waiting.order, 0, &waiting, 0, Entry::Kind::Frames, false});
}

void WaitQueue::Remove(Waiting& waiting) {
    for (auto* list : {&entries, &frameEnds}) {
        // Both lists are sorted by order, since new entries get the highest number at the back.
        // The entry is emptied, not erased, or positions held by a running loop would shift.
        auto place = std::lower_bound(list->begin(), list->end(), waiting.order,
                                      [](const Entry& entry, std::uint64_t order) { return entry.order < order; });
        if (place != list->end() && place->order == waiting.order) place->waiting = nullptr;
    }
    ready.erase(waiting.order);
    readyLater.erase(waiting.order);
    waiting.order = 0;
}

bool WaitQueue::IsDue(const Entry& entry) const {
    if (entry.cancellable && entry.waiting->token.Cancelled()) return true;
    switch (entry.kind) {
        case Entry::Kind::Frames:
            return frame >= entry.due;
        case Entry::Kind::Game:
            return gameTime >= entry.due;
        case Entry::Kind::Real:
            return realTime >= entry.due;
        case Entry::Kind::Test:
            return static_cast<FrameWait*>(entry.waiting)->Test();
        case Entry::Kind::Cancel:
            return false;
    }
    return false;
}

// Counts on Resume to take its waiter out of ready; begin() is read anew each time, for the call
// may change the map.
void WaitQueue::RunReady(std::uint64_t before) {
    while (!ready.empty() && ready.begin()->first < before) ready.begin()->second->Resume();
}

// Whoever is resumed may begin new waits and end others, so nothing is held across a call but a position; waits that
// began in this frame stand behind all others.
void WaitQueue::RunWaits() {
    gameTime = Time::Game();
    realTime = Time::Real();
    frame = static_cast<double>(Time::Frame());
    const auto now = static_cast<std::uint32_t>(Time::Frame());
    size_t ended = 0;
    for (size_t i = 0; i < entries.size() && entries[i].frame != now; ++i) {
        // With 5 in ready and entries 3 and 7, this gives 3, 5, 7.
        if (!ready.empty()) RunReady(entries[i].order);
        if (entries[i].waiting && IsDue(entries[i])) {
            // IsDue may have run a test that ended this very wait; then null comes back.
            if (auto* waiting = std::exchange(entries[i].waiting, nullptr)) waiting->Resume();
        }
        ended += !entries[i].waiting;
    }
    RunReady(~std::uint64_t{0});
    // Of 100 entries, 25 ended ones stay for now, but 26 are swept.
    if (ended > entries.size() / 4) std::erase_if(entries, [](const Entry& entry) { return !entry.waiting; });
    LogFailures();
}

void WaitQueue::RunFrameEnd() {
    readyLater.swap(ready);  // what ended earlier in this frame goes on in the next
    // Waits added by those resumed here stand behind count and are left for the next frame.
    const size_t count = frameEnds.size();
    for (size_t i = 0; i < count; ++i) {
        RunReady(frameEnds[i].order);
        if (auto* waiting = std::exchange(frameEnds[i].waiting, nullptr)) waiting->Resume();
    }
    RunReady(~std::uint64_t{0});
    frameEnds.erase(frameEnds.begin(), frameEnds.begin() + static_cast<std::ptrdiff_t>(count));
    ready.merge(readyLater);
}

void WaitQueue::LogFailures() {
    for (const auto& task : std::exchange(failures, {}))
        if (!task->failureSeen) Log::Exception(task->failure);
}

// Tasks go first, while the lists still stand, for what they drop may call Remove and add
// failures.
void WaitQueue::Clear() {
    while (tasks.first) tasks.first->Drop();
    LogFailures();
    entries.clear();
    frameEnds.clear();
    ready.clear();
    readyLater.clear();
}

}  // namespace engine::detail
