// The events of this device, kept in a database of their own.
// Stub: nothing is kept.
#pragma once
#include "analytics/Room.h"

namespace analytics {

struct SQLiteResult {
    int GetIntValueInRow(int, int) const { return 0; }
};

class SQLiteService {
public:
    static void ExecuteQuery(const std::string&, const Callback<SQLiteResult>& callback) { callback({}); }
    static void SetDatabasePathNative() {}
};

class SQLiteTableUserProperties {
public:
    static void InsertOrUpdateIfExist(const std::string& name, const std::string& value) { (void)name, (void)value; }
};

}  // namespace analytics
