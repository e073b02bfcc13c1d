// Reading songs into a catalogue, finding them there, and what happens to the main one when it is installed. Lists,
// tabs and orders have a source of their own.
#include "songs/catalogue/ConfigSongData.h"

#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Text.h"
#include "engine/data/TableReader.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {

namespace {

// From this place on a song is not popular.
constexpr int Unpopular = 6969;

// Without the header. Lines may end as on any system. A table that is too large has none.
std::vector<std::string_view> SongLines(std::string_view text) {
    if (TableReader::IsTooLarge(text)) return {};
    // These are views into the caller's text, which has to outlive them.
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        // A line end of two characters leaves an empty piece between them, which is dropped like a
        // blank line.
        const auto end = std::min(text.find_first_of("\r\n"), text.size());
        if (end > 0) lines.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    if (!lines.empty()) lines.erase(lines.begin());
    return lines;
}

template <class Source>
ConfigSongData::Row RowFrom(const Source& source) {
    auto row = MakeShared<ConfigSongDataItem>();
    row->ReadData(source);
    return row;
}

}  // namespace

void ConfigSongData::OnDataLoaded() {
    using C = ConfigSongDataItem;
    // Lookups by these fields go through the index, so it is rebuilt once the rows are in.
    RebuildIndexFields<&C::id, &C::difficulty, &C::Category>();
}

void ConfigSongData::FindPopularSongs() {
    positions = Where([](const Row& row) { return row->popularPos < Unpopular; });
    // Songs with the same place keep the order of the table.
    std::ranges::stable_sort(positions, {}, [](const Row& row) { return row->popularPos; });
}

// ---- filling

bool ConfigSongData::ManualParseFromString(std::string_view text) {
    // Rows with id 0 are left out, which the other readers do not do, and the result is true even
    // for an empty table.
    for (const auto line : SongLines(text))
        if (const auto row = RowFrom(Split(line, '\t')); row->id != 0) records.push_back(row);
    OnDataLoaded();
    return true;
}

// Holds the text by value, since the lines are views into it that must last over the pauses. It
// stops after each 65 rows, so 130 rows are read in two goes, and it pauses again after the index
// and after the popular songs and sub songs to spread the work.
Task<bool> ConfigSongData::ManualParseDataSequenceInSteps(std::string text) {
    constexpr int rowsInFrame = 65;
    int count = 0;
    for (const auto line : SongLines(text)) {
        records.push_back(RowFrom(Split(line, '\t')));
        if (++count % rowsInFrame == 0) co_await NextFrame();
    }
    OnDataLoaded();
    co_await NextFrame();
    FindPopularSongs();
    FilterOutSubSongs();
    co_await NextFrame();
    co_return !IsEmpty();
}

bool ConfigSongData::ManualParseDataSequence(std::string_view text) {
    for (const auto line : SongLines(text)) records.push_back(RowFrom(Split(line, '\t')));
    OnDataLoaded();
    FindPopularSongs();
    return !IsEmpty();
}

// This form folds other difficulties under their song but does not look for popular ones; the one
// for text does the reverse.
bool ConfigSongData::ManualParseDataSequence(const std::vector<SongDataItemDTO>& songs) {
    for (const auto& song : songs) records.push_back(RowFrom(song));
    OnDataLoaded();
    FilterOutSubSongs();
    return !IsEmpty();
}

void ConfigSongData::SetData(const Rows& rows) {
    records.insert(records.end(), rows.begin(), rows.end());
    OnDataLoaded();
    FindPopularSongs();
}

void ConfigSongData::AppendAutoContentForTest(const Row& row, int position) {
    // A position outside the list is moved to its start or end. The index is not rebuilt here.
    records.insert(records.begin() + std::clamp(position, 0, Count()), row);
}

// ---- finding

ConfigSongData::Row ConfigSongData::GetSongDataItemById(int id) {
    return FindRecordByIndex<&ConfigSongDataItem::id>(id);
}

ConfigSongData::Row ConfigSongData::GetSongDataItemById(int id, std::string_view lykId) {
    // Ids above 0 are looked up in the index; a song without one is searched by its lykID, and the
    // first match wins.
    if (id > 0) return GetSongDataItemById(id);
    const auto found = std::ranges::find_if(records, [&](const Row& row) { return row->lykID == lykId; });
    return found == records.end() ? Row() : *found;
}

