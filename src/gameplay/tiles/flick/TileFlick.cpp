#include "gameplay/tiles/flick/TileFlick.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "devtools/GMTool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/effects/EffectPlayer.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using app::CorHelpers;
using app::MessageBusType;

void TileFlick::OnCreate() {
    TileBase::OnCreate();
    showDebugLine = devtools::GMTool::isShowDebugLine;
    _swipeDetector = {GetMinSwipeDistance(), _directionToleranceAngleDegrees};
    _onTapHoldSequence = Sequence(this);
    _onTapHoldSequence.Append(ScaleTo(trans, 1 - _mainVisualScaleDelta, _tapHoldEffectDuration));
    if (_tapHoldEffectRenderer) {
        const auto& halo = _tapHoldEffectRenderer->Object();
        _onTapHoldSequence.Join(
            ScaleTo(halo, halo->LocalScale() * (1 + _holdEffectScaleDelta), _tapHoldEffectDuration));
        _onTapHoldSequence.Join(FadeTo(_tapHoldEffectRenderer, 1, _tapHoldEffectDuration).From(0));
    }
    _onTapHoldSequence.InRealTime().Kept().Pause();
}

void TileFlick::OnEnable() { app::MessageBus::Subscribe(MessageBusType::MoodChange, {this, &TileFlick::OnMoodChange}); }

void TileFlick::OnDisable() {
    app::MessageBus::Unsubscribe(MessageBusType::MoodChange, {this, &TileFlick::OnMoodChange});
}

float TileFlick::GetMinSwipeDistance() const {
    const auto& feature = app::Singleton::FeatureConfig()->WavyAndFlickNote;
    return feature.IsEnabled() ? feature.Config().FlickNoteDistance : _defaultMinFlickDistance;
}

FlickDirection TileFlick::Direction() const { return noteData ? GetNoteDirection(*noteData) : FlickDirection::UP; }

// --- how it looks

void TileFlick::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                      float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    _swipeResult = SwipeResult::Undefined;
    grade = HitPrecision::NONE;
    _onTapHoldSequence.Restart().Pause();
    SetupVisuals(x, y);
    SetSize(sizeX, sizeY);
    const auto camera = CurrentCamera ? CurrentCamera->Object() : nullptr;
    _perfectAnim.Setup(camera);
    _greatAnim.Setup(camera);
    SetupFlickUI(Direction());
}

void TileFlick::SetupVisuals(float x, float y) {
    trans->SetPosition(Vector2{x, y});
    if (!sprite) return;
    KillTweens(sprite);
    const auto core = GamePlayCore::Instance();
    const auto plain = core ? core->GetActiveTilesByType(NoteDataType::Single) : GamePlayCore::Tiles();
    if (!plain.empty() && plain.front()->sprite) sprite->CopyLook(*plain.front()->sprite);
    sprite->SetAlpha(1);
    ShowMainSpriteOutsideFever();
}

void TileFlick::SetSize(float sizeX, float sizeY) {
    if (sprite) {
        CorHelpers::SetSize(sprite, PictureWidth(sizeX, sizeY), _scaleTileY * sizeY);
        const auto& object = sprite->Object();
        if (_isUsePadding) object->SetLocalScale(object->LocalScale() * Vector3{_paddingTile.x, _paddingTile.y, 1});
    }
    if (centerEffectWhenHit) centerEffectWhenHit->Object()->SetPosition(trans->Position().XY() + Vector2{0, sizeY / 2});
}

void TileFlick::SetupFlickUI(FlickDirection direction) {
    if (!_directionVisualOverlay) return;
    _directionVisualOverlay->Object()->SetActive(true);
    _directionVisualOverlay->SetState(ToAnimationName(direction));
}

void TileFlick::HideDirectionVisualOverlay() {
    if (_directionVisualOverlay) _directionVisualOverlay->Object()->SetActive(false);
}

void TileFlick::PlayOnTapHoldEffect(bool isHolding) {
    isHolding ? _onTapHoldSequence.PlayForwards() : _onTapHoldSequence.PlayBackwards();
}

// Plain tiles change first.
void TileFlick::OnMoodChange(const app::Message&) { RunRoutine(OnMoodChangeDelay()); }

Routine TileFlick::OnMoodChangeDelay() {
    co_await NextFrame();
    if (isHit) co_return;
    SetupVisuals(startX, startY);
    SetSize(tileSizeX, tileSizeY);
}

void TileFlick::OnFeverModeActivate(const app::Message& message) {
    TileBase::OnFeverModeActivate(message);
    ShowMainSpriteOutsideFever();
}

// --- how it is played

// A press only begins the way.
void TileFlick::OnHit(const PointerEvent& event) {
    if (isHit) return TileBase::OnHit(event);
    _swipeDetector.StartDrag(event.press.screen);
    PlayOnTapHoldEffect(true);
}

void TileFlick::OnDrag(const PointerEvent& event) {
    if (isHit || isShieldHit || !IsPressedBy(event)) return;
    _swipeResult = _swipeDetector.ProcessDrag(event.now.screen, Direction());
    if (_swipeResult == SwipeResult::WrongDirection) OnTileHit_Wrong.Raise(this, event.now.world);
    if (_swipeResult == SwipeResult::Success) Hit(trans->Position() + Vector3{0, tileSizeY / 2, 0});
}

void TileFlick::OnPointerUp(const PointerEvent& event) {
    if (!IsPressedBy(event)) return;
    TileBase::OnPointerUp(event);
    PlayOnTapHoldEffect(false);
    if (_swipeResult == SwipeResult::Undefined && !isHit) OnTileHit_Wrong.Raise(this, event.now.world);
}

void TileFlick::Hit(Vector3 position) {
    if (isHit) return;
    TileBase::Hit(position);
    if (!isHit) return;
    ProcessHitFeedback();
    OnHitCompleted();
}

void TileFlick::ProcessHitFeedback() {
    HideDirectionVisualOverlay();
    if (app::Singleton::FeatureConfig()->DefaultTextEffect.IsEnabled()) return;
    const auto place = trans->Position() + Vector3{0, tileSizeX / 2, 0};
    if (grade == HitPrecision::PERFECT) _perfectAnim.Hit(place);
    if (grade == HitPrecision::GREAT) _greatAnim.Hit(place);
}

void TileFlick::DoHitEffect(Vector3 position) {
    TileBase::DoHitEffect(position);
    if (feverSprite) feverSprite->SetAlpha(0.2f);
    if (sprite) FadeTo(sprite, 0.2f, 0.08f);
}

// Called by the grading, while the hit is still being dealt with.
void TileFlick::Haptic(HitPrecision newGrade, std::optional<HapticTypes> type) {
    grade = newGrade;
    TileBase::Haptic(grade, type);
}

void TileFlick::Describe(TypeBuilder<TileFlick>& t) {
    t.Base<TileBase>();
    t.Fields<&TileFlick::_defaultMinFlickDistance, &TileFlick::_directionToleranceAngleDegrees, &TileFlick::_greatAnim,
             &TileFlick::_perfectAnim, &TileFlick::_directionVisualOverlay, &TileFlick::_tapHoldEffectRenderer,
             &TileFlick::_tapHoldEffectDuration, &TileFlick::_mainVisualScaleDelta, &TileFlick::_holdEffectScaleDelta,
             &TileFlick::_scaleTileY, &TileFlick::_paddingTile, &TileFlick::_isUsePadding>();
}
REGISTER_COMPONENT(TileFlick);

}  // namespace gameplay
