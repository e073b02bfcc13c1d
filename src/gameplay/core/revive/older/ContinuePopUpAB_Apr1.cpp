/*
 * Runs an older offer to go on after a loss, with a countdown that is seen and heard and ways to
 * continue by video, by diamonds or for free. OnSet takes the data, sets the price and starts the
 * time; the handlers then share the flags endGame, continueTap and isVideoAsked, and
 * cacheTimeCountdown, the share of the time that is left. A yes or no goes through Answer, which
 * closes the scene and tells the note scene or, without one, the callback in progress. A video is
 * answered later by message, so rewards are listened for while the popup is enabled, and failures
 * from the moment it asks.
 */
#include "gameplay/core/revive/older/ContinuePopUpAB_Apr1.h"

#include "ads/AdHelper.h"
#include "ads/front/AdsV2.h"
#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/IDFAHelper.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/ActionPhraseSoundSO.h"
#include "config/flags/GameConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/DefaultConfigParts.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/CountdownRing.h"
#include "gameplay/core/revive/LoseProcesses.h"
#include "gameplay/core/revive/older/ExtraRevivePackageManager.h"
#include "gameplay/core/revive/older/ReviveTile.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"
#include "notemode/scenes/NoteSceneController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::ABName;
using config::AbtestController;
using navigation::SceneManager;
using player::GlobalService;
using player::PlayerDataService;
using songs::AudioEffectManager;
using Popup = ContinuePopUpAB_Apr1;

namespace {

// OnEnable and OnDisable both walk this list, so a type added here is subscribed and unsubscribed
// alike.
constexpr MessageBusType Rewards[] = {MessageBusType::RewardForContinueGame,
                                      MessageBusType::RewardForExtraRevivePackage};

// Both pointers are followed unchecked, so the config manager and its remote config must exist
// before anything here is called.
const config::GameConfigFirebase& Remote() { return *config::ConfigManager::Instance()->configsFrb; }
int Option(ABName name) { return AbtestController::Instance()->GetOptionAb(name); }

// Holds only while reviving is free and the lesson is configured: either it is switched on, or
// fewer free revives are stored than it grants. With freeReviveAmount 3, a stored 2 still counts
// and a stored 3 no longer does.
bool HasNoCountdown() {
    const auto& lesson = Remote().revive_tutorial;
    return IsReviveFree() && lesson &&
           (lesson->enable || Settings::GetInt("free-revive-amount") < lesson->freeReviveAmount);
}

bool IsBeginner() { return GlobalService::Instance()->IsNewUser() && !PlayerDataService::Instance()->isTutorialDone(); }

bool IsCountdownAHeartbeat() {
    const auto& sounds = app::Singleton::GameConfigManager()->ActionPhraseSoundSO();
    const auto clip = sounds ? sounds->SFXSound.ReviveCountDownSound : nullptr;
    // Only the part after the last slash is compared. A name without a slash is compared whole,
    // because rfind then gives npos and npos + 1 wraps to 0.
    return clip && clip->Name().substr(clip->Name().rfind('/') + 1) == "Hearts";
}

}  // namespace

// --- it opens and closes

void Popup::OnSet(const Value& data) {
    SSController::OnSet(data);
    ++*reviveTimesEachSession;
    maingame = data.Get<Ref<notemode::NoteSceneController>>(nullptr);
    progress = data.Get<ProgressLose>({});
    // Has to be known before InitPriceForContinue, which reckons the price and picks the buttons
    // from it.
    numContinue = maingame ? maingame->gamelogic->GetNumContinue() : progress.numContinue;
    if (!maingame) Counter::continue_count = numContinue;
    InitPriceForContinue();
    isActivePopup = true;
}

void Popup::OnEnable() {
    SSController::OnEnable();
    if (const auto scenes = SceneManager::Instance())
        scenes->SetSceneLocation(navigation::SceneLocationForAnalytics::revive);
    for (const auto type : Rewards) MessageBus::Subscribe(type, {this, &Popup::ShowVideoRewardSuccess});
}

