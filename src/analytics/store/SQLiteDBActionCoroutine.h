// The write queue of the local database. Its actions run beside the game, strictly one after another and in the order
// in which they came; one that throws is logged, and the next runs. Stepped frames of tests wait until it is empty.
#pragma once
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
    // None when the queue is empty; the worker then counts as ended.
    static std::shared_ptr<DBAction> Dequeue();
    static void Work();
};

}  // namespace analytics
