/*
 * Lets the player set the audio offset by tapping, by slider or by buttons. OnCreate fits the clip
 * to the range of the offset, OnSet loads the stored values and derives the point's speed from
 * that clip, and OnAfterShow starts clip and point together. Each input ends in currentValue,
 * which stays unsaved until ButtonDone_OnClick. Hiding or pausing stops the run, and a resume
 * starts it afresh from startPos, since point and sound must begin at the same moment.
 */
#include "ui/home/settings/SyncMusicPopup.h"

#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/draw/Screen.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/ElementTweens.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/audio/AudioEffectManager.h"

namespace home {

using config::GameConst;
using songs::AudioEffectManager;

using songs::AudioDeviceDetector;

REGISTER_COMPONENT(SyncMusicPopup);

void SyncMusicPopup::Describe(TypeBuilder<SyncMusicPopup>& t) {
    using S = SyncMusicPopup;
    t.Base<SVView>();
    t.Fields<&S::audioSource, &S::scrollbar, &S::minValue, &S::maxValue, &S::stepValue, &S::syncTimeTxt, &S::yellowLine,
             &S::leftPos, &S::rightPos, &S::startPos, &S::runningPoint, &S::resetBtn, &S::doneBtn, &S::confirmPopup,
             &S::hideToggle>();
    t.Operations<&S::OnClickPinkGround, &S::OnScrollbarChange, &S::ButtonDecrease_OnClick, &S::ButtonIncrease_OnClick,
                 &S::OnDcrDown, &S::OnIcrDown, &S::OnDcrUp, &S::OnIcrUp, &S::OnChangeHideToggle,
                 &S::ButtonReset_OnClick, &S::ButtonDone_OnClick, &S::ClosePopup, &S::YesChange, &S::NoChange,
                 &S::CloseAction>();
}

namespace {

constexpr float syncTolerance = 0.0001f;
constexpr float holdSeconds = 0.5f;  // before a held button repeats
constexpr float repeatSeconds = 0.02f;

// Packaged sounds have lost the silence at their end.
Asset<AudioClip> WithLength(const AudioClip& clip, float seconds) {
    const int frames = static_cast<int>(std::lround(seconds * static_cast<float>(clip.Rate())));
    std::vector<float> samples(static_cast<size_t>(frames * clip.Channels()));
    clip.Read(std::span(samples).first(static_cast<size_t>(std::min(frames, clip.Frames()) * clip.Channels())), 0);
    return AudioClip::FromSamples("sync", samples, clip.Channels(), clip.Rate());
}

}  // namespace

// ---- it comes and goes

void SyncMusicPopup::OnCreate() {
    SVView::OnCreate();
    audioSource->SetClip(WithLength(*audioSource->Clip(), maxValue - minValue));
    // Narrow screens keep the layout. 1080 by 1920 stops here, as 1080 is under 1152; 1536 by 2048
    // goes on, and its buttons move to 0.7 of their y and shrink.
    if (static_cast<float>(Screen::Width()) <= 0.6f * static_cast<float>(Screen::Height())) return;
    for (const auto& button : {resetBtn, doneBtn}) {
        button->SetAnchoredPosition(button->AnchoredPosition().WithY(0.7f * button->AnchoredPosition().y));
        button->Object()->SetLocalScale(0.85f);
    }
}

void SyncMusicPopup::OnSet(const Value&) {
    confirmPopup->SetActive(false);
    dcrPress = icrPress = false;
    AudioEffectManager::Instance()->FadeVolumeBGMusic(0, 1, true, 0);
    // Raises the stored count to the cap and leaves a higher one alone.
    if (Settings::GetInt(GameConst::HEADSET_LIMIT) < GameConst::MAX_SHOWN_HEADSET)
        Settings::SetInt(GameConst::HEADSET_LIMIT, GameConst::MAX_SHOWN_HEADSET);
    defaultValueNormal = Settings::GetFloat(GameConst::NORMAL_SYNC, GameConst::NORMAL_SYNC_VAL);
    defaultValueHeadset = Settings::GetFloat(GameConst::HEADSET_SYNC, GameConst::HEADSET_SYNC_VAL);
    OnChangeHideToggle(hideToggle->IsOn());
    yellowLine->color.a = 0;
    runningPoint->SetAnchoredPosition(startPos->AnchoredPosition());
    const float distance = std::abs(leftPos->AnchoredPosition().x) + std::abs(rightPos->AnchoredPosition().x);
    // One run along the track takes one loop of the clip: 600 units and a clip of 1 second give
    // 600 units a second. Changing the clip later would need a new speed.
    speed = distance / static_cast<float>(audioSource->Clip()->Length());
    SetOffset(LoadedValue());
}

void SyncMusicPopup::OnAfterShow() {
    SVView::OnAfterShow();
    isShown = true;
    start.Cancel();
    start = After(this, 1, &SyncMusicPopup::StartAudio);
}

void SyncMusicPopup::OnBeforeHide() {
    SVView::OnBeforeHide();
    isShown = false;
    StopAudio();
}

void SyncMusicPopup::OnPauseApp(bool paused) {
    if (paused) return Halt();
    // Focus and pause both lead here, so a return can arrive twice. The cancel below keeps just
    // one start pending, and a point that already runs is not restarted.
    if (!isShown || startMoving) return;
    start.Cancel();
    start = After(this, 0.2, &SyncMusicPopup::StartAudio);
}

// ---- the click and the point

void SyncMusicPopup::StartAudio() {
    runningPoint->SetAnchoredPosition(startPos->AnchoredPosition());
    audioSource->Play();
    startMoving = true;
}

void SyncMusicPopup::Halt() {
    start.Cancel();
    seq.Kill();
    audioSource->Stop();
    startMoving = false;
}

// Used on hiding, where the background music comes back. A pause calls Halt alone, because the
// popup is still open and its own click will resume.
void SyncMusicPopup::StopAudio() {
    Halt();
    AudioEffectManager::Instance()->FadeVolumeBGMusic(1, 1, false, 1);
}

void SyncMusicPopup::OnFrame() {
    if (startMoving) {
        // What it runs over the end is kept, and with that its place in the looping clip.
        const float left = leftPos->AnchoredPosition().x, length = rightPos->AnchoredPosition().x - left;
        const float x =
            runningPoint->AnchoredPosition().x + (Time::SmoothDelta() + static_cast<float>(Time::Cut())) * speed;
        // With a track from 0 to 600, an x of 607 becomes 7, not 0. Snapping to the start would
        // let the point fall behind the sound a little more on each loop.
        runningPoint->SetAnchoredPosition({left + std::fmod(x - left, length), 0});
    }
    if (!icrPress && !dcrPress) return;
    // Hold has made the first step already. A counter of 0.55 gives two more steps, at 0.55 and
    // 0.53, and stops at 0.51. A long frame thus catches up on its steps.
    for (counter += Time::Delta(); counter > holdSeconds + repeatSeconds; counter -= repeatSeconds)
        icrPress ? ButtonIncrease_OnClick() : ButtonDecrease_OnClick();
}

// ---- the offset

void SyncMusicPopup::OnClickPinkGround() {
    if (!startMoving) return;  // nothing has been heard yet
    const auto place = runningPoint->AnchoredPosition();
    yellowLine->GetComponent<RectTransform>()->SetAnchoredPosition(place);
    seq.Kill();
    seq = Sequence(this);
    seq.Append(FadeTo(yellowLine, 1, 0.035f)).Wait(1).Append(FadeTo(yellowLine, 0, 1.25f));
    // The place on the track becomes a share of the range: with a range of 0 to 1, x 90 on a width
    // of 600 gives 0.15 seconds.
    MapToCurValue(place.x / scrollbar->GetComponent<RectTransform>()->Width());
    UpdateSyncLine();
}

void SyncMusicPopup::OnScrollbarChange(float val) {
    MapToCurValue(val);
    syncTimeTxt->SetText(Format("{0:F3}", currentValue));
}

// The first button pressed wins: while it is held, the other is ignored. The step is made at once,
// and OnFrame repeats it for as long as the flag stays set.
void SyncMusicPopup::Hold(bool& pressed, bool isOtherPressed, float step) {
    if (isOtherPressed) return;
    pressed = true;
    SetOffset(currentValue + step);
}

void SyncMusicPopup::SetOffset(float seconds) {
    // Steps stop at the ends of the range: with a maximum of 1, 0.998 plus 0.005 gives 1.
    currentValue = std::clamp(seconds, minValue, maxValue);
    UpdateSyncLine();
}

void SyncMusicPopup::UpdateSyncLine() {
    scrollbar->SetQuiet(MapToScrollValue());
    syncTimeTxt->SetText(Format("{0:F3}", currentValue));
}

// Returns a reference so that a reset can write to the same field. The headset is looked up on
// each call, so the field can change while the popup is open.
float& SyncMusicPopup::LoadedValue() {
    return AudioDeviceDetector::HasHeadset() ? defaultValueHeadset : defaultValueNormal;
}

void SyncMusicPopup::ButtonReset_OnClick() {
    LoadedValue() = AudioDeviceDetector::HasHeadset() ? *GameConst::HEADSET_SYNC_VAL : GameConst::NORMAL_SYNC_VAL;
    SetOffset(LoadedValue());
}

void SyncMusicPopup::ButtonDone_OnClick() {
    Settings::SetFloat(AudioDeviceDetector::HasHeadset() ? GameConst::HEADSET_SYNC : GameConst::NORMAL_SYNC,
                       currentValue);
    Settings::Flush();
    CloseAction();
}

void SyncMusicPopup::OnKeyBack() {
    // Going back from the question counts as a no: the popup closes and the new offset is not
    // stored.
    if (confirmPopup->IsActive()) return NoChange();
    ClosePopup();
}

void SyncMusicPopup::ClosePopup() {
    // Steps up and down again may not return to exactly the same float. The tolerance hides that
    // and is far below one default step of 0.005.
    if (std::abs(currentValue - LoadedValue()) <= syncTolerance) return CloseAction();
    confirmPopup->SetActive(true);
    ScaleTo(confirmPopup->Child(0), 1, 0.25f).With(Ease::OutBack).From(0);
}

}  // namespace home
