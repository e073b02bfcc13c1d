/*
 * Sends each impression that has a revenue to three places: analytics, the ad revenue report and
 * attribution. ImpressionDataReadyEvent reads the ids and the song fields once and hands the same
 * values to both log functions, so the reports agree. For other formats than rewarded video the
 * song fields are empty and add nothing.
 */
#include "ads/provider/ImpressionRevenue.h"

#include "ads/AdHelper.h"
#include "ads/AdsAnalyticsHelper.h"
#include "ads/platform/AdReporting.h"
#include "engine/data/Settings.h"
#include "engine/device/Analytics.h"
#include "engine/device/Attribution.h"
#include "player/profile/PlayerDataService.h"
#include "songs/ConfigSongDataItem.h"

namespace ads {

namespace {

using TextFields = Dictionary<std::string, std::string>;

void logFirebaseImpression(const AdImpression& ad, const TextFields& songFields, const std::string& attributionId,
                           const std::string& deviceId, double revenue) {
    // The revenue stays a number here, while the attribution fields further down can hold only
    // text.
    std::vector<AnalyticsParameter> parameters{{"ad_platform", "ironSource"},
                                               {"ad_source", ad.adNetwork},
                                               {"ad_unit_name", ad.instanceName},
                                               {"ad_unit_id", ad.instanceId},
                                               {"ad_format", ad.adUnit},
                                               {"currency", "USD"},
                                               {"value", revenue},
                                               {"appsflyerid", attributionId},
                                               {"cor_device_id", deviceId},
                                               {"ad_placement", ad.adUnit}};
    for (const auto& [key, value] : songFields) parameters.push_back({key, value});
    // Both events carry identical parameters, so a change to the list above reaches both.
    for (const char* name : {"ad_impression", "ad_impression_cor"}) Analytics::Current().LogEvent({name, parameters});
}

void logAppsFlyerImpression(const AdImpression& ad, const TextFields& songFields, const std::string& attributionId,
                            const std::string& deviceId, double revenue) {
    const auto mediation = AdReporting::Current().MediationNetwork();
    // The revenue is turned into text for this dictionary; LogAdRevenue also receives it as a
    // number.
    TextFields fields{{"ad_unit_name", ad.instanceName}, {"appsflyerid", attributionId},
                      {"cor_device_id", deviceId},       {"monetizationNetwork", ad.adNetwork},
                      {"mediationNetwork", mediation},   {"eventRevenue", ToText(revenue)},
                      {"revenueCurrency", "USD"},        {"ad_placement", ad.adUnit}};
    // Set would replace a field of the same name. None of the song fields shares a name with those
    // above, so all are added.
    for (const auto& [key, value] : songFields) fields.Set(key, value);
    AdReporting::Current().LogAdRevenue({ad.adNetwork, mediation, revenue, "USD", fields});
    Attribution::Current().LogEvent("ad_impression", fields);
}

}  // namespace

TextFields GetSongAddingParams(const std::string& adUnit) {
    // Two spellings of the format count as rewarded, the platform's constant and this literal.
    // Another format gets an empty dictionary.
    if (adUnit != RewardedVideos::Rewarded && adUnit != "rewarded_video") return {};
    // There may be no song. Its name and id are then empty texts, so the reports still contain the
    // same keys.
    const auto song = AdsAnalyticsHelper::SongOfVideo();
    TextFields fields{{"song_session_id", AdsAnalyticsHelper::GetSongSessionId()},
                      {"song_name", song ? song->songName : ""},
                      {"song_id", song ? song->IdToString() : ""},
                      {"reward", AdHelper::CurrentVideoAdReward()}};
    // For a song pack the name, id and reward come from the profile's unlock data and replace
    // those set above. The session id stays.
    if (AdHelper::GetTypeReward() == TypeReward::SongPackReward) {
        const auto profile = player::PlayerDataService::Instance();
        fields.Set("song_name", profile->SongNameUnlockTracking());
        fields.Set("song_id", profile->SongIdUnlockTracking());
        fields.Set("reward", profile->NumSongUnlockTracking());
    }
    return fields;
}

void ImpressionDataReadyEvent(const AdImpression& impression) {
    // This tests whether a revenue is present, not its size: an impression that earned 0 is still
    // reported. Returning here also makes the dereferences below valid.
    if (!impression.revenue) return;
    const auto deviceId = Settings::GetText("cor_device_id");
    const auto attributionId = Attribution::Current().InstallId();
    const auto songFields = GetSongAddingParams(impression.adUnit);
    logFirebaseImpression(impression, songFields, attributionId, deviceId, *impression.revenue);
    logAppsFlyerImpression(impression, songFields, attributionId, deviceId, *impression.revenue);
}

}  // namespace ads
