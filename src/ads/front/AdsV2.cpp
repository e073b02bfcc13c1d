/*
 * Picks, from the queue of each kind of ad, the first network that can serve a request, and passes
 * what the networks report on to eventHook. InitAdsNetworks fills adsNetworkMap and starts
 * KeepInterstitialsLoaded; before that, lookups find no network and a rewarded or interstitial
 * show ends in a not-ready event. Networks answer through HandleEvent, which takes finished loads
 * off nAdsRequest, clears showingAds when an ad ends and may try an interstitial again. The
 * loading routine counts by nAdsRequest and pauses while showingAds is set.
 */
#include "ads/front/AdsV2.h"

#include "ads/AdManager.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/data/Record.h"
#include "engine/device/Device.h"

namespace ads {

namespace {

AdsEvent FromSource(const std::string& source) {
    AdsEvent event;
    event.adSource = source;
    return event;
}

float SecondsSince(double time) { return static_cast<float>(Time::Real() - time); }

// Leaves the event untouched when data holds no Failure, so HandleEvent can also call it for a
// plain close.
void ReadFailure(const Value& data, AdsEvent& event) {
    const auto* failure = data.Exactly<AdsNetworkBase::Failure>();
    if (!failure) return;
    event.errorCode = failure->Get("error_code").Get<int>(-1);
    event.errorMessage = failure->Get("error_description").ToText();
}

}  // namespace

void AdsV2::Describe(TypeBuilder<AdsV2>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AdsV2);

void AdsV2::OnCreate() {
    if (*Api) return Destroy(Ref<Component>(this));
    Api = Ref<AdsV2>(this);
    KeepAwake(true);
}

// ---- networks

void AdsV2::InitAdsNetworks(AdsV2Config newConfig) {
    config = std::move(newConfig);
    // An empty map already counts as inited, so a later refresh does not start a second loading
    // routine, even if no network was adopted.
    adsNetworkMap.emplace();
    auto candidates = Object()->GetComponents<AdsNetworkBase>();
    if (const Ref<AdManager> manager = *app::Singleton::AdManager)
        if (const auto network = manager->AdProvider().AdsNetwork()) candidates.push_back(network);
    Adopt(candidates, config);
    RunRoutine(KeepInterstitialsLoaded());
}

void AdsV2::RefreshAdsNetworks(AdsV2Config newConfig) {
    if (!isInited()) return InitAdsNetworks(std::move(newConfig));
    // Only the queues are copied. New adapters get their settings from newConfig, while those
    // adopted earlier stay in the map and are no longer reached through a queue that has dropped
    // them.
    config.interQueue = newConfig.interQueue;
    config.rewardQueue = newConfig.rewardQueue;
    config.bannerQueue = newConfig.bannerQueue;
    Adopt(Object()->GetComponents<AdsNetworkBase>(), newConfig);
}

void AdsV2::Adopt(const std::vector<Ref<AdsNetworkBase>>& candidates, AdsV2Config& from) {
    const auto used = from.UsedIds();
    for (const auto& network : candidates) {
        const auto id = network->id();
        // An id in the map is skipped, which makes the order of candidates decide and keeps a
        // refresh from calling Init twice on one adapter.
        if (!used.contains(id) || adsNetworkMap->Has(id)) continue;
        network->Init(from.GetConfig(id), Ref<Component>(this));
        adsNetworkMap->Add(id, network);
    }
}

// No value means not inited yet; an empty list means inited without a usable adapter.
std::optional<std::vector<std::string>> AdsV2::GetActiveAdsNetworks() const {
    if (!adsNetworkMap) return std::nullopt;
    std::vector<std::string> ids;
    for (const auto& entry : *adsNetworkMap) ids.push_back(entry.first);
    return ids;
}

Ref<AdsNetworkBase> AdsV2::GetAdsNetwork(const std::string& id) const {
    return adsNetworkMap ? adsNetworkMap->Get(id) : nullptr;
}

// Returns a list of its own, so callers can go on looping if a listener changes the queues
// meanwhile. Ids without an adapter are left out.
std::vector<Ref<AdsNetworkBase>> AdsV2::NetworksOf(const std::vector<std::string>& queue) const {
    std::vector<Ref<AdsNetworkBase>> networks;
    for (const auto& id : queue)
        if (const auto network = GetAdsNetwork(id)) networks.push_back(network);
    return networks;
}

bool AdsV2::IsActiveABCheckAdsInterval() {
    return config::AbtestController::IsIn(config::ABName::AB_CHECK_ADS_INTERVAL);
}

const config::ABAdsConfig* AdsV2::ABCheckAdsInterval() {
    if (!IsActiveABCheckAdsInterval()) return nullptr;
    auto& kept = *adsConfigABTest;
    // Kept only once there is text, so an empty option is read again at the next call. Text that
    // cannot be read as a record is kept as a default ABAdsConfig.
    if (!kept) {
        const auto text = config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_CHECK_ADS_INTERVAL);
        if (!text.empty()) kept = ReadRecord<config::ABAdsConfig>(text).value_or(config::ABAdsConfig());
    }
    return kept ? &*kept : nullptr;
}

