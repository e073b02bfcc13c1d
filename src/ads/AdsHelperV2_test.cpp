// The front, its set-up and the provider's adapter, from the remote config to the platform's service.
#include "ads/front/AdsV2_Mockup.h"
#include "ads/platform/AppActivity.h"
#include "ads/testing/AdsTest.h"
#include "config/device/GeoLocationManager.h"
#include "engine/device/Analytics.h"
#include "engine/device/Device.h"
#include "ui/navigation/SceneManager.h"

namespace ads {
namespace {

using testing::Contains;
using testing::ElementsAre;

class AdFront : public AdsTest {
protected:
    AdFront() {
        (*AdsV2::eventHook).Add(game.Owner(), [this](const AdsEvent& event) { seen.push_back(event); });
    }
    static Ref<AdsV2> Front() { return *AdsV2::Api; }
    long Count(AdsEventType type) const { return std::ranges::count(seen, type, &AdsEvent::type); }
    static long Calls(const std::string& call) { return std::ranges::count(Videos().calls, call); }

    std::vector<AdsEvent> seen;
};

TEST_F(AdFront, FailedLoadsAreRepeatedEverLaterUntilOneWorks) {
    Videos().script.loadFailures = 8;
    SetUpVideos(game);
    const auto secondsToNextLoad = [&] {
        const auto loads = Calls("Load");
        const double start = Time::Unscaled();
        game.RunUntil([&] { return Calls("Load") > loads; }, 100, 0.05);
        return RoundToInt(Time::Unscaled() - start);
    };
    for (const int seconds : {2, 4, 8, 16, 32, 64, 64, 64}) EXPECT_EQ(secondsToNextLoad(), seconds);
    game.RunSeconds(0.1);
    Videos().script.loadFailures = 1;
    Watch(TypeReward::Life);
    EXPECT_EQ(secondsToNextLoad(), 2);
}

TEST_F(AdFront, AServiceThatCannotStartShowsNothing) {
    Videos().failing = true;
    EXPECT_FALSE(Front()->GetActiveAdsNetworks());
    SetUpVideos(game);
    EXPECT_FALSE(Front()->RewardAds_Show("here"));
    EXPECT_EQ(seen.back().ToString(), "IronSource : REWARD_ADS_SHOW_NOTREADY - responseTime:0 retryCount:0");
    EXPECT_EQ(Calls("Load"), 0);
}

TEST_F(AdFront, AnAdapterBesideTheFrontComesBeforeTheProviders) {
    Front()->Object()->AddComponent<AdsV2_IronSrc>();
    SetUpVideos(game);
    EXPECT_TRUE(Front()->GetAdsNetwork("IronSource").As<AdsV2_IronSrc>());
    EXPECT_FALSE(Front()->RewardAds_Show(""));
}

TEST_F(AdFront, AVideoIsReportedWithItsRevenueAndTheScreenTurnedBack) {
    Settings::SetText("pseudoID", "earlier");
    Remote().adsConfig->doubleAdsRate = 99;
    SetUpVideos(game);
    AdsHelperV2::Init();
    EXPECT_THAT(Videos().calls, Contains("SetUserId FRB-earlier"));
    EXPECT_EQ(Calls("Initialize rewardedvideo"), 1);
    auto& activity = dynamic_cast<AppActivityStandIn&>(AppActivity::Current());
    EXPECT_EQ(std::ranges::count(activity.calls, "CurrentActivity"), 1);
    EXPECT_THAT(activity.calls, Contains("CommitAdMetaData privacy.mode \"mixed\""));

    activity.isPortrait = false;
    Watch(TypeReward::ContinueGame, "reborn");
    EXPECT_EQ(Calls("Show reborn"), 2);
    EXPECT_EQ(Count(AdsEventType::REWARD_ADS_REWARD_RECEIVED), 1);
    game.RunSeconds(0.3);
    EXPECT_TRUE(activity.isPortrait);

    Videos().OnImpression.Raise({"banner", "other", "", "", 0.25});
    Videos().OnImpression.Raise({"banner", "other", "", "", std::nullopt});
    auto sent = dynamic_cast<AnalyticsStandIn&>(Analytics::Current()).events;
    std::erase_if(sent, [](const AnalyticsEvent& event) { return event.name != "ad_impression_cor"; });
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_THAT(sent[0].parameters, Contains(AnalyticsParameter{"reward", "revive"}));
    EXPECT_EQ(sent[1].parameters.size(), 10u);
    EXPECT_EQ(sent[1].parameters[6], (AnalyticsParameter{"value", 0.25}));
}

TEST_F(AdFront, CountryAndTestsChooseNetworksAndKey) {
    const std::string country = "nz";
    Settings::SetText(config::GeoLocationManager::BACKUP_CODE, country);
    const auto group = [](std::string code, std::string network) {
        return config::AdsInstanceRegionConfig{{code}, {network}, {}};
    };
    EXPECT_THAT(*AdsHelperV2::getRegion({group("default", "a"), group(Upper(country), "b"), group("default", "c")}),
                ElementsAre("b"));
    EXPECT_THAT(*AdsHelperV2::getRegion({group("default", "a"), group(country, "b"), group("default", "c")}),
                ElementsAre("c"));
    EXPECT_FALSE(AdsHelperV2::getRegion({group("ZZ", "a")}));

    Join("AB_ADS_CONFIG", R"({"rewardQueue": [{"android": ["Other"]}], "maxCache": 9})");
    const auto keyTest = Join("AB_TEST_IRONSR_ID", R"(["0a1b2c3d#x", "plain"])");
    AdsHelperV2::Init();
    auto setUp = Front()->GetAdsV2Config();
    EXPECT_THAT(setUp.rewardQueue, ElementsAre("Other"));
    EXPECT_EQ(setUp.maxCache, 3);
    EXPECT_EQ(setUp.GetConfig("IronSource")->serviceKeyIOS, "0a1b2c3d");
    for (keyTest->focusOp = 1; keyTest->focusOp <= 2; ++keyTest->focusOp) EXPECT_EQ(AdsHelperV2::getIronSourceId(), "");
}

TEST_F(AdFront, InterstitialsAreKeptLoadedButNotDuringASong) {
    Device().reachability = Reachability::Local;
    const auto scenes = navigation::SceneManager::Instance();
    scenes->CurrentScene = navigation::Scenes::GamePlay;
    SetUpVideos(game);
    game.RunSeconds(3);
    EXPECT_EQ(Calls("LoadInterstitial"), 0);
    scenes->CurrentScene = navigation::Scenes::MergeSceneUI_3;
    game.RunSeconds(5);
    EXPECT_EQ(Calls("LoadInterstitial"), 1);
    EXPECT_EQ(Front()->nAdsCached(), 1);

    Videos().script.none = true;  // the network drops it
    game.RunSeconds(1.1);
    EXPECT_EQ(Count(AdsEventType::INTER_SCHEDULE_CHECK_EXPIRED), 1);
    Videos().script.none = false;
    game.RunSeconds(3);
    EXPECT_EQ(Front()->nAdsCached(), 1);
}

TEST_F(AdFront, AnInterstitialThatWasAskedForTooEarlyComesOnceItIsLoaded) {
    Device().reachability = Reachability::Local;
    const auto mock = Front()->Object()->AddComponent<AdsV2_Mockup>();
    mock->adsNetworkId = "Mock";
    mock->cacheSuccessProbability = mock->showSuccessProbability = 1;
    AdsV2Config setUp;
    setUp.interQueue = {"Mock"};
    setUp.adNetworkConfigs = {{"Mock", "", ""}};
    Front()->InitAdsNetworks(setUp);
    mock->OnSDKInitCompleted();
    EXPECT_FALSE(Front()->Inter_Show({game.Owner(), [] { return true; }}));
    game.RunSeconds(30, 0.1);
    EXPECT_EQ(Count(AdsEventType::INTER_SHOW_SUCCESS), 1);
    EXPECT_EQ(Count(AdsEventType::INTER_CLOSE), 1);
    EXPECT_EQ(Front()->nAdsCached(), 1);
}

}  // namespace
}  // namespace ads
