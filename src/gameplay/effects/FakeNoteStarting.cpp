/*
 * Shows the song on the start tile and puts a burst and a fade between the tap and the start of
 * the run. A tap locks the tile, and the delayed Begin hands the same event to the base class,
 * which asks the board to start. Whether that worked is read from the board: the tile then
 * destroys itself, or goes back to waiting.
 */
#include "gameplay/effects/FakeNoteStarting.h"

#include "engine/motion/After.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

namespace {

constexpr float FadeSeconds = 0.5f;

void Show(const std::vector<Ref<SceneObject>>& parts, bool on) {
    for (const auto& part : parts)
        if (part) part->SetActive(on);
}

}  // namespace

void FakeNoteStarting::OnStart() {
    Wait();
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    if (song && _songName) _songName->SetText(song->songName);
    if (song && _authorName) _authorName->SetText(song->singerName);
}

void FakeNoteStarting::Wait() {
    isTapped = false;
    Show(explosionPerfect, false);
    Show(appearStates, true);
}

void FakeNoteStarting::OnPointerClick(const PointerEvent& event) {
    // Further taps are dropped until Wait unlocks the tile, so one burst leads to one Begin.
    if (isTapped || !CheckConditionToStart()) return;
    isTapped = true;
    const float seconds = Burst();
    After(this, seconds, &FakeNoteStarting::FadeAway);
    // With a burst of 1 second the fade starts at 1 and the run at 1.5. The event is captured by
    // copy, because the caller's is gone by then.
    After(this, seconds + FadeSeconds, [this, event] { Begin(event); });
}

float FakeNoteStarting::Burst() {
    Show(explosionPerfect, false);
    Show(appearStates, false);
    HapticFeedbackController::Instance()->TileHaptic();
    songs::AudioEffectManager::Instance()->PlayStartBtnSound({}, 0.8f);
    const auto burst = explosionPerfect.empty() ? nullptr : explosionPerfect.front();
    // Without a burst the fade follows directly, and the run comes after half a second.
    if (!burst) return 0;
    // A copy bursts, so that the template is there for another tap if the board refuses this one.
    const auto shown = Instantiate(burst, Object());
    shown->SetActive(true);
    shown->SetParent(Object()->Parent());
    const auto motion = shown->GetComponent<Animator>();
    // One second stands in for a burst that has no animator to tell its length.
    const float seconds = motion ? motion->Length() : 1;
    Destroy(shown, seconds);
    return seconds;
}

void FakeNoteStarting::FadeAway() {
    if (_animator) _animator->Play("tilestart_with_effect_fade");
}

// One that the board refuses waits on.
void FakeNoteStarting::Begin(const PointerEvent& event) {
    TileStart::OnPointerClick(event);
    const auto core = GamePlayCore::Instance();
    // Also taken when there is no board at all.
    if (!core || !core->isPlaying) return Wait();
    Destroy(Object());
}

void FakeNoteStarting::Describe(TypeBuilder<FakeNoteStarting>& t) {
    using F = FakeNoteStarting;
    t.Base<TileStart>();
    t.Fields<&F::appearStates, &F::explosionPerfect, &F::_songName, &F::_authorName, &F::_animator>();
}
REGISTER_COMPONENT(FakeNoteStarting);

}  // namespace gameplay
