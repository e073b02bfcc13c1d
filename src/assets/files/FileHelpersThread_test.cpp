/*
 * Checks that FileHelpersThread hands over a table after the call has returned, not during it.
 */
#include "assets/files/FileHelpersThread.h"

#include "config/tables/GConfigDataTable.h"
#include "engine/testing/TestApp.h"

namespace assets {
namespace {

struct Row {
    int id = 0;
    static void Describe(TypeBuilder<Row>& t) { t.Fields<&Row::id>(); }
};
struct Rows : config::GConfigDataTable<Row> {
    Rows() : GConfigDataTable("rows") {}
};

TEST(FileHelpersThread, ATableIsReadBesideTheGame) {
    TestApp app;
    // No table can have -1 rows, so this value means that nobody has called yet.
    int count = -1;
    const Callback<Shared<Rows>> take(app.Owner(), [&](const Shared<Rows>& rows) { count = rows->Count(); });
    FileHelpersThread::LoadFromString<Rows>("", take);
    FileHelpersThread::LoadFromString<Rows>("id\n1\n2\n", take);
    // No frame has run so far, so neither call may have answered.
    EXPECT_EQ(count, -1);
    EXPECT_TRUE(app.RunUntil([&] { return count == 2; }));
}

}  // namespace
}  // namespace assets
