/*
 * Runs the tutorial's start tiles: one component hands out the two tiles, another plays one of two
 * demonstrations, and a tile turns its buttons' clicks into a click on itself. The demonstration's
 * clips call back for sound and for the start button, which has scale 0 until then.
 */
#include "gameplay/tiles/start/NewTutorialController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace gameplay {

void NewTutorialController::Describe(TypeBuilder<NewTutorialController>& t) {
    t.Base<Component>();
    t.Fields<&NewTutorialController::_tutorialVideo, &NewTutorialController::_tutorialStartNote>();
}
REGISTER_COMPONENT(NewTutorialController);

// --- the board that plays itself

void NewVideoTutorial::Play(int index) {
    // Any other index hides the whole object and leaves the animator alone.
    if (index != 1 && index != 2) return Object()->SetActive(false);
    _animator->Play(index == 1 ? VIDEO_ANIM_1 : VIDEO_ANIM_2);
}

void NewVideoTutorial::PopupStartBtn() {
    // A clip may call this again, but only the first call starts the tween. The flag is not reset,
    // so the button stays out when the other clip plays.
    if (!std::exchange(_isPopupStartBtn, true)) ScaleTo(_startBtn, 1, 0.5f).With(Ease::OutBounce);
}

void NewVideoTutorial::PlayClip(const Asset<AudioClip>& clip) {
    // One source serves both clips, so a new clip takes the place of the one before.
    const auto source = Object()->GetOrAddComponent<AudioSource>();
    source->SetClip(clip);
    source->Play();
}

void NewVideoTutorial::Describe(TypeBuilder<NewVideoTutorial>& t) {
    using T = NewVideoTutorial;
    t.Base<Component>();
    t.Fields<&T::_animator, &T::_startBtn, &T::_musicTextClip, &T::_musicNoTextClip>();
    t.Operations<&T::PopupStartBtn, &T::PlayTextAudioClip, &T::PlayNoTextAudioClip>();
}
REGISTER_COMPONENT(NewVideoTutorial);

// --- its tile

void TileStartVideo::OnCreate() {
    TileStart::OnCreate();
    for (const auto& button : _startBtns) button->OnClick.Add(this, &TileStartVideo::OnClickStartBtn);
}

void TileStartVideo::OnStart() {
    TileStart::OnStart();
    // Follows the base's OnStart, so that this setting has the last word.
    ToggleInteractableState(true);
    UpdateSongInfo();
}

void TileStartVideo::UpdateSongInfo() {
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    // With no current song the labels keep the text they have.
    if (!song) return;
    _songName->SetText(song->songName);
    _authorName->SetText(song->singerName);
}

void TileStartVideo::Describe(TypeBuilder<TileStartVideo>& t) {
    t.Base<TileStart>();
    t.Fields<&TileStartVideo::_startBtns, &TileStartVideo::_songName, &TileStartVideo::_authorName>();
}
REGISTER_COMPONENT(TileStartVideo);

}  // namespace gameplay
