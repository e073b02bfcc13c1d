// One tile on the board; every kind derives from it. It keeps its note and its size, turns touches on its hit box into
// hits, and tells the core, which drives all kinds alike:
//
//     provider hands it out: OnReuse, core: Setup, SetBoxSize      each frame: UpdatePosition
//     a finger: OnPointerDown -> OnHit -> Hit -> DoHitEffect       off the screen: OnUnused, back to its pool
//
// Tiles do not move: camera and hit line climb past them. A kind overrides what it does otherwise and calls the base
// where that does something; when its play is complete it calls OnHitCompleted. One with a length keeps contentSize and
// GetYTop in step with it, else the next tile of its lane lies over it. Once hit, a tile leaves further presses to
// those around it; a kind that wants more of them sets its hit box's rank back to Normal.
#pragma once
#include "engine/base/Event.h"
#include "engine/device/Haptics.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class Camera;
class HitBox;
class LineRenderer;
class SpriteRenderer;
class WorldText;
}  // namespace engine
namespace app {
struct CreativeThemeChangeEventData;
struct Message;
}  // namespace app

namespace gameplay {

class EffectPlayer;
class ICheckHitTile;
class TileGlossController;
class TileOverridedData;

class TileBase : public Component,
                 public PointerDownHandler,
                 public PointerUpHandler,
                 public PointerEnterHandler,
                 public PointerExitHandler {
public:
    using Tile = Ref<TileBase>;

    static Static<Ref<Camera>> CurrentCamera;  // the board's

    // ---- what the core is told; it assigns them anew at each hand-out

    Event<const Tile&, Vector3> OnTileHit_PointerDown;  // a touch that counts as a hit
    Event<const Tile&, Vector3> OnTileHit_PointerUp;
    Event<const Tile&> OnTileHit_Completed;
    Event<const Tile&, Vector3> OnTileHit_Wrong;
    Event<const Tile&, Vector3> OnShieldHit;
    Event<const Tile&, Vector3> OnTileHold;  // each tick

    Event<> OnSizeChanged;
    Event<Vector3> OnDoHitEffect;  // overlays listen

    // ---- parts of the template

    Ref<SceneObject> trans;         // its own
    Ref<SpriteRenderer> sprite;     // the main picture; its object carries the hit box
    Ref<HitBox> hit_box;            // found there when unset
    Ref<SceneObject> effFeverMode;  // shown when it is touched during fever
    Ref<SpriteRenderer> feverSprite;
    Ref<SceneObject> endHitEffect;
    Ref<EffectPlayer> positionEffectWhenHit;  // where the finger is
    Ref<EffectPlayer> centerEffectWhenHit;
    Ref<TileGlossController> glossController;

    // ---- given at set-up

    Shared<NoteData> noteData;  // none for tiles that belong to no song
    // How it looks and sounds when it is hit. Overlays change this and never the note, which comes again.
    NoteDataType shownType{};
    Ref<SceneObject> syncPos;
    float startX = 0;  // middle of the lane
    float startY = 0;  // lower edge
    float tileSizeX = 0;
    float tileSizeY = 0;  // of a short tile, whatever this one's length
    float cameraSpeed = 0;
    float currentScale = 1;
    int globalIndex = 0;  // counts all tiles of the run from 0
    int lane = 0;
    int endSliderLane = -1;
    Tile dual_tile;                              // the twin beside it
    Ref<ICheckHitTile> checkHitTileCustomLogic;  // may refuse a hit
    Shared<TileOverridedData> home;              // the set to which it goes back

    // ---- how it stands

    bool isHit = false;
    bool isShieldHit = false;
    bool isEntered = false;
    bool reachedSync = false;
    bool reachedSyncThisFrame = false;
    int dragHitCount = 0;
    bool dragHitWrong = false;
    int bonus = 0;  // earned by a completed hold, slide or drag
    bool ignoreFeverMess = false;

    bool IsHold() const { return _isHold; }
    void SetIsHold(bool hold);
    Vector2 ContentSize() const { return contentSize; }
    Vector3 PositionOnHit() const { return _positionOnHit; }  // where the tile stood
    float HitPrecisionOffset() const { return _hitPrecisionOffset; }
    bool IsLongSfxNote() const;

    // ---- what kinds override

    void OnCreate() override;
    void OnDestroy() override {}
    virtual void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                       float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed);
    virtual void SetEnableHitbox(bool enable);
    virtual void SetBoxSize(float sizeX, float sizeY, float offsetY);
    virtual bool IsInsideBox(Vector3 point) const;  // has no lower end
    virtual void SetLane(int newLane) { lane = newLane; }
    virtual void UpdatePosition(float deltaTime, float currentCameraSpeed);
    virtual void SetSize(float sizeX, float sizeY);
    // How wide its picture is in such a lane. A wider one leaves air beside it, for flame and corners keep their shape.
    static float PictureWidth(float laneWidth, float slotHeight) { return std::min(laneWidth, slotHeight * 270 / 585); }
    virtual void InvokeOnSizeChanged() { OnSizeChanged.Raise(); }
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent&) override {}
    virtual void OnHit(const PointerEvent& event);
    virtual void Hit(Vector3 position);
    virtual void OnHitCompleted() { OnTileHit_Completed.Raise(this); }
    virtual void DoHitEffect(Vector3 position);
    virtual bool IsTotallyOutOfScreen(float bottomY) const { return GetYTop() < bottomY; }
    // What has not been hit by then was missed.
    virtual bool IsTouchableAreaOutOfScreen(float bottomY) const { return GetYTop() < bottomY; }
    virtual bool IsYInsideTouchableRange(Vector3 point) const;
    virtual float GetYTop() const { return trans->Position().y + GetSizeRender().y; }
    virtual void LoseEffect() { BlinkMainSprite(); }
    virtual Vector2 GetSizeRender() const { return MainSpriteSize(); }
    virtual float GetCompletePercent() const { return isHit ? 1 : 0; }  // 0 to 1
    virtual void OnUnused() {}
    virtual void Haptic(HitPrecision grade, std::optional<HapticTypes> type);
    void Haptic(std::optional<HapticTypes> type);
    virtual void ShieldHit(Vector3 position);
    virtual void OnFeverModeActivate(const app::Message& message);
    // Somebody who draws a theme tries his pictures; only in builds for developers.
    virtual void OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings);
    virtual void SetNewLength(float length) { (void)length; }
    virtual float GetPosXByY(float) const { return trans->Position().x; }  // of its middle, at a height in the world
    virtual float GetPosXofTail() const { return 0; }
    virtual void UpdateLanePos(int newLane, float newStartX);
    virtual int GetCorrectEndLane() const { return lane; }
    virtual void OnHoldStop() {}
    virtual void SetLengthSpriteLong(float length);
    virtual void OnReuse() {}

    // For developers: outlines of hit boxes, touches, the number of the note.
    bool showDebugLine = false;
    void DrawDebugLine();
    void DrawDebugTileNumber(int noteOrder);

    static void Describe(TypeBuilder<TileBase>& t);

