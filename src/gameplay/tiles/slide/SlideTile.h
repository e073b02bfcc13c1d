// A ribbon that runs through several lanes: the finger presses its lower end and is drawn up along it to the ring. What
// it has passed burns. Leaving the ribbon or lifting the finger ends it early, and it counts all the same.
//
// The tile stands in the first lane, and the ribbon's places are told from there.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace engine {
class HitPolygon;
class ParticleSystem;
}  // namespace engine

namespace gameplay {

class BonusScoreInLongTile;
class SlideTileRenderer;

class SlideTile : public TileBase, public DragHandler {
public:
    // ---- parts of the template

    Ref<SlideTileRenderer> tileRenderer;
    Ref<SlideTileRenderer> holdRenderer;  // what has been passed
    Ref<HitPolygon> touchArea;            // on the first one's object, and as wide as a lane
    Ref<HitPolygon> polygonCollider2D;    // wider: fingers beside it count, unless they are on another tile
    Ref<LineRenderer> lineRenderer;       // from flame to ring; these and the arrows hang on its object
    Ref<SceneObject> firstArrow;          // the flame: where to press, then where the finger is
    Ref<SceneObject> lastArrow;           // the ring
    std::vector<Ref<SceneObject>> arrows;
    std::vector<Ref<ParticleSystem>> particles;  // a burst for each of them, when the finger comes
    Ref<LineRenderer> line;                      // for developers: the outline of the wider area
    Ref<ParticleSystem> holdEffect;              // at the finger
    Ref<BonusScoreInLongTile> scoreBonus;

    // A theme's icon that changes with the mood. Whoever wants it to change on the board passes the message on.
    bool useMoodChange = false;
    Ref<SpriteRenderer> iconSprite;
    std::vector<Asset<Sprite>> moodChangeFirstIcon;
    std::vector<int> mapIndexForIcon{0, 0, 1, 2, 3};  // by mood
    float timeChangeIcon = 0.1f;                      // seconds

    Event<const PointerEvent&> OnTileDrag_Event;

    std::vector<int> intSegLane;  // the lane to which each part leads
    float progress = 0;           // share that is filled, a little ahead of the finger, which hides it
    float roundLength = 0;        // of the ribbon, in world units

    virtual void EndHitEffect();
    virtual void DoUpdateHitEffect();
    float GetPosXByY(float y) const override;

    virtual void ChangeBgMainSprite(int idx);
    void OnMoodChange(const app::Message& message);
    void Refresh() { SetLane(lane); }
    float MaxPercent() const { return std::min(roundLength / contentSize.y, 1.f) - 0.005f; }  // there it is complete
    int GetLastArrowOfFirstSegIdx() const;

    // For stricter rules than the board's, by which a slide that is left early loses the run.
    float segmentLength = 8;
    float delayForEnd = 0.25f;                // above 0, CheckWrong only answers
    bool ShouldDead(Vector3 position) const;  // it lies below the last piece of that length
    bool CheckWrong(Vector3 position);        // it is under way, and beyond a quarter of such a piece

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetLane(int newLane) override;
    void SetNewLength(float length) override;
    void UpdateLanePos(int newLane, float newStartX) override;
    void OnHit(const PointerEvent& event) override;
    void DoHitEffect(Vector3 position) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    bool IsTouchableAreaOutOfScreen(float bottomY) const override;
    float GetYTop() const override { return trans->Position().y + roundLength; }
    void LoseEffect() override;
    void OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) override;
    Vector2 GetSizeRender() const override { return contentSize; }
    float GetCompletePercent() const override { return isHit ? progress : 0; }
    float GetPosXofTail() const override;
    int GetCorrectEndLane() const override { return endSliderLane; }
    void OnUnused() override;

    static void Describe(TypeBuilder<SlideTile>& t);

private:
    void LayPath();
    void BendTo(Vector2 end, float uprightBelow, float uprightAbove);
    void UpdateCollider();
    void Outline(const Ref<HitPolygon>& area, float aside) const;
    void ShowRibbon();
    Routine DelayChangeBG(float delay, int idx);
    void CompleteTile();
    void SetAlpha(double alpha);

    std::vector<Vector2> linePoints;  // the ribbon's middle
    float passed = 0;                 // height to which the finger has come
    bool shouldUpdateEffect = false;  // a finger is on its way
    Vector2 posScreen;                // and is here
    Vector3 prevPosition;
    std::size_t idxParticle = 0;  // the next burst

    // Margins of the place where it can be touched, in lanes.
    float modOffsetX = 0.6f;
    float modOffsetY = 0.2f;
    float modPercentY = 0.125f;  // how early in a piece of the way the area follows it inwards
    float scaleWidth = 1;
    float distanFillNoteWithTouch = 1.25f;
};

}  // namespace gameplay
