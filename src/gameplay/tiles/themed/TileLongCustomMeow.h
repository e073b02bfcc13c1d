// A held tile that is eaten from below: its body hangs from the top and grows shorter, and a head rides on the edge. It
// is complete 4 units below its top, tells so once, and pays no bonus. One haptic pulse serves all tiles of this class.
#pragma once
#include "gameplay/tiles/long/TileLong.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileLongCustomMeow : public TileLong {
public:
    // ---- parts of the template; all but the anchor may be missing
    Ref<SceneObject> spriteEffect;  // the anchor, where eating begins
    float distanFillNoteWithTouch = 1;
    Ref<ParticleSystem> FxHitTile;         // while it is held
    Ref<ParticleSystem> FxHitTileLongEnd;  // stays on the screen
    Ref<ParticleSystem> CatGlow1, CatGlow2;
    Ref<SpriteRenderer> headTile;
    Ref<SpriteRenderer> spriteEffectOverLay;  // shines while it is held

    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnReuse() override { EndHitEffect(false); }
    void SetSize(float sizeX, float sizeY) override;
    void SetLengthSpriteLong(float length) override;
    float GetYTop() const override { return trans->Position().y + SizeSpriteLong.y - 4; }
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    void OnPointerUp(const PointerEvent& event) override;
    float GetCompletePercent() const override { return ShareOfTop(lastUpdatePos.y); }
    void OnFeverModeActivate(const app::Message& message) override;
    static void Describe(TypeBuilder<TileLongCustomMeow>& t);

private:
    void EndHitEffect(bool endTile);
    void CompleteTile();
    void FadeOverlay(float alpha);
    static Routine C_TransientHaptic();

    static inline Static<bool> isPlayingHaptic{false};

    Vector2 posScreen;  // of the press
    bool shouldUpdateEffect = false;
    float distanceStartEffectNote = 0;  // from the anchor to the finger, in the first frame of the hold
    bool checkSetSizeTile = false;      // the glows have been widened
    Vector3 lastUpdatePos;              // the eaten edge
};

}  // namespace gameplay
