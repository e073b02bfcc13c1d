/*
 * Grows a fill up a held tile towards the finger, and changes the tile's pictures with the mood of
 * the song. A press goes through DoHitEffect to BeginFill, which keeps it as a point on the
 * screen; OnFrame turns that point back into the world, moves the fill and the effects there, and
 * completes the tile once the fill reaches GetYTop. Release and completion both go through
 * EndHitEffect, which clears shouldUpdateEffect and so ends the work per frame. The derived tiles
 * reuse these steps and override those that differ.
 */
#include "gameplay/tiles/themed/TileLongCustom.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/tiles/long/SpriteGradient.h"
#include "player/session/GlobalService.h"
#include "themes/core/Indexed.h"

namespace gameplay {

using app::CorHelpers;
using themes::HasIndex;
using themes::NearestEntry;

namespace {

// Centres a part on its parent but sets its height in the world: x is local, y is not.
void PutOnAxis(const Ref<SceneObject>& part, float worldY) {
    CorHelpers::SetLocalX(part, 0);
    CorHelpers::SetY(part, worldY);
}

}  // namespace

void TileLongCustom::OnCreate() {
    TileLong::OnCreate();
    app::MessageBus::Subscribe(app::MessageBusType::MoodChange, {this, &TileLongCustom::OnMoodChange});
}

// --- moods

void TileLongCustom::OnEnable() {
    // Takes the mood that holds now, and without the delay, so a tile that is switched on need not
    // wait for the next message.
    if (useMoodChange) ChangeBgMainSprite(player::GlobalService::Instance()->bgIdxMoodChange);
}

void TileLongCustom::OnMoodChange(const app::Message& message) {
    const auto index = message.data.Get<int>();
    if (useMoodChange && index) RunRoutine(DelayChangeBG(timeChangeIcon, *index));
}

Routine TileLongCustom::DelayChangeBG(float delay, int index) {
    co_await Seconds(delay);
    ChangeBgMainSprite(index);
}

// The mood picks an entry of mapIndexForIcon, and the entry picks the picture: with 0, 0, 1, 2, 3,
// mood 4 gives picture 3. The icons decide for all: if they lack that picture, nothing changes. A
// gap in the touch or line pictures leaves only that part as it was.
void TileLongCustom::ChangeBgMainSprite(int index) {
    if (mapIndexForIcon.empty()) return;
    const int picture = NearestEntry(mapIndexForIcon, index);
    if (!HasIndex(moodChangeIcons, picture)) return;
    if (iconSprite) iconSprite->sprite = moodChangeIcons[picture];
    if (touchSprite && HasIndex(moodChangeTouchs, picture)) touchSprite->sprite = moodChangeTouchs[picture];
    if (lineSprite && HasIndex(moodChangeLine, picture)) lineSprite->sprite = moodChangeLine[picture];
}

// --- sizes

void TileLongCustom::SetSize(float sizeX, float sizeY) {
    TileLong::SetSize(sizeX, sizeY);
    CorHelpers::SetSizeX(spriteEffect, PictureWidth(sizeX, sizeY));
    if (isUsePadding && sprite)
        CorHelpers::SetLocalScaleX(spriteEffect->Object(), sprite->Object()->LocalScale().x * paddingTile.x);
    ResetContent(true);
}

void TileLongCustom::ShowFillAndLine(bool on) {
    spriteEffect->SetEnabled(on);
    if (spriteLine) spriteLine->SetEnabled(on);
}

// Called with true when the tile gets its size and with false when it is completed; in both cases
// the particles at the finger go off.
void TileLongCustom::ResetContent(bool isShow) {
    if (effectTouch) effectTouch->Object()->SetActive(false);
    ShowFillAndLine(isShow);
    for (const auto& particles : {effectTouch, effectEndTouch})
        if (setSizeTouchEffect && particles) particles->Object()->SetLocalScale(spriteLong->Object()->LocalScale());
}

void TileLongCustom::SetLengthSpriteLong(float length) {
    TileLong::SetLengthSpriteLong(length);
    LayLine(tileSizeY / 3);
    // Hidden until BeginFill switches it on at the press.
    spriteEffect->SetEnabled(false);
}

// Stretches the line from its own position to belowTop under the tile's end. With the end at 12,
// the line at 2 and a tileSizeY of 3, a third of that leaves 12 - 1 - 2 = 9. A note too short for
// a line gets 0, not a negative height.
void TileLongCustom::LayLine(float belowTop) {
    if (!spriteLine) return;
    const float height = GetYTop() - belowTop - spriteLine->Object()->Position().y;
    spriteLine->size = {spriteLine->DrawnSize().x, std::max(height, 0.0f)};
}

// --- held

void TileLongCustom::BeginFill(Vector3 position) {
    // Kept as a point on the screen, because the same point lies elsewhere in the world once the
    // camera has moved; FollowFinger works it out anew each frame.
    if (CurrentCamera) posScreen = CurrentCamera->WorldToScreen(position).XY();
    lastUpdatePos = position;
    spriteEffect->SetEnabled(true);
    shouldUpdateEffect = true;
}

void TileLongCustom::DoHitEffect(Vector3 position) {
    BeginFill(position);
    // Has to start from zero: DoUpdateHitEffect never lowers the fill, so a height left from an
    // earlier note would stay.
    spriteEffect->size = {spriteEffect->DrawnSize().x, 0};
    if (effectTouch) {
        PutOnAxis(effectTouch->Object(), position.y);
        effectTouch->Object()->SetActive(true);
        effectTouch->Play();
    }
    if (useMoodChange && effectEndTouch) {
        PutOnAxis(effectEndTouch->Object(), position.y);
        // Only put in place here; EndHitEffect plays it.
        effectEndTouch->Stop();
    }
    // In a pair the tile with the higher globalIndex takes s2: of tiles 6 and 7, that is 7. A tile
    // without a partner takes s1, and if either picture is missing the fill keeps the one it has.
    if (s1 && s2) spriteEffect->sprite = dual_tile && dual_tile->globalIndex < globalIndex ? s2 : s1;
}

void TileLongCustom::OnFrame() {
    if (!shouldUpdateEffect || !CurrentCamera) return;
    DoUpdateHitEffect();
    // The upper end of the fill decides, not the finger: with distanFillNoteWithTouch at 1 and the
    // end at 12, the tile completes when the finger is at 11.
    if (lastUpdatePos.y >= GetYTop()) OnHitCompleted();
}

// Also sets lastUpdatePos, from which the effects are placed and GetCompletePercent is worked out,
// so it has to run before either is used in a frame.
float TileLongCustom::FollowFinger() {
    lastUpdatePos = CurrentCamera->ScreenToWorld(WithZ(posScreen, 0)) + Vector3{0, distanFillNoteWithTouch, 0};
    return std::abs(lastUpdatePos.y - spriteEffect->Object()->Position().y);
}

void TileLongCustom::DoUpdateHitEffect() {
    const float height = FollowFinger();
    if (effectTouch) CorHelpers::SetY(effectTouch->Object(), lastUpdatePos.y);
    if (useMoodChange && effectEndTouch) CorHelpers::SetY(effectEndTouch->Object(), lastUpdatePos.y);
    const auto drawn = spriteEffect->DrawnSize();
    spriteEffect->size = {drawn.x, std::max(height, drawn.y)};
}

// --- let go, or held to its end

void TileLongCustom::OnPointerUp(const PointerEvent& event) {
    // Asked before the base handles the release, so that its handling cannot change the answer.
    const bool wasHeld = IsPressedBy(event);
    TileLong::OnPointerUp(event);
    if (wasHeld && isHit) EndHitEffect();
}

void TileLongCustom::EndHitEffect() {
    shouldUpdateEffect = false;
    if (effectTouch) {
        effectTouch->Stop();
        effectTouch->Object()->SetActive(false);
    }
    if (!useMoodChange || !effectEndTouch) return;
    effectEndTouch->Object()->SetActive(true);
    effectEndTouch->Play();
}

void TileLongCustom::OnHitCompleted() {
    CompleteTile();
    TileLong::OnHitCompleted();
}

// EndHitEffect comes first and stops OnFrame from completing the tile again. The bonus is stored
// before the event is raised, so listeners find it on the tile.
void TileLongCustom::CompleteTile() {
    EndHitEffect();
    ResetContent(false);
    spriteLong->SetAlpha(0.4f);
    UpdateColors();
    if (scoreBonus) bonus = scoreBonus->AddAndShowScore(this);
    OnTileHit_Completed.Raise(this);
}

void TileLongCustom::OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) {
    TileLong::OnCreativeThemeChange(drawings);
    if (!drawings.tileLongHoldEffectSprite) return;
    SpriteGradient::TakeOff(spriteEffect);
    // Both pictures are replaced along with the one on show, since DoHitEffect chooses between s1
    // and s2 at each press and would bring the old ones back.
    spriteEffect->sprite = s1 = s2 = drawings.tileLongHoldEffectSprite;
}

