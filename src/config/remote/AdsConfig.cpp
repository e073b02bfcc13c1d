/*
 * Describes the ad settings member by member. CorAdsV2Config ties the nested ones together: its
 * three queues are lists of AdsInstanceRegionConfig, and adNetworks is a list of AdsNetworkConfig.
 * Starting values stand in the header.
 */
#include "config/remote/AdsConfig.h"

namespace config {

void AdsNetworkConfig::Describe(TypeBuilder<AdsNetworkConfig>& t) {
    using N = AdsNetworkConfig;
    // The keys of both platforms are described, whichever one the game runs on.
    t.Fields<&N::id, &N::serviceKeyAndroid, &N::serviceKeyIOS, &N::interPlacement, &N::initDelay, &N::retryDelay,
             &N::retryResetDelay, &N::requestInterval>();
}

void AdsInstanceRegionConfig::Describe(TypeBuilder<AdsInstanceRegionConfig>& t) {
    // The two platforms have separate orders for the same countries; an entry as constructed
    // covers "default" and names IronSource for both.
    t.Fields<&AdsInstanceRegionConfig::countries, &AdsInstanceRegionConfig::android, &AdsInstanceRegionConfig::ios>();
}

void CorAdsV2Config::Describe(TypeBuilder<CorAdsV2Config>& t) {
    t.Fields<&CorAdsV2Config::maxCache, &CorAdsV2Config::minCache, &CorAdsV2Config::doubleAdsRate,
             &CorAdsV2Config::allowInGameAdsRequest, &CorAdsV2Config::scheduleCheckExpire, &CorAdsV2Config::interQueue,
             &CorAdsV2Config::rewardQueue, &CorAdsV2Config::bannerQueue, &CorAdsV2Config::adNetworks>();
}

void OpenAppAdModel::Describe(TypeBuilder<OpenAppAdModel>& t) { t.Field<&OpenAppAdModel::type>(); }

void AdSongFail::Describe(TypeBuilder<AdSongFail>& t) { t.Fields<&AdSongFail::type, &AdSongFail::interval_end>(); }

void FSProgressionModel::Describe(TypeBuilder<FSProgressionModel>& t) {
    t.Fields<&FSProgressionModel::fs, &FSProgressionModel::songAmount>();
}

void ABAdsConfig::Describe(TypeBuilder<ABAdsConfig>& t) {
    t.Fields<&ABAdsConfig::checkAdsInterval, &ABAdsConfig::retryDelay, &ABAdsConfig::requestInterval>();
}

}  // namespace config
