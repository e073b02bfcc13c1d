/*
 * Turns the rows read from the database into text cells and gives them back as text, numbers or
 * booleans. ConvertFrom fills the rows, and the getters all find their cell through GetRow, which
 * answers an index out of range with an empty row.
 */
#include "analytics/store/SQLiteResult.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Database.h"

namespace analytics {

namespace {

std::string CellText(const Json& cell, const DatabaseRows::Column& column) {
    if (cell.IsNull()) return "";
    // Has to come before the plain conversions, or a BOOLEAN cell holding 1 would become "1",
    // which GetBoolValueInRow takes for false.
    if (cell.IsNumber() && EqualIgnoringCase(column.declaredType, "BOOLEAN")) return ToText(cell.Number() != 0);
    if (cell.GetKind() == Json::Kind::Real) return ToText(cell.Number());
    return cell.ToText();
}

}  // namespace

void SQLiteResult::ConvertFrom(const DatabaseRows& reader) {
    hasRun = true;
    for (const auto& record : reader.rows) {
        auto& row = rows.emplace_back();
        for (std::size_t i = 0; i < record.size(); ++i) row[int(i)] = CellText(record[i], reader.columns[i]);
    }
}

const SQLiteResult::Row& SQLiteResult::GetRow(int rowIndex) const {
    // Static because a reference to it is returned and must outlive the call.
    static const Row none;
    return rowIndex >= 0 && rowIndex < std::ssize(rows) ? rows[std::size_t(rowIndex)] : none;
}

std::string SQLiteResult::GetValueInRow(int rowIndex, int colIndex) const {
    const auto& row = GetRow(rowIndex);
    return row.contains(colIndex) ? row.at(colIndex) : "";
}

int SQLiteResult::GetIntValueInRow(int rowIndex, int colIndex) const {
    if (!GetRow(rowIndex).contains(colIndex)) return std::numeric_limits<int>::min();
    // A number too large for an int, such as 5000000000, needs GetLongValueInRow.
    return ParseInt(GetValueInRow(rowIndex, colIndex)).value_or(0);
}

std::int64_t SQLiteResult::GetLongValueInRow(int rowIndex, int colIndex) const {
    if (!GetRow(rowIndex).contains(colIndex)) return std::numeric_limits<std::int64_t>::min();
    return ParseLong(GetValueInRow(rowIndex, colIndex)).value_or(0);
}

bool SQLiteResult::GetBoolValueInRow(int rowIndex, int colIndex) const {
    return EqualIgnoringCase(GetValueInRow(rowIndex, colIndex), "True");
}

std::string SQLiteResult::ToStringFull() const {
    std::string text;
    for (const auto& row : rows) {
        // The first column gets no tab before it.
        for (const auto& [column, cell] : row) text.append(column == row.begin()->first ? "" : "\t").append(cell);
        text += "\n\n";
    }
    return text;
}

}  // namespace analytics
