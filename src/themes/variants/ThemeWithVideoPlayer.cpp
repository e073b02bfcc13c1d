/*
 * Shows a mood by swapping two players on bgSprite: ShowClip hands the picture to the idle player
 * if that one is prepared, then starts the routine that loads the following mood's clip into
 * whichever player is idle now. _activeVideoPlayer decides the two roles, so InitThemeVisual sets
 * it before the base class runs and before a change of mood or a pause uses it.
 */
#include "themes/variants/ThemeWithVideoPlayer.h"

#include "app/LogV2.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "themes/core/Indexed.h"

namespace themes {

void ThemeWithVideoPlayer::InitThemeVisual() {
    _activeVideoPlayer = _videoPlayerA;
    _videoPlayerA->OnPrepared.Add(this, &ThemeWithVideoPlayer::OnFirstClipPrepared);
    ThemeController::InitThemeVisual();
    if (bgSprite) _initialBgScale = bgSprite->Object()->LocalScale();
}

void ThemeWithVideoPlayer::OnFirstClipPrepared() {
    _videoPlayerA->OnPrepared.Remove(this, &ThemeWithVideoPlayer::OnFirstClipPrepared);
    if (_videoPlaceHolder) After(this, 0.1, [this] { _videoPlaceHolder->Object()->SetActive(false); });
}

Routine ThemeWithVideoPlayer::DelayChangeBG(float, int index) {
    ChangeBgMainSprite(index);
    co_await NextFrame();
}

void ThemeWithVideoPlayer::ChangeBgMainSprite(int mood) {
    // ValidateMoodIndex maps the mood by the size of the list, so an empty list is turned away
    // first.
    if (_moodVideoClips.empty()) return app::LogV2::LogWarning("No Mood Video Clips in this theme");
    const int index = ValidateMoodIndex(mood);
    ShowClip(index);
    AnnounceBackground(index);
}

void ThemeWithVideoPlayer::ShowClip(int index) {
    // Nothing needs swapping while the first player is active and already holds this clip; the
    // targets alone are set.
    if (_activeVideoPlayer == _videoPlayerA && _videoPlayerA->Clip() == EntryAt(_moodVideoClips, index)) {
        _videoPlayerA->SetTarget(bgSprite);
        _videoPlayerB->SetTarget(nullptr);
    } else if (const auto next = Inactive(); next->IsPrepared()) {
        _activeVideoPlayer->Stop();
        _activeVideoPlayer->SetTarget(nullptr);
        next->SetTarget(bgSprite);
        next->Play();
        _activeVideoPlayer = next;
        if (_videoPlaceHolder) _videoPlaceHolder->Object()->SetActive(false);  // also where the first clip never came
        PlayVideoZoomEffect();
    } else {
        // Returning here also leaves a running prewarming alone, so the clip it prepares can still
        // serve a later change.
        return;
    }
    prewarming.Stop();
    prewarming = RunRoutine(PrewarmNextClip());
}

Routine ThemeWithVideoPlayer::PrewarmNextClip() {
    const auto core = gameplay::GamePlayCore::Instance();
    while (core && core->MoodMap().empty() && core->noteDatas.empty()) co_await NextFrame();  // not set up yet
    co_await Seconds(0.2);
    // Without a core, or without a clip for the next mood, the idle player keeps what it had.
    if (!core || !HasIndex(_moodVideoClips, core->GetNextMoodValue())) co_return;
    Inactive()->SetClip(EntryAt(_moodVideoClips, core->GetNextMoodValue()));
    Inactive()->Prepare();
}

void ThemeWithVideoPlayer::PlayVideoZoomEffect() {
    if (!bgSprite) return;
    const auto& picture = bgSprite->Object();
    // A zoom cut short would leave the picture enlarged, so the next one starts from the stored
    // scale. It grows to 1.2 times that by 0.18 s and shrinks back until 1.38 s.
    picture->SetLocalScale(_initialBgScale);
    _videoZoomTween.Kill();
    _videoZoomTween = Sequence(this);
    _videoZoomTween.Append(ScaleTo(picture, _initialBgScale * 1.2f, 0.18f))
        .Insert(0, FadeTo(bgSprite, 1, 0.15f))
        .Insert(0.18f, ScaleTo(picture, _initialBgScale, 1.2f).With(Ease::Linear));
}

void ThemeWithVideoPlayer::OnPauseApp(bool paused) {
    if (!paused) return _activeVideoPlayer->Play();
    _videoPlayerA->Pause();
    _videoPlayerB->Pause();
}

void ThemeWithVideoPlayer::Describe(TypeBuilder<ThemeWithVideoPlayer>& t) {
    using T = ThemeWithVideoPlayer;
    t.Base<ThemeController>();
    t.Fields<&T::_moodVideoClips, &T::_videoPlayerA, &T::_videoPlayerB, &T::_videoPlaceHolder>();
}
REGISTER_COMPONENT(ThemeWithVideoPlayer);

}  // namespace themes
