// The ad front: it owns the networks' adapters, chooses which of them serves a request, keeps interstitials loaded, and
// tells eventHook of all that happens. AdsHelperV2 sets it up at the start; screens ask AdHelper, never the front.
// Events of a show call are raised inside that call. No screen shows an interstitial or a banner.
#pragma once
#include "ads/front/AdsNetworkBase.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"

namespace ads {

class AdsV2 : public Component, public IAdsListener {
public:
    static constexpr int MAX_RETRY_COUNT = 5;  // of an interstitial that was asked for before one was loaded

    static inline Static<Ref<AdsV2>> Api;  // the first that was created
    static inline Static<Event<const AdsEvent&>> eventHook;
    static inline Static<bool> allowCacheAds{true};

    // Adapters on this object come before the provider's; of each id the first is taken.
    void InitAdsNetworks(AdsV2Config newConfig);
    // New queues, and adapters of this object that they need; nothing else changes.
    void RefreshAdsNetworks(AdsV2Config newConfig);
    bool isInited() const { return adsNetworkMap.has_value(); }
    std::optional<std::vector<std::string>> GetActiveAdsNetworks() const;
    Ref<AdsNetworkBase> GetAdsNetwork(const std::string& id) const;
    const AdsV2Config& GetAdsV2Config() const { return config; }

    // By the first network of the queue that has one; false when none has.
    bool RewardAds_Show(const std::string& placementId);
    // Without a loaded one it tries again after the next loads, as long as canRetry says so.
    bool Inter_Show(Handler<bool()> canRetry = {});
    bool Banner_Request(bool showImmediately);
    bool Banner_Show();
    void Banner_Hide();
    int nAdsCached() const;

    void TriggerHook(AdsEventType type, const std::string& networkId = "", AdsEvent event = {}) const;
    void HandleEvent(AdsNetworkBase& network, AdsEventType type, const Value& data) override;

    static bool IsActiveABCheckAdsInterval();
    // The timing of that A/B test; none for a player who is not in it, and while its option has no data.
    static const config::ABAdsConfig* ABCheckAdsInterval();

    Handler<bool()> canRequestValidater;  // may forbid loads in the background
    bool showingAds = false;
    bool isShowingBanner = false;

    void OnCreate() override;
    static void Describe(TypeBuilder<AdsV2>& t);

private:
    void Adopt(const std::vector<Ref<AdsNetworkBase>>& candidates, AdsV2Config& from);
    std::vector<Ref<AdsNetworkBase>> NetworksOf(const std::vector<std::string>& queue) const;
    Routine KeepInterstitialsLoaded();
    void RequestInterstitial();
    bool TryInterstitial();

    static inline Static<std::optional<config::ABAdsConfig>> adsConfigABTest;

    std::optional<Dictionary<std::string, Ref<AdsNetworkBase>>> adsNetworkMap;
    AdsV2Config config;
    Handler<bool()> canRetryShowAds;
    std::string cachePlacementId;
    int nAdsRequest = 0;  // interstitial loads on their way
    int _interRetryCount = 0;
    Ref<AdsNetworkBase> currentBannerAN;
};

}  // namespace ads
