#include "standin/Songs.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/TableReader.h"

namespace standin {
namespace {

struct SongTable {
    explicit SongTable(std::string_view name) : text(Files::Read(Files::Packaged(name)).bytes) {
        TableReader table(text);
        if (table.Next()) columns.assign(table.Cells().begin(), table.Cells().end());
        while (table.Next()) {
            auto& song = rows.emplace_back();
            // A short row leaves its last columns unset, which Song reads as empty.
            for (std::size_t i = 0; i < std::min(columns.size(), table.Cells().size()); ++i)
                song.cells[columns[i]] = table.Cells()[i];
        }
    }

    void Append(const Song& song) {
        std::vector<std::string> cells;
        // Columns that this table lacks are left out of its text, but stay in the row.
        for (const auto& column : columns) cells.push_back(song[column]);
        text += (text.ends_with('\n') ? "" : "\n") + Join(cells, "\t") + "\n";
        rows.push_back(song);
    }

    std::string text;
    std::vector<std::string> columns;
    std::vector<Song> rows;
};

// With an ID that is there twice, the first row wins; null when there is none.
const Song* SongWithId(const std::vector<Song>& songs, int id) {
    const auto found = std::ranges::find(songs, id, &Song::Id);
    return found == songs.end() ? nullptr : &*found;
}

struct SongTables {
    SongTables() {
        for (const auto& song : SongTable("standin/more-songs.tsv").rows) {
            table.Append(song);
            list.Append(song);
        }
        // Comes after the additions, so they are listed too. An entry whose song is not in the
        // table is left out; a cell of the list that is not empty overrides the table's.
        for (const auto& entry : list.rows) {
            const auto* song = SongWithId(table.rows, entry.Id());
            if (!song) continue;
            listed.push_back(*song);
            for (const auto& [column, cell] : entry.cells)
                if (!cell.empty()) listed.back().cells[column] = cell;
        }
    }

    static const SongTables& Get() {
        static const SongTables tables;
        return tables;
    }

    SongTable table{"song-metadata.tsv"}, list{"main_song_list/songs.tsv"};
    std::vector<Song> listed;
};

}  // namespace

std::string Song::operator[](std::string_view column) const {
    const auto cell = cells.find(column);
    return cell == cells.end() ? "" : cell->second;
}

// 0 when the cell is missing or holds no number.
int Song::Id() const { return ParseInt((*this)["ID"]).value_or(0); }

const std::vector<Song>& Songs::All() { return SongTables::Get().table.rows; }
const std::vector<Song>& Songs::Listed() { return SongTables::Get().listed; }
const std::string& Songs::TableText() { return SongTables::Get().table.text; }
const std::string& Songs::ListText() { return SongTables::Get().list.text; }

Fields Songs::FixedCells(const Song& song) {
    static constexpr struct {
        int place;
        const char *name, *column;
    } known[] = {{0, "id", "ID"},
                 {1, "songName", "SongName"},
                 {2, "singerName", "ArtistName"},
                 {3, "levelUnlock", "levelUnlock"},
                 {10, "urlNoteData", "Midi"},
                 {11, "urlAudioFile", "Mp3File"},
                 {13, "urlPreview", "MP3Preview"},
                 {21, "beginDistanceBySecond", "beginDistanceBySecond"},
                 {23, "difficulty", "Difficulty"},
                 {26, "artistId", "artistId"},
                 {28, "ActionPhase", "ActionPhase"},
                 {31, "coverUrl", "CoverImage"},
                 {32, "genre", "genre"},
                 {39, "squareCover", "SquareImage"},
                 {40, "lykID", "lyk_id_v3"},
                 {42, "noteTimeUnit", "NoteTimeUnit"},
                 {45, "country", "Country"},
                 {47, "manualContentSpeed", "ManualContentSpeed"},
                 {49, "subSongIds", "multiDiff"},
                 {50, "isDeluxe", "isDeluxe"}};
    Fields cells;
    // Each place gets a name first, so place 4, which is not known, stays "cell4" and empty, while
    // place 13 becomes "urlPreview" with the cell of MP3Preview.
    for (int place = 0; place < 51; ++place) cells.emplace_back("cell" + std::to_string(place), "");
    for (const auto& [place, name, column] : known) cells[place] = {name, song[column]};
    return cells;
}

std::string Songs::FixedTableText() {
    std::vector<std::string> names;
    // An empty song yields the same names in the same order, which makes the head line fit the
    // rows below.
    for (const auto& [name, cell] : FixedCells({})) names.push_back(name);
    auto text = Join(names, "\t") + "\n";
    for (const auto& song : Listed()) {
        std::vector<std::string> cells;
        for (const auto& [name, cell] : FixedCells(song)) cells.push_back(cell);
        text += Join(cells, "\t") + "\n";
    }
    return text;
}

Answer Songs::File(const std::string& name) {
    // The first folder that has the file wins. The answer of the last try is returned as it is,
    // even when it is a failure.
    for (const char* folder : {"standin/songs/", "standin/covers/", "cached_songs/"})
        if (auto answer = Answer::File(folder + name); answer.status == 200) return answer;
    return Answer::File((name == "idle.ogg" ? "sounds/" : "covers/") + name);
}

const Song* Songs::Find(int id) {
    // The listed song goes first, as it carries the cells that the list overrides.
    const auto* listed = SongWithId(Listed(), id);
    return listed ? listed : SongWithId(All(), id);
}

}  // namespace standin
