/*
 * Shows the rings and the word from `Play` until `StopAndClear`, while one routine repeats the
 * sound that points to the tile. Whether the main particle system is playing decides if a new
 * start is accepted, if the routine goes on and if words may be seen.
 */
#include "gameplay/effects/StartNoteIdleFX.h"

#include "engine/data/Localization.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/WorldText.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

namespace {

constexpr float FirstHintSeconds = 5.3f;
constexpr float HintSeconds = 4;

}  // namespace

void StartNoteIdleFX::OnCreate() {
    ResetIdleStartingText();
    ShowWords(false);
}

void StartNoteIdleFX::Play() {
    // A second call while the rings are moving changes nothing, so the wait for the first sound
    // does not begin again.
    if (!_mainSystem || !_mainSystem->IsStopped()) return;
    _fxPlayingRoutine.Stop();
    _fxPlayingRoutine = RunRoutine(PlayAndHint());
}

Routine StartNoteIdleFX::PlayAndHint() {
    _mainSystem->Play();
    ShowWords(true);
    co_await Seconds(FirstHintSeconds);
    songs::AudioEffectManager::Instance()->PlayActionPhaseHandHint();
    // The sounds come 5.3 s after the start, then at 9.3 s, 13.3 s and so on.
    while (_mainSystem->IsPlaying()) {
        co_await Seconds(HintSeconds);
        songs::AudioEffectManager::Instance()->PlayActionPhaseHandHint();
    }
}

void StartNoteIdleFX::StopAndClear() {
    // The routine may be in the middle of a wait; stopping it keeps its next sound from coming
    // after the tap.
    _fxPlayingRoutine.Stop();
    if (_mainSystem) _mainSystem->StopAndClear();
    ShowWords(false);
}

void StartNoteIdleFX::SetStartTextSprite(const Asset<Sprite>& picture) {
    if (!_startTextSystem) return;
    _startTextSystem->sprite = picture;
    _startTextSystem->SetEnabled(picture != nullptr);
    ShowWords(_mainSystem && _mainSystem->IsPlaying());
}

void StartNoteIdleFX::ShowWords(bool on) {
    if (!_startWords) return;
    _startWords->SetText(Localization::Get("board.begin"));
    // A picture takes the place of the words, so the two are not shown together.
    _startWords->SetEnabled(on && !(_startTextSystem && _startTextSystem->sprite));
}

void StartNoteIdleFX::Describe(TypeBuilder<StartNoteIdleFX>& t) {
    t.Base<Component>();
    t.Fields<&StartNoteIdleFX::_mainSystem, &StartNoteIdleFX::_startTextSystem,
             &StartNoteIdleFX::_defaultStartTextSprite, &StartNoteIdleFX::_startWords>();
}
REGISTER_COMPONENT(StartNoteIdleFX);

}  // namespace gameplay
