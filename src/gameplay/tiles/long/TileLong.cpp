/*
 * Keeps a held tile's body, its hit box and its colours in step with the note. Setup puts a pooled
 * tile back to its first state, works out the length from time and speed, and sends it through
 * SetLengthSpriteLong, the one place here that stretches body and box together. Hit starts the
 * ticks and OnHitCompleted ends the hold and tells the board. UpdateColors and the fever methods
 * choose what the body shows; derived looks call them and add their own parts.
 */
#include "gameplay/tiles/long/TileLong.h"

#include "app/LogV2.h"
#include "app/MessagePayloads.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/TileConfig.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/tiles/TileGlossController.h"
#include "gameplay/tiles/long/AlphaGradient.h"
#include "gameplay/tiles/long/SpriteGradient.h"

namespace gameplay {

using app::CorHelpers;

void TileLong::OnCreate() {
    TileBase::OnCreate();
    _colliderLongSprite = spriteLong->GetComponent<HitBox>();
    // Without fever both gradients stay null, which is why each later use tests them.
    if (!ignoreFeverMess && feverSprite) {
        gradientFever = feverSprite->GetComponent<AlphaGradient>();
        if (spriteHold) gradientHold = spriteHold->GetComponent<AlphaGradient>();
        for (const auto& gradient : {gradientFever, gradientHold})
            if (gradient) gradient->SetupMaterial();
    }
}

void TileLong::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
                     const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    trans->SetPosition(Vector2{x, y});
    if (sprite) sprite->SetEnabled(false);  // its object stays, for it has the hit box
    // A fade that LoseEffect began in the tile's last use would otherwise go on over the new note.
    KillTweens(spriteLong);
    spriteLong->SetAlpha(1);
    // Hit set the rank to Done; a tile from the pool has to take touches like a new one.
    if (_colliderLongSprite) _colliderLongSprite->rank = HitRank::Normal;
    ShowFever();
    for (const auto& gradient : {gradientFever, gradientHold})
        if (gradient) gradient->SetPercentage(0);
    // Must be known before UpdateColors, which gives the remote colours to HOLD only. A tile
    // without a note is NORMAL.
    tileType = note && note->type == NoteDataType::Hold ? Type::HOLD : Type::NORMAL;
    UpdateColors();
    SetSize(sizeX, sizeY);

    const float seconds = note ? note->durationScaleApplied : 0;
    // Two seconds at a speed of 5, with scale and content speed at 1, give 10. Half a second gives
    // 2.5, which is raised to the head's 4.8 below. A content speed of 1.5 takes 2.4 off. A scale
    // of zero or less counts as 1.
    const float written = seconds * speed / (scale > 0 ? scale : 1) - 4.8f * (manualContentSpeed - 1);
    const float length = std::max(written, sizeY);  // the head is always there
    SetLengthSpriteLong(length);
    if (scoreBonus) scoreBonus->ResetMe(true);
    contentSize = {tileSizeX, length};
    // Templates without this effect leave here, so steps meant for all tiles belong above.
    if (!endHitEffect) return;
    endHitEffect->SetPosition(Vector2{endHitEffect->Position().x, GetYTop()});
    if (app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled()) endHitEffect->SetActive(false);
}

void TileLong::SetSize(float sizeX, float sizeY) {
    const float width = PictureWidth(sizeX, sizeY);
    if (sprite) CorHelpers::SetSize(sprite, width, sizeY);
    CorHelpers::SetSize(spriteLong, width, sizeY);
    if (spriteHold) CorHelpers::SetSizeX(spriteHold, width);
    if (isUsePadding && sprite) {
        const Vector3 padding{paddingTile.x, paddingTile.y, 1};
        const auto head = sprite->Object()->LocalScale() * padding;
        sprite->Object()->SetLocalScale(head);
        spriteLong->Object()->SetLocalScale(head * padding);
        if (spriteHold) CorHelpers::SetLocalScaleX(spriteHold->Object(), head.x * padding.x);
    }
    // The box is scaled along with the body, so the width is divided by that scale: 2.7 at a scale
    // of 0.9 is stored as 3 and covers 2.7. It has to follow the padding, which changes the scale.
    if (_colliderLongSprite) _colliderLongSprite->size.x = sizeX / spriteLong->Object()->LocalScale().x;
    if (glossController) glossController->SyncSizeAndPosition();
}

void TileLong::SetLengthSpriteLong(float length) {
    SizeSpriteLong = {spriteLong->DrawnSize().x, length};
    spriteLong->size = SizeSpriteLong;
    if (_colliderLongSprite) {
        _colliderLongSprite->size.y = length;
        // The body grows upwards from the tile's place. A box of length 10 is centred at 5 and so
        // reaches from 0 to 10, the same range that IsYInsideTouchableRange accepts.
        _colliderLongSprite->offset.y = length / 2;
    }
    InvokeOnSizeChanged();
}

void TileLong::SetNewLength(float length) {
    contentSize.y = length;
    SetLengthSpriteLong(length);
}

// --- colours

