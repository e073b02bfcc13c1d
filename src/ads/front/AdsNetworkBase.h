// The base of the adapters through which the ad front reaches a network. It keeps the state of each kind of ad (idle,
// requesting, loaded) and turns what the network reports into events for the front. An adapter overrides what its
// network can do, and calls the On... operations from the network's callbacks.
#pragma once
#include "ads/front/AdsEvent.h"
#include "ads/front/AdsV2Config.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"

namespace ads {

class AdsNetworkBase;

class IAdsListener {
public:
    virtual ~IAdsListener() = default;
    virtual void HandleEvent(AdsNetworkBase& network, AdsEventType type, const Value& data) = 0;
};

class AdsNetworkBase : public Component {
public:
    // The data of a failure: "error_code" and "error_description".
    using Failure = Dictionary<std::string, Value>;

    virtual std::string id() const = 0;
    // After the entry's initDelay it calls DoInit; without an entry never.
    virtual void Init(const AdsNetworkConfig* entry, const Ref<Component>& adsListener);
    virtual void DoInit() {}
    virtual void OnSDKInitCompleted() { isInited = true; }
    virtual bool IsInterstitial(std::string_view adUnit) const = 0;
    virtual bool IsRewarded(std::string_view adUnit) const = 0;
    virtual bool IsBanner(std::string_view adUnit) const = 0;
    virtual void Init_End() { Send(AdsEventType::INIT_END); }

    // ---- interstitials

    virtual bool Inter_HasCached() const { return interHasCached; }
    virtual bool Inter_CanRequest() const;
    virtual bool Inter_Request();
    virtual bool Inter_Show();
    virtual void Inter_OnRequestSuccess();
    virtual void Inter_OnRequestFail(const Value& data);
    virtual void Inter_OnShowSucess() { Send(AdsEventType::INTER_SHOW_SUCCESS); }
    virtual void Inter_OnShowFail(const Value& data) { Send(AdsEventType::INTER_SHOW_FAILED, data); }
    virtual void Inter_OnBeforeShow() { Send(AdsEventType::INTER_BEFORE_SHOW); }
    virtual void Inter_OnAdsClick() { Send(AdsEventType::INTER_CLICK); }
    virtual void Inter_OnAdsOpen() { Send(AdsEventType::INTER_OPEN); }
    virtual void Inter_OnAdsClosed() { Send(AdsEventType::INTER_CLOSE); }
    virtual void Inter_OnReceiveReward() { Send(AdsEventType::INTER_REWARD_RECEIVED); }
    bool Inter_CheckResetIfExpire();  // true when the network has dropped a loaded one
    bool Inter_isWait4Retry() const;

    // ---- rewarded videos

    virtual bool RewardAds_IsSupported() const { return false; }
    virtual bool RewardAds_HasCached() const { return false; }
    virtual bool RewardAds_Request();
    virtual bool RewardAds_Show(const std::string& placementId);
    virtual void RewardAds_OnRequestSuccess();
    virtual void RewardAds_OnRequestFail(const Value& data);
    virtual void RewardAds_OnBeforeShow() { Send(AdsEventType::REWARD_ADS_BEFORE_SHOW); }
    virtual void RewardAds_OnShowSuccess() { Send(AdsEventType::REWARD_ADS_SHOW_SUCCESS); }
    virtual void RewardAds_OnShowFail(const Value& data) { Send(AdsEventType::REWARD_ADS_SHOW_FAILED, data); }
    virtual void RewardAds_OnVideoEnded() { Send(AdsEventType::REWARD_ADS_VIDEO_END); }
    virtual void RewardAds_OnAdsClick(const Value& data) { Send(AdsEventType::REWARD_ADS_CLICK, data); }
    virtual void RewardAds_OnAdsOpen() { Send(AdsEventType::REWARD_ADS_OPEN); }
    virtual void RewardAds_OnAdsClosed() { Send(AdsEventType::REWARD_ADS_CLOSE); }
    virtual void RewardAds_OnReceiveReward(const Value& data) { Send(AdsEventType::REWARD_ADS_REWARD_RECEIVED, data); }
    // For networks that load by themselves: only the event, no change of state.
    virtual void RewardAds_RequestSuccess(const Value& data) { Send(AdsEventType::REWARD_ADS_LOAD_SUCCESS, data); }
    virtual void RewardAds_RequestFailed(const Value& data) { Send(AdsEventType::REWARD_ADS_LOAD_FAILED, data); }
    bool RewardAds_CanRequest() const { return isInited && !RewardAds_isRequestSucceed && !RewardAds_IsRequesting; }

    // ---- banners

    virtual bool BannerAd_IsSupported() const { return false; }
    virtual bool BannerAd_HasCached() const { return false; }
    virtual bool BannerAd_Request(bool showImmediately);
    virtual bool BannerAd_Show() { return SendOfBanner(AdsEventType::BANNERADS_SHOW); }
    virtual bool BannerAd_Hide() { return SendOfBanner(AdsEventType::BANNERADS_HIDE); }
    virtual void BannerAd_Clicked() { Send(AdsEventType::BANNERADS_CLICK); }
    virtual void BannerAd_Load_Failed(const Value& data);
    virtual void BannerAd_Loaded();

    // What an adapter tells before it reports what an ad has earned: the ad's format, and what it was watched for.
    Event<const std::string&, const Dictionary<std::string, std::string>&> OnBeforeAdsImpression;

    // Seconds of Time::Real.
    double startTimeInit = 0, lastRequestTS = 0, lastRequestRewardTS = 0, lastRequestBannerTS = 0, nextRequestTS = 0;
    int retryCount = 0;
    std::string videoAdSource, fullAdSource, bannerAdSource;  // who has served the ad of each kind
    bool isInited = false;
    bool Inter_isRequestSucceed = false, Inter_IsRequesting = false;
    bool RewardAds_isRequestSucceed = false, RewardAds_IsRequesting = false;
    bool BannerAd_IsRequestSucceed = false, BannerAd_IsRequesting = false, showImmediatelyLoaded = false;

    static void Describe(TypeBuilder<AdsNetworkBase>& t);

protected:
    // The front reads the ad's source from the adapter, so the data only has to tell what has gone wrong.
    void Send(AdsEventType type, const Value& data = {});

    std::optional<AdsNetworkConfig> config;
    bool interHasCached = false;

private:
    bool IsFreeToRequest() const;
    bool SendOfBanner(AdsEventType type);

    Ref<Component> listener;  // an IAdsListener
};

}  // namespace ads
