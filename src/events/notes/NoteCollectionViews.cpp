/*
 * Shows the service's counts in three places and holds no count of its own. The session counter
 * follows an event, the gain is handed in by its caller, and the popup reads the progress when it
 * is set. The popup's play button also picks a song to start.
 */
#include "events/notes/NoteCollectionViews.h"

#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/unlock/SongUtilities.h"

namespace events {

REGISTER_COMPONENT(NoteCollectionSessionCounter);
REGISTER_COMPONENT(NoteCollectionInfoController);
REGISTER_COMPONENT(NoteCollectionPopup);

static Shared<NoteCollectionService> Notes() { return app::KeshGDKServiceLoader::GetService<NoteCollectionService>(); }

void NoteCollectionSessionCounter::Describe(TypeBuilder<NoteCollectionSessionCounter>& t) {
    t.Base<Component>();
    t.Fields<&NoteCollectionSessionCounter::_prefix, &NoteCollectionSessionCounter::_counterText>();
}

void NoteCollectionSessionCounter::OnCreate() {
    Notes()->OnNoteCountChanged.Add(this, &NoteCollectionSessionCounter::OnNoteCount);
    // The event tells of changes only, so the count so far is fetched once; a counter created late
    // is right from the start.
    OnNoteCount(Notes()->GetGameplaySessionNoteCount());
}

void NoteCollectionSessionCounter::OnNoteCount(int count) { _counterText->SetText(_prefix + std::to_string(count)); }

// ---- the gain

void NoteCollectionInfoController::Describe(TypeBuilder<NoteCollectionInfoController>& t) {
    t.Base<Component>();
    t.Fields<&NoteCollectionInfoController::item, &NoteCollectionInfoController::amount>();
}

void NoteCollectionInfoController::SetData(int noteCount) {
    Object()->SetActive(noteCount > 0);
    if (noteCount <= 0) return;
    const auto show = [this](double notes) { amount->SetText(Format("+{0}", ToInt(notes))); };
    // The tween begins after 0.2 seconds; until then the label would still show its former text.
    // The full amount stands there after one second.
    show(0);
    FadeTo(item, 1, 0.5f).From(0).Delay(0.2f);
    TweenValue(this, 0, noteCount, 0.8f, show).Delay(0.2f);
}

// ---- the popup

void NoteCollectionPopup::Describe(TypeBuilder<NoteCollectionPopup>& t) {
    using P = NoteCollectionPopup;
    t.Base<SVView>();
    t.Fields<&P::_progressCountText, &P::_progressSlider, &P::_button, &P::_closeButton>();
}

void NoteCollectionPopup::OnCreate() {
    _button->OnClick.Add(this, &NoteCollectionPopup::OnPlayButtonClick);
    _closeButton->OnClick.Add(this, &NoteCollectionPopup::OnCloseButtonClick);
}

// Text and bar both take the current count, so the popup is already at the final value while the
// counter at the top may still be growing.
void NoteCollectionPopup::OnSet(const Value&) {
    const auto service = Notes();
    _progressCountText->SetText(service->ProgressText(service->GetCurrentProgressCount()));
    _progressSlider->Set(service->ProgressShare(service->GetCurrentProgressCount()));
}

void NoteCollectionPopup::OnPlayButtonClick() {
    OnClose();
    StartGame();
    Notes()->Analytic->LogPlaySongInFeaturePopup();
}

void NoteCollectionPopup::OnCloseButtonClick() {
    Notes()->Analytic->LogCloseFeaturePopup();
    OnClose();
}

// A song that the player has won, else the one that he played last, else any that is open.
void NoteCollectionPopup::StartGame() {
    using songs::SongUtilities;
    // A list of its own, since the locked songs are erased from it.
    auto open = ChallengeSongs::All();
    std::erase_if(open, [](const auto& song) { return !SongUtilities::IsSongUnlock(song); });
    // Searches only the open songs, in their listed order: if B and C are in the player's data, B
    // is played.
    const auto won = std::ranges::find_if(
        open, [](const auto& song) { return player::PlayerDataService::Instance()->IsSongUnlock(song); });
    auto song = won != open.end() ? *won : player::GlobalService::Instance()->CurrentSongPlay();
    // A won song passes this test, as it came from the open ones; it is there for the last played
    // song. If nothing is open, song becomes null and no game starts.
    if (!SongUtilities::IsSongUnlock(song)) song = open.empty() ? nullptr : Random::Pick(open);
    if (song) ChallengeSongs::Play(song, player::GAME_PLAY_MODE::NORMAL, "note_collection_popup");
}

}  // namespace events
