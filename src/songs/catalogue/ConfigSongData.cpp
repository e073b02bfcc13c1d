#include "songs/catalogue/ConfigSongData.h"

#include "engine/base/Text.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {

ConfigSongData::ConfigSongData() : GConfigDataTable("ConfigSongData") {}

template <class Test>
ConfigSongData::Rows ConfigSongData::Where(Test test) const {
    Rows found;
    std::ranges::copy_if(records, std::back_inserter(found), test);
    return found;
}

void ConfigSongData::OnDataLoaded() {
    using C = ConfigSongDataItem;
    RebuildIndexFields<&C::id, &C::difficulty, &C::Category>();
}

// ---- filling

bool ConfigSongData::ManualParseFromString(std::string_view) { return true; }
Task<bool> ConfigSongData::ManualParseDataSequenceInSteps(std::string text) {
    return ReadyTask(ManualParseDataSequence(std::string_view(text)));
}
bool ConfigSongData::ManualParseDataSequence(std::string_view) { return !IsEmpty(); }
bool ConfigSongData::ManualParseDataSequence(const std::vector<SongDataItemDTO>&) { return !IsEmpty(); }

void ConfigSongData::SetData(const Rows& rows) {
    records.insert(records.end(), rows.begin(), rows.end());
    OnDataLoaded();
}

void ConfigSongData::AppendAutoContentForTest(const Row& row, int position) {
    records.insert(records.begin() + std::clamp(position, 0, Count()), row);
}

// ---- finding

ConfigSongData::Row ConfigSongData::GetSongDataItemById(int id) {
    return FindRecordByIndex<&ConfigSongDataItem::id>(id);
}

ConfigSongData::Row ConfigSongData::GetSongDataItemById(int id, std::string_view lykId) {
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
    return Where(
        [&](const Row& row) { return row->priceRuby < 1 && row->levelUnlock > 0 && row->levelUnlock <= level; });
}

ConfigSongData::Rows ConfigSongData::GetListSongsWithCategory(int category) {
    return FindRecordsByIndex<&ConfigSongDataItem::Category>(category);
}

void ConfigSongData::RemoveFromIndex(Row row) {
    std::erase(records, row);
    if (row->id > 0) DeleteRecordByIndex<&ConfigSongDataItem::id>(row->id);
}

void ConfigSongData::SummarySongID() {}
void ConfigSongData::FixWrongData() {}
void ConfigSongData::FilterCountry() {}
void ConfigSongData::FilterOutTutorialSongs() {}

}  // namespace songs
