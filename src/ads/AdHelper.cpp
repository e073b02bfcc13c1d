// Requests, the wait for a video, and their outcomes. What a video grants stands in AdHelperRewards.cpp.
#include "ads/AdHelper.h"

#include "ads/AdsHelperV2.h"
#include "ads/front/AdsV2.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/motion/After.h"
#include "gameplay/core/revive/older/ContinuePopUpAB_Apr1.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace ads {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using config::GameConst;
using navigation::SceneManager;

namespace {

// Keys for Localization::Get, looked up at the moment a text is shown, so they hold no words
// themselves.
constexpr const char* NoVideoText = "1226";
constexpr const char* NoMoreTodayText = "529";
constexpr const char* SongPlacement = "Special song";

// The variant in which a popup waits for a video that is not there yet.
bool UsesWaitingPopup() { return config::AbtestController::IsIn(config::ABName::AB_WAITING_ADS_POPUP); }

void HideLoading() { SceneManager::Instance()->SetLoadingVisible(false); }

// The setting holds the number of the coming request, starting at 1. If 12 is in the list, the
// twelfth request logs videoads_click_12 and leaves 13 behind. ShowRewardedVideoAds calls this
// before Request decides anything, so refused requests and those made while another runs are
// counted too.
void CountRequest(const std::string& placementId) {
    constexpr const char* counter = "pref_videoads_click_counter";
    const int number = Settings::GetInt(counter, 1);
    if (std::ranges::count(GameConst::LOG_VIDEOADS_CLICK_LIST, number)) {
        AnalyticsHelper::Parameters parameters{{"from", placementId}};
        if (const auto& section = player::PlayerDataService::Instance()->DiscoverySection; !section.empty())
            parameters.Set("category", section);
        AnalyticsHelper::LogNormalAnalyticMultipleKeyValue("videoads_click_" + ToText(number), parameters);
    }
    Settings::SetInt(counter, number + 1);
    Settings::Flush();
}

// Writing count and day back is what starts a new day: UseUpDiamondVideo later reads the count
// without looking at the day. With a limit of 5 and 0 left from yesterday, this stores 5 for
// today, and a watched video then makes it 4. Without a limit nothing is written.
bool IsDiamondLimitReached() {
    const auto left = AdHelper::DiamondVideosLeft();
    if (!left) return false;
    Settings::SetInt(GameConst::LIMIT_VIDEO_COUNT, *left);
    Settings::SetInt(GameConst::LIMIT_VIDEO_DAY, DateTime::Now().Day());
    return *left < 1;
}

}  // namespace

// The signal bus is injected as optional and may be null, so its users test it first.
void AdHelper::Describe(TypeBuilder<AdHelper>& t) {
    t.Base<Component>();
    t.InjectOptional<&AdHelper::_signalBus>();
}
REGISTER_COMPONENT(AdHelper);

// Outcomes reach this class by two ways: the front's events through HandleEvent, and a cancelled
// wait as a bus message. Both end in OnFinishRewardVideo.
void AdHelper::OnCreate() {
    (*AdsV2::eventHook).Add(this, &AdHelper::HandleEvent);
    MessageBus::Subscribe(MessageBusType::WaitingAdsCancel,
                          {this, [](const app::Message&) { OnCancelWaitingVideoAds(); }});
}

// Writes the two configured queues to the log and starts nothing.
void AdHelper::Initialize() {
    const auto& remote = *ConfigManager::Instance()->configsFrb;
    Log::Info("Queue FullScreen Ads:" + WriteRecord(remote.adsFullQueue));
    Log::Info("Queue VideoRewarded Ads:" + WriteRecord(remote.adsVideoQueue));
}

// The toast needs both an injected bus and a busy popup layer; otherwise the box opens.
// needBackBtn has no effect on the toast.
void AdHelper::Tell(Text message, bool needBackBtn) {
    // The view stack would drop the box, and many videos are asked for in a popup.
    if (const auto bus = Instance()->_signalBus; bus && navigation::SV_Root::Instance()->IsPopupLayerBusy())
        return bus->Fire(app::ToastSignal{.Message = message, .Duration = 3, .Position = app::ToastPosition::Bottom});
    navigation::MessageBoxDataModel box;
    box.message = message;
    box.messageYes = Localization::Get("254");
    box.needBackBtn = needBackBtn;
    SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopup, box);
}

