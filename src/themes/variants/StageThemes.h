// Kinds of themes with lights and an audience that answer each press on a tile, while they are enabled.
#pragma once
#include "engine/motion/Sequence.h"
#include "themes/variants/ThemeNormal.h"

namespace themes {

class SpectrumController;

// A light flashes for 0.2 s; presses meanwhile do not prolong it.
class ThemeStageNew : public ThemeNormal {
public:
    Ref<SceneObject> backgroundLightVFX;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ThemeStageNew>& t);

private:
    void Flash(const Ref<gameplay::TileBase>& tile, Vector3 position);
};

// So it does here, and a figure has a picture for each background.
class ThemeWithFigure : public ThemeStageNew {
public:
    std::vector<Asset<Sprite>> modeChangeGirls;
    Ref<SpriteRenderer> girlSprite;

    void ChangeBgMainSprite(int index) override;
    static void Describe(TypeBuilder<ThemeWithFigure>& t);
};

class ThemeCircular : public ThemeWithFigure {};
class ThemeGirl : public ThemeWithFigure {};

// Its light has a picture for each background, and swells at each press.
class ThemeStage : public ThemeNormal {
public:
    Ref<SpriteRenderer> stageLight;
    std::vector<Asset<Sprite>> modeChangeStageLights;

    void OnEnable() override;
    void OnDisable() override;
    void ChangeBgMainSprite(int index) override;
    static void Describe(TypeBuilder<ThemeStage>& t);

private:
    void Blink(const Ref<gameplay::TileBase>& tile, Vector3 position);
};

// Pictures of an audience fade into each other, in the colour of the mood, and a row of bars grows with the play.
class ThemeRock : public ThemeController {
public:
    Ref<SceneObject> fireUp;                  // from the first star
    Ref<SceneObject> musicNote1, musicNote2;  // from the third
    Ref<SpectrumController> spectrum;
    std::vector<Ref<SpriteRenderer>> effects;
    std::vector<Color> effectColors;  // by mood

    void OnEnable() override;
    void OnDisable() override;
    void OnChangeActionPhase(const app::Message& message) override;
    void ChangeBgMainSprite(int index) override;
    static void Describe(TypeBuilder<ThemeRock>& t);

private:
    void Cycle(std::size_t step);

    Sequence tween;
    Subscriptions heard;
};

}  // namespace themes
