/*
 * Runs a held note from press to completion. Setup turns the duration into a height, and Press
 * starts the note once. After that OnFrame adds the board's scroll to cacheYHeight, as long as a
 * finger (isActive) or the note itself (isActiveAuto) holds it. Reaching the full height leads to
 * OnReleaseTouch, which gives the points; an early lift leads to OnKeepTouchEnd, which gives none.
 * The virtual drawing steps receive heights in board units, so a theme can change the look without
 * touching this flow.
 */
#include "notemode/notes/NoteMultiSyncOp3.h"

#include "engine/draw/DrawTweens.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/HitBox.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(NoteMultiSyncOp3);

namespace {
constexpr float pictureHeight = 4.8f;
}

void NoteMultiSyncOp3::Describe(TypeBuilder<NoteMultiSyncOp3>& t) {
    using N = NoteMultiSyncOp3;
    t.Base<NoteBase>();
    t.Fields<&N::topSprite, &N::BotSprite, &N::headSprite, &N::tailSprite, &N::bgSprite, &N::lineSprite,
             &N::lineSpriteTranform, &N::posHeadTransform, &N::posEnd, &N::spriteLongNote, &N::spriteHead,
             &N::blinkEffect, &N::objActive, &N::lbScoreLabel, &N::spriteNumParentTranform, &N::LspriteNum,
             &N::LUISriteNum>();
}

// ---- the block

void NoteMultiSyncOp3::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex,
                             int _column, bool _isSilentNote) {
    NoteBase::Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
    // Comes after the base Setup, so the height and hit box set here are the ones that stand.
    SetHeight(static_cast<int>(data->duration * Song().beginDistanceBySecond));
    cacheYHeight = 0;
    isMoveComplete = isActiveAuto = isActive = false;
    lbScoreLabel->SetActive(false);
    SetUpTileUI(sprite->Object()->LocalScale());
}

void NoteMultiSyncOp3::SetHeight(int newHeight) {
    height = newHeight;
    // Without a positive speed there is nothing to scale by, so the hit box gets a fixed height.
    if (const float speed = GameData().GetSpeedSoundTrack(); speed > 0)
        SizeHitBox(800, speed);
    else
        GetComponent<HitBox>()->size.y = 700;
    lbScoreLabel->SetLocalPosition(Vector3{40, float(height), 0});
}

// Redraws through the virtual SetUpTileUI, so a themed note is cut in its own look.
void NoteMultiSyncOp3::ForceCut(float newHeight) {
    SetHeight(static_cast<int>(newHeight));
    SetUpTileUI(sprite->Object()->LocalScale());
}

void NoteMultiSyncOp3::SetUpTileUI(Vector3 scale) {
    objActive->SetActive(false);
    sprite->Object()->SetActive(true);
    headSprite->sprite = spriteHead.front();
    bgSprite->Object()->SetActive(true);
    // The qualified name bypasses overrides: a class that draws differently has to override
    // SetUpTileUI as well.
    NoteMultiSyncOp3::ForceCutSub(scale);
}

void NoteMultiSyncOp3::ForceCutSub(Vector3 scale) {
    // A height of 960 gives a stretch of 200, and with caps the block is scaled to 170. The line
    // then gets (930 / 3.1 - 140) / 100 = 1.6. Only x and z are taken from the scale passed in, so
    // cutting a block repeatedly does not add up.
    const int stretch = static_cast<int>(float(height) / pictureHeight), cap = topSprite ? TOP_SIZE : 0;
    sprite->Object()->SetLocalScale({scale.x, float(stretch - cap), scale.z});
    lineSpriteTranform->SetLocalScale({2, (float(height - cap) / 3.1f - 140) / 100, scale.z});
    sprite->sprite = spriteLongNote;
    if (!topSprite) return;
    topSprite->Object()->SetPosition(posEnd->Position());
    topSprite->color = BotSprite->color = topSprite->color.WithAlpha(1);
    const auto piece = BotSprite->Object()->Child(0);
    piece->SetActive(true);
    // Height 480 gives 1 and 960 gives 2; longer blocks stay at 2.
    piece->SetLocalScale({piece->LocalScale().x, std::clamp(float(stretch) / 100, 1.0f, 2.0f), 0});
}

// ---- holding

void NoteMultiSyncOp3::Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) {
    touchCover = _touchCover;
    // Later presses only renew touchCover; points and effects must not come twice.
    if (!std::exchange(isClickable, false)) return;
    // Set at the press already. Whether the hold was carried through is told by isMoveComplete.
    isFinish = true;
    isMoveComplete = false;
    if (touchCover) Board().CacheTouchForNote(touchCover, this);
    ReportPress(cam);
    if (PlaysItself()) isActiveAuto = true;
    ScorePress(mode);
    if (blinkEffect) {
        blinkEffect->Object()->SetActive(true);
        blinkEffect->Play();
    }
    if (!isActiveAuto && touchKeepEffect && touchCover) touchKeepEffect->OnTouchDown(Object(), *touchCover);
}

void NoteMultiSyncOp3::OnShowUIWhenPress(Vector3 posTouch) {
    isActive = true;
    // The held part starts 190 above the finger, but never lower than 380. For a note at 1000, a
    // touch at 1100 gives 290, raised to 380, and a touch at 1400 gives 590.
    cacheYHeight = std::max(posTouch.y + 190 - Y(), 380.0f);
    OnShowUIWhenPressSub();
    SetupActiveHeight();
}