void Popup::OnDisable() {
    for (const auto type : Rewards) MessageBus::Unsubscribe(type, {this, &Popup::ShowVideoRewardSuccess});
    ListenToVideo(false);
    if (const auto audio = songs::CantivoNativeAudio::Instance()) audio->OnAVRestart();
    isActivePopup = false;
    StopCountdown();
}

// The price grows by the starting price with each continue: from 10 it goes to 20 for the second
// and 30 for the third.
int Popup::GetPriceForContinuePlaying() const { return Remote().startingPriceToContinue * (numContinue + 1); }

void Popup::InitPriceForContinue() {
    rewardShowFailedCount = 0;
    priceToContinue = GetPriceForContinuePlaying();
    price->SetText(std::to_string(priceToContinue));
    // Comes before the countdown is started: it fills the ring, from which CountDownTime runs
    // down, and it cancels any start still pending.
    ResetDataAndEffect();
    if (HasNoCountdown())
        CountDownTime(0);
    else
        countdownStart = AfterReal(this, 0.2, [this] { CountDownTime(Remote().countdownTimeContinue); });
    ChooseLook();
    if (IsHighValueUser())
        continueVState->SetState(diamondState);
    else
        UpdateButtonsWithOption();
}

// Puts every answer flag back, so that an offer opened again is not taken for one already
// answered.
void Popup::ResetDataAndEffect() {
    KillCountDownTween();
    endGame = continueTap = isVideoAsked = false;
    addTimeReduce = 0;
    setFillAmount(1);
    AudioEffectManager::Instance()->UpdateReviveCountDownPitch(1);
    AudioEffectManager::Instance()->PlayReviveCountDownSound();
}

// Picks between the plain popup and the tile on the board. With the tile, its signals lead to the
// popup's own handlers, so a click there continues for free; in the other cases there is nothing
// to listen to.
void Popup::ChooseLook() {
    const auto& tile = progress.reviveTile;
    background->SetActive(isUseRectangle() || !tile);
    visualState->SetState(isUseRectangle() ? stateNormal : "Tile");
    if (isUseRectangle() || !tile) return;
    tile->OnClicked.AddOnce(this, &Popup::ContinueGameFree);
    tile->OnRestartClicked.AddOnce(this, &Popup::OnRestartBtnClicked);
    tile->OnBGClicked.AddOnce(this, &Popup::BackgroundTap);
}

void Popup::UpdateButtonsWithOption() {
    // With option 1 the first two continues (numContinue 0 and 1) show the video, and diamonds
    // come from the third on.
    continueVState->SetState(getOptionAB() == 1 && numContinue > 1 ? diamondState : rewardedState);
}

void Popup::Answer(bool goesOn) {
    // Set before anything is closed or called, because the handlers that lead here test it first;
    // a second tap or a late reward then does nothing.
    endGame = true;
    StopCountdown();
    SceneManager::Instance()->CloseScene();
    // Without a note scene, the one who opened the popup learns the answer through the callback.
    if (!maingame) return progress.callback(goesOn);
    goesOn ? maingame->ContinueGame(false) : maingame->EndGame();
}

// --- the time

void Popup::CountDownTime(float seconds) {
    // The old tween has to go first, or two would write the fill at once. The new one starts at
    // the share now left, so after a tap the ring runs on from where it stands.
    KillCountDownTween();
    tween = TweenValue(this, cacheTimeCountdown, 0, seconds, [this](double left) { setFillAmount(float(left)); })
                .With(Ease::Linear)
                .OnComplete(this, &Popup::CheckFinishGame);
}

void Popup::KillCountDownTween() {
    // The delayed start is cancelled as well; otherwise a countdown stopped within its first 0.2
    // seconds would still begin.
    countdownStart.Cancel();
    if (tween.IsPlaying()) tween.Kill();
}

