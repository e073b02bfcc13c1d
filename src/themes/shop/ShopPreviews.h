// What the cosmetic shop shows of the chosen items, each on the root of a template below "preview/": a background with
// its four strings, and before it a short and a long tile that are played over and over.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/tiles/ObjectEffectTile.h"
#include "themes/Room.h"

namespace engine {
class Camera;
}
namespace navigation {
class ScaleToFill;
}

namespace themes {

class PreviewThemeShop : public Component {
public:
    void InitWithCamera(const Ref<Camera>& camera) const;
    static void Describe(TypeBuilder<PreviewThemeShop>& t);

private:
    Ref<navigation::ScaleToFill> _scaleToFill;
    Ref<SceneObject> linePrefab;  // also the first line
    Ref<SceneObject> leftObj, rightObj;
};

class PreviewTileShop : public Component {
public:
    void Play();
    void Resize();  // to the background's scale
    void SetupShort() const;
    void SetupLong() const;
    void HitShort() const;
    void HitLong() const;
    void UpdateLongTile(float y) const;

    void OnEnable() override;
    void OnDisable() override { simulate.Stop(); }
    static void Describe(TypeBuilder<PreviewTileShop>& t);

private:
    Routine Simulate();

    std::vector<gameplay::ObjectEffectTile> shortEffects, longEffects;
    Ref<SpriteRenderer> spriteEffect;             // what has been held of the long tile, sliced
    std::vector<Ref<SceneObject>> followEffects;  // ride on its upper edge
    std::vector<Ref<SceneObject>> needCorrectScale;
    float beforeHit1 = 0.5f, afterHit1 = 0.75f, afterHit2 = 1, tweening = 0.5f;  // seconds
    float flame = 0, height = 5;  // where the light begins and ends; below the flame it fills the lamp at once
    bool isLoop = true;
    float correction = 1;  // that needCorrectScale has had already
    RoutineHandle simulate;
};

}  // namespace themes