ConfigSongData::Row ConfigSongData::GetSongDataItemById(std::string_view id) {
    const auto found = std::ranges::find_if(records, [&](const Row& row) { return row->IdToString() == id; });
    return found == records.end() ? Row() : *found;
}

int ConfigSongData::GetIndexSong(int id) const {
    const auto found = std::ranges::find_if(records, [&](const Row& row) { return row->id == id; });
    // Counts from 1, which leaves 0 for a song that is not here.
    return found == records.end() ? 0 : int(found - records.begin()) + 1;
}

std::vector<std::string> ConfigSongData::GetAllSongIds() const {
    std::vector<std::string> ids;
    for (const auto& row : records) ids.push_back(row->IdToString());
    return ids;
}

std::vector<std::string> ConfigSongData::GetAllIdSongs() const {
    std::vector<std::string> ids;
    for (const auto& row : records) ids.push_back(row->GetCorrectSongId());
    return ids;
}

ConfigSongData::Rows ConfigSongData::GetAllLocalSong() const {
    return Where([](const Row& row) { return row->IsLocalFile(); });
}

ConfigSongData::Rows ConfigSongData::GetSongsUnlockByLevel(int level) const {
    return Where([&](const Row& row) { return row->levelUnlock == level; });
}

ConfigSongData::Rows ConfigSongData::GetSongNormalWithLevel(int level) const {
    // For level 4, songs of levels 1 to 4 pass, while a song with level 0 does not.
    return Where(
        [&](const Row& row) { return row->priceRuby < 1 && row->levelUnlock > 0 && row->levelUnlock <= level; });
}

ConfigSongData::Rows ConfigSongData::GetListSongsWithCategory(int category) {
    return FindRecordsByIndex<&ConfigSongDataItem::Category>(category);
}

// The row is taken by value: a caller may pass an element of records itself, which the first erase
// would overwrite before the other lists are searched.
void ConfigSongData::RemoveFromList(Row row) {
    std::erase(records, row);
    std::erase(positions, row);
    if (listPopularSong) std::erase(*listPopularSong, row);
    for (size_t tab = 0; tab < cachedSongListFilter.Count(); ++tab) std::erase(cachedSongListFilter.ValueAt(tab), row);
}

void ConfigSongData::RemoveFromIndex(Row row) {
    RemoveFromList(row);
    // RemoveFromList leaves the index alone, so the id is deleted here to stop it from being
    // found.
    if (row->id > 0) DeleteRecordByIndex<&ConfigSongDataItem::id>(row->id);
}

// ---- the main catalogue. The index of ids keeps what goes here: the tutorial finds its song by it.

void ConfigSongData::SummarySongID() {
    auto& summary = *config::ConfigManager::Instance()->ConfigSongDataSummary;
    // What this kind of table put in before goes first, so a second call enters its songs afresh.
    // An id that another table has entered stays with that one.
    summary.CleanSongType(mSongType);
    auto& ids = summary.TotalIDConfig[mSongType];
    for (const auto& row : records) {
        if (summary.listSongDataSimple.Has(row->id)) continue;
        summary.listSongDataSimple[row->id] = ConfigSongDataSimple(*row, mSongType);
        ids.push_back(row->id);
    }
}

void ConfigSongData::FixWrongData() {
    // A link is only written when blanks were cut off, which the shorter length tells.
    for (const auto& row : records)
        for (auto* link : {&row->urlNoteData, &row->urlAudioFile})
            if (const auto trimmed = Trim(*link); trimmed.size() != link->size()) *link = std::string(trimmed);
}

void ConfigSongData::FilterCountry() {
    const auto code = PlayerCountry();
    auto& others = config::ConfigManager::Instance()->listSongsofOtherCountry;
    const auto isOffered = [&](const Row& row) { return row->country == "GL" || row->IsCountrySupport(code); };
    // Taken before the erase below, which would leave nothing to collect. For VN a song with US;VN
    // or GL stays, and one with US alone goes to the others.
    others = Where(std::not_fn(isOffered));
    std::erase_if(records, std::not_fn(isOffered));
}

std::string ConfigSongData::PlayerCountry() {
    const auto code = Upper(config::GeoLocationManager::Instance()->GetCountryCode());
    // An unknown country reads as GL, the mark of songs that FilterCountry keeps for everyone.
    return code.empty() ? "GL" : code;
}

void ConfigSongData::FilterOutTutorialSongs() {
    std::erase_if(records, [](const Row& row) { return ContainsIgnoringCase(row->songName, "tutorial"); });
}

}  // namespace songs
