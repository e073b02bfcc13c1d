/*
 * Answers questions about the running game from services that already exist. The song questions
 * build on each other: WasPlayed asks RecordOf, which asks LoadedProfile, and a missing link
 * yields null or false instead of an error.
 */
#include "analytics/events/GameState.h"

#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace analytics {

Ref<player::GlobalService> RunningSession() { return Existing<player::GlobalService>(); }
Ref<player::PlayerDataService> ProfileService() { return Existing<player::PlayerDataService>(); }

Shared<player::PlayerDataModel> LoadedProfile() {
    const auto service = ProfileService();
    return service && service->IsInit() ? service->GetPlayerData() : nullptr;
}

bool IsTutorialDone() {
    const auto service = ProfileService();
    return service && service->isTutorialDone();
}

Shared<player::PlayerSongModel> RecordOf(const Shared<songs::ConfigSongDataItem>& song) {
    const auto profile = LoadedProfile();
    return profile && song ? profile->GetPlayerSongData(song->GetCorrectSongId()) : nullptr;
}

bool WasPlayed(const Shared<songs::ConfigSongDataItem>& song) {
    const auto record = RecordOf(song);
    // A score of 0 counts as played; a negative one marks a record without a play.
    return record && record->score >= 0;
}

songs::ConfigSongDataItem& RowOf(const Shared<songs::ConfigSongDataItem>& song) {
    // One blank row is shared by callers without a song, so nobody may write to it.
    static songs::ConfigSongDataItem blank;
    return song ? *song : blank;
}

songs::SongTypes TypeOfSong(const Shared<songs::ConfigSongDataItem>& song) {
    try {
        return RowOf(song).Types_S();
    } catch (const std::invalid_argument&) {
        return songs::SongTypes::NONE;
    }
}

}  // namespace analytics
