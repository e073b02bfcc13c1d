/*
 * Builds the ad front's set-up and reacts to what happens around a video. Init copies the remote
 * record into an AdsV2Config, then lets an A/B test replace the service key and the country choose
 * the queues, and hands the result to the front. The record is held by the singleton: Init fetches
 * it anew, and InitAdsInstanceRegion reads the held one. A closed video and a return to the app
 * both lead to ResetScreen.
 */
#include "ads/AdsHelperV2.h"

#include "ads/front/AdsV2.h"
#include "ads/platform/AppActivity.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "ui/navigation/SceneManager.h"

namespace ads {

using config::ABName;
using config::AbtestController;

void AdsHelperV2::Describe(TypeBuilder<AdsHelperV2>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AdsHelperV2);

void AdsHelperV2::Init() {
    const Ref<AdsV2> front = *AdsV2::Api;
    if (!front) return Log::Warning("There is no ad front: no video can be shown.");
    const auto record = GetAdsConfig(true);
    AdsV2Config setUp;
    setUp.adNetworkConfigs = record->adNetworks;
    setUp.maxCache = record->maxCache;
    setUp.minCache = record->minCache;
    setUp.scheduleCheckExpire = record->scheduleCheckExpire;
    setUp.ignoreRequestValidator = record->allowInGameAdsRequest;
    setUp.doubleAdsRate = record->doubleAdsRate;
    // Has to follow the copying of the networks above, since it looks for its entry among them.
    InitAdsNetworkKey(setUp);
    InitAdsInstanceRegion(setUp);

    const auto self = Instance();
    // The validator and the event handler are installed with the first set-up alone; a refresh
    // finds them in place.
    if (front->isInited()) {
        front->RefreshAdsNetworks(std::move(setUp));
    } else {
        front->InitAdsNetworks(std::move(setUp));
        front->canRequestValidater = {self, [] { return CanRequestAds(); }};
        (*AdsV2::eventHook).AddOnce(self, &AdsHelperV2::HandleEvent);
    }
    self->OnEnableBannerChanged.Raise(false);
    Guarded([] { SetPrivacyMetaData(); });
}

Shared<config::CorAdsV2Config> AdsHelperV2::GetAdsConfig(bool refresh) {
    auto& held = Instance()->adsConfig;
    if (held && !refresh) return held;
    held = config::ConfigManager::Instance()->configsFrb->adsConfig;
    if (!held) held = MakeShared<config::CorAdsV2Config>();
    if (!AbtestController::IsIn(ABName::AB_ADS_CONFIG)) return held;
    const auto data = AbtestController::Instance()->GetDataOptionAb(ABName::AB_ADS_CONFIG);
    if (const auto option = ReadRecord<config::CorAdsV2Config>(data)) {
        // Just the two queues are taken from the test's option; its other fields, such as
        // maxCache, have no effect. Both are replaced, even if the option names one.
        held->interQueue = option->interQueue;
        held->rewardQueue = option->rewardQueue;
    }
    return held;
}

// The test's data is an array of texts with a '#', and focusOp picks one. "key#x" gives "key"; a
// text without '#', an index past the end or unreadable data gives "".
std::string AdsHelperV2::getIronSourceId() {
    const auto test = AbtestController::Instance()->GetModelAb(ABName::AB_TEST_IRONSR_ID);
    if (!test || test->focusOp < 0) return "";
    const auto options = ReadJson(test->dataJsonStr).value_or(Json());
    const auto parts = Split(options[test->focusOp].TextView(), '#');
    return parts.size() >= 2 ? parts[0] : "";
}

void AdsHelperV2::InitAdsNetworkKey(AdsV2Config& front) {
    auto* entry = front.GetConfig("IronSource");
    // Without an entry, or with an empty key, the keys from the record stay.
    if (const auto key = getIronSourceId(); entry && !key.empty())
        entry->serviceKeyAndroid = entry->serviceKeyIOS = key;
}

std::optional<std::vector<std::string>> AdsHelperV2::getRegion(
    const std::vector<config::AdsInstanceRegionConfig>& groups) {
    // The player's code is put in upper case but the groups' codes are not, so a group listing
    // "nz" never matches.
    const auto country = Upper(config::GeoLocationManager::Instance()->GetCountryCode());
    std::optional<std::vector<std::string>> fallback;
    for (const auto& group : groups) {
        if (std::ranges::count(group.countries, country)) return group.android;
        // No return here: a later group may still name the country itself.
        if (std::ranges::count(group.countries, config::AdsInstanceRegionConfig::DefaultCountry))
            fallback = group.android;
    }
    return fallback;
}

void AdsHelperV2::InitAdsInstanceRegion(AdsV2Config& front) {
    const auto record = GetAdsConfig(false);
    // Where no group fits, value_or keeps the queue that the set-up already has.
    front.interQueue = getRegion(record->interQueue).value_or(front.interQueue);
    front.rewardQueue = getRegion(record->rewardQueue).value_or(front.rewardQueue);
    front.bannerQueue = getRegion(record->bannerQueue).value_or(front.bannerQueue);
}

bool AdsHelperV2::CanRequestAds() {
    const auto scene = navigation::SceneManager::Instance()->CurrentScene;
    return scene != navigation::Scenes::GamePlay && scene != navigation::Scenes::GamePlayOnline;
}

void AdsHelperV2::SetPrivacyMetaData() {
    const auto activity = CorNativeHelper::GetJavaMainActivity();
    AppActivity::Current().CommitAdMetaData(activity, "privacy.mode", "mixed");
    AppActivity::Current().CommitAdMetaData(activity, "user.nonbehavioral", false);
}

void AdsHelperV2::HideBanner(bool force) {
    if (const Ref<AdsV2> front = *AdsV2::Api; front && force) front->Banner_Hide();
}

void AdsHelperV2::HandleEvent(const AdsEvent& event) {
    if (event.type == AdsEventType::REWARD_ADS_CLOSE) RunRoutine(ResetScreen());
}

void AdsHelperV2::OnPauseApp(bool paused) {
    if (!paused) RunRoutine(ResetScreen());
}

Routine AdsHelperV2::ResetScreen() {
    co_await NextFrame();
    co_await Seconds(0.25);
    // Asked after the wait, so a screen that has turned by itself, or through an overlapping
    // routine, is left alone.
    if (!AppActivity::Current().IsPortrait()) AppActivity::Current().SetPortrait();
}

}  // namespace ads
