/*
 * Turns the ad front's events about rewarded videos into one analytics event and one attribution
 * event each, with more of them when a video opens. HandleTrackingEvent picks the route by type:
 * plain steps go straight to LogEvent, while counted ones pass through LogStandardized, which
 * gathers values in FactsOf and has Choose cut them down to the keys for the placement. The item
 * or song being paid for is not in the event but in shared state, shopItem and GlobalService's
 * rewardedSongData. So the song may be forgotten only after the logging that reads it.
 */
#include "ads/AdsAnalyticsHelper.h"

#include "ads/AdHelper.h"
#include "ads/front/AdsV2.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/GameConst.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "player/profile/FeatureRecords.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "ui/navigation/SceneManager.h"

namespace ads {

using analytics::AnalyticsHelper;
using player::GlobalService;
using player::PlayerDataService;

namespace {

using Parameters = AnalyticsHelper::Parameters;

constexpr const char* VideoCategory = "af_video_reward_ads";
constexpr const char* ShopPlacement = "shop";
constexpr const char* PackPlacement = "songpack_reward";

// An event that carries its own count, and its parameters at a song's placement, in the shop and for a song pack.
struct StandardizedEvent {
    // The last three are key lists with one blank between keys, as Choose splits them there. A key
    // that FactsOf has not set is left out without notice, so a new key needs a value there too.
    const char *name, *status, *ofSong, *ofShop, *ofPack;
};

constexpr const char* SongKeys =
    "connection location accumulated_count song_lyk_id song_name song_unlock_type reward ad_source";
constexpr const char* SessionKeys =
    "connection location accumulated_count song_lyk_id song_name song_session_id song_unlock_type reward ad_source";
constexpr const char* ShopKeys =
    "connection location reward accumulated_count unlock_cost unlock_progress cosmetic_id ad_source";
constexpr const char* PackKeys = "connection location reward accumulated_count song_name song_id ad_source";

// Neighbouring literals are joined as they stand, so the blank after "song_unlock_type" is needed:
// without it the last two keys would merge into one that no fact has. For a pack, neither category
// nor ad_source is listed.
constexpr StandardizedEvent VideoShown{
    "videoads_show", "ads_show",
    "category ad_source connection location accumulated_count song_lyk_id song_name song_session_id song_unlock_type "
    "reward",
    "category ad_source connection location accumulated_count unlock_cost unlock_progress cosmetic_id reward",
    "connection location reward accumulated_count song_name song_id"};
constexpr StandardizedEvent VideoFailed{"videoads_show_failed", "ads_error", SessionKeys, ShopKeys, PackKeys};
constexpr StandardizedEvent VideoFinished{"videoads_finish", "ads_finish", SongKeys, ShopKeys, PackKeys};
constexpr StandardizedEvent VideoClicked{"videoads_click", "ads_inads_click", SongKeys, ShopKeys, PackKeys};
// The shop's list has no accumulated_count, yet LogStandardized still advances the counter of this
// event.
constexpr StandardizedEvent VideoNotReady{
    "videoads_show_notready", "ads_show_notready", SessionKeys,
    "connection location reward unlock_cost unlock_progress cosmetic_id ad_source", PackKeys};

// A placement is taken for a song's unless it is one of the two fixed names; an empty one counts
// as a song's too.
bool IsForSong(const AdsEvent& event) {
    return event.placementId != ShopPlacement && event.placementId != PackPlacement;
}
std::string CountryCode() { return config::GeoLocationManager::Instance()->GetCountryCode(); }

// The saved progress of the first entry with this id, or 0 when there is no shop data or no such
// entry.
int ProgressOn(int itemId) {
    if (const auto& shop = PlayerDataService::Instance()->GetPlayerData()->ShopData())
        for (const auto& progress : shop->shopItemProgress)
            if (progress.itemId == itemId) return progress.progressAmount;
    return 0;
}

// What is known about the video; each event takes its choice.
Parameters FactsOf(const AdsEvent& event, int count) {
    const auto profile = PlayerDataService::Instance();
    Parameters facts{{"ad_source", event.adSource},
                     {"connection", AdHelper::OnlineStatus()},
                     {"location", ToText(navigation::SceneManager::Instance()->sceneLocation)},
                     {"accumulated_count", count},
                     {"reward", AdHelper::CurrentVideoAdReward()}};
    // An empty section is not set at all, so the event goes out without a category instead of with
    // a blank one.
    if (!profile->DiscoverySection.empty()) facts.Set("category", profile->DiscoverySection);
    if (event.placementId == ShopPlacement) {
        const auto& item = *AdsAnalyticsHelper::shopItem;
        // The video that has just been finished is added to the saved progress. With 2 saved, the
        // opening reports 2 and the reward event 3.
        const bool isFinished = event.type == AdsEventType::REWARD_ADS_REWARD_RECEIVED;
        facts.Set("unlock_cost", item.amount);
        facts.Set("unlock_progress", static_cast<float>(ProgressOn(item.id) + isFinished));
        facts.Set("cosmetic_id", item.id);
    } else if (event.placementId == PackPlacement) {
        // Takes the place of the general reward set above: for a pack, the event tells the number
        // of songs.
        facts.Set("reward", profile->NumSongUnlockTracking());
        facts.Set("song_name", profile->SongNameUnlockTracking());
        facts.Set("song_id", profile->SongIdUnlockTracking());
    } else {
        facts.Set("song_lyk_id", "");
        facts.Set("song_session_id", AdsAnalyticsHelper::GetSongSessionId());
        // With neither a rewarded nor a current song, both keys stay unset and Choose drops them;
        // song_session_id is sent regardless.
        if (const auto song = AdsAnalyticsHelper::SongOfVideo()) {
            facts.Set("song_name", song->songName);
            facts.Set("song_unlock_type", AnalyticsHelper::ConvertSongUnlockType(song));
        }
    }
    return facts;
}

Parameters Choose(const Parameters& facts, std::string_view keys) {
    Parameters chosen;
    for (const auto& key : Split(keys, ' '))
        if (const auto* value = facts.Find(key)) chosen.Set(key, *value);
    return chosen;
}

// Sends the parameters to analytics, but attribution gets just the country, the network and the
// status. An empty placement or network id leaves its keys out, which HandleTrackingEvent uses to
// hold back a field. The steps share one attribution category by default, so the status is what
// tells them apart.
void LogEvent(const std::string& name, const char* status, const AdsEvent& event, Parameters parameters,
              const char* category = VideoCategory) {
    if (!event.placementId.empty()) parameters.Set("from", event.placementId);
    if (!event.adsNetworkId.empty()) parameters.Set("adsid", event.adsNetworkId);
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
    Parameters attribution{{"af_country", CountryCode()}};
    if (!event.adsNetworkId.empty())
        attribution.Set("af_content", AdsAnalyticsHelper::getAF_Content(event.adsNetworkId));
    attribution.Set("af_status", status);
    AnalyticsHelper::LogAFAnalyticDic(category, std::move(attribution));
}

void LogStandardized(const StandardizedEvent& kind, const AdsEvent& event, const char* category = VideoCategory) {
    // The stored number belongs to the next event of this name: it is read here and raised after
    // the sending. With 4 stored, this event reports 4 and leaves 5.
    const int count = AnalyticsHelper::GetAccumulatedCount(kind.name, 1);
    const char* keys = IsForSong(event) ? kind.ofSong : event.placementId == ShopPlacement ? kind.ofShop : kind.ofPack;
    auto parameters = Choose(FactsOf(event, count), keys);
    // This must come before the next check. The placement written here may itself be "revive", and
    // then it is renamed to "death_screen" just like a location that came from the scene. Each of
    // the key lists holds reward and location, so both can be read after the choice.
    if (parameters.Get("reward").ToText() == "multi_revive") parameters.Set("location", event.placementId);
    if (parameters.Get("location").ToText() == "revive") parameters.Set("location", "death_screen");
    LogEvent(kind.name, kind.status, event, std::move(parameters), category);
    AnalyticsHelper::SetAccummulatedCount(kind.name, count + 1);
}

// Counts videos opened from the revive scene. The setting holds the number of the coming video and
// starts at 1, so the third one finds 3 and sends the event; later ones find 4 or more, and it is
// not sent again.
void CountReviveVideo() {
    if (navigation::SceneManager::Instance()->sceneLocation != navigation::SceneLocationForAnalytics::revive) return;
    const int number = Settings::GetInt("videoads_show_revive", 1);
    if (number == 3) AnalyticsHelper::LogAFAnalyticNotDic("videoads_show_revive_min2");
    Settings::SetInt("videoads_show_revive", number + 1);
}

// Gives the first videos an event name of their own, up to the limit. With 15 stored and a limit
// of 16, this one is videoads_show_16 and 16 is saved; the next would be 17 and returns before
// saving, so the counter rests at 16.
void Reward_LogEventWithListAccumulate(const AdsEvent& event, int limit) {
    constexpr const char* counter = "accumulate_count_videoads_show";
    const int number = Settings::GetInt(counter) + 1;
    if (number > limit) return;
    Settings::SetInt(counter, number);
    LogEvent("videoads_show_" + ToText(number), "ads_show", event,
             Choose(FactsOf(event, number), "category ad_source"));
}

// Counts opened videos without a limit. The fifth sends Video_Ads_5 to both analytics and
// attribution, the third to analytics alone, and the fourth to neither; the user property and the
// "seen" event follow each time.
void LogIncVideoAds() {
    constexpr int lisVideoAdsCache[] = {2, 3, 5, 10, 15, 20, 30};
    const int seen = Settings::GetInt("INC_VIDEO_ADS") + 1;
    Settings::SetInt("INC_VIDEO_ADS", seen);
    const auto number = ToText(seen);
    if (std::ranges::count(lisVideoAdsCache, seen)) AnalyticsHelper::LogNormalAnalytic("Video_Ads_" + number);
    if (seen == 5 || seen == 10 || seen == 15)
        AnalyticsHelper::LogAFAnalytic("Video_Ads_" + number, "af_quantity", number);
    AnalyticsHelper::AddFirebaseUserProperties("RAd", number);
    AnalyticsHelper::LogAFAnalyticDic("af_video_reward_ads_seen",
                                      {{"af_quantity", number}, {"af_country", CountryCode()}});
}

// The counters touched here are separate settings and drift apart: one moves in the revive scene
// only, one stops at 16, and INC_VIDEO_ADS keeps growing. None can be worked out from another.
void LogOpened(const AdsEvent& event) {
    LogStandardized(VideoShown, event);
    CountReviveVideo();
    Reward_LogEventWithListAccumulate(event, 16);
    player::LogActionService::Instance()->LogVideoReward();
    LogIncVideoAds();
    AnalyticsHelper::LogNormalAnalytic("VideoAds_Show_total", "placement", event.placementId);
    AdHelper::FireEventCountImpTotal(true);
}

}  // namespace

void AdsAnalyticsHelper::Describe(TypeBuilder<AdsAnalyticsHelper>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AdsAnalyticsHelper);

// The hook is a static of AdsV2 and not part of this component, so OnDisable has to take the same
// handler off again.
void AdsAnalyticsHelper::OnEnable() { (*AdsV2::eventHook).AddOnce(this, &AdsAnalyticsHelper::HandleTrackingEvent); }
void AdsAnalyticsHelper::OnDisable() { (*AdsV2::eventHook).Remove(this, &AdsAnalyticsHelper::HandleTrackingEvent); }

// The rewarded song goes first because a video may unlock a song other than the one being played.
// It stays set until HandleTrackingEvent forgets it.
Shared<songs::ConfigSongDataItem> AdsAnalyticsHelper::SongOfVideo() {
    const auto session = GlobalService::Instance();
    return session->rewardedSongData ? session->rewardedSongData : session->CurrentSongPlay();
}

std::string AdsAnalyticsHelper::GetSongSessionId() {
    const auto& session = GlobalService::Instance()->CurrentSessionSongPlay();
    return session ? session->GUID() : "";
}

// One network has a name here that lower case alone would not give: "IronSource" becomes
// "ironsrc", not "ironsource". The comparison minds the case.
std::string AdsAnalyticsHelper::getAF_Content(const std::string& networkId) {
    return networkId == "IronSource" ? "ironsrc" : Lower(networkId);
}

void AdsAnalyticsHelper::HandleTrackingEvent(const AdsEvent& event) {
    using enum AdsEventType;
    const Parameters source{{"ad_source", event.adSource}};
    const Parameters load{{"duration", event.responseTime}, {"ad_source", event.adSource}};
    // Copies the event with one text field emptied, so that LogEvent leaves out the parameters
    // made from it. The event itself stays whole for the checks that follow, such as IsForSong.
    const auto without = [&event](std::string AdsEvent::* field) {
        auto less = event;
        (less.*field).clear();
        return less;
    };
    // Call this after logging: FactsOf reads the song through SongOfVideo, and once it is
    // forgotten the song being played would be reported instead.
    const auto forgetSong = [] { GlobalService::Instance()->rewardedSongData = nullptr; };
    switch (event.type) {
        case REWARD_ADS_REQUEST:
            return LogEvent("VideoAds_Request", "ads_request_start", without(&AdsEvent::placementId), source);
        case REWARD_ADS_LOAD_SUCCESS:
            return LogEvent("VideoAds_Request_Success", "ads_request_finish", event, load);
        case REWARD_ADS_LOAD_FAILED:
            return LogEvent("VideoAds_Request_Failed", "ads_request_failed", without(&AdsEvent::placementId), load);
        case REWARD_ADS_SHOW_READY:
            return LogEvent("videoads_show_ready", "ads_show_ready", event, source);
        case REWARD_ADS_SHOW_NOTREADY:
            LogStandardized(VideoNotReady, without(&AdsEvent::adsNetworkId));
            // For the shop and for packs the rewarded song is left as it was, whereas a failed
            // show or a close clears it whatever the placement.
            if (IsForSong(event)) forgetSong();
            return;
        case REWARD_ADS_OPEN:
            return LogOpened(event);
        case REWARD_ADS_SHOW_FAILED:
            LogStandardized(VideoFailed, event);
            return forgetSong();
        case REWARD_ADS_CLICK:
            // Clicks at a song's placement have an attribution category of their own; those in the
            // shop or for a pack stay in the common one.
            LogStandardized(VideoClicked, event, IsForSong(event) ? "af_video_reward_inads_click" : VideoCategory);
            return AnalyticsHelper::LogEventWithNumber(VideoClicked.name, "pref_videoads_inad_click",
                                                       config::GameConst::LOG_VIDEOADS_INAD_CLICK_LIST,
                                                       {{"from", event.placementId}, {"adsid", event.adsNetworkId}});
        case REWARD_ADS_CLOSE:
            // RewardClose goes out while the rewarded song is still set; it is forgotten at the
            // end of this case.
            app::MessageBus::Announce(app::MessageBusType::RewardClose);
            LogEvent("VideoAds_Cancel", "ads_closed", event, source);
            return forgetSong();
        case REWARD_ADS_REWARD_RECEIVED:
            // The song is not forgotten on a reward. That is left to the close event, which needs
            // no song for its own logging.
            return LogStandardized(VideoFinished, event);
        // Interstitial and banner events come through the same hook and end here.
        default:
            return;
    }
}

}  // namespace ads
