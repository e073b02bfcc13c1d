/*
 * Thin helpers over the catalogue, the session and the player's records. Lookups come back empty
 * while there is no catalogue, so callers must expect no songs or a null one.
 */
#include "events/ChallengeSongs.h"

#include "config/ConfigManager.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/SceneManager.h"

namespace events {

std::vector<ChallengeSongs::Song> ChallengeSongs::All() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    auto all = catalogue ? catalogue->GetAllSong() : std::vector<Song>();
    // Only this list gets shorter; the catalogue keeps its songs.
    std::erase_if(all, [](const Song& song) { return song->Types_S() == songs::SongTypes::AUTO_GENERATED; });
    return all;
}

ChallengeSongs::Song ChallengeSongs::Find(int id) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    // An id of 0 or less is no song, which also covers texts that are no number, as they arrive
    // here as 0.
    return catalogue && id > 0 ? catalogue->GetSongDataItemById(id) : nullptr;
}

int ChallengeSongs::DifficultyIndex(const Song& song) {
    constexpr std::string_view names[] = {"easy", "normal", "hard", "expert", "master", "hell"};
    const auto found = std::ranges::find(names, Lower(song->difficulty));
    // "Hard" is found at index 2 and gives 3, which leaves 0 for names not in the list.
    return found == std::end(names) ? 0 : static_cast<int>(found - std::begin(names)) + 1;
}

void ChallengeSongs::Play(const Song& song, player::GAME_PLAY_MODE mode, const std::string& from) {
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, mode, from, "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

void ChallengeSongs::Give(const Song& song, player::UNLOCK_METHOD method) {
    const auto record = player::PlayerDataService::Instance()->GetSongData(song);
    // A record whose method is 0 or less is treated like no record at all; a method above 0 stays
    // untouched.
    if (!record || record->unlockMethod <= 0) songs::SongUtilities::UnlockSong(song, method, "");
}

}  // namespace events
