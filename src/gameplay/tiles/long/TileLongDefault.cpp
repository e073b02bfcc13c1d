/*
 * Draws a held tile as a fill that rises with the finger while a wick above it grows shorter.
 * DoHitEffect starts the hold, OnFrame carries it on, and it ends in OnHitCompleted when the fill
 * reaches the top, or in OnPointerUp when the finger lets go. _shouldUpdateEffect is set only in
 * between. In dissolve mode a TileDissolveEffectHandler on the same object takes over: the tile
 * raises its events and the handler decides when to complete. OnReuse and SetSize bring the parts
 * back for the next note.
 */
#include "gameplay/tiles/long/TileLongDefault.h"

#include "app/MessagePayloads.h"
#include "app/SignalBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/GMTool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/long/AlphaGradient.h"
#include "gameplay/tiles/long/SpriteGradient.h"
#include "gameplay/tiles/long/TileDissolveEffectHandler.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeConfig.h"
#include "themes/core/ThemeController.h"

namespace gameplay {

using app::CorHelpers;

namespace {

void Show(const Ref<SpriteRenderer>& part, bool on) {
    if (part) part->SetEnabled(on);
}

// Empty when any link up to the theme's config is missing, and the feature flag then decides.
std::optional<TileLongDissolveConfig> DissolveOf(const Ref<themes::CosmeticController>& themes) {
    if (!themes || !themes->dataTheme || !themes->dataTheme->ThemeConfig()) return {};
    return themes->dataTheme->ThemeConfig()->_tileLongDissolveConfig;
}

}  // namespace

void TileLongDefault::OnCreate() {
    TileLong::OnCreate();
    Show(effectTouch, false);
    spriteEffect->drawMode = SpriteDrawMode::Sliced;
    showDebugLine = devtools::GMTool::isShowDebugLine;
    if (completeHeadEffect) completeHeadEffect->Clear();
    if (CheckUseDissolve()) {
        const auto handler = Object()->AddComponent<TileDissolveEffectHandler>();
        // The mode follows what Initialize returns, because GetCompletePercent calls a function
        // that only a successful Initialize has set.
        _isDissolveMode = handler->Initialize(_signalBus, DissolveOf(_cosmeticController));
    }
}

bool TileLongDefault::CheckUseDissolve() const {
    return TileDissolveEffectHandler::ShouldUseDissolve(DissolveOf(_cosmeticController));
}

// Takes back what the last hold has left: GoOut and CompleteTile hide parts, fade the body and
// switch its hit box off.
void TileLongDefault::OnReuse() {
    TileLong::OnReuse();
    Show(spriteEffect, true);
    Show(spriteCircle, true);
    Show(spriteLine, true);
    spriteLong->SetAlpha(1);
    if (_colliderLongSprite) _colliderLongSprite->SetEnabled(true);
    if (spriteLine) spriteLine->size = {spriteLine->DrawnSize().x, 0};
    if (effectTouch) {
        // The closing tween of EndHitEffect switches the object off when it is done; left running,
        // it could do so during the next hold.
        KillTweens(effectTouch);
        effectTouch->SetLocalScale(0);
        effectTouch->SetActive(false);
    }
    attachedOverlay = nullptr;
    // Clearing _isPlayingHaptic also ends the loop in C_TransientHaptic.
    _shouldUpdateEffect = _isPlayingHaptic = false;
}

// --- sizes

void TileLongDefault::SetSize(float sizeX, float sizeY) {
    TileLong::SetSize(sizeX, sizeY);
    // Has to be read before the new width is set, for the factor below compares the two.
    const float before = spriteEffect->Bounds().width;
    const float width = PictureWidth(sizeX, sizeY);
    CorHelpers::SetSizeX(spriteEffect, width);
    if (isUsePadding && sprite)
        CorHelpers::SetLocalScaleX(spriteEffect->Object(), sprite->Object()->LocalScale().x * paddingTile.x);
    // Taken once: from 1.8 to 2.7 gives 1.5, and the blink effect is then scaled to 3. At a later
    // call the picture already has its new width, and the ratio would come out near 1.
    if (_cacheScaleFactor == 0 && before > 0) _cacheScaleFactor = spriteEffect->Bounds().width / before;

    const float factor = _cacheScaleFactor;
    if (blinkEffect) {
        blinkEffect->SetLocalScale(2 * factor);
        CorHelpers::SetLocalX(blinkEffect, 0);
        blinkEffect->SetActive(false);
    }
    if (spriteCircle) {
        spriteCircle->Object()->SetLocalScale(factor);
        CorHelpers::SetLocalX(spriteCircle->Object(), 0);
    }
    if (spriteLine) spriteLine->Object()->SetLocalScale({factor, 1, 1});
    Show(spriteEffect, true);
    Show(spriteCircle, true);
    Show(spriteLine, true);
    if (feverSprite) CorHelpers::SetSizeX(feverSprite, width);
    if (scoreBonus) scoreBonus->SetDistantWithTop(2);
}

void TileLongDefault::SetLengthSpriteLong(float length) {
    TileLong::SetLengthSpriteLong(length);
    if (spriteCircle) CorHelpers::SetLocalPosition(spriteCircle->Object(), 0, tileSizeY / 2);
    // The wick begins at the upper edge of the circle, so the circle must have been moved first.
    // Without a circle it begins at the tile's foot.
    LayWick(spriteCircle ? spriteCircle->Bounds().Max().y : trans->Position().y);
    // Hidden until OnFrame has a height to give it.
    Show(spriteEffect, false);
    CorHelpers::SetLocalPosition(spriteEffect->Object(), 0, 0);
    if (feverSprite) CorHelpers::SetSizeY(feverSprite, length);
}

// With the top at 10 and an offset of 1, a foot at 4 leaves a wick of 5. A foot at 9.5 would leave
// -0.5 and is held at 0.
void TileLongDefault::LayWick(float foot) {
    if (!spriteLine) return;
    CorHelpers::SetY(spriteLine->Object(), foot);
    spriteLine->size = {spriteLine->DrawnSize().x, std::max(GetYTop() - GetSpriteLineOffsetY() - foot, 0.0f)};
}

// --- held

void TileLongDefault::Hit(Vector3 position) {
    TileLong::Hit(position);
    if (!isHit || !config::ConfigManager::Instance()->UseLongNoteHaptic()) return;
    // One routine for each hold; a repeated hit finds the flag set and starts no second one.
    if (std::exchange(_isPlayingHaptic, true)) return;
    RunRoutine(C_TransientHaptic());
}

Routine TileLongDefault::C_TransientHaptic() {
    // Read once, so a changed setting is felt from the next hold on.
    const auto pulse = config::ConfigManager::Instance()->configsFrb->GetLongNoteHapticSetting();
    while (_isPlayingHaptic) {
        co_await Seconds(pulse.interval);
        Haptics::Current().Pulse(pulse.intensity, pulse.sharpness);
    }
}

void TileLongDefault::DoHitEffect(Vector3 position) {
    if (CurrentCamera) _posScreen = CurrentCamera->WorldToScreen(position).XY();
    // In dissolve mode this is what starts the handler's hold.
    OnDoHitEffect.Raise(position);
    const auto core = GamePlayCore::Instance();
    if (!_isDissolveMode && core && core->GetVFXState(app::VfxId::TapEffect)) {
        Show(blinkEffect, true);
        Show(effectTouch, true);
        Show(spriteCircle, !effectTouch);  // it burns on where the finger is
    }
    if (effectTouch) {
        CorHelpers::SetLocalX(effectTouch, 0);
        CorHelpers::SetY(effectTouch, position.y);
        KillTweens(effectTouch);
        ScaleTo(effectTouch, 3, 0.3f);
    }
    ChooseFill();
    lastUpdatePos = position;
    _shouldUpdateEffect = true;
}

// Of two tiles that belong together the one with the higher globalIndex takes s2: with 7 and 8 it
// is 8. A single tile takes s1. Fever comes before both, and where pictures are missing the sprite
// keeps the one it has.
void TileLongDefault::ChooseFill() {
    if (s3 && IsFeverShown()) {
        spriteEffect->sprite = s3;
        spriteEffect->color = Color::White;
    } else if (s1 && s2) {
        spriteEffect->sprite = dual_tile && dual_tile->globalIndex < globalIndex ? s2 : s1;
    }
}

void TileLongDefault::OnFrame() {
    if (!_shouldUpdateEffect) return;
    if (_isDissolveMode) {
        // The handler may complete the tile inside this call, which clears _shouldUpdateEffect, so
        // this is the last frame of the hold.
        OnUpdate.Raise();
        for (const auto& part : {effectTouch, blinkEffect})
            if (part) part->SetPosition(trans->Position().XY());
        return;
    }
    if (!CurrentCamera) return;
    // The finger is kept in screen units, so its place in the world is worked out anew for each
    // frame and stays right when the camera moves.
    const auto finger = CurrentCamera->ScreenToWorld(WithZ(_posScreen, 0));
    const float y = finger.y + distanFillNoteWithTouch;
    if (effectTouch) CorHelpers::SetY(effectTouch, finger.y);
    if (blinkEffect) CorHelpers::SetY(blinkEffect, y);
    if (completeHeadEffect) CorHelpers::SetY(completeHeadEffect->Object(), y);
    Show(spriteEffect, true);
    FillTo(y, finger.y);
    // A finger below the tile's foot must not pull the wick out under the tile.
    LayWick(std::max(finger.y, trans->Position().y));
    lastUpdatePos = {finger.x, y, finger.z};
    // The edge of the fill counts, not the finger: with a top of 10 and a distance of 1 the tile
    // is complete when the finger is at 9.
    if (y >= GetYTop()) OnHitCompleted();
}

void TileLongDefault::FillTo(float y, float fingerY) {
    const float height = y - spriteEffect->Object()->Position().y;
    // Keeps a finger below the fill's foot from giving a negative size, and FillFever from
    // dividing by zero.
    if (height <= 0) return;
    spriteEffect->size = {spriteEffect->DrawnSize().x, height};
    updateSpriteSize();
    FillFever(height, y - fingerY, CorHelpers::GetSizeY(spriteLong));
}

// A dissolving tile has its share from the handler, which goes by time; the others go by the
// height of the fill.
float TileLongDefault::GetCompletePercent() const {
    if (!isHit) return 0;
    if (_isDissolveMode) return OnGetDissolveCompletePercent();
    return ShareOfTop(lastUpdatePos.y);
}

// --- let go, or held to its end

void TileLongDefault::OnPointerUp(const PointerEvent& event) {
    // Asked before the base handles the release, since that may change the answer.
    const bool wasHeld = IsPressedBy(event);
    TileLong::OnPointerUp(event);
    if (!wasHeld) return;
    if (isHit) {
        // A tile that has already been completed no longer updates, and so does not go out a
        // second time under the finger.
        if (_shouldUpdateEffect && !_isDissolveMode) GoOut();
        EndHitEffect();
        Haptics::Current().Stop();
        _isPlayingHaptic = false;
    }
    // Raised after EndHitEffect, so that a dissolve has stopped when the handler completes the
    // tile. It is raised without a hit too, and the handler then ignores it because no hold is
    // open.
    TileLongDefault_OnPointerUp.Raise();
}

// Nothing is left to play in what has been let go.
void TileLongDefault::GoOut() {
    FadeTo(spriteLong, 0.2f, 0.08f);
    Show(spriteCircle, false);
    Show(spriteLine, false);
}

void TileLongDefault::EndHitEffect() {
    OnEndHitEffect.Raise();
    _shouldUpdateEffect = false;
    Show(blinkEffect, false);
    if (effectTouch) {
        KillTweens(effectTouch);
        // The callback holds its own reference to the effect and needs nothing from the tile.
        ScaleTo(effectTouch, 0, 0.3f).OnComplete(effectTouch, [touch = effectTouch] { touch->SetActive(false); });
    }
    if (completeHeadEffect) completeHeadEffect->Play();
}

void TileLongDefault::OnHitCompleted() {
    CompleteTile();
    TileLong::OnHitCompleted();
}

void TileLongDefault::CompleteTile() {
    EndHitEffect();
    Show(spriteEffect, false);
    Show(spriteCircle, false);
    Show(spriteLine, false);
    // Called by its class name on purpose: this class's own DoHitEffect would set
    // _shouldUpdateEffect again and start a new hold.
    TileLong::DoHitEffect(trans->Position());
    // Comes after the body's alpha has dropped to 0.2, since Refresh multiplies the alpha of the
    // gradient's sprite into the colours.
    UpdateColors();
    // Stays off until OnReuse, so that a finished body takes no more touches.
    if (_colliderLongSprite) _colliderLongSprite->SetEnabled(false);
    if (scoreBonus && !app::Singleton::FeatureConfig()->NewDefaultTheme.IsEnabled())
        bonus = scoreBonus->AddAndShowScore(this);
    OnTileHit_Completed.Raise(this);
    CompleteFever();
}

// --- looks

void TileLongDefault::OnFeverModeActivate(const app::Message& message) {
    TileLong::OnFeverModeActivate(message);
    if (ignoreFeverMess) return;
    // Fever can begin in the middle of a hold, so the fill's picture is chosen again at once.
    ChooseFill();
    if (feverSprite) ShowFever();
}

void TileLongDefault::OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) {
    TileLong::OnCreativeThemeChange(drawings);
    if (!drawings.tileLongHoldEffectSprite) return;
    SpriteGradient::TakeOff(spriteEffect);
    // All three get the same picture, so that ChooseFill cannot bring back one of the old theme.
    spriteEffect->sprite = s1 = s2 = s3 = drawings.tileLongHoldEffectSprite;
}

void TileLongDefault::Describe(TypeBuilder<TileLongDefault>& t) {
    t.Base<TileLong>();
    t.Fields<&TileLongDefault::spriteEffect, &TileLongDefault::s1, &TileLongDefault::s2, &TileLongDefault::s3,
             &TileLongDefault::blinkEffect, &TileLongDefault::spriteCircle, &TileLongDefault::spriteLine,
             &TileLongDefault::effectTouch, &TileLongDefault::completeHeadEffect,
             &TileLongDefault::distanFillNoteWithTouch>();
    t.Operations<&TileLongDefault::OnPointerDrag>();
    // Both may stay null: DissolveOf and the handler test for it before they use them.
    t.InjectOptional<&TileLongDefault::_cosmeticController>();
    t.InjectOptional<&TileLongDefault::_signalBus>();
}
REGISTER_COMPONENT(TileLongDefault);

}  // namespace gameplay
