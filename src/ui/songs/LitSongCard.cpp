/*
 * Picks one song from the catalogue and the player's progress and shows it on a card whose content
 * is hidden when there is none. Refresh hands the choice to the base card. The choice in turn
 * looks at the song already shown, so that refreshing does not swap one unplayed song for another.
 */
#include "ui/songs/LitSongCard.h"

#include "config/ConfigManager.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"

namespace songcards {

using songs::SongUtilities;

REGISTER_COMPONENT(LitSongCard);

void LitSongCard::Describe(TypeBuilder<LitSongCard>& t) { t.Base<SongCardUGUI>(); }

void LitSongCard::Refresh() {
    SetConfigSongModel(Choose());
    if (const auto shown = Object()->Child(0)) shown->SetActive(bool(ConfigSongModel()));
}

SongCardUGUI::Song LitSongCard::Choose() const {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const auto session = player::GlobalService::Instance();
    if (!catalogue) return nullptr;
    constexpr int daysSongFromLevel = 3;  // until then the card leads through the open songs
    const auto service = player::PlayerDataService::Instance();
    // Level 2 skips the song of the day and level 3 gets it. If it is still locked, the search
    // goes on below.
    if (const auto today = session->songOfTheDayID();
        today && service->GetPlayerData()->LevelNew() >= daysSongFromLevel)
        if (const auto song = catalogue->GetSongDataItemById(today->id); CheckSongUnlock(song)) return song;

    const auto isNext = [&](const Song& song) {
        return song && service->GetTotalStarWithSongId(song) == 0 && CheckSongUnlock(song) &&
               !session->IsSongOfTheDay(song->lykID, song->id);
    };
    const auto& songs = catalogue->GetAllSongInRecord();
    // The song that it shows stays, if the catalogue still has it.
    const auto shown = std::ranges::find_if(
        songs, [&](const Song& song) { return ConfigSongModel() && song->Equals(*ConfigSongModel()); });
    // The shown song has to pass the same test again, so the first star on it moves the card on.
    if (shown != songs.end() && isNext(*shown)) return *shown;
    const auto next = std::ranges::find_if(songs, isNext);
    if (next != songs.end()) return *next;
    if (const auto last = session->CurrentSongPlay(); !last || SongUtilities::MayBePlayedAgain(last)) return last;
    // Reached when the last song may not be played again; then the first open one stands in.
    const auto open = std::ranges::find_if(songs, CheckSongUnlock);
    return open == songs.end() ? nullptr : *open;
}

}  // namespace songcards
