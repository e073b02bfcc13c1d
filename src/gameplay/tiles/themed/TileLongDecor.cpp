/*
 * Draws a held tile whose fill carries a decoration on its end. A press stores its screen point in
 * DoHitEffect, and while the hold lasts OnFrame turns that point back into a world position, moves
 * fill, effects and decoration, and ends the hold once lastUpdatePos reaches the top. With
 * NewUIXLongNote enabled the default tile does this work, and here only the decoration is placed
 * after it.
 */
#include "gameplay/tiles/themed/TileLongDecor.h"

#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"

namespace gameplay {

using app::CorHelpers;

namespace {

bool HasNewHoldLook() { return app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled(); }

}  // namespace

void TileLongDecor::SetSize(float sizeX, float sizeY) {
    TileLongDefault::SetSize(sizeX, sizeY);
    ResetContent(true);
}

void TileLongDecor::ResetContent(bool isShow) {
    for (const auto& part : {spriteEffect, spriteCircle, spriteLine, _decor})
        if (part) part->SetEnabled(isShow);
    // Takes back the lift from DoHitEffect, which sorts the decoration one above spriteEffect.
    if (_decor && spriteLine) _decor->sortingOrder = spriteLine->sortingOrder;
}

void TileLongDecor::SetLengthSpriteLong(float length) {
    TileLongDefault::SetLengthSpriteLong(length);
    // A new length puts the decoration at its waiting height; during a hold the next frame moves
    // it to the fill's end again.
    if (_decor) CorHelpers::SetLocalPosition(_decor->Object(), 0, _posDecorInit);
}

void TileLongDecor::DoHitEffect(Vector3 position) {
    if (_decor) {
        CorHelpers::SetLocalX(_decor->Object(), 0);
        CorHelpers::SetY(_decor->Object(), position.y);
        _decor->sortingOrder = spriteEffect->sortingOrder + 1;
    }
    if (HasNewHoldLook()) return TileLongDefault::DoHitEffect(position);

    if (CurrentCamera) _posScreen = CurrentCamera->WorldToScreen(position).XY();
    Show(blinkEffect, true);
    const auto core = GamePlayCore::Instance();
    if (effectTouch && core && core->GetVFXState(app::VfxId::TapEffect)) {
        effectTouch->SetActive(true);
        CorHelpers::SetLocalX(effectTouch, 0);
        CorHelpers::SetY(effectTouch, position.y);
        KillTweens(effectTouch);
        ScaleTo(effectTouch, 3, 0.3f);
    }
    ChooseFill();
    // Gives GetCompletePercent a value before the first frame, which then adds
    // distanFillNoteWithTouch to the finger's height.
    lastUpdatePos = position;
    _shouldUpdateEffect = true;
}

Vector3 TileLongDecor::Finger() const { return CurrentCamera->ScreenToWorld(WithZ(_posScreen, 0)); }

// Empty both without a snap provider and when the provider has no point for this tile; callers
// then use the finger.
std::optional<Vector3> TileLongDecor::SnapPoint() {
    Vector3 point;
    if (_snapPosition && _snapPosition->GetSnapPosition(this, point)) return point;
    return {};
}

void TileLongDecor::OnFrame() {
    if (!_shouldUpdateEffect || !CurrentCamera) return;
    if (HasNewHoldLook()) {
        TileLongDefault::OnFrame();
        if (_decor && effectTouch) _decor->Object()->SetPosition(effectTouch->Position() + Vector3{0, _offetDecor, 0});
        return;
    }
    // Must run in this frame before the comparison with the top, which reads the lastUpdatePos set
    // here.
    DoUpdateHitEffect();
    if (effectTouch) CorHelpers::SetY(effectTouch, Finger().y);
    const float shownY = SnapPoint().value_or(Finger()).y;
    const float fillY = shownY + distanFillNoteWithTouch;
    if (blinkEffect) CorHelpers::SetY(blinkEffect, fillY);
    if (completeHeadEffect) CorHelpers::SetY(completeHeadEffect->Object(), fillY);
    spriteEffect->SetEnabled(true);
    FillTo(fillY, shownY);
    LayWick(std::max(shownY, trans->Position().y));
    // Compares the finger's place, not the drawn one: a finger at 3 with a distance of 1 completes
    // a top at 4, even if the snap point keeps the fill at 2.
    if (GetYTop() <= lastUpdatePos.y) OnHitCompleted();
}

void TileLongDecor::DoUpdateHitEffect() {
    lastUpdatePos = Finger() + Vector3{0, distanFillNoteWithTouch, 0};
    if (!_decor) return;
    if (const auto point = SnapPoint()) {
        // A snap point sets the decoration's x as well; without one just its height changes.
        _decor->Object()->SetPosition(point->XY() + Vector2{0, distanFillNoteWithTouch + _offetDecor});
    } else {
        CorHelpers::SetY(_decor->Object(), lastUpdatePos.y + _offetDecor);
    }
}

void TileLongDecor::EndHitEffect() {
    TileLongDefault::EndHitEffect();
    if (_decor) _decor->SetEnabled(false);
}

void TileLongDecor::OnHitCompleted() {
    EndHitEffect();
    ResetContent(false);
    spriteLong->SetAlpha(0.4f);
    UpdateColors();
    // The bonus is stored before listeners are told, so they can read it from the tile.
    if (scoreBonus) bonus = scoreBonus->AddAndShowScore(this);
    OnTileHit_Completed.Raise(this);
    TileLongDefault::OnHitCompleted();
}

void TileLongDecor::Describe(TypeBuilder<TileLongDecor>& t) {
    t.Base<TileLongDefault>();
    t.Fields<&TileLongDecor::_decor, &TileLongDecor::_offetDecor, &TileLongDecor::_posDecorInit>();
    t.InjectOptional<&TileLongDecor::_snapPosition>();
}
REGISTER_COMPONENT(TileLongDecor);

}  // namespace gameplay
