/*
 * Moves figures in answer to the tiles being played. The themes subscribe to the board's events in
 * OnEnable, keep the subscriptions in heard and end them in OnDisable. In the lane themes
 * tile->lane picks the figure, which bounces a few times for a short note and loops for a long one
 * until the tile completes or the pointer lifts. Two themes drive a background animator as well,
 * with a flag that keeps further presses from restarting it and a least time before a completed
 * tile may stop it.
 */
#include "themes/variants/AnimalThemes.h"

#include "app/kit/CorHelpers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"
#include "player/session/GlobalService.h"
#include "themes/core/Indexed.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace themes {

using gameplay::GamePlayCore;

namespace {

using PlayedTile = const Ref<gameplay::TileBase>&;

// A tile without note data counts as short.
bool IsLongNote(PlayedTile tile) { return tile->noteData && tile->noteData->type == gameplay::NoteDataType::Multi; }

}  // namespace

// --- the figure in a lane

void ThemeCapybaraAnimDecor::OnCreate() { _originalScale = _tweenAnimation->LocalScale(); }

void ThemeCapybaraAnimDecor::Play() {
    // A second press can come in mid-bounce, so the figure starts again from its original size.
    Rest();
    _spriteAnimation->Play();
    _lightEffect->SetEnabled(true);
    // At frameRate 8 one way lasts 1/8 s, so the default two ways go out and back in 0.25 s and
    // end at the original size. With -1 the bounce has no end, and the light burns until Stop.
    bounce = ScaleTo(_tweenAnimation, _originalScale * WithZ(tweenScale, 1), 1 / frameRate)
                 .Loop(isLooping ? -1 : tweenLoops, Loops::BackAndForth)
                 .OnComplete(this, [this] { _lightEffect->SetEnabled(false); });
}

void ThemeCapybaraAnimDecor::OnFrame() {
    // The clip may run out before an endless bounce does, so it is started again for as long as
    // the bounce lives.
    if (isLooping && IsPlaying() && !_spriteAnimation->IsPlaying()) _spriteAnimation->Play();
}

void ThemeCapybaraAnimDecor::Stop() {
    // Ends the bounce too, through Rest, so the light is put out here and not left to the bounce's
    // completion.
    SetLoop(false);
    _lightEffect->SetEnabled(false);
    _spriteAnimation->Rewind();
}

void ThemeCapybaraAnimDecor::SetLoop(bool loop) {
    Rest();
    isLooping = loop;
}

void ThemeCapybaraAnimDecor::Rest() {
    bounce.Kill();
    // A bounce can be cut off halfway, so the scale is put back by hand.
    _tweenAnimation->SetLocalScale(_originalScale);
}

void ThemeCapybaraAnimDecor::SetLightEffectColor(Color color) { _lightEffect->color = color; }

void ThemeCapybaraAnimDecor::Describe(TypeBuilder<ThemeCapybaraAnimDecor>& t) {
    using D = ThemeCapybaraAnimDecor;
    t.Base<Component>();
    t.Fields<&D::_spriteAnimation, &D::frameRate, &D::_tweenAnimation, &D::tweenScale, &D::tweenLoops,
             &D::_lightEffect>();
}
REGISTER_COMPONENT(ThemeCapybaraAnimDecor);

// --- four of them

void ThemeCapybara::OnEnable() {
    ThemeNormal::OnEnable();
    if (scale && player::GlobalService::Instance()->bIsIpadRatio()) {
        // The rule has to be in place before Scale applies it.
        scale->scaleRule = navigation::ScaleToFillRule::FitXY;
        scale->Scale();
    }
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    heard.Add(core->OnTileHit_PointerDown.Add(this, [this](PlayedTile tile, Vector3 at) { OnTileHitStart(tile, at); }));
    heard.Add(core->OnTileHit_Completed.Add(this, [this](PlayedTile tile) { OnTileHitComplete(tile); }));
    heard.Add(core->OnTileHit_PointerUp.Add(this, [this](PlayedTile tile, Vector3 at) { OnTileHitEnd(tile, at); }));
    // Lane positions can be worked out after OnStart, so the figures are placed again whenever
    // that happens.
    heard.Add(core->OnLaneSizeCalculated.Add(this, [this] { PlaceDecors(); }));
}

void ThemeCapybara::OnDisable() {
    ThemeNormal::OnDisable();
    heard.End();
}

void ThemeCapybara::OnStart() {
    ThemeNormal::OnStart();
    PlaceDecors();
    // Gives the blur and the lights the colours of mood 0 before a mood has been announced.
    ChangeBgMainSprite(0);
}

void ThemeCapybara::PlaceDecors() {
    const auto core = GamePlayCore::Instance();
    // Without core->left nothing is placed; OnLaneSizeCalculated brings another try.
    for (int lane = 0; core && core->left && lane < GamePlayCore::MAX_LANE; ++lane)
        if (const auto decor = EntryAt(_animDecors, lane)) {
            app::CorHelpers::SetX(decor->Object(), core->GetXByLane(lane));
            decor->Stop();
        }
}

void ThemeCapybara::ChangeBgMainSprite(int index) {
    ThemeNormal::ChangeBgMainSprite(index);
    // The base has already had the index as it came; for the colours 5 or -1 becomes 0. A list too
    // short for the index leaves its colour as it was.
    if (index < 0 || index > 3) index = 0;
    if (_bottomBlur && HasIndex(_bottomBlurColors, index)) _bottomBlur->color = EntryAt(_bottomBlurColors, index);
    for (const auto& decor : _animDecors)
        if (decor && HasIndex(_capyAnimHilightColors, index))
            decor->SetLightEffectColor(EntryAt(_capyAnimHilightColors, index));
}

