/*
 * Runs a tile that counts only when it is thrown along its arrow. A press starts the swipe
 * detector and the hold effect, each drag is judged by the detector, and a success goes through
 * Hit, where the base class grades it before the feedback is shown. _swipeResult carries the last
 * judgement on to the release, which tells a mere tap from a drag. Setup brings back what a hit
 * has faded or hidden, and a change of mood renews the look in the same order: picture, size,
 * halo.
 */
#include "gameplay/tiles/flick/TileFlick.h"

#include "app/MessageBus.h"
#include "app/kit/CorHelpers.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "devtools/GMTool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/tiles/start/TileStart.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using app::CorHelpers;
using app::MessageBusType;

namespace {

// That of the theme's short tiles. A song may begin with a flick, and then only the start tile shows it.
Ref<SpriteRenderer> PlainLook() {
    const auto core = GamePlayCore::Instance();
    if (!core) return nullptr;
    // Any plain tile on the board will do as a model, so the first is taken; the start tile is
    // asked only when there is none.
    if (const auto plain = core->GetActiveTilesByType(NoteDataType::Single); !plain.empty())
        return plain.front()->sprite;
    const auto& scene = core->SceneController();
    return scene && scene->startTile ? scene->startTile->sprite : nullptr;
}

}  // namespace

void TileFlick::OnCreate() {
    TileBase::OnCreate();
    showDebugLine = devtools::GMTool::isShowDebugLine;
    // Distance, tolerance and camera are handed over here, so the template's fields have to be
    // filled before OnCreate for them to count.
    _swipeDetector = {GetMinSwipeDistance(), _directionToleranceAngleDegrees, CurrentCamera};
    if (!sprite) Log::Warning("[TileFlick] Sprite should not be null!");
    if (!showDebugLine) return;
    debugSwipeLine = MakeDebugLine("DebugSwipeLine", {1, 1, 0}, 0.1f);
    debugUserDragLine = MakeDebugLine("DebugUserDragLine", {1, 0, 0}, 0.08f);
    // OnDrag feeds it world positions, so it must not move along with the tile it hangs on.
    debugUserDragLine->worldSpace = true;
}

Ref<LineRenderer> TileFlick::MakeDebugLine(const char* name, Color color, float width) const {
    const auto made = SceneObject::Make(name, trans)->AddComponent<LineRenderer>();
    made->color = color;
    made->width = width;
    made->sortingOrder = 30;
    return made;
}

void TileFlick::OnEnable() { app::MessageBus::Subscribe(MessageBusType::MoodChange, {this, &TileFlick::OnMoodChange}); }

void TileFlick::OnDisable() {
    // Names the same object and method as the Subscribe in OnEnable, so that the two cancel out.
    app::MessageBus::Unsubscribe(MessageBusType::MoodChange, {this, &TileFlick::OnMoodChange});
}

float TileFlick::GetMinSwipeDistance() const {
    const auto& feature = app::Singleton::FeatureConfig()->WavyAndFlickNote;
    // When the feature is on, its distance takes the place of the template's. Both are in units
    // that the detector turns into pixels, 50 to each.
    return feature.IsEnabled() ? feature.Config().FlickNoteDistance : _defaultMinFlickDistance;
}

FlickDirection TileFlick::Direction() const { return noteData ? GetNoteDirection(*noteData) : FlickDirection::UP; }

// --- how it looks