// ---- rewarded videos

bool AdsV2::RewardAds_Show(const std::string& placementId) {
    // Stored before the first event, because TriggerHook stamps it on each one.
    cachePlacementId = placementId;
    TriggerHook(AdsEventType::REWARD_ADS_SHOW_CALLED);
    Ref<AdsNetworkBase> network;
    // Loops over a copy, since events raised inside the show call may lead to RefreshAdsNetworks,
    // which replaces the queue.
    for (const auto& id : std::vector(config.rewardQueue)) {
        network = GetAdsNetwork(id);
        if (!network || !network->RewardAds_IsSupported() || !network->RewardAds_HasCached()) continue;
        // With a rate of 25 the draws 0 to 24 ask twice; 0 turns it off and 100 makes it certain.
        // The second call's result is ignored.
        const bool isDouble = Random::Int(0, 99) < config.doubleAdsRate;
        if (!network->RewardAds_Show(placementId)) continue;
        showingAds = true;
        app::MessageBus::Announce({app::MessageBusType::WaitingAdsCallback, true});
        TriggerHook(AdsEventType::REWARD_ADS_SHOW_READY, id, FromSource(network->videoAdSource));
        if (isDouble) network->RewardAds_Show(placementId);
        return true;
    }
    // Names the last network looked up, not the first that refused; the id is empty if the queue
    // is empty or its last id has no adapter.
    TriggerHook(AdsEventType::REWARD_ADS_SHOW_NOTREADY, network ? network->id() : "",
                FromSource(network ? network->videoAdSource : ""));
    return false;
}

// ---- interstitials

int AdsV2::nAdsCached() const {
    if (!adsNetworkMap) return 0;
    return static_cast<int>(std::ranges::count_if(
        *adsNetworkMap, [](const auto& entry) { return entry.second && entry.second->Inter_isRequestSucceed; }));
}

// Runs for as long as the front does. Tick and target are fixed at the start, but the interstitial
// queue is read anew on each pass, so refreshed queues take effect.
Routine AdsV2::KeepInterstitialsLoaded() {
    const auto* test = ABCheckAdsInterval();
    const float tick = test ? test->checkAdsInterval : config.checkAdsInterval;
    const int target = config.targetNAdsCache();
    for (float elapsed = 0;;) {
        co_await Seconds(tick);
        // Skipped ticks do not add to elapsed, so the time an ad is on screen does not bring the
        // expiry check nearer.
        if (!*allowCacheAds || showingAds) continue;
        if (!config.ignoreRequestValidator && canRequestValidater && !canRequestValidater()) continue;
        elapsed += tick;
        if (elapsed >= config.scheduleCheckExpire) {
            for (const auto& network : NetworksOf(config.interQueue))
                if (network->Inter_CheckResetIfExpire())
                    TriggerHook(AdsEventType::INTER_SCHEDULE_CHECK_EXPIRED, network->id());
            elapsed = 0;
        }
        // At most one request per tick. With a target of 3, one load on its way and one loaded, 2
        // < 3 asks for one more; the next tick then sees 3 and waits.
        if (Device().IsOnline() && nAdsRequest + nAdsCached() < target) RequestInterstitial();
    }
}

void AdsV2::RequestInterstitial() {
    for (const auto& network : NetworksOf(config.interQueue)) {
        if (!network->Inter_CanRequest()) continue;
        // Counted before the request, so that an answer arriving inside Inter_Request finds its
        // load to take off.
        ++nAdsRequest;
        AdsEvent event;
        event.retryCount = network->retryCount;
        TriggerHook(AdsEventType::INTER_REQUEST, network->id(), event);
        network->Inter_Request();
        return;
    }
}

bool AdsV2::Inter_Show(Handler<bool()> canRetry) {
    canRetryShowAds = std::move(canRetry);
    // Each call from outside starts a fresh count; retries go straight to TryInterstitial and so
    // neither reset it nor raise INTER_SHOW_CALLED again.
    _interRetryCount = 0;
    TriggerHook(AdsEventType::INTER_SHOW_CALLED);
    return TryInterstitial();
}

