// The write queue of the local database. Its actions run beside the game, strictly one after another and in the order
// in which they came; one that throws is logged, and the next runs. What has come meanwhile is written together.
// Stepped frames of tests, and whoever closes the game, wait until the queue is empty.
#pragma once
#include <deque>

#include "analytics/Room.h"

namespace analytics {

// One write. It runs on a worker, so it holds copies of all it needs.
class DBAction {
public:
    virtual ~DBAction() = default;
    virtual void DoAction() = 0;
};

class SQLiteDBActionCoroutine {
public:
    // Main thread only.
    static void Enqueue(std::shared_ptr<DBAction> action);

private:
    static void ProcessQueue();
    // All that wait. When there are none, the worker counts as ended.
    static std::deque<std::shared_ptr<DBAction>> Dequeue();
    static void Work();
    static void Run(DBAction& action);
};

}  // namespace analytics