void TileFlick::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                      float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    // Undefined means that no drag has been judged since this setup; OnPointerUp relies on it.
    _swipeResult = SwipeResult::Undefined;
    grade = HitPrecision::NONE;
    // Brings a sequence left over from an earlier setup back to its start and holds it there, so
    // the tile does not begin half pressed.
    _onTapHoldSequence.Restart().Pause();
    SetupVisuals(x, y);
    SetSize(sizeX, sizeY);
    SetupTapHoldEffect();
    if (endHitEffect) endHitEffect->SetPosition(Vector2{endHitEffect->Position().x, GetYTop()});
    const auto camera = CurrentCamera ? CurrentCamera->Object() : nullptr;
    _perfectAnim.Setup(camera);
    _greatAnim.Setup(camera);
    SetupFlickUI(Direction());
    if (!debugSwipeLine) return;
    // The line shows the shortest way that counts, from the middle of the tile's height: for LEFT
    // and a distance of 1 it ends 1 to the left.
    const Vector2 flame{0, sizeY / 2}, way = SwipeDetector::GetDirectionVector(Direction()) * GetMinSwipeDistance();
    debugSwipeLine->points = {WithZ(flame, 0), WithZ(flame + way, 0)};
    debugUserDragLine->points.clear();
}

// The halo is the lamp's own picture behind it, and grows by as much in height as in width.
void TileFlick::SetupTapHoldEffect() {
    if (!sprite || !sprite->sprite) return;
    const auto& halo = _tapHoldEffectRenderer;
    if (halo) {
        halo->sprite = sprite->sprite;
        halo->drawMode = sprite->drawMode;
        halo->size = sprite->size;
        // One below the lamp, so that the halo shows only where it grows past it.
        halo->sortingOrder = sprite->sortingOrder - 1;
        halo->SetEnabled(true);
    }
    // The halo's look is renewed at each call, but the sequence is built once and used again while
    // it lives.
    if (_onTapHoldSequence.IsAlive()) return;
    const float seconds = _tapHoldEffectDuration;
    _onTapHoldSequence = Sequence(this);
    _onTapHoldSequence.Append(ScaleTo(trans, 1 - _mainVisualScaleDelta, seconds).From(1));
    if (halo) {
        const Rect drawn = halo->LocalBounds();
        const float more = drawn.width * _holdEffectScaleDelta;
        // The growth in width is turned into a share of the height: a halo 2 wide and 4 high with
        // a delta of 0.2 grows by 0.4 both ways, which makes the scales 1.2 and 1.1.
        const Vector3 grown{1 + _holdEffectScaleDelta, 1 + more / drawn.height, 1};
        // The move makes up for a picture whose centre is not at its origin: a centre at 2 scaled
        // by 1.1 would go to 2.2, so the halo moves by 2 * (1 - 1.1) = -0.2 and the centre stays.
        _onTapHoldSequence.Join(ScaleTo(halo->Object(), grown, seconds).From(1))
            .Join(MoveLocalYTo(halo->Object(), drawn.Center().y * (1 - grown.y), seconds).From(0))
            .Join(FadeTo(halo, halo->color.a, seconds).From(0));
    }
    // Kept alive after it has run, since a release plays it backwards and the next press forwards
    // again.
    _onTapHoldSequence.InRealTime().Kept().Pause();
}

void TileFlick::SetupVisuals(float x, float y) {
    trans->SetPosition(Vector2{x, y});
    if (!sprite) return;
    // A fade from DoHitEffect may still be running and would pull the alpha down again after it is
    // set to 1 below.
    KillTweens(sprite);
    if (const auto plain = PlainLook()) sprite->CopyLook(*plain);
    sprite->SetAlpha(1);
    ShowMainSpriteOutsideFever();
}

void TileFlick::SetSize(float sizeX, float sizeY) {
    if (sprite) {
        CorHelpers::SetSize(sprite, PictureWidth(sizeX, sizeY), _scaleTileY * sizeY);
        const auto& object = sprite->Object();
        // Padding works on the scale and not on the size, so it comes after the size is set:
        // 0.9896544 takes about 1% off the width.
        if (_isUsePadding) object->SetLocalScale(object->LocalScale() * Vector3{_paddingTile.x, _paddingTile.y, 1});
    }
    if (centerEffectWhenHit) centerEffectWhenHit->Object()->SetPosition(trans->Position().XY() + Vector2{0, sizeY / 2});
}

