// The network that serves the game's rewarded videos: the ad front's adapter to the platform's mediation service. It
// starts the service with the player's consent, keeps one video loaded, waiting longer after each failed load, and
// reports what each impression has earned. It stands on the provider's template, "ads/provider".
#pragma once
#include "ads/AdManager.h"
#include "ads/front/AdsNetworkBase.h"
#include "ads/platform/RewardedVideos.h"

namespace ads {

class IronSourceAdsNetworkAdapter;

// The service's callbacks about rewarded videos, and when the next one is loaded.
class IronSourceRewardedVideoAdapter : public Tracked {
public:
    explicit IronSourceRewardedVideoAdapter(IronSourceAdsNetworkAdapter& network) : network(network) {}
    void Initialize();

private:
    void Load();
    void OnOpened(const AdInfo& info);
    void OnClosed(const AdInfo& info);
    void OnAvailable(const AdInfo& info);
    void OnLoadFailed(const AdError& error);
    void OnShowFailed(const AdError& error, const AdInfo& info);
    void OnRewarded(const AdInfo& info);

    IronSourceAdsNetworkAdapter& network;
    int rewardedRetryAttempt = 0;  // failed loads in a row
};

class IronSourceInterstitialAdapter : public Tracked {
public:
    explicit IronSourceInterstitialAdapter(IronSourceAdsNetworkAdapter& network) : network(network) {}
    void Initialize();

private:
    IronSourceAdsNetworkAdapter& network;
};

// The network's banners: the game shows none.
class IronSourceBannerAdapter {
public:
    static constexpr float Height = -1;  // unknown

    void Initialize() {}
    bool IsSupported() const { return false; }
    bool HasCached() const { return false; }
};

class IronSourceAdsNetworkAdapter : public AdsNetworkBase {
public:
    std::string id() const override { return "IronSource"; }
    void DoInit() override;
    void OnSDKInitCompleted() override;
    bool IsInterstitial(std::string_view adUnit) const override { return adUnit == RewardedVideos::Interstitial; }
    bool IsRewarded(std::string_view adUnit) const override { return adUnit == RewardedVideos::Rewarded; }
    bool IsBanner(std::string_view adUnit) const override { return adUnit == RewardedVideos::Banner; }
    bool Inter_HasCached() const override { return RewardedVideos::Current().IsInterstitialReady(); }
    bool Inter_Request() override;
    bool Inter_Show() override { return false; }
    bool RewardAds_IsSupported() const override { return true; }
    bool RewardAds_HasCached() const override { return RewardedVideos::Current().IsAvailable(); }
    bool RewardAds_Show(const std::string& placementId) override;
    bool BannerAd_IsSupported() const override { return banner.IsSupported(); }
    bool BannerAd_HasCached() const override { return banner.HasCached(); }

    std::string GetAdvertiserId() const { return RewardedVideos::Current().AdvertiserId(); }
    // The consent form lists the mediation service, or no consent is missing.
    static bool HasConsent();

    void OnCreate() override;
    void OnPauseApp(bool paused) override { RewardedVideos::Current().SetPaused(paused); }
    static void Describe(TypeBuilder<IronSourceAdsNetworkAdapter>& t);

private:
    void InitAds(bool hasWorked);
    void OnImpression(const AdImpression& impression);
    Task<> MapUserId();

    IronSourceInterstitialAdapter interstitial{*this};
    IronSourceRewardedVideoAdapter rewarded{*this};
    IronSourceBannerAdapter banner;
    std::string pseudoID;  // by which analytics knows this installation
};

class IronSourceAdProvider : public Component, public IAdProvider {
public:
    Ref<AdsNetworkBase> AdsNetwork() override;
    float GetBannerHeight() const override { return IronSourceBannerAdapter::Height; }

    static void Describe(TypeBuilder<IronSourceAdProvider>& t);

private:
    Ref<AdsNetworkBase> adsNetwork;
};

}  // namespace ads
