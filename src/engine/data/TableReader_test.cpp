/*
 * Checks how rows and cells are parted, plain and quoted, and on which lines the rows begin.
 */
#include "engine/data/TableReader.h"

namespace engine {
namespace {

using Rows = std::vector<std::vector<std::string>>;

Rows Read(std::string_view text, char separator = '\t', TableReader::Quotes quotes = TableReader::Quotes::Plain) {
    Rows rows;
    for (TableReader table(text, separator, quotes); table.Next();)
        rows.emplace_back(table.Cells().begin(), table.Cells().end());
    return rows;
}

TEST(TableReader, PartsLinesAtTabs) {
    EXPECT_EQ(Read("\xEF\xBB\xBFid\tname\r\n\n  // old\n7\t\"La\" \n\t\n9\t"),
              (Rows{{"id", "name"}, {"7", "\"La\" "}, {"", ""}, {"9", ""}}));
    EXPECT_EQ(Read(""), Rows());
    EXPECT_EQ(Read("\r\n//"), Rows());
}

TEST(TableReader, QuotedCellsHoldAnything) {
    // The "//d" inside quotes is text of its cell, while the real note is skipped whole, with its
    // stray quote. The last quote is never closed, so its cell ends with the text.
    const auto text = "a,\"b,\"\"c\"\"\n//d\",\"\"\r\n// note, \"\n x\"y\",\"open";
    EXPECT_EQ(Read(text, ',', TableReader::Quotes::Meant), (Rows{{"a", "b,\"c\"\n//d", ""}, {" x\"y\"", "open"}}));
}

TEST(TableReader, KnowsItsLine) {
    TableReader table("head\n\"two\nlines\"\n\nlast", ',', TableReader::Quotes::Meant);
    std::vector<int> lines;
    while (table.Next()) lines.push_back(table.Line());
    EXPECT_EQ(lines, (std::vector<int>{1, 2, 5}));
    EXPECT_TRUE(table.Cells().empty());
}

}  // namespace
}  // namespace engine
