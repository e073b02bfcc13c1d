/*
 * Takes SQL from an input field, runs it on the local database and leaves the outcome as text in a
 * label, from where it can be copied. The listing of tables goes the same way, as it fills the
 * field and then calls RunQuery.
 */
#include "devtools/screens/QueryEvent.h"

#include "analytics/store/SQLiteService.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace devtools {

void QueryEvent::Describe(TypeBuilder<QueryEvent>& t) {
    using Q = QueryEvent;
    t.Base<Component>();
    t.Fields<&Q::queryInput, &Q::queryResult>();
    t.Operations<&Q::Hide, &Q::RunQuery, &Q::ListTablesInfo, &Q::ClearQueryResult, &Q::CopyQueryResult>();
}

void QueryEvent::Show() {
    queryInput->Clear();
    ClearQueryResult();
    Object()->SetActive(true);
}

void QueryEvent::RunQuery() {
    using analytics::SQLiteService;
    const auto sql = queryInput->Text();
    if (sql.empty() || !GMTool::Instance()) return;
    // The word counts anywhere and in any case, and decides whether a table of rows or a number is
    // shown.
    if (ContainsIgnoringCase(sql, "select"))
        return queryResult->SetText(SQLiteService::ExecuteWritableQuery(sql).ToStringFull());
    const auto changed = SQLiteService::TryNonQuery(sql);
    // A statement that changed nothing shows "0", and one that gave no number shows an empty text.
    queryResult->SetText(changed ? ToText(*changed) : "");
}

void QueryEvent::ListTablesInfo() {
    queryInput->SetText(
        "WITH all_tables AS (SELECT name FROM sqlite_master WHERE type = 'table') SELECT at.name table_name, pti.* "
        "FROM all_tables at INNER JOIN pragma_table_info(at.name) pti ORDER BY table_name");
    RunQuery();
}

void QueryEvent::CopyQueryResult() { CopyToClipboard(queryResult->Text()); }
REGISTER_COMPONENT(QueryEvent);

}  // namespace devtools
