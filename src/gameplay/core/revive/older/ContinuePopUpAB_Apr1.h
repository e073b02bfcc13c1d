// The older offer to go on after a loss, as a popup of its own: a ring that runs out, a button that asks for a video
// or for diamonds, and in one A/B test a tile on the board (ReviveTile) that continues for nothing. It is opened with a
// ProgressLose, or with the note mode's scene controller, and answers exactly once. An empty ring waits; the close
// button ends the run.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Static.h"
#include "engine/motion/After.h"
#include "engine/motion/Tween.h"
#include "gameplay/core/revive/LoseContexts.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AudioSource;
class Image;
class Label;
}  // namespace engine
namespace ads {
struct AdsEvent;
}
namespace config {
struct Continue2ButtonConfig;
}
namespace navigation {
class VisualState;
}
namespace notemode {
class NoteSceneController;
}

namespace gameplay {

class CountdownRing;

class ContinuePopUpAB_Apr1 : public navigation::SSController {
public:
    struct ShownButtons {
        bool video = false, diamonds = false;
    };

    // Where the tile and the camera stand.
    [[clang::no_destroy]] static inline Event<Vector2, Vector2> OnShowPopup;
    [[clang::no_destroy]] static inline Event<> OnContinueFree;
    static inline Static<bool> isActivePopup{false};
    static inline Static<int> numClickAds{0};             // videos asked for since the game started
    static inline Static<int> reviveTimesEachSession{0};  // times it was opened since then

    // ---- its controls

    void ShowVideoReward();
    void ContinueGame();  // for diamonds
    void ContinueGameFree();
    void BackgroundTap();
    void OnClose_Click();
    void OnRestartBtnClicked();

    // ---- price and time

    void InitPriceForContinue();
    int GetPriceForContinuePlaying() const;
    void ResetDataAndEffect();
    void CountDownTime(float seconds);  // from where the ring stands
    void StopCountdown();
    void KillCountDownTween();
    void setFillAmount(float amount);
    float getFillAmount() const;
    void CheckFinishGame();
    void FinishGame();

    // ---- what the A/B tests and the remote config say

    void UpdateButtonsWithOption();
    bool CanForceShowReward() const;
    static bool IsHighValueUser();
    static bool CheckShow2ButtonState(int) { return false; }  // there is no face with two buttons
    static Shared<config::Continue2ButtonConfig> GetContinue2ButtonConfig(bool reload = false);
    static ShownButtons GetOptionShowBtn(int numContinue);
    static int getOptionAB();
    static int getOptionABContinueV2();
    static bool isUseRectangle() { return getOptionABContinueV2() == 0 || getOptionABContinueV2() == 1; }
    static bool showCloseButtonAfterTime() { return getOptionABContinueV2() == 1 || getOptionABContinueV2() == 3; }
    static bool IsActiveABReviveTile();
    static bool ConditionEventContinueShow();
    static bool ConditionEventContinueClick();

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ContinuePopUpAB_Apr1>& t);

private:
    void ChooseLook();
    void Answer(bool goesOn);
    void LogClick(const char* by) const;
    void LogSuccess(const char* by) const;

    void ListenToVideo(bool listens);
    void ShowVideoRewardSuccess(const app::Message& message);
    void OnVideoFailed(const app::Message&) { VideoFailed(); }
    void OnAdsEvent(const ads::AdsEvent& event);
    void VideoFailed();

    // Set by the scene.
    Ref<AudioSource> auEffect;
    Ref<navigation::VisualState> visualState, continueVState;
    std::string stateNormal, stateCircle, rewardedState, diamondState;
    Ref<Image> AB_fillAmount;
    Ref<CountdownRing> ring;
    Ref<Label> price;
    Ref<SceneObject> background;  // the tile brings its own

    Ref<notemode::NoteSceneController> maingame;
    ProgressLose progress;
    int priceToContinue = 0;
    int numContinue = 0;
    bool endGame = false;       // it has answered
    bool continueTap = false;   // a way to go on is being tried
    bool isVideoAsked = false;  // its reward may come after it has closed
    int rewardShowFailedCount = 0;
    float addTimeReduce = 0;       // seconds
    float cacheTimeCountdown = 1;  // the share of the time that is left
    float cachePitch = -1;
    Tween tween;
    DelayedCall countdownStart;
    static inline Static<Shared<config::Continue2ButtonConfig>> continue2Button;
};

}  // namespace gameplay
