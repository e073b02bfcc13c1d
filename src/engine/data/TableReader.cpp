/*
 * Walks a text from front to back and leaves the cells of one row at a time in a buffer that the
 * next row uses again. Next skips empty lines and notes, and has any other row read as plain or
 * quoted. `rest` is a view that shrinks as rows are taken. What Cells gives holds good only until
 * the following Next.
 */
#include "engine/data/TableReader.h"

namespace engine {
namespace {

// Blanks or tabs alone still make a row: "\t" gives two empty cells.
bool IsPassedOver(std::string_view row) {
    const auto start = row.find_first_not_of(" \t");
    return row.empty() || (start != row.npos && row.substr(start).starts_with("//"));
}

}  // namespace

TableReader::TableReader(std::string_view text, char separator, Quotes quotes)
    : rest(text), separator(separator), quotes(quotes) {
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);
}

bool TableReader::IsTooLarge(std::string_view text) {
    constexpr std::size_t mostRows = 50'000, mostCells = 2'000'000, longestHeader = 4096;
    const auto count = [&](char letter) { return std::size_t(std::ranges::count(text, letter)); };
    const auto header = text.substr(std::min(text.find_first_not_of('\n'), text.size()));
    return std::max(count('\n'), count('\r')) > mostRows || count('\t') > mostCells ||
           (header.find('\n') != header.npos && header.find('\n') > longestHeader);
}

bool TableReader::Next() {
    while (!rest.empty()) {
        line = nextLine;
        count = 0;
        const auto row = RestOfLine();
        if (quotes == Quotes::Meant && !IsPassedOver(row)) {
            ReadQuotedRow();
            return true;
        }
        // Without a last line end, find gives npos and min picks size - 1, so exactly the whole
        // rest goes.
        rest.remove_prefix(std::min(rest.find('\n'), rest.size() - 1) + 1);
        ++nextLine;
        if (IsPassedOver(row)) continue;
        ReadPlainRow(row);
        return true;
    }
    count = 0;
    return false;
}

std::string_view TableReader::RestOfLine() const {
    auto row = rest.substr(0, rest.find('\n'));
    if (row.ends_with('\r')) row.remove_suffix(1);
    return row;
}

std::string& TableReader::NewCell() {
    // Strings are added but never removed, so they keep their memory from row to row.
    if (count == cells.size()) cells.emplace_back();
    auto& cell = cells[count++];
    cell.clear();
    return cell;
}

void TableReader::ReadPlainRow(std::string_view row) {
    while (true) {
        const auto end = std::min(row.find(separator), row.size());
        NewCell() = row.substr(0, end);
        if (end == row.size()) return;
        row.remove_prefix(end + 1);
    }
}

void TableReader::ReadQuotedRow() {
    auto* cell = &NewCell();
    bool isQuoted = false;
    while (!rest.empty()) {
        const char c = rest[0];
        rest.remove_prefix(1);
        // Breaks inside quotes count too, or the rows after them would tell wrong lines.
        nextLine += c == '\n';
        if (c == '"' && isQuoted && rest.starts_with('"')) {
            *cell += c;
            rest.remove_prefix(1);
        } else if (c == '"' && (isQuoted || cell->empty())) {
            // A quote opens a cell only at its start: in x"y" both quotes stay as letters.
            isQuoted = !isQuoted;
        } else if (isQuoted) {
            *cell += c;
        } else if (c == separator) {
            cell = &NewCell();
        } else if (c == '\n') {
            return;
        } else if (c != '\r' || !rest.starts_with('\n')) {
            *cell += c;
        }
    }
}

}  // namespace engine
