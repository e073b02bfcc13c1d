/*
 * Puts new tasks into the list of the wait queue, and hands failures to whoever asks for the
 * result.
 */
#include "engine/task/Task.h"

#include "engine/task/WaitQueue.h"

namespace engine::detail {

void ThrowFailure(Ending& task) {
    if (task.failure) std::rethrow_exception(task.failure);
    throw std::logic_error("the task has not ended yet");
}

void Fail(Ending& task, std::exception_ptr failure) {
    task.failure = std::move(failure);
    try {
        // Thrown again to learn its type: Cancelled stays in the task for those who wait, but is
        // not queued as a failure.
        std::rethrow_exception(task.failure);
    } catch (const Cancelled&) {
    } catch (...) {
        WaitQueue::Get().failures.push_back(task.shared_from_this());
    }
}

void BeginTask(const std::shared_ptr<Coroutine>& task) { task->Own(task, WaitQueue::Get().tasks); }

}  // namespace engine::detail
