/*
 * Describes the settings of background services for reading and writing; the events of
 * LykObservability are records themselves, so LykObserveEvent needs a description of its own.
 */
#include "config/remote/ServiceConfig.h"

namespace config {

void SQLiteDBCleanConfig::Describe(TypeBuilder<SQLiteDBCleanConfig>& t) {
    t.Fields<&SQLiteDBCleanConfig::sizeExceedKB, &SQLiteDBCleanConfig::handleQuery>();
}

void LykObserveEvent::Describe(TypeBuilder<LykObserveEvent>& t) {
    t.Fields<&LykObserveEvent::name, &LykObserveEvent::percent>();
}

void LykObservability::Describe(TypeBuilder<LykObservability>& t) {
    t.Fields<&LykObservability::enable, &LykObservability::events>();
}

}  // namespace config