// A pure read: on a day other than the stored one it answers the full limit without saving it, so
// it can be asked at any time. A limit below 1 means no limit, which is nullopt and not 0.
std::optional<int> AdHelper::DiamondVideosLeft() {
    const int limit = ConfigManager::Instance()->configsFrb->limitWatchVideoReward;
    if (limit < 1) return std::nullopt;
    if (Settings::GetInt(GameConst::LIMIT_VIDEO_DAY, -1) != DateTime::Now().Day()) return limit;
    return Settings::GetInt(GameConst::LIMIT_VIDEO_COUNT, limit);
}

// ---- requests

void AdHelper::ShowRewardedVideoAds(TypeReward type, Text, Text placementId, const Song& song, bool selectTheme) {
    // What the grant and analytics read later is stored before Request. Song and theme source are
    // overwritten even when the caller passes none, or the values of an earlier request would stay
    // in place.
    player::GlobalService::Instance()->rewardedSongData = song;
    SetCurrentVideoAdReward(ToText(type));
    config::ConfigABThemeSelection::EventFromTheme = selectTheme ? placementId : "";
    CountRequest(placementId);
    Instance()->Request(type, placementId);
}

void AdHelper::UnlockSongsWithVideo(int songId, Text fromScene) {
    Instance()->idSongForUnlock = songId;
    // An id alone brings no content id. Without the reset, RewardFinishVideoAd would publish the
    // song of an earlier request as songIdToUnlock.
    Instance()->songAskedFor.reset();
    ShowRewardedVideoAds(TypeReward::UnlockSong, fromScene, SongPlacement);
}

void AdHelper::UnlockSongsWithVideo(const Song& song, Text fromScene, Text placementId) {
    if (!song) return;
    // Compared with the placement as the caller gave it, before an empty one is replaced by
    // SongPlacement.
    player::GlobalService::Instance()->isWatchAdSOTD = placementId == SOTDBannerPlacement;
    Instance()->idSongForUnlock = song->id;
    Instance()->songAskedFor = {song->id, song->lykID};
    ShowRewardedVideoAds(TypeReward::UnlockSong, fromScene, placementId.empty() ? SongPlacement : placementId, song);
}

void AdHelper::UnlockSpecialSongsWithVideo(int songId, Text fromScene, Text placementId) {
    Instance()->idSongForUnlock = songId;
    ShowRewardedVideoAds(TypeReward::UnlockSpecialSong, fromScene, placementId);
}

void AdHelper::WatchRewardAdsToPlayEndless(int songId, Text fromScene, Text placementId) {
    Instance()->idSongPlayEndlessMode = songId;
    ShowRewardedVideoAds(TypeReward::WatchRewardAdsToPlayEndless, fromScene, placementId);
}

void AdHelper::WatchRewardAdsToPlayWeeklyChallenge(int songId, Text fromScene, Text placementId) {
    Instance()->idWeeklyChallengeSongForUnlock = songId;
    ShowRewardedVideoAds(TypeReward::WatchRewardAdsToPlayWeeklyChallenge, fromScene, placementId);
}

void AdHelper::UnlockSongPackRewardVideo(const std::vector<Song>&, Text fromScene, Text placementId) {
    ShowRewardedVideoAds(TypeReward::SongPackReward, fromScene, placementId);
}

void AdHelper::WatchRWToX2GiftBox(Text, Text placementId) {
    ShowRewardedVideoAds(TypeReward::X2GiftBox, placementId, placementId);
}

void AdHelper::WatchAdsSelectionThemeV2(Text theme, Text fromScene, Text placementId) {
    // Kept until the grant, where PayloadOfReward sends it along. The final true makes the
    // placement the theme's event source; other requests clear that source.
    Instance()->nameTheme = theme;
    ShowRewardedVideoAds(TypeReward::UnlockSelectionThemeV2, fromScene, placementId, nullptr, true);
}

void AdHelper::TrialSongWithVideo(Text songId, Text fromScene) {
    Instance()->idSongForTrial = songId;
    ShowRewardedVideoAds(TypeReward::AbTrialSong, fromScene,
                         fromScene == "Album" ? "trial_albumtab" : "trial_songlist");
}

