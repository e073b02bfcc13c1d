// Keeps the file of the event store from growing for ever.
// Stub: it neither measures nor cleans.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class SQLiteDBCleaner {
public:
    static int64_t GetDBFileSizeInKB() { return 0; }
};

}  // namespace analytics
