// Tables as spreadsheets export them, into records: cells parted by tabs, and a first line that says which field of the
// record each column fills. Columns may come in any order, and those that the record lacks are passed over.
//
//     if (const auto songs = TSVParser::ParseTSVData<SongDataItemDTO>(text)) ...
//
// A blank cell leaves its field as the record is made. A line with too many or too few cells is logged and left out;
// a cell that does not fit its field makes the whole table none. Any thread.
#pragma once
#include "app/Room.h"
#include "engine/data/Record.h"

namespace app::kit {

class TSVParser {
public:
    template <class T>
    static std::optional<std::vector<T>> ParseTSVData(std::string_view tsvData) {
        const auto rows = ReadRows(tsvData);
        if (!rows) return std::nullopt;
        std::string problem;
        auto records = ReadRecord<std::vector<T>>(*rows, {.allOrNothing = true, .problem = &problem});
        if (!records) ReportUnread(problem);
        return records;
    }

private:
    static std::optional<Json> ReadRows(std::string_view tsvData);  // a list of objects, whose members are all texts
    static void ReportUnread(std::string_view problem);
};

}  // namespace app::kit