// OnDisable comes this way too, so a missing sound manager is put up with.
void Popup::StopCountdown() {
    KillCountDownTween();
    if (const auto sounds = AudioEffectManager::Instance()) sounds->StopReviveCountDownSound();
}

// The one place that moves the time: the cached share, the image, the ring and the tile change
// together. The ring also gets seconds, so a share of 0.5 of 10 seconds shows as 5.
void Popup::setFillAmount(float amount) {
    cacheTimeCountdown = AB_fillAmount->fillAmount = amount;
    ring->Show(amount * Remote().countdownTimeContinue, amount);
    if (IsActiveABReviveTile() && progress.reviveTile) progress.reviveTile->UpdateProgress(amount);
}

float Popup::getFillAmount() const { return AB_fillAmount->fillAmount; }

void Popup::OnFrame() {
    // The exchange stores the new share and compares the old one, so nothing is done in frames in
    // which the time stood still.
    if (std::exchange(cachePitch, cacheTimeCountdown) == cacheTimeCountdown) return;
    // The pitch rises as time runs out: 1 with a full ring, 1.2 at half and 1.4 at the end.
    auEffect->SetPitch(1.4f - 0.4f * std::clamp(cachePitch, 0.0f, 1.0f));
    if (IsCountdownAHeartbeat()) AudioEffectManager::Instance()->UpdateReviveCountDownPitch(cachePitch);
}

void Popup::CheckFinishGame() {
    // For players in this test, the end of the time changes nothing here.
    if (!AbtestController::IsIn(ABName::AB_CONTINUE_NO_THANKS)) FinishGame();
}

// The run is not ended for the player: the offer stands until he answers.
void Popup::FinishGame() {
    // If a way to continue has been chosen, that handler has already dealt with the countdown.
    if (!continueTap) StopCountdown();
}

void Popup::BackgroundTap() {
    if (endGame || IsReviveFree()) return;
    // A tap that may play the video never shortens the time.
    if (CanForceShowReward()) return ShowVideoReward();
    continueTap = false;
    KillCountDownTween();
    // The sum is kept between taps and taken whole from what is left. With 10 seconds, a step of 1
    // and no time passing, the first tap leaves 9 and the second 7.
    addTimeReduce += Remote().reduceTimeContinue;
    const float whole = Remote().countdownTimeContinue, left = whole * cacheTimeCountdown - addTimeReduce;
    setFillAmount(left > 0 ? left / whole : 0);
    // The fill has just been set to left / whole and now runs to zero in left seconds, so the ring
    // keeps its speed.
    left > 0 ? CountDownTime(left) : CheckFinishGame();
}

void Popup::OnKeyBack() { BackgroundTap(); }

// In the first look it only hurries the ring, as long as there is any left.
void Popup::OnClose_Click() {
    if (endGame) return;
    // Once the ring is empty, the same press counts as a no.
    if (getOptionABContinueV2() == 0 && cacheTimeCountdown > 0) return BackgroundTap();
    Answer(false);
}

void Popup::OnRestartBtnClicked() {
    // Only a popup opened with this callback can restart; what follows is left to the callback.
    if (!progress.restartGameCallback) return;
    StopCountdown();
    progress.restartGameCallback();
}

// --- the ways to go on

void Popup::ContinueGameFree() {
    if (endGame) return;
    continueTap = true;
    // Raised before Answer, so listeners hear of it while the popup is still open.
    if (!maingame) OnContinueFree.Raise();
    Answer(true);
}

void Popup::ContinueGame() {
    if (endGame) return;
    continueTap = true;
    StopCountdown();
    // Logged before the balance is looked at, so clicks by players who cannot pay are counted too.
    LogClick("diamond");
    const auto profile = PlayerDataService::Instance();
    if (profile->GetRuby() < priceToContinue) {
        // Too few diamonds open the shop and leave the offer unanswered, so the button can be
        // pressed again after a purchase.
        ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
        continueTap = false;
        return;
    }
    // Paid before Answer lets the run go on; an early return between the two would take diamonds
    // for nothing.
    profile->AddRuby(-priceToContinue);
    LogSuccess("diamond");
    Answer(true);
    player::LogActionService::Instance()->logRubySpent(priceToContinue, player::RubySpendType::To_Continue_Game);
}