void AdHelper::Request(TypeReward type, Text placementId) {
    rewardVideoPlacementId = placementId;
    app::LogV2::Log(app::LogV2Type::ADS, "AdsV2 - Event: VideoAds_Click");
    // Diamonds are refused before typeReward and isClicked change, so a refusal leaves the kind
    // and the wait of a running request as they were. The bus still hears ShowRewardFail, as after
    // a failed video.
    if (type == TypeReward::Ruby && IsDiamondLimitReached()) {
        Tell(Localization::Get(NoMoreTodayText), true);
        return MessageBus::Announce(MessageBusType::ShowRewardFail);
    }
    songs::PlaySongPreviewManager::Instance()->StopPreview();
    // Set before the isClicked test, so a second request redirects the grant of the running one
    // while its wait goes on undisturbed.
    typeReward = type;
    app::LogV2::Log(app::LogV2Type::ADS, "ShowRewardedVideoAds:" + ToText(type));
    if (isClicked) return;
    // Must come before the attempt: it clears isRetryAllShowRewardAdsError, which the attempt then
    // sets. In the other order a failed attempt would be forgotten and not retried. The two flags
    // are also set first, since OnVideoRewardResult drops a failure while isAllowShowReward is
    // false.
    RestartTimeOut();
    isAllowShowReward = isClicked = true;
    ShowVideoRewardAdsProgress();
    ++indexTimeout;
}

// Keeps typeReward and the stored ids, so the last kind is granted again. The empty placement
// makes Ruby pay the remote amount. Unlike Request, it tests neither the daily limit nor a running
// request.
void AdHelper::GMIronVideoAds() {
    const auto self = Instance();
    self->rewardVideoPlacementId.clear();
    self->RestartTimeOut();
    self->isAllowShowReward = self->isClicked = true;
    self->ShowVideoRewardAdsProgress();
    ++self->indexTimeout;
}

void AdHelper::GMAds() {
    if (const Ref<AdsV2> front = *AdsV2::Api)
        front->Inter_Show({Instance(), [] { return AdsHelperV2::CanRequestAds(); }});
}

void AdHelper::GMIronAds() {
    if (const Ref<AdsV2> front = *AdsV2::Api) front->Inter_Show();
}

bool AdHelper::ShowVideoRewardAdsProgress() {
    // In the popup variant the waiting popup takes the place of the loading shield. The callback
    // handed to the shield releases isClicked, so that the next request can start.
    if (isAllowShowReward && !UsesWaitingPopup())
        SceneManager::Instance()->SetLoadingVisible(true, 0, {this, [this] { isClicked = false; }});
    return IsAbleToShowVideoRewardQueue();
}

// True when the front has taken the request. A front that does not exist counts like one without a
// video, so the waiting routines try again in both cases.
bool AdHelper::IsAbleToShowVideoRewardQueue() {
    const Ref<AdsV2> front = *AdsV2::Api;
    isRetryAllShowRewardAdsError = !front || !front->RewardAds_Show(rewardVideoPlacementId);
    return !isRetryAllShowRewardAdsError;
}

// ---- waiting

void AdHelper::RestartTimeOut() {
    // The former wait is stopped first; otherwise two routines could report an outcome for one
    // request.
    routineTimeOutAds.Stop();
    routineTimeOutAds = RunRoutine(UsesWaitingPopup() ? WaitForVideo() : TimeOutVideoReward());
    isRetryAllShowRewardAdsError = false;
}

// Ends the wait silently: no result passes through OnVideoRewardResult, so neither the player nor
// the bus is told.
void AdHelper::ResetVideoRewardRetry() {
    const auto self = Instance();
    self->isRetryAllShowRewardAdsError = false;
    ++self->indexTimeout;
    self->routineTimeOutAds.Stop();
}

// Runs to its end only when the front has said nothing at all.
Routine AdHelper::TimeOutVideoReward() {
    // Six seconds, one more attempt if the last found nothing, then one second for the front to
    // answer it: seven in all. REWARD_ADS_SHOW_READY stops the routine before that.
    co_await RealSeconds(6);
    if (isRetryAllShowRewardAdsError) IsAbleToShowVideoRewardQueue();
    co_await RealSeconds(1);
    Log::Warning("TimeOutVideoReward:" + ToText(isClicked));
    isClicked = false;
    HideLoading();
    if (isRetryAllShowRewardAdsError) {
        // Cleared so that a failure arriving after the time-out is not told a second time. A late
        // reward is still granted, because OnVideoRewardResult pays before it looks at this flag.
        isAllowShowReward = false;
        Tell(Localization::Get(NoVideoText));
    }
    MessageBus::Announce(MessageBusType::ShowRewardTimeOut);
}

