/*
 * Collects database writes and runs them in batches, with one worker at a time. Enqueue adds an
 * action and starts a worker unless one is running; Work takes the whole queue again and again
 * until it finds it empty. The queue and the running flag are touched only under the same lock.
 */
#include "analytics/store/SQLiteDBActionCoroutine.h"

#include <mutex>

#include "analytics/store/SQLiteService.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/task/Worker.h"

namespace analytics {

namespace {

std::mutex queueLock;  // of both, so that no action comes between the last look at the queue and the worker's end
Static<std::deque<std::shared_ptr<DBAction>>> Inserts;
Static<bool> isWorkerRunning{false};

}  // namespace

void SQLiteDBActionCoroutine::Enqueue(std::shared_ptr<DBAction> action) {
    {
        const std::lock_guard guard(queueLock);
        Inserts->push_back(std::move(action));
    }
    ProcessQueue();
}

void SQLiteDBActionCoroutine::ProcessQueue() {
    {
        const std::lock_guard guard(queueLock);
        // A running worker finds the new action at its next look. If it has already taken the
        // action and ended, the worker started here finds an empty queue and ends too.
        if (std::exchange(*isWorkerRunning, true)) return;
    }
    OnWorker([] { Work(); }, AtEnd::Finished);
}

std::deque<std::shared_ptr<DBAction>> SQLiteDBActionCoroutine::Dequeue() {
    const std::lock_guard guard(queueLock);
    isWorkerRunning = !Inserts->empty();
    return std::exchange(*Inserts, {});
}

void SQLiteDBActionCoroutine::Work() {
    for (auto actions = Dequeue(); !actions.empty(); actions = Dequeue()) {
        SQLiteService::WriteTogether([&] {
            for (const auto& action : actions) Run(*action);
        });
        SQLiteService::LetQueriesPass();
    }
}

void SQLiteDBActionCoroutine::Run(DBAction& action) {
    try {
        action.DoAction();
    } catch (const std::exception& failure) {
        Log::Error(std::string("[SQLiteDBActionCoroutine] DBAction execution failed: ") + failure.what());
    }
}

}  // namespace analytics