void Popup::ShowVideoReward() {
    if (endGame) return;
    // isVideoAsked lets ShowVideoRewardSuccess tell a reward asked for here from others sent over
    // the same bus.
    continueTap = isVideoAsked = true;
    StopCountdown();
    ListenToVideo(true);
    // The inner function may run after this one has returned, so it copies its captures. Of
    // placement only the pointer is copied, so pass a literal or text that lives as long.
    const auto ask = [this](ads::TypeReward kind, const char* placement, const char* prompt) {
        analytics::IDFAHelper::CheckAndShowPopupToViewRW(
            {this, [=] { ads::AdHelper::ShowRewardedVideoAds(kind, "ContinuePopup", placement); }}, prompt);
    };
    if (progress.reviveTile && progress.reviveTile->IsExtraRevivesState()) {
        ask(ads::TypeReward::ExtraRevivePackage, "death_screen", "multi_revive");
        return AnalyticsHelper::LogEventSongRevive(GlobalService::Instance()->CurrentSongPlay(), numContinue, "normal",
                                                   "multi_revive");
    }
    // Must be asked before the count goes up, because it holds only while no video has been
    // clicked yet.
    if (ConditionEventContinueClick()) AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::FN_CONTINUE_CLICK);
    ++*numClickAds;
    ask(ads::TypeReward::ContinueGame, "reborn", "revive");
    LogClick("reward_ads");
}

void Popup::ListenToVideo(bool listens) {
    for (const auto type : VideoFailures) {
        // Removed before it is added, so asking for a second video does not leave two listeners
        // that would count one failure twice.
        MessageBus::Unsubscribe(type, {this, &Popup::OnVideoFailed});
        if (listens) MessageBus::Subscribe(type, {this, &Popup::OnVideoFailed});
    }
    (*ads::AdsV2::eventHook).Remove(this, &Popup::OnAdsEvent);
    if (listens) (*ads::AdsV2::eventHook).Add(this, &Popup::OnAdsEvent);
}

void Popup::ShowVideoRewardSuccess(const app::Message&) {
    if (endGame || !isVideoAsked) return;
    rewardShowFailedCount = 0;
    // The shield has to be up before Answer sets the run going again.
    if (const auto core = GamePlayCore::Instance()) core->ActivateShield();
    LogSuccess("reward_ads");
    Answer(true);
    if (!maingame) ++*Counter::cache_ads_continue;
}

void Popup::OnAdsEvent(const ads::AdsEvent& event) {
    if (IsVideoFailure(event) && CanForceShowReward()) VideoFailed();
}

void Popup::VideoFailed() {
    // Failures come both as messages and as ads events; dropping both listeners here keeps one
    // failed video from being counted again.
    ListenToVideo(false);
    continueTap = false;
    // From now on CanForceShowReward says no, so a tap beside shortens the time instead of asking
    // for another video. A reward or a new opening sets the count back to 0.
    ++rewardShowFailedCount;
}

void Popup::LogClick(const char* by) const {
    AnalyticsHelper::LogEventSongRevive(GlobalService::Instance()->CurrentSongPlay(), numContinue, "normal", "single");
    AnalyticsHelper::LogEventWithNumber(AnalyticsHelper::EVENT_CONTINUE_CLICK, AnalyticsHelper::PREF_CONTINUE_CLICK,
                                        AnalyticsHelper::LOG_CONTINUE_CLICK_LIST,
                                        {{"by", by}, {"count", numContinue + 1}});
}

void Popup::LogSuccess(const char* by) const {
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(AnalyticsHelper::EVENT_CONTINUE_SUCCESS,
                                                       {{"by", by}, {"count", numContinue + 1}});
}

