// The rows of a query on the local database, every cell as text. Asking for what is not there is no error.
#pragma once
#include "analytics/Room.h"

namespace engine {
struct DatabaseRows;
}

namespace analytics {

struct SQLiteResult {
    using Row = std::map<int, std::string>;  // by the column's index

    // NULL is "", and a column that is declared BOOLEAN gives "True" or "False".
    void ConvertFrom(const DatabaseRows& reader);

    const Row& GetRow(int rowIndex) const;
    std::string GetValueInRow(int rowIndex, int colIndex) const;
    // The least number there is for a missing cell, so also after a failed query; 0 for a text that is no number.
    int GetIntValueInRow(int rowIndex, int colIndex) const;
    std::int64_t GetLongValueInRow(int rowIndex, int colIndex) const;
    bool GetBoolValueInRow(int rowIndex, int colIndex) const;
    // Tabs between the cells, a blank line behind each row.
    std::string ToStringFull() const;

    std::vector<Row> rows;
    bool hasRun = false;  // tells a query without rows from one that has failed
};

}  // namespace analytics
