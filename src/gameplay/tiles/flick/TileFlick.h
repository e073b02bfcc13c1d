// A tile that is thrown, not tapped: the finger that presses it has to move on the way that the arrow points. Another
// way is a wrong tap, and so is a mere tap. Under its arrow it looks like the plain tiles on the board.
#pragma once
#include "engine/motion/Sequence.h"
#include "gameplay/tiles/ObjectEffectTile.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/flick/SwipeDetector.h"

namespace navigation {
class VisualState;
}

namespace gameplay {

class TileFlick : public TileBase, public DragHandler {
public:
    float _defaultMinFlickDistance = 1;
    float _directionToleranceAngleDegrees = 90;
    ObjectEffectTile _greatAnim;
    ObjectEffectTile _perfectAnim;
    Ref<navigation::VisualState> _directionVisualOverlay;  // the arrow, with a state for each ToAnimationName()
    Ref<SpriteRenderer> _tapHoldEffectRenderer;            // a halo while it is pressed; on the main sprite
    float _tapHoldEffectDuration = 0.2f;
    float _mainVisualScaleDelta = 0.1f;  // the tile shrinks by so much, and the halo grows
    float _holdEffectScaleDelta = 0.2f;
    float _scaleTileY = 1;
    Vector2 _paddingTile{0.9896544f, 0.995f};  // as plain tiles have it
    bool _isUsePadding = true;

    virtual float GetMinSwipeDistance() const;
    virtual void SetupVisuals(float x, float y);
    virtual void SetupFlickUI(FlickDirection direction);
    virtual void ProcessHitFeedback();
    virtual void HideDirectionVisualOverlay();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void OnHit(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    using TileBase::Haptic;
    void Haptic(HitPrecision newGrade, std::optional<HapticTypes> type) override;
    void OnFeverModeActivate(const app::Message& message) override;

    static void Describe(TypeBuilder<TileFlick>& t);

protected:
    FlickDirection Direction() const;

private:
    void SetupTapHoldEffect();
    Ref<LineRenderer> MakeDebugLine(const char* name, Color color, float width) const;
    void PlayOnTapHoldEffect(bool isHolding);
    void OnMoodChange(const app::Message& message);
    Routine OnMoodChangeDelay();

    SwipeDetector _swipeDetector;
    SwipeResult _swipeResult = SwipeResult::Undefined;
    Sequence _onTapHoldSequence;
    Ref<LineRenderer> debugSwipeLine, debugUserDragLine;  // the way that is wanted, and the finger's
    HitPrecision grade = HitPrecision::NONE;
};

}  // namespace gameplay