void ThemeCapybara::OnTileHitStart(PlayedTile tile, Vector3) {
    const auto decor = EntryAt(_animDecors, tile->lane);
    if (!decor) return;
    // Has to come before Play, which reads isLooping. It also clears the loop that an earlier long
    // note may have left in this lane.
    decor->SetLoop(IsLongNote(tile));
    decor->Play();
}

void ThemeCapybara::OnTileHitComplete(PlayedTile tile) { EndHold(tile); }

void ThemeCapybara::OnTileHitEnd(PlayedTile tile, Vector3) { EndHold(tile); }

// Completion and lift both lead here, so a long note may be stopped twice. A short note is left
// alone, and its bounce runs to its own end.
void ThemeCapybara::EndHold(PlayedTile tile) {
    if (const auto decor = EntryAt(_animDecors, tile->lane); decor && IsLongNote(tile)) decor->Stop();
}

void ThemeCapybara::Describe(TypeBuilder<ThemeCapybara>& t) {
    using T = ThemeCapybara;
    t.Base<ThemeNormal>();
    t.Fields<&T::_bottomBlur, &T::_bottomBlurColors, &T::_capyAnimHilightColors, &T::_animDecors>();
}
REGISTER_COMPONENT(ThemeCapybara);

// --- and one that spins

void ThemeMemeCat2::OnEnable() {
    ThemeCapybara::OnEnable();
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    // The base's OnDisable ends these too, as heard is shared with it.
    heard.Add(core->OnEndGame.Add(this, [this] { StopSpinning(); }));
    heard.Add(core->OnLoseGame.Add(this, [this] { StopSpinning(); }));
}

void ThemeMemeCat2::OnTileHitStart(PlayedTile tile, Vector3 position) {
    ThemeCapybara::OnTileHitStart(tile, position);
    // While it spins, further presses change neither the animation nor the start time, so
    // _spinDuration counts from the first press.
    if (std::exchange(_isSpinning, true)) return;
    if (_backgroundCatAnimator) _backgroundCatAnimator->Play("Spinning");
    _lastPointerDownTime = Time::Game();
}

void ThemeMemeCat2::OnTileHitComplete(PlayedTile tile) {
    ThemeCapybara::OnTileHitComplete(tile);
    // With _spinDuration 2, a tile completed 1.5 s after that press lets the spin go on, and one
    // after 2.1 s ends it. No timer runs: the spin lasts until such a completion or the end of the
    // game.
    if (Time::Game() - _lastPointerDownTime >= _spinDuration) StopSpinning();
}

void ThemeMemeCat2::StopSpinning() {
    if (_backgroundCatAnimator) _backgroundCatAnimator->Play("Neutral");
    _isSpinning = false;
}

void ThemeMemeCat2::Describe(TypeBuilder<ThemeMemeCat2>& t) {
    t.Base<ThemeCapybara>();
    t.Fields<&ThemeMemeCat2::_backgroundCatAnimator, &ThemeMemeCat2::_spinDuration>();
}
REGISTER_COMPONENT(ThemeMemeCat2);

// --- a dancer

void ThemeRatDance::OnEnable() {
    ThemeNormal::OnEnable();
    const auto core = GamePlayCore::Instance();
    // The handlers use the animator without a check, so without one nothing is subscribed.
    if (!core || !_backgroundRatAnimator) return;
    heard.Add(core->OnTileHit_PointerDown.Add(this, [this](PlayedTile, Vector3) { Dance(); }));
    heard.Add(core->OnTileHit_Completed.Add(this, [this](PlayedTile) { Freeze(); }));
    heard.Add(core->OnEndGame.Add(this, [this] { SetSessionDone(true); }));
    heard.Add(core->OnLoseGame.Add(this, [this] { SetSessionDone(true); }));
    heard.Add(core->OnContinueGame.Add(this, [this] { SetSessionDone(false); }));
    // Else it would sit out the next pass, and a replay.
    heard.Add(core->OnGameStart.Add(this, [this](int) { SetSessionDone(false); }));
}

void ThemeRatDance::OnDisable() {
    ThemeNormal::OnDisable();
    heard.End();
}

void ThemeRatDance::Dance() {
    if (std::exchange(_isDancing, true)) return;
    // Freeze leaves the speed at 0, at which the dance would stand still.
    _backgroundRatAnimator->speed = 1;
    _backgroundRatAnimator->Play("Dancing");
    _lastPointerDownTime = Time::Game();
}

void ThemeRatDance::Freeze() {
    if (Time::Game() - _lastPointerDownTime < _danceDuration) return;
    // Speed 0 holds the pose of the moment instead of changing to another state.
    _backgroundRatAnimator->speed = 0;
    _isDancing = false;
}

void ThemeRatDance::SetSessionDone(bool done) {
    _backgroundRatAnimator->SetBool("IsSessionDone", done);
    // Lets the next press start the dance afresh, with a new start time.
    _isDancing = false;
}

void ThemeRatDance::Describe(TypeBuilder<ThemeRatDance>& t) {
    t.Base<ThemeNormal>();
    t.Fields<&ThemeRatDance::_backgroundRatAnimator, &ThemeRatDance::_danceDuration>();
}
REGISTER_COMPONENT(ThemeRatDance);

}  // namespace themes
