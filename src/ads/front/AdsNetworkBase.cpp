/*
 * Keeps the load state of interstitials, rewarded videos and banners for one network and passes
 * events to the listener given to Init. Requests are refused until isInited is set, which the base
 * does in OnSDKInitCompleted. An accepted request marks its kind as requesting, and the matching
 * success or failure operation clears that mark and sends the outcome.
 */
#include "ads/front/AdsNetworkBase.h"

#include "ads/front/AdsV2.h"
#include "engine/base/Time.h"
#include "engine/motion/After.h"

namespace ads {

void AdsNetworkBase::Describe(TypeBuilder<AdsNetworkBase>& t) { t.Base<Component>(); }

void AdsNetworkBase::Init(const AdsNetworkConfig* entry, const Ref<Component>& adsListener) {
    // Cleared ahead of the isInited test, so a repeated Init still forgets the sources but keeps
    // listener and config.
    fullAdSource = videoAdSource = bannerAdSource = "";
    if (isInited) return;
    listener = adsListener;
    if (!entry) return config.reset();
    config = *entry;
    After(this, config->initDelay, [this] {
        startTimeInit = Time::Real();
        Send(AdsEventType::INIT_START);
        DoInit();
    });
}

void AdsNetworkBase::Send(AdsEventType type, const Value& data) {
    // Before Init has set a listener, or if it is no IAdsListener, the event is dropped silently.
    if (auto* front = dynamic_cast<IAdsListener*>(listener.Get())) front->HandleEvent(*this, type, data);
}

// ---- interstitials

bool AdsNetworkBase::Inter_isWait4Retry() const { return Time::Real() < nextRequestTS; }

bool AdsNetworkBase::IsFreeToRequest() const {
    return isInited && !Inter_isRequestSucceed && !Inter_IsRequesting && !Inter_isWait4Retry();
}

bool AdsNetworkBase::Inter_CanRequest() const {
    const auto* test = AdsV2::ABCheckAdsInterval();
    const float interval = test ? test->requestInterval : config ? config->requestInterval : 0;
    // Both waits must be over. With an interval of 30 and a retryDelay of 10, a request at 100
    // that fails at 105 allows the next at 130, not at 115.
    return IsFreeToRequest() && Time::Real() - lastRequestTS >= interval;
}

bool AdsNetworkBase::Inter_Request() {
    // The interval is not tested here; a caller who wants it kept asks Inter_CanRequest first.
    if (!IsFreeToRequest()) return false;
    lastRequestTS = Time::Real();
    Inter_IsRequesting = true;
    return true;
}

// Takes the loaded state away, so one load allows one show and a second call gets false until the
// next success.
bool AdsNetworkBase::Inter_Show() { return isInited && std::exchange(Inter_isRequestSucceed, false); }

void AdsNetworkBase::Inter_OnRequestSuccess() {
    Inter_IsRequesting = false;
    Inter_isRequestSucceed = true;
    Send(AdsEventType::INTER_LOAD_SUCCESS);
    // Reset after the event, so during it the listener can still read how many failures came
    // before this load.
    retryCount = 0;
}

void AdsNetworkBase::Inter_OnRequestFail(const Value& data) {
    const auto* test = AdsV2::ABCheckAdsInterval();
    Inter_IsRequesting = false;
    nextRequestTS = Time::Real() + (test ? test->retryDelay : config ? config->retryDelay : 0);
    Send(AdsEventType::INTER_LOAD_FAILED, data);
    // Raised after the event: during the first failure in a row the listener finds 0, during the
    // second 1.
    ++retryCount;
}

bool AdsNetworkBase::Inter_CheckResetIfExpire() {
    if (!Inter_isRequestSucceed || Inter_HasCached()) return false;
    Inter_isRequestSucceed = false;
    return true;
}

// ---- rewarded videos

bool AdsNetworkBase::RewardAds_Request() {
    // A request still running does not stop a new one here; RewardAds_CanRequest tests for that.
    if (!isInited) return false;
    RewardAds_isRequestSucceed = false;
    RewardAds_IsRequesting = true;
    lastRequestRewardTS = Time::Real();
    return true;
}

bool AdsNetworkBase::RewardAds_Show(const std::string&) {
    if (!isInited || !RewardAds_IsSupported()) return false;
    RewardAds_isRequestSucceed = false;
    return true;
}

void AdsNetworkBase::RewardAds_OnRequestSuccess() {
    RewardAds_isRequestSucceed = true;
    RewardAds_IsRequesting = false;
    Send(AdsEventType::REWARD_ADS_LOAD_SUCCESS);
}

void AdsNetworkBase::RewardAds_OnRequestFail(const Value& data) {
    RewardAds_IsRequesting = false;
    Send(AdsEventType::REWARD_ADS_LOAD_FAILED, data);
}

// ---- banners

bool AdsNetworkBase::SendOfBanner(AdsEventType type) {
    if (!isInited || !BannerAd_IsSupported()) return false;
    Send(type);
    return true;
}

bool AdsNetworkBase::BannerAd_Request(bool showImmediately) {
    // The running request is tested first because SendOfBanner already sends the event when it
    // succeeds.
    if (BannerAd_IsRequesting || !SendOfBanner(AdsEventType::BANNERADS_REQUEST)) return false;
    BannerAd_IsRequestSucceed = false;
    BannerAd_IsRequesting = true;
    showImmediatelyLoaded = showImmediately;
    lastRequestBannerTS = Time::Real();
    return true;
}

void AdsNetworkBase::BannerAd_Load_Failed(const Value& data) {
    BannerAd_IsRequesting = false;
    Send(AdsEventType::BANNERADS_REQUEST_FAILED, data);
}

void AdsNetworkBase::BannerAd_Loaded() {
    BannerAd_IsRequesting = false;
    BannerAd_IsRequestSucceed = true;
    Send(AdsEventType::BANNERADS_REQUEST_SUCCESS);
    // The wish to show is used up by this load; each accepted request sets it anew.
    if (std::exchange(showImmediatelyLoaded, false)) BannerAd_Show();
}

}  // namespace ads
