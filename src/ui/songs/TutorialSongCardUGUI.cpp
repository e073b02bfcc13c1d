/*
 * Fills a card from one song and passes on what its buttons ask: Play to the session and the scene
 * change, the previews to PlaySongPreviewManager. It keeps no playing state of its own; OnFrame
 * asks the manager and shows one of the two preview buttons. SetConfigSongModel has to come before
 * the operations, which read the song.
 */
#include "ui/songs/TutorialSongCardUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "content/rows/SongRowConverter.h"
#include "engine/ui/Image.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace songcards {

REGISTER_COMPONENT(TutorialSongCardUGUI);

void TutorialSongCardUGUI::Describe(TypeBuilder<TutorialSongCardUGUI>& t) {
    using C = TutorialSongCardUGUI;
    t.Base<Component>();
    t.Fields<&C::songCardBG, &C::cover, &C::title, &C::artist, &C::playPreviewButton, &C::pausePreviewButton>();
    t.Operations<&C::Play, &C::PlayPreview, &C::PausePreview>();
}

void TutorialSongCardUGUI::SetConfigSongModel(Song newSong) {
    song = std::move(newSong);
    // Comes before coverUrl is read, so that the cover is loaded from the song as this check
    // leaves it.
    content::SongRowConverter::CheckValidSongCover(song);
    cover->UpdateImageURL(song->coverUrl);
    title->SetText(song->songName);
    artist->SetText(song->singerName);
}

void TutorialSongCardUGUI::Play() {
    const auto session = player::GlobalService::Instance();
    // Leaves before OnPlayClick, so listeners hear nothing of a tap that starts no song.
    if (session->CheckConditionPlaySongWithJapan()) return;
    OnPlayClick.Raise();
    // The session must have the song before the change to the main game is asked for.
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    Guarded([&] { analytics::AnalyticsHelper::LogSongClick(song, "normal"); });
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
    navigation::FirstSongStart::NoteAsFirstPlayed(song);
}

void TutorialSongCardUGUI::PlayPreview() {
    // The clip is played from this callback, whereas OnPlayPreview is raised once the request is
    // made, loaded or not.
    const auto onLoaded = [](Song, Asset<AudioClip> clip) {
        songs::AudioEffectManager::Instance()->PlayPreviewSong(clip, 1);
    };
    songs::PlaySongPreviewManager::Instance()->PlayPreview(song, {this, onLoaded});
    OnPlayPreview.Raise();
}

void TutorialSongCardUGUI::PausePreview() {
    songs::PlaySongPreviewManager::Instance()->StopPreviewById(song->id, song->lykID);
    OnPausePreview.Raise();
}

// Previews also begin and end by themselves, and by other cards.
void TutorialSongCardUGUI::OnFrame() {
    // Without a song this is false, and the play button shows.
    const bool sounds = song && songs::PlaySongPreviewManager::Instance()->IsSongPlaying(song->id, song->lykID);
    playPreviewButton->SetActive(!sounds);
    pausePreviewButton->SetActive(sounds);
}

}  // namespace songcards
