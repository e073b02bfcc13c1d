// A game with an empty local database. Queued rows are there after the next step.
#pragma once
#include "analytics/store/SQLiteService.h"
#include "engine/testing/TestApp.h"

namespace analytics {

class StoreTest : public testing::Test {
protected:
    StoreTest() {
        SQLiteService::SetDatabasePathNative();
        app.Step();
    }

    // "a|b" for each row.
    std::vector<std::string> Rows(const std::string& query) {
        app.Step();
        auto rows = Split(Replace(SQLiteService::ExecuteQuery(query).ToStringFull(), "\t", "|"), "\n\n");
        rows.pop_back();
        return rows;
    }

    TestApp app;
    LogLines log;
};

}  // namespace analytics