void TileLong::UpdateColors() {
    if (!spriteGradient) return;
    // Goes first for every type, so that a tile from the pool gives up the colours of its last
    // note where a default pair exists.
    spriteGradient->Refresh(SpriteGradient::DEFAULT);
    const auto* standard = spriteGradient->GeInfoColorByName(SpriteGradient::DEFAULT);
    if (standard && spriteHold) spriteHold->color = standard->holdColor;
    if (tileType != Type::HOLD) return;

    const auto& settings = config::ConfigManager::Instance()->configsFrb->defaultConfig;
    if (!settings || !settings->tileConfig || !settings->tileConfig->enable) return;
    const auto* held = settings->tileConfig->GetHolderConfig();
    if (!held || held->colors.empty()) return;
    // May be empty although the config has entries, since text that is no colour is left out. The
    // body then keeps the default pair, and only the hold colour below is taken.
    const auto colors = held->Colors();
    if (!colors.empty()) spriteGradient->bottom = colors[0];
    if (colors.size() > 1) spriteGradient->top = colors[1];
    // The colours were written into the fields above, and Refresh keeps them as long as colorInfos
    // has no pair named holder; such a pair would win.
    if (!colors.empty()) spriteGradient->Refresh("holder");
    if (spriteHold) spriteHold->color = held->HoldColor();
}

bool TileLong::IsFeverShown() const { return !ignoreFeverMess && feverSprite && feverSprite->Object()->IsActive(); }

void TileLong::ShowFever() {
    const bool isFever = IsFeverShown();
    // Body and fever picture stand in for each other, so just one of them is drawn.
    spriteLong->SetEnabled(!isFever);
    for (const auto& part : blinks)
        if (part) part->color = isFever ? blinkColor : Color::White;
}

// The height must be above zero, for it divides. With height 30, ahead 1 and whole 40 the hold
// gradient gets 29 / 30 * 0.295, about 0.285. The fever gradient gets (30 - 1 - 1) / 40 = 0.7:
// beyond a height of 15 the part ahead is taken off again, in proportion to the excess.
void TileLong::FillFever(float height, float ahead, float whole) {
    if (!IsFeverShown()) return;
    if (gradientHold) gradientHold->SetPercentage((height - ahead) / height * PERCENT_FEVER);
    if (gradientFever && whole > 0)
        gradientFever->SetPercentage((height - ahead - std::max(height / SIZEY_FOR_FEVER - 1, 0.0f) * ahead) / whole);
}

void TileLong::CompleteFever() {
    if (!IsFeverShown()) return;
    for (const auto& gradient : {gradientFever, gradientHold})
        if (gradient) gradient->SetPercentage(1);
}

// --- played

float TileLong::ShareOfTop(float y) const {
    const float top = GetYTop();
    return isHit && top > 0 ? Clamp01(y / top) : 0;
}

void TileLong::OnHit(const PointerEvent& event) {
    if (event.press.object == spriteLong->Object()) app::LogV2::Log("Hit spriteLong: " + event.press.object->Name());
    TileBase::OnHit(event);
}

void TileLong::Hit(Vector3 position) {
    TileBase::Hit(position);
    // The base may refuse the hit, so isHit is asked only after it has run.
    if (isHit && _colliderLongSprite) _colliderLongSprite->rank = HitRank::Done;
    const auto core = GamePlayCore::Instance();
    // Nobody has a finger on the tile in autoplay, so the hold is set by hand.
    if (core && core->isAutoplay()) SetIsHold(true);
    // A second hit must not leave two routines ticking for one tile.
    ticks.Stop();
    ticks = RunRoutine(HoldTick());
}

// TileLongDefault does not pass its own hit effect on to this one. It calls this by name when the
// tile completes, so its body turns faint only then.
void TileLong::DoHitEffect(Vector3 position) {
    spriteLong->SetAlpha(0.2f);
    TileBase::DoHitEffect(position);
}

void TileLong::OnHitCompleted() {
    SetIsHold(false);
    HapticOfHeldTile();
    OnTileHit_Completed.Raise(this);
}

void TileLong::LoseEffect() {
    KillTweens(spriteLong);
    FadeTo(spriteLong, 0.1f, 0.2f).Loop(3).OnComplete(this, [this] { spriteLong->SetAlpha(1); });
}

// --- where it is

Vector2 TileLong::GetSizeRender() const { return spriteLong->DrawnSize(); }

// Measures the whole body, where the next method takes only the head. At y = -6 with a length of
// 10, a head of 4.8 and the bottom at 0, the body still reaches 4 and is in view, while the head
// ends at -1.2 and is out.
bool TileLong::IsTotallyOutOfScreen(float bottomY) const { return trans->Position().y + SizeSpriteLong.y < bottomY; }

bool TileLong::IsTouchableAreaOutOfScreen(float bottomY) const {
    return trans->Position().y + MainSpriteSize().y < bottomY;
}

bool TileLong::IsYInsideTouchableRange(Vector3 point) const {
    const float y = trans->Position().y;
    return point.y >= y && point.y <= y + SizeSpriteLong.y;
}

void TileLong::OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) {
    if (!drawings.tileLongSprite) return;
    spriteLong->material = nullptr;
    // With no gradient UpdateColors returns at once, so a later Setup cannot lay the old colours
    // over the new picture.
    spriteGradient = nullptr;
    spriteLong->sprite = drawings.tileLongSprite;
}

void TileLong::Describe(TypeBuilder<TileLong>& t) {
    t.Base<TileBase>();
    t.Fields<&TileLong::spriteLong, &TileLong::spriteHold, &TileLong::scoreBonus, &TileLong::spriteGradient,
             &TileLong::blinks, &TileLong::blinkColor, &TileLong::paddingTile, &TileLong::isUsePadding>();
}
REGISTER_COMPONENT(TileLong);

}  // namespace gameplay
