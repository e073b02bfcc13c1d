#include "ui/songs/LitSongCard.h"

#include "config/ConfigManager.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace songcards {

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
    if (const auto today = session->songOfTheDayID())
        if (const auto song = catalogue->GetSongDataItemById(today->id)) return song;

    const auto service = player::PlayerDataService::Instance();
    const auto isNext = [&](const Song& song) {
        return song && service->GetTotalStarWithSongId(song) == 0 && CheckSongUnlock(song);
    };
    if (isNext(ConfigSongModel())) return ConfigSongModel();
    const auto& songs = catalogue->GetAllSongInRecord();
    const auto next = std::ranges::find_if(songs, isNext);
    return next == songs.end() ? session->CurrentSongPlay() : *next;
}

}  // namespace songcards