void TileFlick::SetupFlickUI(FlickDirection direction) {
    if (!_directionVisualOverlay) return;
    // A hit switches the arrow off, so a tile that is set up again has to switch it on before it
    // gets its state.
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
    // The tile may have been hit during the frame that was waited; a new look would undo the fade
    // of that hit.
    if (isHit) co_return;
    SetupVisuals(startX, startY);
    SetSize(tileSizeX, tileSizeY);
    // Comes last, because the halo copies the picture and size that the two calls above have just
    // given the sprite.
    SetupTapHoldEffect();
}

void TileFlick::OnFeverModeActivate(const app::Message& message) {
    TileBase::OnFeverModeActivate(message);
    ShowMainSpriteOutsideFever();
}

// --- how it is played

// A press only begins the way.
void TileFlick::OnHit(const PointerEvent& event) {
    // A tile that is done leaves further presses to the base class and starts no swipe.
    if (isHit) return TileBase::OnHit(event);
    _swipeDetector.StartDrag(event, Direction());
    PlayOnTapHoldEffect(true);
}

void TileFlick::OnDrag(const PointerEvent& event) {
    // Drags of a finger other than the one that pressed are passed over, as are those after a hit.
    if (isHit || isShieldHit || !IsPressedBy(event)) return;
    _swipeResult = _swipeDetector.ProcessDrag(event, Direction());
    if (debugUserDragLine) debugUserDragLine->points = {_swipeDetector.FlickStartWorldPosition(), event.now.world};
    if (_swipeResult == SwipeResult::WrongDirection) OnTileHit_Wrong.Raise(this, event.now.world);
    // The hit is placed at the middle of the tile's height, wherever the finger has got to.
    if (_swipeResult == SwipeResult::Success) Hit(trans->Position() + Vector3{0, tileSizeY / 2, 0});
}

void TileFlick::OnPointerUp(const PointerEvent& event) {
    if (!IsPressedBy(event)) return;
    TileBase::OnPointerUp(event);
    _swipeDetector.EndDrag();
    if (debugUserDragLine) debugUserDragLine->points.clear();
    PlayOnTapHoldEffect(false);
    // A drag that was too short has left InProgress and costs nothing; only a press without any
    // judged drag still has Undefined here.
    if (_swipeResult == SwipeResult::Undefined && !isHit) OnTileHit_Wrong.Raise(this, event.now.world);
}

void TileFlick::Hit(Vector3 position) {
    if (isHit) return;
    TileBase::Hit(position);
    // The base class may turn the hit down and leave isHit unset; then neither feedback nor
    // completion may follow.
    if (!isHit) return;
    ProcessHitFeedback();
    OnHitCompleted();
}

void TileFlick::ProcessHitFeedback() {
    // Stands before the check of the feature, so the arrow goes away even when the tile shows no
    // grade of its own.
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
    // SetupTapHoldEffect switches it on again for the next note or mood.
    if (_tapHoldEffectRenderer) _tapHoldEffectRenderer->SetEnabled(false);
}

// Called by the grading, while the hit is still being dealt with.
void TileFlick::Haptic(HitPrecision newGrade, std::optional<HapticTypes> type) {
    // Stored during TileBase::Hit, so that ProcessHitFeedback, which runs after it, can choose the
    // animation.
    grade = newGrade;
    TileBase::Haptic(grade, type);
}

void TileFlick::Describe(TypeBuilder<TileFlick>& t) {
    t.Base<TileBase>();
    // Holds what the template sets; the detector, the sequence and the debug lines are made at run
    // time.
    t.Fields<&TileFlick::_defaultMinFlickDistance, &TileFlick::_directionToleranceAngleDegrees, &TileFlick::_greatAnim,
             &TileFlick::_perfectAnim, &TileFlick::_directionVisualOverlay, &TileFlick::_tapHoldEffectRenderer,
             &TileFlick::_tapHoldEffectDuration, &TileFlick::_mainVisualScaleDelta, &TileFlick::_holdEffectScaleDelta,
             &TileFlick::_scaleTileY, &TileFlick::_paddingTile, &TileFlick::_isUsePadding>();
}
REGISTER_COMPONENT(TileFlick);

}  // namespace gameplay
