// The events of this device, kept in a database of their own.
// A face: nothing is kept.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class SQLiteService {
public:
    static void SetDatabasePathNative() {}
};

class SQLiteTableUserProperties {
public:
    static void InsertOrUpdateIfExist(const std::string& name, const std::string& value) { (void)name, (void)value; }
};

}  // namespace analytics