// --- tests and remote config

int Popup::getOptionAB() { return Option(ABName::AB_CONTINUE_CIRCLE2); }
int Popup::getOptionABContinueV2() { return Option(ABName::AB_CONTINUE_V2); }
bool Popup::IsActiveABReviveTile() { return AbtestController::IsIn(ABName::AB_CONTINUE_TILE); }
// The pair follows a beginner's first video: the click is counted at 0, before ShowVideoReward
// raises the number, and the showing at 1, after it.
bool Popup::ConditionEventContinueShow() { return IsBeginner() && *numClickAds == 1; }
bool Popup::ConditionEventContinueClick() { return IsBeginner() && *numClickAds == 0; }

bool Popup::IsHighValueUser() {
    const auto& offer = Remote().highValueUserContinueConfig;
    return offer && offer->isActive;
}

// The test's data lists the openings of the popup at which a tap beside the button plays the video.
bool Popup::CanForceShowReward() const {
    constexpr auto Test = ABName::AB_FORCE_WATCH_RW_CONTINUE;
    if (!AbtestController::IsIn(Test) || rewardShowFailedCount > 0) return false;
    const auto opening = std::to_string(Settings::GetInt(config::GameConst::FORCE_SHOW_REWARD_REVIVE_COUNT));
    // The parts are trimmed and compared as whole text: in "1, 3" opening 3 is found, while "13"
    // would match neither 1 nor 3.
    return std::ranges::any_of(Split(AbtestController::Instance()->GetDataOptionAb(Test), ','),
                               [&](const std::string& listed) { return Trim(listed) == opening; });
}

// Option 0 is the video, 1 diamonds, 2 the video for the first continue and diamonds after it; any other both.
Popup::ShownButtons Popup::GetOptionShowBtn(int numContinue) {
    const int option = Option(ABName::AB_CONTINUE_OCT3);
    if (option < 0 || option > 2) return {true, true};
    const bool isVideo = option == 0 || (option == 2 && numContinue == 0);
    // Video first, diamonds second: option 2 gives true and false for the first continue, and
    // false and true from then on.
    return {isVideo, !isVideo};
}

Shared<config::Continue2ButtonConfig> Popup::GetContinue2ButtonConfig(bool reload) {
    auto& kept = *continue2Button;
    // An empty cache is no answer, so until something has been found each call reads the config
    // again.
    if (kept && !reload) return kept;
    if (const auto& defaults = Remote().defaultConfig; defaults && defaults->continue2ButtonConfig)
        kept = defaults->continue2ButtonConfig;
    if (!AbtestController::IsIn(ABName::AB_CONTINUE_2_BUTTON)) return kept;
    const auto text = AbtestController::Instance()->GetDataOptionAb(ABName::AB_CONTINUE_2_BUTTON);
    if (text.empty()) return nullptr;
    // Read whole or not at all: if the test's text cannot be read, what was kept before stays in
    // force.
    if (auto read = ReadRecord<config::Continue2ButtonConfig>(text, {.allOrNothing = true}))
        kept = MakeShared<config::Continue2ButtonConfig>(std::move(*read));
    return kept;
}

void Popup::Describe(TypeBuilder<Popup>& t) {
    t.Base<SSController>();
    t.Fields<&Popup::auEffect, &Popup::visualState, &Popup::stateNormal, &Popup::stateCircle, &Popup::continueVState,
             &Popup::rewardedState, &Popup::diamondState, &Popup::AB_fillAmount, &Popup::ring, &Popup::price,
             &Popup::background>();
    // ContinueGameFree and OnRestartBtnClicked are not listed, because the tile's signals reach
    // them through ChooseLook.
    t.Operations<&Popup::ShowVideoReward, &Popup::ContinueGame, &Popup::OnClose_Click, &Popup::BackgroundTap>();
}
REGISTER_COMPONENT(ContinuePopUpAB_Apr1);

}  // namespace gameplay
