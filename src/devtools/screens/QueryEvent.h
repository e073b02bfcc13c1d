/*
 * Holds a query and its result only in the two widgets, so what is shown is also what gets run or
 * copied.
 */
#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

// Runs any SQL on the local database.
class QueryEvent : public Component {
public:
    Ref<InputField> queryInput;
    Ref<Label> queryResult;

    void Show();
    void Hide() { Object()->SetActive(false); }
    void RunQuery();
    void ListTablesInfo();
    void ClearQueryResult() { queryResult->SetText(""); }
    void CopyQueryResult();

    static void Describe(TypeBuilder<QueryEvent>& t);
};

}  // namespace devtools
