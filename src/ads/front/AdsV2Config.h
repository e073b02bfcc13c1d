// What the ad front is set up with: the networks, and in which order they are asked for each kind of ad. AdsHelperV2
// makes it of the remote config.
#pragma once
#include "ads/Room.h"
#include "config/remote/AdsConfig.h"

namespace ads {

using config::AdsNetworkConfig;

struct AdsV2Config {
    int maxCache = 3;  // interstitials that are kept loaded
    int minCache = 1;
    float checkAdsInterval = 1;  // seconds between two looks at them
    int doubleAdsRate = 0;       // per cent of rewarded videos that are asked for twice
    bool ignoreRequestValidator = false;
    float scheduleCheckExpire = 1;  // seconds
    std::vector<std::string> interQueue, rewardQueue, bannerQueue;
    std::vector<AdsNetworkConfig> adNetworkConfigs;

    // The first entry of that id, or none.
    AdsNetworkConfig* GetConfig(std::string_view id);
    // One interstitial for each network and each 512 MB of memory, within the two bounds; computed once.
    int targetNAdsCache();
    // The ids that have an entry and stand in a queue. Warns of empty ids and of entries that come twice.
    std::set<std::string> UsedIds() const;

    int _nAdsCache = -1;
};

}  // namespace ads