void TileLongCustom::Describe(TypeBuilder<TileLongCustom>& t) {
    using T = TileLongCustom;
    t.Base<TileLong>();
    t.Fields<&T::spriteEffect, &T::s1, &T::s2, &T::setSizeTouchEffect, &T::spriteLine, &T::effectTouch,
             &T::effectEndTouch, &T::distanFillNoteWithTouch, &T::useMoodChange, &T::moodChangeIcons,
             &T::moodChangeTouchs, &T::moodChangeLine, &T::mapIndexForIcon, &T::timeChangeIcon, &T::iconSprite,
             &T::touchSprite, &T::lineSprite>();
}
REGISTER_COMPONENT(TileLongCustom);

// --- with a plain object at the finger

void TileLongIndependenceDay::DoHitEffect(Vector3 position) {
    // The height needs no reset here, because this tile's DoUpdateHitEffect sets it outright, up
    // or down.
    BeginFill(position);
    Show(effectTouch1, true);
}

void TileLongIndependenceDay::ResetContent(bool isShow) {
    Show(effectTouch1, false);
    ShowFillAndLine(isShow);
}

void TileLongIndependenceDay::EndHitEffect() {
    shouldUpdateEffect = false;
    Show(effectTouch1, false);
}

void TileLongIndependenceDay::DoUpdateHitEffect() {
    spriteEffect->size = {spriteEffect->DrawnSize().x, FollowFinger()};
    if (effectTouch1) CorHelpers::SetY(effectTouch1, lastUpdatePos.y);
}

