// Walks over a table of text: one record a line, cells parted by tabs or commas. Song lists, shops and
// translated texts are such tables, made in spreadsheets. Empty lines and those that begin with "//" are
// passed over. The header is a row like any other.
//
//     TableReader table(text);
//     while (table.Next()) Add(table.Cells()[0], ...);
//
// Whole tables are read into records by ReadTable (Table.h).
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class TableReader {
public:
    // Quoted cells may hold separators and line breaks, and "" in them stands for a quote.
    enum class Quotes { Plain, Meant };

    // The text has to live as long as the reader.
    explicit TableReader(std::string_view text, char separator = '\t', Quotes quotes = Quotes::Plain);

    // More rows or cells, or a longer header, than any table of the game could have. A few packed bytes from a server
    // make millions of rows, so whoever makes records of a table asks this first, and takes it as damaged.
    static bool IsTooLarge(std::string_view text);

    bool Next();
    std::span<const std::string> Cells() const { return {cells.data(), count}; }
    int Line() const { return line; }  // on which the row begins, from 1

private:
    std::string& NewCell();
    void ReadPlainRow(std::string_view row);
    void ReadQuotedRow();
    std::string_view RestOfLine() const;

    std::string_view rest;
    char separator;
    Quotes quotes;
    std::vector<std::string> cells;  // those beyond `count` wait for a longer row
    std::size_t count = 0;
    int line = 0;
    int nextLine = 1;
};

}  // namespace engine
