// The bar of the feature flag NewProgressBar, on a canvas: it fills in thirds towards three stars, and in later passes
// anew towards three crowns in the same places. It follows StarCrownManager, and drops in when play begins.
#pragma once
#include "engine/motion/After.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/effects/hud/StarSongCard.h"
#include "gameplay/tiles/IStarCrownBar.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine
namespace app {
class SignalBus;
struct Message;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class StarCrownBarVisualizer;

class StarCrownBarUI : public Component, public IStarCrownBar {
public:
    float GetPercentByStar(int star) const override;  // 0 to 1, with the tiles hit since then
    void UpdateProgress(float value, bool tween) override;
    void UpdateProgress(float from, float to, float duration) override;  // awards the stars on its way
    // Its look comes with the difficulty, not with the theme.
    void SetDefaultSprites() override {}
    void SetCustomSprites(const ProgressBarAssets&) override {}
    void SetActive(bool isActive) override { Object()->SetActive(isActive); }
    void CheckStarUpdate(float progressX);
    void TransitionFromStarsToCrowns();
    void InitializeStarCrowns(float segment);
    void StartStarSwingAnimation();
    float Progress() const;

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<StarCrownBarUI>& t);

private:
    void Setup();
    void Fill(double value);
    bool HasFillParticle() const;
    void OnProgressChange();
    void ShowPendingProgress();
    void OnTileRemovedForSync() { --_totalRemovedTiles; }
    void OnStarChange(int star, bool manual);
    void ShowEarned(int slot, StarStatus status);
    void OnGameStart(int currentLoop);
    void OnLoseGame();
    void OnEndTrialTheme();
    void OnContinueGame();
    void OnEndGame() { SetActive(false); }
    void OnEndlessStart(const app::Message& message);
    void OnReplay(const app::ReplaySignal& signal);

    Ref<app::SignalBus> _signalBus;
    Ref<StarCrownBarVisualizer> _visualizer;
    Ref<Image> FillProgress;  // its right anchor is the progress
    std::vector<Ref<StarSongCard>> StarPoints;

    std::string _difficultyTag = "normal";
    int _currentStar = 0;
    int _totalRemovedTiles = 0;           // since the last star
    std::vector<float> _percentSegments;  // the fill at each star
    float _segmentPercent = 1;
    bool _isEndlessMode = false;
    bool _isNewProgressBarEnabled = false;
    Ref<RectTransform> _fillRectTransform, _rectTransform;
    Vector2 _originalPosition;
    Tween _updateProgressTween;
    Tween filling;
    float _pendingProgress = 0;
    // Calls, not routines: the bar is hidden between two passes, and may be while a star is on its way.
    DelayedCall pendingUpdate;
    std::vector<DelayedCall> pendingStars;
};

}  // namespace gameplay