// Not while the board stands: its last step would be counted again in every frame.
void NoteMultiSyncOp3::OnFrame() {
    if (!isActiveAuto && !isActive) return;
    if (!isMoveComplete && Board().gameplay->IsRunning()) IncreaseActiveHeight(Board().cacheDeltaMove.y);
    if (!isClickable) OnKeepTouch();
}

void NoteMultiSyncOp3::IncreaseActiveHeight(float addY) {
    // The scroll comes in camera units and is divided by the scale to match height, which is in
    // board units.
    cacheYHeight += addY / InGameUIControllerSyncOp3::scale;
    if (cacheYHeight < float(height)) return ActiveTouchUI(cacheYHeight);
    // The last step may overshoot, so the tail takes the block's own scale instead of one worked
    // out from cacheYHeight.
    tailSprite->Object()->SetLocalScale(sprite->Object()->LocalScale());
    OnReleaseTouch();
}

void NoteMultiSyncOp3::ActiveTouchUI(float heightActive) {
    objActive->SetActive(true);
    SetScaleY(tailSprite->Object(), heightActive / pictureHeight - 10 / InGameUIControllerSyncOp3::scale);
    // This marks the held part's upper end, so it is read after the tail has its new scale.
    headSprite->Object()->SetPosition(posHeadTransform->Position());
}

void NoteMultiSyncOp3::OnKeepTouch() {
    const auto now = static_cast<float>(Time::Real());
    if (now - lastUpdate > 0.06f) lastUpdate = now;
}

void NoteMultiSyncOp3::OnKeepTouchEnd() {
    // Stops the growth in OnFrame with isMoveComplete still false, hence no points. A note that
    // holds itself goes on, as isActiveAuto is left alone.
    isActive = false;
    OnKeepTouchEndSub();
    if (touchKeepEffect) touchKeepEffect->OnTouchUp(Object());
    CantivoGameplayData::NoteTouch(false, false);
}

void NoteMultiSyncOp3::OnKeepTouchEndSub() {
    if (!blinkEffect) return;
    blinkEffect->Stop();
    blinkEffect->Object()->SetActive(false);
}

// ---- complete

void NoteMultiSyncOp3::OnReleaseTouch() {
    // The exchange lets the points through once per hold, even if this is called again.
    if (!std::exchange(isMoveComplete, true)) {
        // One point less than the length in tap notes, but at least 1: height 480 gives 1, 960
        // gives 1, 1440 gives 2.
        const int points = std::max(static_cast<int>(std::nearbyint(float(height) / TapHeight)) - 1, 1);
        SetTextNumScore(points);
        lbScoreLabel->SetActive(true);
        Board().gameplay->IncreaseAndShowScore(0, points);
        EffectWhenFinish();
        isActive = false;
    }
    CantivoGameplayData::NoteTouch(false, false);
}

void NoteMultiSyncOp3::EffectWhenFinish() {
    // Themes replace this step only; the board's progress is updated either way.
    EffectWhenFinishSub();
    Board().UpdateNewPointInProgressShowFriend();
}

void NoteMultiSyncOp3::EffectWhenFinishSub() {
    constexpr float spent = 0.25f;
    NoteMultiSyncOp3::OnKeepTouchEndSub();
    bgSprite->Object()->SetActive(false);
    objActive->SetActive(false);
    sprite->SetAlpha(spent);
    if (!topSprite) return;
    topSprite->color = BotSprite->color = topSprite->color.WithAlpha(spent);
    BotSprite->Object()->Child(0)->SetActive(false);
}

// Needs ten digit pictures, in order from 0, and two renderers. 7 shows one digit at x 45 with the
// second renderer off; 12 shows 1 and 2 from x 20. Scores above 99 show as 99.
void NoteMultiSyncOp3::SetTextNumScore(int scoreSpr) const {
    const auto shown = static_cast<size_t>(std::clamp(scoreSpr, 0, 99));
    const bool hasTwo = shown > 9;
    spriteNumParentTranform->SetLocalPosition(
        Vector3{hasTwo ? 20.0f : 45.0f, spriteNumParentTranform->LocalPosition().y, 0});
    LUISriteNum[0]->sprite = LspriteNum[hasTwo ? shown / 10 : shown];
    LUISriteNum[1]->sprite = LspriteNum[shown % 10];
    LUISriteNum[1]->SetEnabled(hasTwo);
}

void NoteMultiSyncOp3::FadeOut(float fadeDuration) {
    NoteBase::FadeOut(fadeDuration);
    const auto sign = spriteNumParentTranform->GetComponent<SpriteRenderer>();
    for (const auto& picture : {LUISriteNum[0], LUISriteNum[1], sign, bgSprite, headSprite, lineSprite})
        if (picture) FadeTo(picture, 0, fadeDuration);
    // The tail's fade also switches the object off at its end, so unlike the pictures above it may
    // not be missing.
    FadeTo(tailSprite, 0, fadeDuration).OnComplete(this, [this] { Object()->SetActive(false); });
}

}  // namespace notemode
