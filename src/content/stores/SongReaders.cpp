/*
 * Turns CSV or JSON text into a map from song id to parameters. Both readers enter their rows
 * through Add and then call HasRead, which records the size, hash and time of the read. For CSV
 * the caller first settles the delimiter and the id header, then passes both to ReadFromText.
 */
#include "content/stores/SongReaders.h"

#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"

namespace content {

// The pointer leads into the reader's map, so the reader must be kept alive while it is used.
const std::vector<SongParam>* ISongReader::GetSongParams(const std::string& songId) const {
    const auto found = _paramsById.find(songId);
    return found == _paramsById.end() ? nullptr : &found->second;
}

// Rows A, B, A leave three ids in the list but a SongCount of 2, with A holding its later
// parameters.
bool ISongReader::Add(const std::string& songId, std::vector<SongParam> parameters) {
    _lykIds.push_back(songId);
    return _paramsById.insert_or_assign(songId, std::move(parameters)).second;
}

void ISongReader::HasRead(std::string_view text, double startTime) {
    _size = Utf16Length(text);
    _hash = Utils::GetHashSHA(text);
    // Taken last, so the time includes counting and hashing the text.
    _readTime = float(Time::Real() - startTime);
}

void Describe(EnumBuilder<SongReaderCSV::Delimiter>& e) {
    using enum SongReaderCSV::Delimiter;
    e.Values<AutoDetect, Comma, Tab>();
}

Shared<SongReaderCSV> SongReaderCSV::ReadFromText(std::string_view content, Delimiter delimiter,
                                                  std::string_view idHeader) {
    const double start = Time::Real();
    const auto reader = MakeShared<SongReaderCSV>();
    reader->Read(content, Separator(delimiter), idHeader);
    reader->HasRead(content, start);
    LykDebug::Log(
        Format("SongCSVReader, num of songId: {0}, read time: {1:#0.000}s", reader->SongCount(), reader->ReadTime()));
    return reader;
}

void SongReaderCSV::Read(std::string_view content, char separator, std::string_view idHeader) {
    auto lines = Split(content, '\n');
    // Lines ending in CRLF would otherwise leave a '\r' on the last header name and on the last
    // value of each row.
    for (auto& line : lines)
        if (line.ends_with('\r')) line.pop_back();
    const auto header = Split(lines.front(), separator);
    const size_t idColumn = std::ranges::find(header, idHeader) - header.begin();
    // Without the id column the reader stays empty rather than failing.
    if (idColumn == header.size()) return;

    for (const auto& line : std::span(lines).subspan(1)) {
        const auto cells = Split(line, separator);
        // Passes over rows too short to reach the id column, and blank ones such as the rest after
        // a final line feed.
        if (idColumn >= cells.size() || IsBlank(cells[idColumn])) continue;
        std::vector<SongParam> parameters;
        // Header and row may differ in length. With the header id,bpm,key the row 7,120 gives only
        // bpm=120, and cells beyond the header are dropped.
        for (size_t column = 0; column < std::min(cells.size(), header.size()); ++column)
            if (column != idColumn) parameters.push_back({header[column], cells[column]});
        if (!Add(cells[idColumn], std::move(parameters))) Log::Warning("Duplicate lykId: " + cells[idColumn]);
    }
}

// Judges by the first three lines, blank ones aside. Each needs a comma, and its comma count may
// differ from the first one's by at most one: 4, 5, 4 means Comma, while 4, 6 means Tab. No lines
// at all give Comma, only blank ones Tab.
SongReaderCSV::Delimiter SongReaderCSV::GetDelimiter(const std::vector<std::string>& lines) {
    if (lines.empty()) return Delimiter::Comma;
    std::optional<std::ptrdiff_t> reference;
    for (const auto& line : std::span(lines).first(std::min<size_t>(lines.size(), 3))) {
        if (IsBlank(line)) continue;
        const auto commas = std::ranges::count(line, ',');
        if (!reference) reference = commas;
        if (commas == 0 || std::abs(commas - *reference) > 1) return Delimiter::Tab;
    }
    return reference ? Delimiter::Comma : Delimiter::Tab;
}

std::string SongReaderCSV::FindLykIdHeader(const std::vector<std::string>& cells) {
    // The order is the preference: a table with both lyk_id and lyk_id_v3 is read by lyk_id_v3.
    for (const char* name : {"lyk_id_v3", "lyk_v3_id", "lyk_id"})
        if (HasLykIdHeader(cells, name)) return name;
    return {};
}

bool SongReaderCSV::HasLykIdHeader(const std::vector<std::string>& cells, std::string_view name) {
    return std::ranges::any_of(cells, [&](const auto& cell) { return !IsBlank(cell) && Trim(cell) == name; });
}

Shared<SongReaderJSON> SongReaderJSON::ReadFromJson(std::string_view json) {
    const double start = Time::Real();
    const auto reader = MakeShared<SongReaderJSON>();
    // Text that cannot be read counts as an empty config, so the result is a reader without songs,
    // never null.
    for (const auto list = ReadRecord<SongParamConfig>(json).value_or(SongParamConfig());
         const auto& song : list.configs)
        LykDebug::WarningIf(!reader->Add(song.id, song.song_params), "Dupplicate lykSongId: " + song.id);
    reader->HasRead(json, start);
    return reader;
}

}  // namespace content
