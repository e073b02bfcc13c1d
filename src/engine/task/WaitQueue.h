// Everything that coroutines wait for at this moment. Private to this folder.
#pragma once
#include <map>

#include "engine/task/Wait.h"

namespace engine::detail {

// Sums of frame times are never quite a whole second: without it, most waits would last a frame too long.
constexpr double TimeTolerance = 1e-6;

class WaitQueue {
public:
    // A wait for frames, time or a test: looked at in every frame, so it lies here in full.
    struct Entry {
        enum class Kind : std::uint8_t { Frames, Game, Real, Test, Cancel };

        std::uint64_t order;
        double due;
        Waiting* waiting;     // none when it has ended
        std::uint32_t frame;  // in which it began
        Kind kind;
        bool cancellable;
    };

    static WaitQueue& Get();

    void Add(Waiting& waiting, Entry::Kind kind, double due);
    void AddFrameEnd(Waiting& waiting);
    void Remove(Waiting& waiting);

    void RunWaits();
    void RunFrameEnd();
    void LogFailures();
    void Clear();

    std::uint64_t lastOrder = 0;
    // Those whose routine or task has ended, by the order in which they began to wait.
    std::map<std::uint64_t, Waiting*> ready;
    std::vector<std::shared_ptr<Ending>> failures;  // not yet known to be seen by anybody
    CoroutineList tasks;

private:
    bool IsDue(const Entry& entry) const;
    void RunReady(std::uint64_t before);

    std::vector<Entry> entries;    // in order
    std::vector<Entry> frameEnds;  // likewise
    std::map<std::uint64_t, Waiting*> readyLater;
    double gameTime = 0, realTime = 0, frame = 0;
};

}  // namespace engine::detail