// An attempt that finds a video stops this, by the front's event. Who has left the screen or popup where he asked for
// it wants none any more.
Routine AdHelper::WaitForVideo() {
    // One second is taken off because the two pauses below, 0.1 and 0.9, have used it by the time
    // the loop starts. With a total of 15 the loop makes 14 passes, from about second 1, and
    // TIME_OUT follows at about 15.
    const float limit = ConfigManager::Instance()->configsFrb->TotalWaitingAds - 1;
    HideLoading();
    const auto views = navigation::SV_Root::Instance();
    const auto scene = SceneManager::Instance()->CurrentScene;
    const bool isAskedInPopup = views->IsPopupLayerBusy();
    std::string popup;
    // Captures by reference, so it sees popup once that is filled in below; the locals live in the
    // coroutine's frame across the pauses. While popup is empty, because the request came from a
    // plain screen or its popup has closed, a change of scene is the one thing that counts as
    // leaving.
    const auto hasLeft = [&] {
        return SceneManager::Instance()->CurrentScene != scene || (!popup.empty() && views->CurrentPopup() != popup);
    };
    if (isAskedInPopup)  // that layer shows one popup at a time
        views->LoadOverlay(GetName(navigation::Scenes::WaitingAdsPopup));
    else
        SceneManager::Instance()->OpenPopup(navigation::Scenes::WaitingAdsPopup);
    // A popup that closes with the answer that asks for the video is no place to leave.
    co_await RealSeconds(0.1);
    if (isAskedInPopup) popup = views->CurrentPopup();
    co_await RealSeconds(0.9);
    if (hasLeft()) co_return OnCancelWaitingVideoAds();
    if (isRetryAllShowRewardAdsError) {
        Log::Info("WaitingAds Begin call retry");
        if (IsAbleToShowVideoRewardQueue()) {
            Log::Info("WaitingAds Call Break Here");
            co_return;
        }
    } else {
        // The front took the first attempt, but none of its events has stopped this routine within
        // the second. The bus is told true, and the loop below goes on asking.
        Log::Info("WaitingAds No need to waiting ads callback here");
        MessageBus::Announce({MessageBusType::WaitingAdsCallback, true});
    }
    Log::Info("WaitingAds Still need to waiting for ads");
    for (float timer = 0; timer < limit; ++timer) {
        // Tested before the attempt, so that no video opens for somebody who left during the last
        // second.
        if (hasLeft()) co_return OnCancelWaitingVideoAds();
        if (IsAbleToShowVideoRewardQueue()) co_return;
        co_await RealSeconds(1);
    }
    OnFinishRewardVideo(RewardVideoResult::TIME_OUT);
}

// ---- outcomes

void AdHelper::HandleEvent(const AdsEvent& event) {
    switch (event.type) {
        case AdsEventType::REWARD_ADS_SHOW_READY:
            // From here the video's own events decide. If the wait went on, a video longer than
            // the rest of it would be reported as timed out. isClicked stays set until a result
            // arrives.
            return routineTimeOutAds.Stop();
        case AdsEventType::REWARD_ADS_SHOW_NOTREADY:
            // The popup variant ignores this, because WaitForVideo keeps trying. Otherwise the
            // player is told at once instead of after the seven seconds.
            if (!UsesWaitingPopup()) OnFinishRewardVideo(RewardVideoResult::FAILED);
            return;
        case AdsEventType::REWARD_ADS_SHOW_FAILED:
            return OnFinishRewardVideo(RewardVideoResult::ERROR);
        case AdsEventType::REWARD_ADS_CLOSE:
            return OnFinishRewardVideo(RewardVideoResult::JUST_CLOSE);
        case AdsEventType::REWARD_ADS_REWARD_RECEIVED:
            return OnFinishRewardVideo(RewardVideoResult::FINISH_REWARD_ADS);
        case AdsEventType::REWARD_ADS_OPEN:
        case AdsEventType::REWARD_ADS_SHOW_SUCCESS:
            if (typeReward == TypeReward::ContinueGame && gameplay::ContinuePopUpAB_Apr1::ConditionEventContinueShow())
                AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::FN_CONTINUE_SHOW);
            return;
        default:
            return;
    }
}

