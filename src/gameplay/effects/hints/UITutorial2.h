// What lies over the board during the tutorial song when it is played in phases (TutorialFlow.phases): a button that
// skips it, a line after each revive and at its end, and a band that points out one tile. In every other song it hides
// itself. Template "gameplay/first_song/overlay".
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Button;
class Camera;
class ClipPlayer;
class Image;
class Label;
class RectTransform;
class SpriteRenderer;
}  // namespace engine
namespace themes {
class ThemeController;
}

namespace gameplay {

class IncreaseScoreInGame;
class TileBase;

class UITutorial2 : public Component {
public:
    static constexpr int TUTORIAL_FINISH_STEP = 2;

    void DisableSkipButton();
    void SkipButton_OnClick();
    void TapWhenDie();
    void OnGameEndRound(int loop);
    bool IsInStepPhase() const;  // the band shows

    // ---- pointing out a tile

    void ShowPhase(Vector3 center, float tileHeight);  // in the world; only the first call counts
    void ShowTapNow();
    void ShowCount(float time);  // seconds until the tile is due
    void HidePhase();
    void TextReady();
    void OnTileHit(const Ref<TileBase>& tile, Vector3 position);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<UITutorial2>& t);

private:
    Tween FadeHint();
    void FindThemeLine();
    void StopHearingPresses();

    Ref<Camera> gameCamera;
    Ref<RectTransform> rectTransform, mask, image;
    Ref<Button> buttonSkip;
    Ref<Label> text, textSafetyNet;
    Ref<Image> bgTxt;
    Ref<SceneObject> uiSongTitle;
    Ref<IncreaseScoreInGame> score;

    bool phase1Shown = false;
    Ref<themes::ThemeController> themeController;
    Ref<SpriteRenderer> themeSprite;  // its hit line
    Ref<ClipPlayer> themeAnimation;
};

}  // namespace gameplay
