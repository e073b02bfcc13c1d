/*
 * Turns tab-separated text into a JSON list with one object per usable row, keyed by the header's
 * names. ReadRows logs why it gives none or leaves out a row; ParseTSVData then converts the list
 * to records and reports a failure there through ReportUnread.
 */
#include "app/kit/TSVParser.h"

#include "app/LogV2.h"
#include "engine/base/Text.h"
#include "engine/data/TableReader.h"

namespace app::kit {

namespace {

constexpr const char* Tag = "TSVParser";

std::vector<std::string> Lines(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors mark their files so
    auto lines = Split(text, '\n');
    std::erase(lines, "");
    // On a line of only '\r' the search gives npos, and npos + 1 wraps to 0, so the whole line is
    // cleared.
    for (auto& line : lines) line.erase(line.find_last_not_of('\r') + 1);
    return lines;
}

}  // namespace

std::optional<Json> TSVParser::ReadRows(std::string_view tsvData) {
    if (tsvData.empty()) {
        Log::Error("TSV data is null or empty");
        return std::nullopt;
    }
    if (TableReader::IsTooLarge(tsvData)) {
        ReportUnread("the table is too large");
        return std::nullopt;
    }
    const auto lines = Lines(tsvData);
    if (lines.size() < 2) {
        GdkLogger::LogError(Tag, "TSV data must have at least header and one data row");
        return std::nullopt;
    }
    const auto names = Split(lines[0], '\t');
    std::vector<Json> rows;
    rows.reserve(lines.size() - 1);
    for (std::size_t i = 1; i < lines.size(); ++i) {
        auto cells = Split(lines[i], '\t');
        if (cells.size() != names.size()) {
            // The number counts the lines that Lines kept, with the header as 0, so empty lines in
            // the source shift it.
            GdkLogger::LogError(Tag, Format("Row {0} has {1} columns but header has {2} columns\nRow {0} data: {3}", i,
                                            cells.size(), names.size(), Join(cells, ", ")));
            continue;
        }
        if (std::ranges::all_of(cells, [](const std::string& cell) { return IsBlank(cell); })) {
            GdkLogger::LogWarning(Tag, Format("Row {0} is empty", i));
            continue;
        }
        auto& row = rows.emplace_back(Json::Object());
        // A column with an empty name is dropped. Cells can be moved out, as the row's checks are
        // done.
        for (std::size_t column = 0; column < cells.size(); ++column)
            if (!names[column].empty() && !IsBlank(cells[column])) row.Set(names[column], std::move(cells[column]));
    }
    // The list may be empty if all rows were left out, which is not the same as none.
    return Json::List(std::move(rows));
}

void TSVParser::ReportUnread(std::string_view problem) {
    GdkLogger::LogError(Tag, "Error processing TSV data: " + std::string(problem));
}

}  // namespace app::kit
