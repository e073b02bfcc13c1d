// A held tile whose body runs across the lanes: the finger presses its lower end and stays on the path while the board
// scrolls. Held to the end it is complete and earns its bonus; lifting the finger or leaving the path ends it without.
// A kind lays the path out of its note (SetupNoteMesh), and its renderer draws it.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace engine {
class HitPolygon;
class ParticleSystem;
}  // namespace engine
namespace app {
class SignalBus;
}

namespace gameplay {

class BonusScoreInLongTile;
class ISnapPosition;
class TileDragBaseRenderer;

class TileDragBase : public TileBase, public DragHandler {
public:
    static constexpr float MISS_BOTTOM_OFFSET = 2;
    // The ring is so far from the upper end, as in data/shaders/ribbon.glsl; a finger that gets there is done.
    static constexpr float RingBelowTop = 1.4f;

    Event<const PointerEvent&> OnTileDragEvent;

    virtual Ref<TileDragBaseRenderer> Renderer() const = 0;
    float CurrentLength() const { return contentSize.y; }
    float GetPosXByY(float y) const override;
    void EndHitEffect();

    void OnLateFrame() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnHit(const PointerEvent& event) override;
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    void OnHitCompleted() override;
    void OnHoldStop() override;
    void OnUnused() override;
    float GetCompletePercent() const override { return _progress; }
    Vector2 GetSizeRender() const override { return contentSize; }
    bool IsTouchableAreaOutOfScreen(float bottomY) const override;
    float GetPosXofTail() const override;
    int GetCorrectEndLane() const override;
    void LoseEffect() override {}
    void SetEnableHitbox(bool) override {}

    static void Describe(TypeBuilder<TileDragBase>& t);

protected:
    virtual void SetupNoteMesh() = 0;
    virtual void UpdateRenderer(float progress) = 0;
    virtual void UpdateCollider();
    virtual void DoUpdateHitEffect();
    virtual void PlayHoldParticleSystem();
    virtual void CompleteTile();
    float CalcProgressPercent(float worldY) const;  // of a finger at that height
    void UpdateProgress(float pc, bool updateRenderer);
    // On the line after a good press, else at that height; returns the one taken.
    float ShowHeldPlace(float worldY);
    float WorldYOf(Vector2 screen) const;
    static bool ShrinksWhileHeld();

    float holdStartTimeOffset = 0.075f;  // seconds by which a hold's clock is ahead
    float _manualContentSpeed = 1;
    float _progress = 0;  // never falls
    Vector2 _screenPosOnHit;
    bool _shouldUpdateHitEffect = false;  // the hold runs

private:
    Vector2 PointAt(float localY) const;
    void LayWick(float from);
    bool IsOnPath(Vector2 world) const;
    void LeavePath(Vector3 position);
    void SetRank(bool isDone);
    void SetAlpha(double alpha);
    Routine C_TransientHaptic();

    Ref<HitPolygon> _polygonCollider;  // beside it `hit_box` is the lower end, which is pressed like a short tile
    float _colliderWidthMultiplier = 1.2f;
    Ref<BonusScoreInLongTile> _scoreBonus;
    Ref<ParticleSystem> _holdParticleSystem;
    Ref<LineRenderer> wick;        // from the flame to the ring, which hang on its object
    Ref<SceneObject> flame, ring;  // where to press, then where it is held; where it ends
    Ref<SceneObject> burning;      // on the flame, while it is held
    float _zoomInPercentage = 0.95f;
    float _zoomDuration = 3;
    Ref<ISnapPosition> _snapPosition;
    Ref<app::SignalBus> _signalBus;

    Vector2 _screenPos;
    Vector3 _holdPosition;
    bool isUnderFinger = false;  // not when the board plays by itself
    bool _hasExited = false;
    RoutineHandle ticks, pulses;
};

}  // namespace gameplay
