// Marks the tile with which the song's mood changes, and sounds the change when it is pressed: with the theme's sounds,
// else the song's, else its own. The change itself comes from the board's clock, pressed or not.
#pragma once
#include "engine/base/Dictionary.h"
#include "gameplay/tiles/overlays/TileMarkOverlay.h"

namespace engine {
class ParticleSystem;
}
namespace app {
struct Message;
}
namespace navigation {
class SpriteAspect;
}
namespace themes {
class CosmeticController;
}

namespace gameplay {

class TileMoodChangeOverlay : public TileMarkOverlay {
public:
    using Sounds = Dictionary<int, MoodChangeTapAudioData>;  // by mood

    void SetUp(const Ref<TileBase>& tile) override;
    void PlaySFX(int moodChangeValue);
    const Sounds& GetMoodChangeSFXDict() const;
    Vector2 GetSizeRender() const;
    float GetYTop() const { return Object()->Position().y + GetSizeRender().y; }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TileMoodChangeOverlay>& t);

private:
    void Leave(TileBase& tile) override;
    void CoverLine(const Ref<TileBase>& tile);
    static void MoveBottomUp(const Ref<SpriteRenderer>& renderer, float localY);
    void OnMooChange(const app::Message& message);
    Routine OnMoodChangeDelay(int frameDelay);
    Routine PlayEffect();
    void OnTap(const Ref<TileBase>& tile, Vector3 position);
    const Sounds* SoundsOfTheme() const;

    Ref<SceneObject> _rootVisualGameObject;
    Ref<SpriteRenderer> _spriteLine;  // over the wick of a long tile
    Ref<ParticleSystem> _appearParticleEffect;
    Ref<navigation::SpriteAspect> _centerDecorSpriteAspect;
    Sounds _tapSFXDictOld;
    Ref<themes::CosmeticController> _cosmeticController;
};

}  // namespace gameplay
