/*
 * Fills a list of records from the text of a table, guided by type descriptions at run time.
 * ReadRows passes over the first row, adds an element for each further one and gives its cells to
 * ReadRow, which matches them to fields by position. The first cell that does not fit ends the
 * reading, and the problem names line and field.
 */
#include "engine/data/Table.h"

#include "engine/base/Guard.h"
#include "engine/data/Record.h"
#include "engine/data/TableReader.h"

namespace engine {
namespace {

// Why the cell does not fit, or an empty text.
std::string ReadCell(const std::string& cell, const Field& field, void* record) {
    const auto& text = cell.empty() ? field.emptyCell : cell;
    if (field.type->kind == Kind::Text) {
        *static_cast<std::string*>(field.In(record)) = text;
        return {};
    }
    // Reached only when the field has no text for empty cells either; a Text field accepts that.
    if (text.empty()) return "the cell is empty";
    std::string problem;
    ReadValue(Json(text), *field.type, field.In(record), {.problem = &problem});
    return problem;
}

std::string ReadRow(std::span<const std::string> cells, const Type& type, void* record) {
    std::size_t column = 0;
    for (const auto& field : type.Fields()) {
        // Such fields take up no column, so the next cell goes to the next field that is read.
        if (field.ignoredCell || !field.IsMember()) continue;
        if (column == cells.size()) {
            // Goes on instead of stopping, so that a required field further on is still reported
            // as missing.
            if (field.optionalCell) continue;
            return std::string(field.name) + ": the cell is missing";
        }
        if (const auto problem = ReadCell(cells[column++], field, record); !problem.empty())
            return std::string(field.name) + ": " + problem;
    }
    if (type.afterRead) Guarded([&] { type.afterRead(record); });
    return {};
}

}  // namespace

bool ReadRows(std::string_view text, const ValueType& rows, void* list, std::string* problem) {
    if (TableReader::IsTooLarge(text)) {
        if (problem) *problem = "the table is too large";
        return false;
    }
    const auto& element = *rows.element;
    TableReader table(text);
    table.Next();
    while (table.Next()) {
        auto* record = rows.holder->add(list, nullptr);
        // A shared element is only a pointer in the list; the second add makes the record behind
        // it, which is the one to fill.
        if (element.kind == Kind::Shared) record = element.holder->add(record, nullptr);
        const auto fault = ReadRow(table.Cells(), element.type(), record);
        if (fault.empty()) continue;
        if (problem) *problem = "line " + std::to_string(table.Line()) + ": " + fault;
        // The rows read so far, and the faulty one, stay in the list.
        return false;
    }
    return true;
}

}  // namespace engine
