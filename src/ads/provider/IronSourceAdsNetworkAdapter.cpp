/*
 * Joins the mediation service's callbacks to the handlers of the ad front. DoInit applies the
 * settings and consent and starts the service; a successful answer leads through InitAds, which
 * adds the handlers and loads the first video. After that the callbacks keep the cycle going: a
 * closed video or a failed show loads the next at once, a failed load tries again after a delay.
 * The rewarded adapter writes the source of the current ad into the network object that it shares
 * with the front. Impressions are passed on to the revenue reports.
 */
#include "ads/provider/IronSourceAdsNetworkAdapter.h"

#include "ads/platform/AdReporting.h"
#include "ads/provider/ImpressionRevenue.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "analytics/consent/CMPWrapper.h"
#include "analytics/diagnostics/SDKLogger.h"
#include "app/Deployment.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"

namespace ads {

namespace {

constexpr const char* PseudoIdKey = "pseudoID";

Asset<config::GameInfo> PackagedInfo() { return app::Singleton::GameConfigManager()->GameInfo(); }

AdsNetworkBase::Failure FailureOf(const AdError& error) {
    // An error without a code still gets the key, with an empty value.
    return {{"error_code", error.code ? Value(*error.code) : Value()}, {"error_description", error.description}};
}

}  // namespace

// ---- rewarded videos

void IronSourceRewardedVideoAdapter::Initialize() {
    using A = IronSourceRewardedVideoAdapter;
    auto& videos = RewardedVideos::Current();
    // All handlers are added before the first Load, so that its result cannot be missed.
    videos.OnOpened.Add(this, &A::OnOpened);
    videos.OnClosed.Add(this, &A::OnClosed);
    videos.OnAvailable.Add(this, &A::OnAvailable);
    videos.OnReady.Add(this, [this](const AdInfo&) { rewardedRetryAttempt = 0; });
    videos.OnLoadFailed.Add(this, &A::OnLoadFailed);
    videos.OnShowFailed.Add(this, &A::OnShowFailed);
    videos.OnRewarded.Add(this, &A::OnRewarded);
    videos.OnClicked.Add(this, [this](const AdInfo&) { network.RewardAds_OnAdsClick({}); });
    Load();
}

void IronSourceRewardedVideoAdapter::Load() {
    // Stamped at every request, retries included, in real time.
    network.lastRequestRewardTS = Time::Real();
    RewardedVideos::Current().Load();
}

void IronSourceRewardedVideoAdapter::OnOpened(const AdInfo& info) {
    // Set before the front's handlers run, so that during them the source is that of this ad.
    network.videoAdSource = info.adNetwork;
    network.RewardAds_OnAdsOpen();
    // The service's one opening callback serves the front as two: the ad is open, and showing it
    // has worked.
    network.RewardAds_OnShowSuccess();
}

void IronSourceRewardedVideoAdapter::OnClosed(const AdInfo& info) {
    network.RewardAds_OnVideoEnded();
    network.videoAdSource = info.adNetwork;
    network.RewardAds_OnAdsClosed();
    // Loading comes last, after the front has been told that the old video ended and closed.
    Load();
}

void IronSourceRewardedVideoAdapter::OnAvailable(const AdInfo& info) {
    network.videoAdSource = info.adNetwork;
    network.RewardAds_RequestSuccess({});
    rewardedRetryAttempt = 0;
}

void IronSourceRewardedVideoAdapter::OnLoadFailed(const AdError&) {
    network.RewardAds_RequestFailed({});
    // The delay doubles with each failure in a row: 2, 4, 8, 16, 32, then 64 from the sixth on,
    // where the cap holds it. A loaded video sets the count back to 0, so the next failure waits 2
    // again.
    rewardedRetryAttempt = std::min(rewardedRetryAttempt + 1, 6);
    AfterReal(this, 1 << rewardedRetryAttempt, &IronSourceRewardedVideoAdapter::Load);
    // No video came of this request, so the source of an earlier one must not linger.
    network.videoAdSource.clear();
}

void IronSourceRewardedVideoAdapter::OnShowFailed(const AdError& error, const AdInfo& info) {
    network.videoAdSource = info.adNetwork;
    auto failure = FailureOf(error);
    failure.Set("ad_source", info.adNetwork);
    network.RewardAds_OnShowFail(failure);
    Load();
}

void IronSourceRewardedVideoAdapter::OnRewarded(const AdInfo& info) {
    network.videoAdSource = info.adNetwork;
    network.RewardAds_OnReceiveReward({});
}

// ---- interstitials

void IronSourceInterstitialAdapter::Initialize() {
    auto& videos = RewardedVideos::Current();
    // This only creates the interstitial; loading waits for Inter_Request.
    videos.CreateInterstitial(PackagedInfo()->IronSourceInterstitialAdUnitId());
    videos.OnInterstitialLoaded.Add(this, [this](const AdInfo& info) {
        network.fullAdSource = info.adNetwork;
        network.Inter_OnRequestSuccess();
    });
    videos.OnInterstitialLoadFailed.Add(
        this, [this](const AdError& error) { network.Inter_OnRequestFail(FailureOf(error)); });
}

// ---- the network

void IronSourceAdsNetworkAdapter::Describe(TypeBuilder<IronSourceAdsNetworkAdapter>& t) { t.Base<AdsNetworkBase>(); }
REGISTER_COMPONENT(IronSourceAdsNetworkAdapter);

bool IronSourceAdsNetworkAdapter::HasConsent() {
    // "2~89.2878~dv.1.5": the version, those who have consent, and those who were only named to the player.
    const auto sections = Split(Settings::GetText("IABTCF_AddtlConsent"), '~');
    // A text without "~" has one section only. The size test keeps the second from being read and
    // leaves the list empty.
    const auto allowed = sections.size() > 1 ? Split(sections[1], '.') : std::vector<std::string>();
    // Whole parts are compared: "89.2878" splits into "89" and "2878" and matches, while "12878"
    // would not. If the list has no match, the general consent check decides.
    return std::ranges::count(allowed, "2878") > 0 || analytics::CMPWrapper::ConsentCheckPassed();
}

void IronSourceAdsNetworkAdapter::OnCreate() {
    // The packaged key serves only as a switch: if it is blank, ad quality is not started. What is
    // passed on below is the app key.
    if (Trim(app::PackagedKey("adQualityKey")).empty()) return;
    RewardedVideos::Current().StartAdQuality(PackagedInfo()->IronSourceAppKey());
    RewardedVideos::Current().SetAdQualityConsent(true);
}

void IronSourceAdsNetworkAdapter::DoInit() {
    auto& videos = RewardedVideos::Current();
    videos.EnableClientRewardCallbacks();
    if (devtools::GMTool::IsShowIronSourceTest()) {
        // The test settings, like the consent below, are given before Initialize, so that the
        // service starts with them.
        videos.SetMetaData("is_test_suite", "enable");
        videos.EnableAdapterDebugging();
        videos.ValidateIntegration();
    }
    videos.TrackNetworkState();
    videos.LoadManually();
    videos.SetConsent(HasConsent());
    // Added before Initialize so that the answer finds its handler, and only once because it sets
    // up everything else.
    videos.OnInitialized.AddOnce(this, &IronSourceAdsNetworkAdapter::InitAds);
    videos.Initialize(PackagedInfo()->IronSourceAppKey(), {RewardedVideos::Rewarded});
}

void IronSourceAdsNetworkAdapter::InitAds(bool hasWorked) {
    // After a failed start no handlers are added and nothing is loaded. The second test keeps a
    // repeated answer from adding the handlers twice.
    if (!hasWorked || isInited) return;
    // This comes before the adapters start, so segmentation is set when the first video is
    // requested.
    OnSDKInitCompleted();
    RewardedVideos::Current().OnImpression.Add(this, &IronSourceAdsNetworkAdapter::OnImpression);
    interstitial.Initialize();
    rewarded.Initialize();
    banner.Initialize();
}

void IronSourceAdsNetworkAdapter::OnImpression(const AdImpression& impression) {
    // Listeners hear of every impression, even one without revenue, which the next call drops.
    OnBeforeAdsImpression.Raise(impression.adUnit, GetSongAddingParams(impression.adUnit));
    ImpressionDataReadyEvent(impression);
}

void IronSourceAdsNetworkAdapter::OnSDKInitCompleted() {
    AdsNetworkBase::OnSDKInitCompleted();
    if (devtools::GMTool::IsShowIronSourceTest()) RewardedVideos::Current().LaunchTestSuite();
    analytics::SegmentationForIRS::SetSegmentationIRS();
    for (const auto name : {"IronSource", "Ad Quality"}) analytics::SDKLogger::Report(name, {"status: success"});
    // The task is not awaited, so the first ads need not wait for analytics to deliver an id.
    MapUserId();
}

// An id of an earlier run is used at once, and the service keeps it for this run.
Task<> IronSourceAdsNetworkAdapter::MapUserId() {
    const auto use = [this] {
        // The prefix goes to the service only: for "abc" it receives "FRB-abc", while the settings
        // keep "abc".
        RewardedVideos::Current().SetUserId("FRB-" + pseudoID);
        Settings::SetText(PseudoIdKey, pseudoID);
    };
    pseudoID = Settings::GetText(PseudoIdKey);
    const bool isKnown = !Trim(pseudoID).empty();
    if (isKnown) use();
    const auto fresh = co_await AdReporting::Current().AppInstanceId();
    // Without a usable new id, the stored one, if there is one, stays in use.
    if (!fresh || Trim(*fresh).empty()) co_return;
    pseudoID = *fresh;
    if (!isKnown) use();
}

bool IronSourceAdsNetworkAdapter::Inter_Request() {
    // The base may refuse the request, and then the service is not asked to load.
    if (!AdsNetworkBase::Inter_Request()) return false;
    RewardedVideos::Current().LoadInterstitial();
    return true;
}

bool IronSourceAdsNetworkAdapter::RewardAds_Show(const std::string& placementId) {
    // Called before the base decides, so it also runs for a show that is then refused.
    RewardAds_OnBeforeShow();
    if (!AdsNetworkBase::RewardAds_Show(placementId)) return false;
    RewardedVideos::Current().Show(placementId);
    return true;
}

// ---- the provider

void IronSourceAdProvider::Describe(TypeBuilder<IronSourceAdProvider>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(IronSourceAdProvider);

Ref<AdsNetworkBase> IronSourceAdProvider::AdsNetwork() {
    // Looked up by base type at the first request and then kept. While nothing is found, each call
    // looks again.
    if (!adsNetwork) adsNetwork = GetComponent<AdsNetworkBase>();
    return adsNetwork;
}

}  // namespace ads
