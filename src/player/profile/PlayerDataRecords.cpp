/*
 * Lists, record by record, the fields the type builder is given, and keeps two small per-song
 * counters as plain vectors. Both counters look songs up by a linear search on songId, and the
 * code here adds a row only when none is found, so a song keeps one row. Reads leave the lists
 * alone: a missing song shows as -1 plays, a null item or 0 views.
 */
#include "player/profile/PlayerDataRecords.h"

namespace player {

void CloudLoginResult::Describe(TypeBuilder<CloudLoginResult>& t) {
    t.Fields<&CloudLoginResult::result_code, &CloudLoginResult::extra, &CloudLoginResult::is_new,
             &CloudLoginResult::server_time, &CloudLoginResult::data>();
}

void SyncTimeResult::Describe(TypeBuilder<SyncTimeResult>& t) {
    t.Fields<&SyncTimeResult::result_code, &SyncTimeResult::server_time>();
}

void LinkAccountResult::Describe(TypeBuilder<LinkAccountResult>& t) {
    t.Fields<&LinkAccountResult::result_code, &LinkAccountResult::extra, &LinkAccountResult::data>();
}

void EndGameData::Describe(TypeBuilder<EndGameData>& t) { t.Fields<&EndGameData::StarsEarned>(); }

void SongEndlessInfo::Describe(TypeBuilder<SongEndlessInfo>& t) {
    t.Fields<&SongEndlessInfo::songId, &SongEndlessInfo::totalPlay>();
}

void ListSongEndlessInfo::Describe(TypeBuilder<ListSongEndlessInfo>& t) {
    t.Fields<&ListSongEndlessInfo::songEndlessInfos>();
}

void SpecialSongItemData::Describe(TypeBuilder<SpecialSongItemData>& t) {
    t.Fields<&SpecialSongItemData::songId, &SpecialSongItemData::adsViewed>();
}

void SpecialSongData::Describe(TypeBuilder<SpecialSongData>& t) { t.Fields<&SpecialSongData::specialSongViewed>(); }

// The flag becomes the first count, as 0 or 1, and later calls add one whatever the flag says.
// Add(7, false) twice gives 0 and then 1; Add(7, true) gives 1 at once.
void ListSongEndlessInfo::Add(int songId, bool adsWatched) {
    const auto entry = std::ranges::find(songEndlessInfos, songId, &SongEndlessInfo::songId);
    if (entry == songEndlessInfos.end())
        songEndlessInfos.push_back({songId, adsWatched});
    else
        ++entry->totalPlay;
}

int ListSongEndlessInfo::GetTotalPlay(int songId) const {
    const auto entry = std::ranges::find(songEndlessInfos, songId, &SongEndlessInfo::songId);
    return entry == songEndlessInfos.end() ? -1 : entry->totalPlay;
}

void SpecialSongData::AddView(int songId) { ++Entry(songId).adsViewed; }
void SpecialSongData::UpdateView(int songId, int adsViewed) { Entry(songId).adsViewed = adsViewed; }

// The pointer leads into the vector, so it holds only until AddView or UpdateView adds a row.
const SpecialSongItemData* SpecialSongData::GetItemData(int songId) const {
    const auto entry = std::ranges::find(specialSongViewed, songId, &SpecialSongItemData::songId);
    return entry == specialSongViewed.end() ? nullptr : &*entry;
}

int SpecialSongData::GetViewItemData(int songId) const {
    const auto* entry = GetItemData(songId);
    return entry ? entry->adsViewed : 0;
}

// Creates the row with 0 views when it is missing, which lets AddView and UpdateView write without
// a check.
SpecialSongItemData& SpecialSongData::Entry(int songId) {
    const auto entry = std::ranges::find(specialSongViewed, songId, &SpecialSongItemData::songId);
    return entry == specialSongViewed.end() ? specialSongViewed.emplace_back(songId) : *entry;
}

}  // namespace player
