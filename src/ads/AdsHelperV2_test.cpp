// The front, its set-up and the provider's adapter, from the remote config to the platform's service.
#include "ads/BannerLayout.h"
#include "ads/front/AdsV2_Mockup.h"
#include "ads/platform/AppActivity.h"
#include "ads/provider/IronSourceAdsNetworkAdapter.h"
#include "ads/testing/AdsTest.h"
#include "config/device/GeoLocationManager.h"
#include "engine/device/Analytics.h"
#include "engine/device/Device.h"
#include "ui/navigation/SceneManager.h"

namespace ads {
namespace {

using testing::Contains;
using testing::ElementsAre;

// Shows whatever it is asked for, and tells nothing by itself.
class WillingNetwork : public AdsNetworkBase {
public:
    std::string id() const override { return "Willing"; }
    bool IsInterstitial(std::string_view) const override { return true; }
    bool IsRewarded(std::string_view) const override { return true; }
    bool IsBanner(std::string_view) const override { return true; }
    bool BannerAd_IsSupported() const override { return true; }
    // Follows the base class's flag, so a banner counts as cached only after a request was
    // reported as successful. The table of reports below relies on it.
    bool BannerAd_HasCached() const override { return BannerAd_IsRequestSucceed; }
    static void Describe(TypeBuilder<WillingNetwork>& t) { t.Base<AdsNetworkBase>(); }
};

class AdFront : public AdsTest {
protected:
    // Listens from construction on, so events raised during a test's own set-up are recorded too.
    AdFront() {
        (*AdsV2::eventHook).Add(game.Owner(), [this](const AdsEvent& event) { seen.push_back(event); });
    }
    static Ref<AdsV2> Front() { return *AdsV2::Api; }
    long Count(AdsEventType type) const { return std::ranges::count(seen, type, &AdsEvent::type); }
    // Compares whole texts: "Load" does not count "LoadInterstitial", and "Show reborn" must
    // include the placement.
    static long Calls(const std::string& call) { return std::ranges::count(Videos().calls, call); }

