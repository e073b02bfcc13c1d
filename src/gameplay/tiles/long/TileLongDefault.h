// The held tile of the default look. From the press on it is filled up to the finger, which stays where it is on the
// screen while the tile sinks past it; when the fill arrives at the top the tile is complete and pays its bonus. Let go
// before, it stops there: no bonus, but no loss either.
#pragma once
#include "engine/scene/Asset.h"
#include "gameplay/tiles/long/TileLong.h"

namespace engine {
class Sprite;
}
namespace app {
class SignalBus;
}
namespace themes {
class CosmeticController;
}

namespace gameplay {

class TileOverlay;

class TileLongDefault : public TileLong {
public:
    // For what lets the tile dissolve.
    Event<const PointerEvent&> OnDragUpdate;
    Event<> OnEndHitEffect;
    Event<> OnUpdate;
    Event<> TileLongDefault_OnPointerUp;
    Handler<float()> OnGetDissolveCompletePercent;

    Ref<TileOverlay> attachedOverlay;  // marks along the tile

    // ---- parts of the template; all but the fill may be missing

    Ref<SpriteRenderer> spriteEffect;  // the fill, sliced
    Asset<Sprite> s1, s2, s3;          // its picture: of most tiles, of a pair's second one, during fever
    Ref<SceneObject> blinkEffect;      // rides on its upper edge
    Ref<SpriteRenderer> spriteCircle;  // on the head
    Ref<SpriteRenderer> spriteLine;    // from there to the top, sliced
    Ref<SceneObject> effectTouch;      // where the finger is
    Ref<EffectPlayer> completeHeadEffect;
    float distanFillNoteWithTouch = 1;  // how far the fill runs ahead of the finger, in world units

    virtual float GetSpriteLineOffsetY() const { return tileSizeY / 3; }
    virtual void EndHitEffect();
    virtual void updateSpriteSize() {}  // the fill has grown
    void OnPointerDrag(const PointerEvent& event) { OnDragUpdate.Raise(event); }
    float GetWorldYOfTopEdge() const { return trans->Position().y + 2; }

    void OnCreate() override;
    void OnFrame() override;
    void SetSize(float sizeX, float sizeY) override;
    void SetLengthSpriteLong(float length) override;
    void DoHitEffect(Vector3 position) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnHitCompleted() override;
    float GetCompletePercent() const override;
    void OnFeverModeActivate(const app::Message& message) override;
    void Hit(Vector3 position) override;
    void OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) override;
    void OnReuse() override;

    static void Describe(TypeBuilder<TileLongDefault>& t);

protected:
    void LayWick(float foot);  // from this height to the ring
    void ChooseFill();
    void FillTo(float y, float fingerY);

    Vector2 _posScreen;  // of the press
    bool _shouldUpdateEffect = false;
    Vector3 lastUpdatePos;

private:
    bool CheckUseDissolve() const;
    void GoOut();
    void CompleteTile();
    Routine C_TransientHaptic();

    Ref<themes::CosmeticController> _cosmeticController;
    Ref<app::SignalBus> _signalBus;
    bool _isDissolveMode = false;
    bool _isPlayingHaptic = false;
    float _cacheScaleFactor = 0;  // of what lies on the tile, found at the first sizing
};

}  // namespace gameplay
