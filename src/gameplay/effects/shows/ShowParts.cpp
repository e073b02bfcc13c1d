/*
 * Puts the cover of the current song, or the mark of its difficulty, into a show. The current song
 * is asked of GlobalService at the time of each use, so a song that is missing is dealt with here
 * and not by the caller. Covers come through callbacks, by which time another song may be the
 * current one.
 */
#include "gameplay/effects/shows/ShowParts.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/pictures/ResourcesManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace gameplay {

namespace {

std::string CurrentCoverId() {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    return song ? song->squareCover : "";
}

}  // namespace

void ShowDefaultCover(const Ref<Image>& album) {
    album->sprite = app::Singleton::GameConfigManager()->GameInfo()->DefaultSongCover();
}

void ShowCoverOfCurrentSong(const Ref<Image>& album) {
    const auto id = CurrentCoverId();
    if (id.empty())
        return app::LogV2::LogWarning("Failed to load song cover, the current song may not have cover: \nno address");
    const auto show = [album, id](Asset<Sprite> cover) {
        // The id from the time of the request is compared with that of the song current now, so a
        // late cover can't replace a newer song's picture.
        if (cover && id == CurrentCoverId()) album->sprite = cover;
    };
    const auto fail = [](std::string error) {
        app::LogV2::LogError("Failed to load song cover from resources: " + error);
    };
    assets::SongDataUtilities::LoadCoverImage(id, {album, show}, {album, fail});
}

void ShowByDifficulty(const std::vector<Ref<SceneObject>>& choices, int difficultiesEach) {
    static constexpr std::string_view difficulties[] = {"easy", "normal", "hard", "expert", "master", "hell"};
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    const auto found = std::ranges::find(difficulties, song ? Lower(song->difficulty) : "");
    if (found == std::end(difficulties)) return;
    // With two difficulties for each choice, "hard" at index 2 gives 2 / 2 = 1, the second choice,
    // while "easy" and "normal" both give 0.
    const auto chosen = (found - difficulties) / difficultiesEach;
    for (std::ptrdiff_t place = 0; const auto& choice : choices) choice->SetActive(place++ == chosen);
}

}  // namespace gameplay