protected:
    // Of a kind that is not done with its first press. Other fingers may come and go meanwhile.
    bool IsPressedBy(const PointerEvent& event) const { return event.finger == finger; }
    void SetPositionOnHit(Vector3 place) { _positionOnHit = place; }
    // Frames are coarser than fingers.
    Vector3 PositionAtPress() const { return trans->Position() - Vector3{0, sunkBeforePress, 0}; }
    Routine HoldTick();       // raises OnTileHold while it is held and the board plays
    void HapticOfHeldTile();  // at its end
    // Fever has a picture of its own.
    void ShowMainSpriteOutsideFever();
    static bool IsFeverColor(const app::Message& message);  // white ends the fever
    Vector2 MainSpriteSize() const;                         // as seen in the world
    void BlinkMainSprite();                                 // three times: this one ended the run

    Vector2 contentSize;       // as drawn
    Vector2 hit_offset_cache;  // of the hit box, as made
    float _hitPrecisionOffset = 0;
    float previousDeltaTime = 0;

private:
    void OnCreativeMessage(const app::Message& message);
    void ShowDebugHit(Vector3 position);
    static bool IsLockedByTutorial(const NoteData* note);

    Vector3 _positionOnHit;
    float sunkBeforePress = 0;  // since the last frame, while a press is dealt with
    bool _isHold = false;
    static constexpr int Nobody = -1;
    int finger = Nobody;  // whose press it is; what others do here changes nothing
    Ref<LineRenderer> line;
    Ref<SpriteRenderer> hitDot;
    Ref<WorldText> tileNumber;
};

}  // namespace gameplay
