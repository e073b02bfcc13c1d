// Work beside the main thread: reading, decoding, packing. A job gets copies of what it needs and touches nothing
// else; from there only the log, Post, files, JSON, cryptography and text helpers may be used.
//
//     auto chart = co_await OnWorker([bytes = std::move(bytes)] { return ReadChart(bytes); });
#pragma once
#include <cstdint>

#include "engine/task/Task.h"

namespace engine {

// Nobody who closes the game waits for a job, but for one that keeps something on the disk.
enum class AtEnd { Dropped, Finished };

namespace detail {
// The second action runs on the main thread, after the first; both are destroyed there.
void StartJob(std::function<void()> work, std::function<void()> finish, AtEnd atEnd);
}  // namespace detail

// The job's result, or what it threw, comes as a task of the main thread.
template <class Job>
auto OnWorker(Job job, AtEnd atEnd = AtEnd::Dropped) -> Task<std::invoke_result_t<Job&>> {
    using Result = std::invoke_result_t<Job&>;
    struct Shared {
        Job job;
        std::optional<detail::Stored<Result>> result;
        std::exception_ptr failure;
    };
    auto shared = std::make_shared<Shared>(Shared{std::move(job), {}, {}});
    TaskSource<Result> source;
    detail::StartJob(
        [shared] {
            try {
                if constexpr (std::is_void_v<Result>) {
                    shared->job();
                    shared->result.emplace();
                } else {
                    shared->result.emplace(shared->job());
                }
            } catch (...) {
                shared->failure = std::current_exception();
            }
        },
        [shared, source] {
            if (shared->failure) {
                source.Fail(shared->failure);
            } else {
                source.Complete(std::move(*shared->result));
            }
        },
        atEnd);
    return source.AsTask();
}

// Runs an action once, on a worker thread, after so many milliseconds of real time.
class WorkerTimer {
public:
    WorkerTimer() = default;  // not running
    static WorkerTimer Start(std::int64_t milliseconds, std::function<void()> action);

    bool Running() const;
    void Stop();  // when the action has begun already, it runs to its end

private:
    std::int64_t number = 0;
};

}  // namespace engine
