// Rewarded videos, as the game asks for them:
//
//     AdHelper::ShowRewardedVideoAds(TypeReward::ContinueGame, "revive", "in_game");
//
// What a video grants is announced on the message bus: RewardForContinueGame and the like, then VideoAdsRewarded with
// its kind. Without a video the player is told, and the bus hears ShowRewardFail or ShowRewardTimeOut; RewardClose
// comes whenever one has closed, watched or not. A request while another runs shows nothing, but changes what that one
// grants. Tests get videos from ads/testing/VideosForTests.h.
#pragma once
#include "ads/TypeReward.h"
#include "app/Singletons.h"

namespace app {
class SignalBus;
}
namespace songs {
class ConfigSongDataItem;
}

namespace ads {

struct AdsEvent;

enum class RewardVideoResult : int {
    FINISH_REWARD_ADS = 1,
    JUST_CLOSE = 2,
    BEGIN_SHOW = 3,
    CANCEL = 4,  // in the waiting popup
    FAILED = -101,
    TIME_OUT = -102,
    ERROR = -103,
};

class AdHelper : public app::MonoSingleton<AdHelper> {
public:
    using Text = const std::string&;
    using Song = Shared<songs::ConfigSongDataItem>;

    static constexpr const char* SOTDBannerPlacement = "sotd_banner";

    // ---- requests; fromScene is for the reader alone

    static void ShowRewardedVideoAds(TypeReward type, Text fromScene, Text placementId, const Song& song = nullptr,
                                     bool selectTheme = false);
    static void UnlockSongsWithVideo(int songId, Text fromScene);
    static void UnlockSongsWithVideo(const Song& song, Text fromScene, Text placementId);
    static void UnlockSpecialSongsWithVideo(int songId, Text fromScene, Text placementId);
    static void WatchRewardAdsToPlayEndless(int songId, Text fromScene, Text placementId);
    static void WatchRewardAdsToPlayWeeklyChallenge(int songId, Text fromScene, Text placementId);
    static void UnlockSongPackRewardVideo(const std::vector<Song>& songs, Text fromScene, Text placementId);
    static void WatchRWToX2GiftBox(Text fromScene, Text placementId);
    static void WatchAdsSelectionThemeV2(Text theme, Text fromScene, Text placementId);
    static void TrialSongWithVideo(Text songId, Text fromScene);

    // ---- for developers

    static void GMIronVideoAds();  // one more video, for the last request's reward
    static void GMAds();           // an interstitial, as soon as one has loaded, but not during a song
    static void GMIronAds();       // one that is loaded already

    // ---- the request in progress, or the last one

    static TypeReward GetTypeReward() { return Instance()->typeReward; }
    static std::string CurrentVideoAdReward() { return Instance()->currentVideoAdReward; }  // as analytics calls it
    static void SetCurrentVideoAdReward(Text kindName);  // any other text is kept as it is
    static bool IsWaitingForVideo() { return Instance()->routineTimeOutAds.Running(); }
    static void OnFinishRewardVideo(RewardVideoResult result);
    static void OnCancelWaitingVideoAds() { OnFinishRewardVideo(RewardVideoResult::CANCEL); }
    static void ResetVideoRewardRetry();
    static inline Static<std::pair<int, std::string>> songIdToUnlock;  // with its content id
    static inline Static<bool> cacheAdsShowForLogOnline{false};        // a video was shown during this duel

    // Of today's allowance; none when there is no limit.
    static std::optional<int> DiamondVideosLeft();

    // ---- the offerwall: no network has one, so a launch ends in its time-out unless somebody resets it

    static void ShowOfferWall(Text source);
    static void ResetOfferWall(bool isError);
    static void TimeOufOfferWallMessage();
    static void CheckBackgroundOfferWall() {}

    // ---- where a full-screen ad could follow; none is shown

    static void StartCoroutine_ShowFullAds(const Callback<>& showPromotion, Text location,
                                           const Callback<>& onPopupCloseCallBack);  // calls neither
    static Routine ShowFSAdsForReward(Callback<> showPromotion, std::string location);

    static void Initialize();
    static void FireEventCountImpTotal(bool isRewarded);
    static std::string OnlineStatus();
    static std::string GetAdvertiseId() { return ""; }
    // A message box with one button, which does nothing but close it; over an open popup a toast.
    static void Tell(Text message, bool needBackBtn = false);

    void OnCreate() override;
    static void Describe(TypeBuilder<AdHelper>& t);

private:
    void Request(TypeReward type, Text placementId);
    bool ShowVideoRewardAdsProgress();
    bool IsAbleToShowVideoRewardQueue();
    void RestartTimeOut();
    Routine TimeOutVideoReward();
    Routine WaitForVideo();
    void HandleEvent(const AdsEvent& event);
    void OnVideoRewardResult(RewardVideoResult result);
    void RewardFinishVideoAd();
    void Grant();
    Value PayloadOfReward() const;

    std::string currentVideoAdReward;
    std::optional<std::pair<int, std::string>> songAskedFor;  // becomes songIdToUnlock when its video was watched
    int idSongForUnlock = -1, idSongPlayEndlessMode = -1, idWeeklyChallengeSongForUnlock = -1;
    std::string idSongForTrial, nameTheme;
    bool isRetryAllShowRewardAdsError = false;  // the last attempt has found no video
    int indexOfferWall = 0;
    std::string rewardVideoPlacementId;
    bool isAllowShowReward = false;  // a failure may still be reported
    TypeReward typeReward = TypeReward::Ruby;
    bool isClicked = false;  // a request is in progress
    int indexTimeout = 0;    // requests so far
    Ref<app::SignalBus> _signalBus;
    RoutineHandle routineTimeOutAds;
};

}  // namespace ads