void AdHelper::OnFinishRewardVideo(RewardVideoResult result) {
    const auto self = Instance();
    // Stopped before the result is handled, so the wait cannot add a second outcome to this one.
    self->routineTimeOutAds.Stop();
    self->OnVideoRewardResult(result);
}

void AdHelper::OnVideoRewardResult(RewardVideoResult result) {
    using enum RewardVideoResult;
    // Released before anything is announced, so a listener that asks for another video in answer
    // to the message is not turned away.
    isClicked = false;
    HideLoading();
    // The failures and CANCEL are left out: in those no video was seen.
    const bool wasShown = result == FINISH_REWARD_ADS || result == JUST_CLOSE || result == BEGIN_SHOW;
    if (wasShown && navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::GamePlayOnline)
        cacheAdsShowForLogOnline = true;
    // Does not depend on isAllowShowReward or on an earlier JUST_CLOSE, so a reward that arrives
    // after the close or after the time-out is still paid.
    if (result == FINISH_REWARD_ADS) return RewardFinishVideoAd();
    if (result == JUST_CLOSE || result == BEGIN_SHOW) {
        app::LogV2::LogWarning(app::LogV2Type::ADS, "Video function extra");
        if (UsesWaitingPopup()) MessageBus::Announce({MessageBusType::WaitingAdsCallback, true});
        return;
    }
    // Who cancels knows there will be no video, so no text is shown and isAllowShowReward is not
    // asked; the bus still hears ShowRewardFail. For the failures a false flag means the time-out
    // has already been told.
    if (result != CANCEL) {
        if (!isAllowShowReward) return;
        if (UsesWaitingPopup())
            MessageBus::Announce({MessageBusType::WaitingAdsCallback, false});
        else
            Tell(Localization::Get(NoVideoText));
    }
    MessageBus::Announce(MessageBusType::ShowRewardFail);
}

// ---- the offerwall

void AdHelper::ShowOfferWall(Text source) {
    if (!ConfigManager::Instance()->configs->ENABLE_OFFERWALL) return;
    AnalyticsHelper::LogNormalAnalytic("OW_launch", "From", source);
    SceneManager::Instance()->SetLoadingVisible(true);
    const auto self = Instance();
    // The timer keeps the number of its own launch. With launches at seconds 0 and 5, the first
    // timer finds 2 instead of 1 at second 8 and does nothing; the second one fires at 13.
    AfterReal(self, 8, [self, index = ++self->indexOfferWall] {
        if (self->indexOfferWall == index) ResetOfferWall(true);
    });
}

void AdHelper::ResetOfferWall(bool isError) {
    // Makes a pending timer's number stale, so a launch that has been answered does not time out
    // afterwards.
    ++Instance()->indexOfferWall;
    isError ? TimeOufOfferWallMessage() : HideLoading();
}

void AdHelper::TimeOufOfferWallMessage() {
    HideLoading();
    Tell(Localization::Get(NoVideoText));
    HideLoading();
}

// ---- the rest

void AdHelper::StartCoroutine_ShowFullAds(const Callback<>&, Text location, const Callback<>&) {
    Instance()->RunRoutine(ShowFSAdsForReward({}, location));
}

// Callback and text are taken by value: a coroutine keeps its parameters in its own frame, where
// references could outlive what they refer to.
Routine AdHelper::ShowFSAdsForReward(Callback<> showPromotion, std::string) {
    app::LogV2::Log("log_config", "AdHelper ShowFullAds Callled");
    showPromotion();
    co_return;
}

// Rewarded and full-screen views have counters of their own. The event carries the total including
// this view: with 4 stored it reports 5, then stores 5.
void AdHelper::FireEventCountImpTotal(bool isRewarded) {
    const char* counter = isRewarded ? "event_count_imp_total_rw" : "event_count_imp_total_is";
    const int quantity = Settings::GetInt(counter) + 1;
    AnalyticsHelper::LogNormalAnalyticParamInt(isRewarded ? "imp_rw" : "imp_is", "quantity", quantity);
    Settings::SetInt(counter, quantity);
}

std::string AdHelper::OnlineStatus() { return Device().IsOnline() ? "online" : "offline"; }

}  // namespace ads
