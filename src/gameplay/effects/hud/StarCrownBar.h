// The thread across the board's top, from which the strings hang. It fills from star to star and, where further passes
// can be played, from crown to crown; each lights up when it is earned. It follows StarCrownManager.
//
// It hangs on the board's camera, and its own units are as large as its scale says.
#pragma once
#include "engine/motion/Tween.h"
#include "gameplay/tiles/IStarCrownBar.h"

namespace engine {
class Camera;
class SpriteRenderer;
}  // namespace engine
namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class StarCrownBar : public Component, public IStarCrownBar {
public:
    void Init();
    float GetPercentByStar(int star) const override;  // 0 to 1, with the tiles hit since then
    void UpdateProgress(float value, bool tween) override;
    void UpdateProgress(float from, float to, float duration) override;
    void SetDefaultSprites() override { SetCustomSprites(_defaultProgressBar); }
    void SetCustomSprites(const ProgressBarAssets& progressBarAssets) override;
    void SetActive(bool isActive) override { Object()->SetActive(isActive); }
    float Progress() const { return progress; }

    void OnCreate() override;
    static void Describe(TypeBuilder<StarCrownBar>& t);

private:
    void LayOut();
    void Fill(double value);
    void DrawStars();
    Vector2 PlaceOf(float share) const;  // on the bar
    void GrowSoon();
    void Grow();

    void OnTileRemoved();
    void OnTileRemovedForSync() { --totalRemovedTiles; }
    void OnStarChange(int star, bool manualPlay);
    void OnStarLit(int star);
    void OnGameSetUp();
    void OnGameStart(int loop);
    void OnLoseGame();
    void OnContinueGame();
    void OnEndGame() { SetActive(false); }
    void OnEndTrialTheme();
    void OnReplay(const app::ReplaySignal& signal);

    Ref<SpriteRenderer> BackgroundProgress;
    Ref<SpriteRenderer> FillProgress;
    Ref<SpriteRenderer> HeadProgressEffect;       // at the end of what is filled
    Ref<SceneObject> TrailProgressEffect;         // at the end of the bar, until it is full
    std::vector<Ref<SpriteRenderer>> StarPoints;  // three stars, then crowns
    Ref<SceneObject> StarLitEffect;               // plays once around the star that lights up
    Ref<Camera> TargetCamera;
    ProgressBarAssets _defaultProgressBar;
    float _raised = 2;          // how far above its place it waits for the run
    float _secondsToLight = 1;  // until an earned star lights up
    float _secondsToGrow = 0;   // until a hit shows
    Ref<app::SignalBus> _signalBus;

    ProgressBarAssets sprites;
    Vector3 place;
    float width = 0;
    int segments = 3;
    int currentStar = 0;
    int litStars = 0;
    int totalRemovedTiles = 0;  // hits since the last star
    float progress = 0;
    Tween filling;
    Tween updateProgressTween;
};

}  // namespace gameplay
