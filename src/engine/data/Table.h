// Tables of the game's configuration into records, through their descriptions: shops, levels, song packs.
// Cells are parted by tabs and belong to the described fields in their order; the first row is a header, empty
// lines and those that begin with "//" are passed over. A field may state what its empty cell means, that its
// cell may be missing at the end of a row, or that it has none (Type.h). Cells beyond the last field are ignored.
//
//     std::vector<Shared<ShopItem>> items;
//     if (!ReadTable(text, items, &problem)) Log::Error(problem);
#pragma once
#include "engine/base/Type.h"

namespace engine {

// For code that knows no types: adds a record for each row to a list of type `rows`. False at the first cell that does
// not fit.
bool ReadRows(std::string_view text, const ValueType& rows, void* list, std::string* problem = nullptr);

// All rows or none: one bad cell, and the list stays as it was.
template <class Row>
bool ReadTable(std::string_view text, std::vector<Row>& rows, std::string* problem = nullptr) {
    std::vector<Row> read;
    if (!ReadRows(text, ValueTypeOf<std::vector<Row>>(), &read, problem)) return false;
    rows.insert(rows.end(), std::make_move_iterator(read.begin()), std::make_move_iterator(read.end()));
    return true;
}

}  // namespace engine
