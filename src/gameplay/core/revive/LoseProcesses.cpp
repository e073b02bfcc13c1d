/*
 * Holds the links that answer a lost run. The free revive and the lesson pass the context on when
 * they don't apply; the two offers end the chain and fire a signal for others to answer. The video
 * offer lives on after its Execute: the callbacks it sent out and the reward message come back
 * later, and isOffered, isVideoAsked and the core's isEnded decide whether they still count.
 */
#include "gameplay/core/revive/LoseProcesses.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/IDFAHelper.h"
#include "app/Async.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/GameplayTutorialManager.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/Session.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;

namespace {

Shared<songs::ConfigSongDataItem> CurrentSong() { return player::GlobalService::Instance()->CurrentSongPlay(); }

}  // namespace

// --- free

bool IsReviveFree() {
    // Without the TutorialFlow settings no revive is free.
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    return flow && flow->freeRevive && !player::PlayerDataService::Instance()->isTutorialDone();
}

void GameplayTutorialReviveProcess::Execute(const OnLoseProcessContext& context) {
    if (!IsReviveFree()) return PassOn(context);
    _signalBus->Fire(app::ReviveSignal());
    const auto& lesson = config::ConfigManager::Instance()->configsFrb->revive_tutorial;
    // A missing lesson setting counts as enabled, so only one that is present and switched off
    // stops this event.
    if (!lesson || lesson->enable) AnalyticsHelper::LogEventSongReviveImpressionSafetyNet(CurrentSong(), "normal");
    // The revive is announced now, but the board goes on a second later; GoOn checks again, since
    // the run may have gone on or begun anew by then.
    app::Async::Call({this, &GameplayTutorialReviveProcess::GoOn}, 1);
}

void GameplayTutorialReviveProcess::GoOn() {
    if (!_gameplayCore || !_gameplayCore->isEnded) return;
    _gameplayCore->Continue();
    _gameplayCore->lockTap = false;
    if (const auto& scene = _gameplayCore->SceneController()) scene->isInSafetyNet = true;  // until he plays on
}

// --- a lesson

void GameplayMechanicReviveProcess::Execute(const OnLoseProcessContext& context) {
    // CheckShowTutorial picks the kind and says whether a lesson is due. A lesson that is shown
    // ends the chain, so no offer is made.
    MusicTut kind{};
    if (_gameplayCore && _gameplayTutorialManager->CheckShowTutorial(context.TileFail, kind))
        return _gameplayTutorialManager->ShowTutorial(kind, {});
    PassOn(context);
}

// --- the offer

void GameplayReviveProcess::Construct() {
    // Dispose must name the same pair of object and method to undo this.
    MessageBus::Subscribe(MessageBusType::RewardForContinueGame,
                          {this, &GameplayReviveProcess::ShowVideoRewardSuccess});
}

void GameplayReviveProcess::Dispose() {
    MessageBus::Unsubscribe(MessageBusType::RewardForContinueGame,
                            {this, &GameplayReviveProcess::ShowVideoRewardSuccess});
}

void GameplayReviveProcess::Execute(const OnLoseProcessContext& context) {
    _cacheContext = context;
    // Each offer begins with no video asked for, so a request made for an earlier one can't make a
    // reward count here.
    isOffered = true;
    isVideoAsked = false;
    _signalBus->Fire(app::ShowReviveAdsPopupSignal{
        .TileFail = context.TileFail,
        .LowestTile = context.LowestTile,
        .TileFailPosition = context.TileFail ? context.TileFail->trans->Position() : Vector3(),
        .OnReviveAdsTrigger = {this, &GameplayReviveProcess::OnReviveAds},
        .OnTimeOutRevive = {this, &GameplayReviveProcess::OnNotRevive},
    });
    AnalyticsHelper::LogEventSongReviveImpression(CurrentSong(), "normal", "ads");
}

// Not after it was paid for in another way, or the song was begun anew.
bool GameplayReviveProcess::IsOpen() const { return isOffered && _gameplayCore && _gameplayCore->isEnded; }

int GameplayReviveProcess::ContinueCount() const {
    return _gameplayCore->session ? _gameplayCore->session->NumContinue : 0;
}

void GameplayReviveProcess::OnNotRevive() {
    if (!IsOpen()) return;
    // Closed before EndGame, so a second refusal finds IsOpen false and the run ends once.
    isOffered = false;
    _gameplaySceneController->EndGame("user_failed", false);
}

void GameplayReviveProcess::ShowVideoReward() {
    if (!IsOpen()) return;
    isVideoAsked = true;
    analytics::IDFAHelper::CheckAndShowPopupToViewRW(
        {this, [] { ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::ContinueGame, "ContinuePopup", "reborn"); }},
        "revive");
    AnalyticsHelper::LogEventSongRevive(CurrentSong(), ContinueCount(), "normal", "single");
    // The two events count differently: on the first revive NumContinue is 0, so the one above
    // logs 0 and this one 1.
    AnalyticsHelper::LogEventWithNumber(AnalyticsHelper::EVENT_CONTINUE_CLICK, AnalyticsHelper::PREF_CONTINUE_CLICK,
                                        AnalyticsHelper::LOG_CONTINUE_CLICK_LIST,
                                        {{"by", "reward_ads"}, {"count", ContinueCount() + 1}});
}

void GameplayReviveProcess::ShowVideoRewardSuccess(const app::Message&) {
    // The message itself isn't examined; it counts if this offer is still open and has asked for a
    // video.
    if (!IsOpen() || !isVideoAsked) return;
    // A second reward for the same offer stops at the check above.
    isOffered = false;
    _gameplayCore->ActivateShield();
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(AnalyticsHelper::EVENT_CONTINUE_SUCCESS,
                                                       {{"by", "reward_ads"}, {"count", ContinueCount() + 1}});
    ++*Counter::cache_ads_continue;
    AnalyticsHelper::LogEventSongReviveClick(CurrentSong(), ContinueCount(), true, "normal", "ad");
    _signalBus->Fire(app::ReviveSignal());
    _gameplayCore->Continue();
    ++*Counter::continue_count;
    // Raised last, so the logs above still see the old number: on the second revive ContinueCount
    // gives 1 and the count sent is 2.
    if (_gameplayCore->session) ++_gameplayCore->session->NumContinue;
}

void GameplayOldReviveVisualProcess::Execute(const OnLoseProcessContext&) {
    _signalBus->Fire(app::TriggerOldReviveVisualSignal());
}

// --- what they need

void GameplayTutorialReviveProcess::Describe(TypeBuilder<GameplayTutorialReviveProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayTutorialReviveProcess::_signalBus>();
    t.Inject<&GameplayTutorialReviveProcess::_gameplayCore>();
}
void GameplayMechanicReviveProcess::Describe(TypeBuilder<GameplayMechanicReviveProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayMechanicReviveProcess::_gameplayCore>();
    t.Inject<&GameplayMechanicReviveProcess::_gameplayTutorialManager>();
}
void GameplayReviveProcess::Describe(TypeBuilder<GameplayReviveProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayReviveProcess::_signalBus>();
    t.Inject<&GameplayReviveProcess::_gameplayCore>();
    t.Inject<&GameplayReviveProcess::_gameplaySceneController>();
    // Construct has no other caller; without this line the reward message would find no subscriber
    // here.
    t.Construct<&GameplayReviveProcess::Construct>();
}
void GameplayOldReviveVisualProcess::Describe(TypeBuilder<GameplayOldReviveVisualProcess>& t) {
    t.Constructor<int>({"priority"});
    t.Inject<&GameplayOldReviveVisualProcess::_signalBus>();
}

}  // namespace gameplay
