/*
 * Dresses a long tile for the time it is held and undresses it afterwards. SetupEffect picks the
 * tile, lets PrepareTile note in two lists what it changes there, and switches on the container of
 * the current grade; the play calls then go to that container alone. StopAbruptly and ResetState
 * are the two ways out, and both lead through RestoreTile, which works from those lists. The flag
 * _isStopped lets one of them through per setup, so SetupEffect has to come before each new use.
 */
#include "gameplay/effects/tap/LongNoteHoldIdleEffect.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/tap/ExplosionTileEffect.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/themed/ThemedTiles.h"
#include "gameplay/tiles/themed/TileLongCustom.h"

namespace gameplay {

void LongNoteHoldIdleEffect::SetupEffect(const OnTileHit_PointerDownArgs& args) {
    _isStopped = false;
    _currentTile = args.Tile.As<TileLong>();
    if (_currentTile) PrepareTile();
    // A grade without an entry leaves every container off, and the play calls then do nothing.
    for (const auto& [grade, container] : _precisionBasedEffects)
        if (container) container->SetActive(grade == _currentHitPrecision);
}

void LongNoteHoldIdleEffect::PrepareTile() {
    const auto objectOf = [](const Ref<Component>& part) { return part ? part->Object() : nullptr; };
    const Ref<BonusScoreInLongTile> bonus = _currentTile->scoreBonus;
    masked = {_currentTile->sprite, _currentTile->spriteLong};
    hidden = {objectOf(_currentTile->spriteHold), objectOf(bonus)};
    std::vector<Ref<SceneObject>> signsOfTheFinger{_currentTile->endHitEffect};
    // The casts are tested one by one and not as an else chain, so a tile that answers to several
    // types adds the parts of each.
    if (const auto tile = _currentTile.As<TileLongDefault>()) {
        masked.insert(masked.end(), {tile->spriteLine, tile->spriteCircle});
        hidden.push_back(objectOf(tile->spriteEffect));
        signsOfTheFinger.insert(signsOfTheFinger.end(), {tile->effectTouch, tile->blinkEffect});
    }
    if (const auto tile = _currentTile.As<TileLongCustom>()) {
        masked.push_back(tile->spriteLine);
        hidden.push_back(objectOf(tile->spriteEffect));
        signsOfTheFinger.push_back(objectOf(tile->effectTouch));
    }
    if (const auto tile = _currentTile.As<TileLongCircular>()) masked.push_back(tile->middleLineSprite);
    if (const auto tile = _currentTile.As<TileLongCapybara>()) signsOfTheFinger.push_back(tile->_spriteTouchEffect);
    // They are not put back: the tile shows them itself when it is next touched.
    for (const auto& sign : signsOfTheFinger) Show(sign, false);
    // The empty entries go first, because the loops below use each part without a test.
    std::erase(masked, nullptr);
    // Parts that were already inactive are dropped from the list; otherwise RestoreTile would show
    // something that the tile itself had hidden.
    std::erase_if(hidden, [](const auto& part) { return !part || !part->IsActive(); });
    for (const auto& sprite : masked) sprite->maskInteraction = MaskInteraction::VisibleOutsideMask;
    for (const auto& part : hidden) part->SetActive(false);
}

void LongNoteHoldIdleEffect::RestoreTile() {
    // The exchange empties the list as it is read, so a further call changes nothing. End relies
    // on this, as it may call here every frame and once more at its close.
    for (const auto& sprite : std::exchange(masked, {}))
        if (sprite) sprite->maskInteraction = MaskInteraction::None;
    for (const auto& part : std::exchange(hidden, {})) Show(part, true);
}

Ref<LongNoteHoldEffectContainer> LongNoteHoldIdleEffect::Shown() const {
    const auto* found = _precisionBasedEffects.Find(_currentHitPrecision);
    return found ? *found : nullptr;
}

void LongNoteHoldIdleEffect::PlayEffect(float) {
    if (const auto container = Shown()) container->PlayIdleEffect();
}

void LongNoteHoldIdleEffect::PlayAdditionalEffect() {
    if (const auto container = Shown()) container->PlayAdditionalEffect();
}

void LongNoteHoldIdleEffect::StopAbruptly() {
    // Whichever stop comes first wins: once ResetState has begun the closing burst, this returns
    // at once and the burst plays to its end.
    if (std::exchange(_isStopped, true)) return;
    if (const auto container = Shown()) container->StopAbruptly();
    RestoreTile();
    Object()->SetActive(false);
}

void LongNoteHoldIdleEffect::ResetState() {
    if (!std::exchange(_isStopped, true)) SharedRunner().RunRoutine(End(this));
}

// Runs the closing sequence of the grade and watches the tile meanwhile. The tile and its
// globalIndex are kept from the start: if index 12 becomes 40 during the burst, or the tile goes
// inactive, it is restored in that frame instead of after the burst. The effect itself may vanish
// while waiting, so it is tested before each use after a wait.
Routine LongNoteHoldIdleEffect::End(Ref<LongNoteHoldIdleEffect> effect) {
    const auto tile = effect->_currentTile;
    const auto ending = SharedRunner().RunRoutine(LongNoteHoldEffectContainer::StoppingSequence(effect->Shown()));
    // A quick board hands the tile out again before the burst is over.
    for (const int index = tile ? tile->globalIndex : 0; effect && ending.Running(); co_await NextFrame())
        if (tile && (!tile->Object()->IsActive() || tile->globalIndex != index)) effect->RestoreTile();
    if (!effect) co_return;
    effect->RestoreTile();
    effect->Object()->SetActive(false);
}

void LongNoteHoldIdleEffect::Describe(TypeBuilder<LongNoteHoldIdleEffect>& t) {
    t.Base<ExplosionTileEffect>();
    t.Field<&LongNoteHoldIdleEffect::_precisionBasedEffects>();
}
REGISTER_COMPONENT(LongNoteHoldIdleEffect);

// --- one grade

void LongNoteHoldEffectContainer::SetActive(bool on) {
    // The end effect is switched by itself as well, so this holds wherever it lies in the tree.
    Object()->SetActive(on);
    _endEffect->Object()->SetActive(on);
}

void LongNoteHoldEffectContainer::PlayIdleEffect() { _idleEffect->Play(); }

void LongNoteHoldEffectContainer::PlayAdditionalEffect() {
    // Cleared before playing, so that a hit during the last burst starts a new one from its
    // beginning.
    _onStreakEffect->StopAndClear();
    _onStreakEffect->Play();
}

void LongNoteHoldEffectContainer::StopEffects() {
    _idleEffect->StopAndClear();
    _onStreakEffect->StopAndClear();
}

void LongNoteHoldEffectContainer::StopAbruptly() {
    StopEffects();
    SetActive(false);
}

// Takes the container as a parameter, since it may be missing or be destroyed during the wait.
// Without one the routine ends at once, which also ends the loop in End.
Routine LongNoteHoldEffectContainer::StoppingSequence(Ref<LongNoteHoldEffectContainer> container) {
    if (!container) co_return;
    container->StopEffects();
    container->_endEffect->Play();
    // A destroyed container counts as finished; without that test its end effect would be read
    // after it is gone.
    co_await Until([container] { return !container || !container->_endEffect->IsAlive(); });
    if (container) container->SetActive(false);
}

void LongNoteHoldEffectContainer::Describe(TypeBuilder<LongNoteHoldEffectContainer>& t) {
    using L = LongNoteHoldEffectContainer;
    t.Base<Component>();
    t.Fields<&L::_idleEffect, &L::_onStreakEffect, &L::_endEffect>();
}
REGISTER_COMPONENT(LongNoteHoldEffectContainer);

}  // namespace gameplay