void TileLongIndependenceDay::Describe(TypeBuilder<TileLongIndependenceDay>& t) {
    t.Base<TileLongCustom>();
    t.Field<&TileLongIndependenceDay::effectTouch1>();
}
REGISTER_COMPONENT(TileLongIndependenceDay);

// --- with a rider

void TileLongCapybara::SetSize(float sizeX, float sizeY) {
    TileLongCustom::SetSize(sizeX, sizeY);
    if (_spriteTouchEffect) CorHelpers::SetLocalX(_spriteTouchEffect, 0);
    SetActiveTouchEffect(false);
}

void TileLongCapybara::SetLengthSpriteLong(float length) {
    TileLongCustom::SetLengthSpriteLong(length);
    // Lays the line a second time, over the base's result: for a tileSizeY of 3 it now ends 1.2
    // under the tile's end instead of 1.
    LayLine(tileSizeY / 2.5f);
}

void TileLongCapybara::DoHitEffect(Vector3 position) {
    TileLongCustom::DoHitEffect(position);
    SetActiveTouchEffect(true);
    if (_spriteTouchEffect) PutOnAxis(_spriteTouchEffect, position.y);
}

void TileLongCapybara::DoUpdateHitEffect() {
    TileLongCustom::DoUpdateHitEffect();
    // After the base, which has just brought lastUpdatePos up to date; before it, the rider would
    // lag a frame behind the fill.
    if (_spriteTouchEffect) CorHelpers::SetY(_spriteTouchEffect, lastUpdatePos.y);
}

void TileLongCapybara::EndHitEffect() {
    TileLongCustom::EndHitEffect();
    SetActiveTouchEffect(false);
}

void TileLongCapybara::Describe(TypeBuilder<TileLongCapybara>& t) {
    t.Base<TileLongCustom>();
    t.Field<&TileLongCapybara::_spriteTouchEffect>();
}
REGISTER_COMPONENT(TileLongCapybara);

}  // namespace gameplay
