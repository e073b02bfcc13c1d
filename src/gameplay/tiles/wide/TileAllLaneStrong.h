// A tile as wide as the board that is tapped once, anywhere, with a heavier sound. Each hit announces
// AllLaneStrongHit. Where the mood changes with it, it shows that itself instead of getting an overlay.
#pragma once
#include "gameplay/effects/TapEffects.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

class TileAllLaneStrong : public TileShort {
public:
    void SetMoodChange();  // after Setup
    void SetTileVisible(bool isVisible);

    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void SetBoxSize(float sizeX, float sizeY, float offsetY) override;
    void UpdateLanePos(int, float) override {}
    void DoHitEffect(Vector3 position) override;
    float GetYTop() const override;
    static void Describe(TypeBuilder<TileAllLaneStrong>& t);

private:
    void PlaySoundEffect();

    MoodChangeTapAudioData _moodChangeSfx, _allLaneStrongSfx;
    Ref<SpriteRenderer> _spriteOverlay;                        // until it is hit
    Ref<SpriteRenderer> _musicNote;                            // the sign of a new mood; it hangs on the main sprite
    float _scaleX = 4;                                         // in lanes
    float _scaleY = 1, _offSetY = 0;                           // of the hit box
    float _ratioScaleMoblie = 0.6f, _ratioScaleTablet = 0.8f;  // how much of its slot it fills
    bool _isMoodChange = false;
};

}  // namespace gameplay
