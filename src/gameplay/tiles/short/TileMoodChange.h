// The tile of a note that is nothing but a change of mood. Unlike a tile that only bears the mark of one
// (TileMoodChangeOverlay), it announces the change itself, when it is tapped.
#pragma once
#include "engine/base/Dictionary.h"
#include "gameplay/effects/TapEffects.h"
#include "gameplay/tiles/TileBase.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileMoodChange : public TileBase {
public:
    void OnCreate() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void Hit(Vector3 position) override;
    static void Describe(TypeBuilder<TileMoodChange>& t);

private:
    void OnTap();
    void ShowParts(bool on);

    Ref<SpriteRenderer> _frame, _centerSprite;
    Ref<ParticleSystem> _appearParticleEffect;
    Dictionary<int, MoodChangeTapAudioData> _tapSFXDict;  // by mood; that of 0 serves those that have none
};

}  // namespace gameplay
