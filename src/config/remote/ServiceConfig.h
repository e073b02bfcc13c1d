// Settings of services in the background.
#pragma once
#include "config/Room.h"

namespace config {

// When the database of events is cleaned.
struct SQLiteDBCleanConfig {
    int sizeExceedKB = 0;
    std::string handleQuery;
    static void Describe(TypeBuilder<SQLiteDBCleanConfig>& t);
};

struct LykObserveEvent {
    std::string name;
    int percent = 0;  // of its occurrences that are traced
    static void Describe(TypeBuilder<LykObserveEvent>& t);
};

struct LykObservability {
    bool enable = false;
    std::vector<LykObserveEvent> events;
    static void Describe(TypeBuilder<LykObservability>& t);
};

}  // namespace config