    std::vector<AdsEvent> seen;
};

TEST_F(AdFront, FailedLoadsAreRepeatedEverLaterUntilOneWorks) {
    // Eight failures make eight waits: the first load fails during the set-up, each wait ends with
    // the next load, and the ninth load works.
    Videos().script.loadFailures = 8;
    SetUpVideos(game);
    const auto secondsToNextLoad = [&] {
        const auto loads = Calls("Load");
        const double start = Time::Unscaled();
        // The limit of 100 lies above the longest wait, 64; the small step keeps the measured time
        // close enough to round to whole seconds.
        game.RunUntil([&] { return Calls("Load") > loads; }, 100, 0.05);
        return RoundToInt(Time::Unscaled() - start);
    };
    // The wait doubles from 2 and stays at 64 once it gets there.
    for (const int seconds : {2, 4, 8, 16, 32, 64, 64, 64}) EXPECT_EQ(secondsToNextLoad(), seconds);
    game.RunSeconds(0.1);
    Videos().script.loadFailures = 1;
    // Watching uses up the loaded video, and the load after it fails once. The wait is 2 again and
    // not 64, so a load that worked has reset the doubling.
    Watch(TypeReward::Life);
    EXPECT_EQ(secondsToNextLoad(), 2);
}

TEST_F(AdFront, AServiceThatCannotStartShowsNothing) {
    Videos().failing = true;
    // Asked before the set-up, the front has no active networks.
    EXPECT_FALSE(Front()->GetActiveAdsNetworks());
    SetUpVideos(game);
    EXPECT_FALSE(Front()->RewardAds_Show("here"));
    // The refusal still reaches listeners as an event, which is what analytics depends on.
    EXPECT_EQ(seen.back().ToString(), "IronSource : REWARD_ADS_SHOW_NOTREADY - responseTime:0 retryCount:0");
    EXPECT_EQ(Calls("Load"), 0);
}

TEST_F(AdFront, AnAdapterBesideTheFrontComesBeforeTheProviders) {
    Front()->Object()->AddComponent<AdsV2_IronSrc>();
    SetUpVideos(game);
    // The type proves which adapter was chosen, as both go by the same id.
    EXPECT_TRUE(Front()->GetAdsNetwork("IronSource").As<AdsV2_IronSrc>());
    EXPECT_FALSE(Front()->RewardAds_Show(""));
}

TEST_F(AdFront, AVideoIsReportedWithItsRevenueAndTheScreenTurnedBack) {
    Settings::SetText("pseudoID", "earlier");
    // A rate this high makes the front show a second video after the first, which the two "Show
    // reborn" calls below confirm.
    Remote().adsConfig->doubleAdsRate = 99;
    SetUpVideos(game);
    // Init on a front that is already set up takes the refresh path, so the service must not be
    // initialized a second time.
    AdsHelperV2::Init();
    EXPECT_THAT(Videos().calls, Contains("SetUserId FRB-earlier"));
    EXPECT_EQ(Calls("Initialize rewardedvideo"), 1);
    auto& activity = dynamic_cast<AppActivityStandIn&>(AppActivity::Current());
    EXPECT_EQ(std::ranges::count(activity.calls, "CurrentActivity"), 1);
    EXPECT_THAT(activity.calls, Contains("CommitAdMetaData privacy.mode \"mixed\""));

    activity.isPortrait = false;
    Watch(TypeReward::ContinueGame, "reborn");
    EXPECT_EQ(Calls("Show reborn"), 2);
    // Two videos were shown, but the player is rewarded once.
    EXPECT_EQ(Count(AdsEventType::REWARD_ADS_REWARD_RECEIVED), 1);
    // ResetScreen waits a frame and 0.25 seconds after the close, so 0.3 seconds are just enough.
    game.RunSeconds(0.3);
    EXPECT_TRUE(activity.isPortrait);

    std::vector<std::string> told;
    Front()
        ->GetAdsNetwork("IronSource")
        ->OnBeforeAdsImpression.Add(game.Owner(), [&](const std::string& format, const auto& fields) {
            told.push_back(format + ToText(fields.Count()));
        });
    // Two banner impressions that differ in their revenue alone: 0.25 and none.
    Videos().OnImpression.Raise({"banner", "other", "", "", 0.25});
    Videos().OnImpression.Raise({"banner", "other", "", "", std::nullopt});
    // Listeners hear of both, with no fields filled in yet, whether or not there is revenue.
    EXPECT_THAT(told, ElementsAre("banner0", "banner0"));
    auto sent = dynamic_cast<AnalyticsStandIn&>(Analytics::Current()).events;
    std::erase_if(sent, [](const AnalyticsEvent& event) { return event.name != "ad_impression_cor"; });
    // The first is the watched video's and the second the banner's with 0.25. The impression
    // without revenue was told to listeners but not sent to analytics.
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_THAT(sent[0].parameters, Contains(AnalyticsParameter{"reward", "revive"}));
    EXPECT_EQ(sent[1].parameters.size(), 10u);
    EXPECT_EQ(sent[1].parameters[6], (AnalyticsParameter{"value", 0.25}));
}

TEST_F(AdFront, WhatANetworkReportsIsToldAsItsEvent) {
    using enum AdsEventType;
    // Added beside the front, where it is found by the id that the queue and the network list
    // below name.
    const auto network = Front()->Object()->AddComponent<WillingNetwork>();
    AdsV2Config setUp;
    setUp.bannerQueue = {"Willing"};
    setUp.adNetworkConfigs = {{"Willing", "", ""}};
    Front()->InitAdsNetworks(setUp);
    game.RunSeconds(0.1);
    EXPECT_FALSE(network->RewardAds_Request() || Front()->Banner_Request(false)) << "it has not started";
    // InitAdsNetworks alone does not make a network usable; requests are refused until the network
    // reports that it has started.
    network->OnSDKInitCompleted();
    auto& n = *network;
    const AdsNetworkBase::Failure failure{{"error_code", 7}, {"error_description", "no"}};
    // Pairs the expected events with the call that causes them; an empty list means that nothing
    // may be told. The order matters, as the entries share one network. Banner_Show is "not ready"
    // after the failed load and ready after the successful one, and a request made with true shows
    // the banner as soon as it is loaded, without a call to Banner_Show.
    const std::pair<std::vector<AdsEventType>, std::function<void()>> reports[] = {
        {{INIT_END}, [&] { n.Init_End(); }},
        {{INTER_OPEN}, [&] { n.Inter_OnAdsOpen(); }},
        {{INTER_BEFORE_SHOW}, [&] { n.Inter_OnBeforeShow(); }},
        {{INTER_CLICK}, [&] { n.Inter_OnAdsClick(); }},
        {{}, [&] { n.Inter_OnReceiveReward(); }},
        {{INTER_SHOW_FAILED}, [&] { n.Inter_OnShowFail(failure); }},
        {{REWARD_ADS_LOAD_FAILED}, [&] { n.RewardAds_Request(), n.RewardAds_OnRequestFail({}); }},
        {{REWARD_ADS_LOAD_SUCCESS}, [&] { n.RewardAds_Request(), n.RewardAds_OnRequestSuccess(); }},
        {{REWARD_ADS_CLICK}, [&] { n.RewardAds_OnAdsClick({}); }},
        {{BANNERADS_REQUEST, BANNERADS_REQUEST_FAILED},
         [&] { Front()->Banner_Request(false), n.BannerAd_Load_Failed({}); }},
        {{BANNERADS_NOT_READY}, [&] { Front()->Banner_Show(); }},
        {{BANNERADS_REQUEST, BANNERADS_REQUEST_SUCCESS, BANNERADS_SHOW},
         [&] { Front()->Banner_Request(true), n.BannerAd_Loaded(); }},
        {{BANNERADS_READY, BANNERADS_SHOW}, [&] { Front()->Banner_Show(); }},
        {{BANNERADS_CLICK}, [&] { n.BannerAd_Clicked(); }},
        {{}, [&] { AdsHelperV2::HideBanner(false); }},
        {{BANNERADS_HIDE}, [&] { AdsHelperV2::HideBanner(true); }}};
    for (const auto& [events, report] : reports) {
        // Emptied before each report, so the comparison below is exact: an extra event, a missing
        // one or another order fails.
        seen.clear();
        report();
        std::vector<AdsEventType> told;
        for (const auto& event : seen) told.push_back(event.type);
        EXPECT_EQ(told, events);
        // Shows that error_code and error_description of a failure end up in the event's text.
        if (events == std::vector{INTER_SHOW_FAILED})
            EXPECT_EQ(seen[0].ToString(), "Willing : INTER_SHOW_FAILED - errorCode:7 errorMessage:no");
    }
    // The successful load in the table has not been shown since, so another request is not
    // allowed.
    EXPECT_FALSE(network->RewardAds_CanRequest()) << "one is loaded";
}

TEST_F(AdFront, ScreensAreToldThatThereAreNoBanners) {
    AdsHelperV2::ShowBanner("test", "home", true);
    BannerController::ResetLayout();
    EXPECT_FALSE(AdsHelperV2::EnableBanner() || AdsHelperV2::IsActiveBannerAds() ||
                 AdsHelperV2::CheckShowBanner("home") || BannerLayout::CheckTopBannerShown());
    // The layout still gives a height although no banner is shown.
    EXPECT_EQ(BannerLayout::BannerHeight(), 150);
    // Both adapters must give the same answers, so the checks run over the two of them.
    for (const auto& adapter : {Ref<AdsNetworkBase>(Front()->Object()->AddComponent<AdsV2_IronSrc>()),
                                Ref<AdsNetworkBase>(Front()->Object()->AddComponent<IronSourceAdsNetworkAdapter>())}) {
        EXPECT_TRUE(adapter->IsInterstitial("interstitial") && adapter->IsRewarded("rewardedvideo") &&
                    adapter->IsBanner("banner"));
        // Interstitials and banners are known as formats, yet showing them is refused.
        EXPECT_FALSE(adapter->IsBanner("rewardedvideo") || adapter->Inter_Show() || adapter->BannerAd_Show());
    }
}

TEST_F(AdFront, CountryAndTestsChooseNetworksAndKey) {
    const std::string country = "nz";
    // Stored in lower case on purpose: getRegion has to raise it before comparing.
    Settings::SetText(config::GeoLocationManager::BACKUP_CODE, country);
    const auto group = [](std::string code, std::string network) {
        return config::AdsInstanceRegionConfig{{code}, {network}, {}};
    };
    // The country's own group wins although a default group comes before it.
    EXPECT_THAT(*AdsHelperV2::getRegion({group("default", "a"), group(Upper(country), "b"), group("default", "c")}),
                ElementsAre("b"));
    // The group's code is in lower case here and does not match "NZ", so the last default group is
    // taken, not the first.
    EXPECT_THAT(*AdsHelperV2::getRegion({group("default", "a"), group(country, "b"), group("default", "c")}),
                ElementsAre("c"));
    // Neither the country nor a default group: there is no answer, and callers keep the queue they
    // had.
    EXPECT_FALSE(AdsHelperV2::getRegion({group("ZZ", "a")}));

    // The group names no countries and is still chosen for this player. The maxCache of 9 is there
    // to show that it is ignored: the set-up keeps 3.
    Join("AB_ADS_CONFIG", R"({"rewardQueue": [{"android": ["Other"]}], "maxCache": 9})");
    const auto keyTest = Join("AB_TEST_IRONSR_ID", R"(["0a1b2c3d#x", "plain"])");
    AdsHelperV2::Init();
    auto setUp = Front()->GetAdsV2Config();
    EXPECT_THAT(setUp.rewardQueue, ElementsAre("Other"));
    EXPECT_EQ(setUp.maxCache, 3);
    EXPECT_EQ(setUp.GetConfig("IronSource")->serviceKeyIOS, "0a1b2c3d");
    // Option 1 has no '#' and option 2 lies past the end of the array; both give no key.
    for (keyTest->focusOp = 1; keyTest->focusOp <= 2; ++keyTest->focusOp) EXPECT_EQ(AdsHelperV2::getIronSourceId(), "");
}

TEST_F(AdFront, InterstitialsAreKeptLoadedButNotDuringASong) {
    Device().reachability = Reachability::Local;
    const auto scenes = navigation::SceneManager::Instance();
    // Set before the front starts, so its very first request is already held back by
    // CanRequestAds.
    scenes->CurrentScene = navigation::Scenes::GamePlay;
    SetUpVideos(game);
    game.RunSeconds(3);
    EXPECT_EQ(Calls("LoadInterstitial"), 0);
    scenes->CurrentScene = navigation::Scenes::MergeSceneUI_3;
    // Nothing asks for an interstitial here: the front tries again by itself once the song's scene
    // is left.
    game.RunSeconds(5);
    EXPECT_EQ(Calls("LoadInterstitial"), 1);
    EXPECT_EQ(Front()->nAdsCached(), 1);

    Videos().script.none = true;  // the network drops it
    game.RunSeconds(1.1);
    // The loss is noticed by the front's scheduled check and not by a failed show.
    EXPECT_EQ(Count(AdsEventType::INTER_SCHEDULE_CHECK_EXPIRED), 1);
    Videos().script.none = false;
    // With ads available again, the dropped one is replaced without a request from the test.
    game.RunSeconds(3);
    EXPECT_EQ(Front()->nAdsCached(), 1);
}

TEST_F(AdFront, AnInterstitialThatWasAskedForTooEarlyComesOnceItIsLoaded) {
    Device().reachability = Reachability::Local;
    const auto mock = Front()->Object()->AddComponent<AdsV2_Mockup>();
    mock->adsNetworkId = "Mock";
    // Probabilities of 1 take chance out of the mock, so the counts below are exact.
    mock->cacheSuccessProbability = mock->showSuccessProbability = 1;
    AdsV2Config setUp;
    setUp.interQueue = {"Mock"};
    setUp.adNetworkConfigs = {{"Mock", "", ""}};
    Front()->InitAdsNetworks(setUp);
    mock->OnSDKInitCompleted();
    // Refused for now, as nothing has been loaded yet, but the request is remembered.
    EXPECT_FALSE(Front()->Inter_Show({game.Owner(), [] { return true; }}));
    game.RunSeconds(30, 0.1);
    // Shown exactly once without a second call to Inter_Show; after it closes, another one is
    // loaded and kept.
    EXPECT_EQ(Count(AdsEventType::INTER_SHOW_SUCCESS), 1);
    EXPECT_EQ(Count(AdsEventType::INTER_CLOSE), 1);
    EXPECT_EQ(Front()->nAdsCached(), 1);
}

}  // namespace
}  // namespace ads