bool AdsV2::TryInterstitial() {
    for (const auto& network : NetworksOf(config.interQueue)) {
        if (!network->Inter_HasCached() || !network->Inter_Show()) continue;
        showingAds = true;
        TriggerHook(AdsEventType::INTER_SHOW_READY, network->id(), FromSource(network->fullAdSource));
        return true;
    }
    TriggerHook(AdsEventType::INTER_SHOW_NOTREADY);
    return false;
}

// ---- banners

bool AdsV2::Banner_Request(bool showImmediately) {
    for (const auto& network : NetworksOf(config.bannerQueue)) {
        if (!network->BannerAd_Request(showImmediately)) continue;
        // Remembered for Banner_Show. When no network accepts, the earlier choice stays.
        currentBannerAN = network;
        return true;
    }
    return false;
}

bool AdsV2::Banner_Show() {
    const bool isReady = currentBannerAN && currentBannerAN->BannerAd_HasCached();
    TriggerHook(isReady ? AdsEventType::BANNERADS_READY : AdsEventType::BANNERADS_NOT_READY);
    isShowingBanner = isReady && currentBannerAN->BannerAd_Show();
    return isShowingBanner;
}

void AdsV2::Banner_Hide() {
    // Hides the banners of the whole queue, not just the current one, and keeps currentBannerAN so
    // that Banner_Show can bring it back.
    for (const auto& network : NetworksOf(config.bannerQueue))
        if (network->BannerAd_IsSupported()) network->BannerAd_Hide();
    isShowingBanner = false;
}

// ---- events

void AdsV2::TriggerHook(AdsEventType type, const std::string& networkId, AdsEvent event) const {
    event.type = type;
    event.adsNetworkId = networkId;
    event.placementId = cachePlacementId;
    (*eventHook).Raise(event);
}

void AdsV2::HandleEvent(AdsNetworkBase& network, AdsEventType type, const Value& data) {
    using enum AdsEventType;
    AdsEvent event;
    // Both range checks depend on the order of the values in AdsEventType; a value moved out of
    // its group loses its adSource.
    if (type >= INTER_REQUEST && type <= INTER_REWARD_RECEIVED) event.adSource = network.fullAdSource;
    if (type >= REWARD_ADS_REQUEST && type <= REWARD_ADS_REWARD_RECEIVED) event.adSource = network.videoAdSource;
    switch (type) {
        case INTER_REQUEST:
        // Not passed on. RequestInterstitial raises INTER_REQUEST itself, so listeners do not get
        // it twice.
        case INTER_SHOW_EXPIRED:
        case INTER_REWARD_RECEIVED:
            return;
        case INIT_END:
            event.initDuration = SecondsSince(network.startTimeInit);
            break;
        case INTER_LOAD_SUCCESS:
        case INTER_LOAD_FAILED:
            --nAdsRequest;
            event.responseTime = SecondsSince(network.lastRequestTS);
            event.retryCount = network.retryCount;
            break;
        case INTER_SHOW_SUCCESS:
            canRetryShowAds = {};
            break;
        case INTER_CLOSE:
            canRetryShowAds = {};
            showingAds = false;
            break;
        case REWARD_ADS_REQUEST:
        case REWARD_ADS_LOAD_SUCCESS:
        case REWARD_ADS_LOAD_FAILED:
            event.responseTime = SecondsSince(network.lastRequestRewardTS);
            break;
        // canRetryShowAds is kept here, unlike after a success or a close, so a later load may
        // still lead to another try.
        case INTER_SHOW_FAILED:
        case REWARD_ADS_SHOW_FAILED:
        case REWARD_ADS_CLOSE:
            showingAds = false;
            ReadFailure(data, event);
            break;
        case BANNERADS_REQUEST_FAILED:
        case BANNERADS_REQUEST_SUCCESS:
            event.responseTime = SecondsSince(network.lastRequestBannerTS);
            break;
        default:
            break;
    }
    TriggerHook(type, network.id(), std::move(event));
    // Checked after the hook, so an ad that a listener has just started blocks the retry. Each try
    // raises the count; after the fifth, further loads change nothing until the next Inter_Show.
    if (type == INTER_LOAD_SUCCESS && !showingAds && _interRetryCount < MAX_RETRY_COUNT && canRetryShowAds()) {
        ++_interRetryCount;
        TryInterstitial();
    }
}

}  // namespace ads
