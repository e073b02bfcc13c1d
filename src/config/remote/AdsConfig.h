// Which networks bring rewarded videos, where and in which order.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"

namespace config {

struct AdsNetworkConfig {
    std::string id;
    std::string serviceKeyAndroid;
    std::string serviceKeyIOS;
    std::string interPlacement = "";
    // Seconds: before the network is started, after a failed load of an interstitial, and between two loads.
    float initDelay = 0, retryDelay = 0, requestInterval = 0;
    float retryResetDelay = 0;
    static void Describe(TypeBuilder<AdsNetworkConfig>& t);
};

// Countries that share an order of networks; "default" stands for all others.
struct AdsInstanceRegionConfig {
    static constexpr const char* DefaultCountry = "default";
    std::vector<std::string> countries = {DefaultCountry};
    std::vector<std::string> android = {"IronSource"};
    std::vector<std::string> ios = {"IronSource"};
    static void Describe(TypeBuilder<AdsInstanceRegionConfig>& t);
};

struct CorAdsV2Config {
    int maxCache = 3;
    int minCache = 1;
    int doubleAdsRate = 0;
    bool allowInGameAdsRequest = false;
    float scheduleCheckExpire = 1;
    std::vector<AdsInstanceRegionConfig> interQueue = {AdsInstanceRegionConfig()};
    std::vector<AdsInstanceRegionConfig> rewardQueue = {AdsInstanceRegionConfig()};
    std::vector<AdsInstanceRegionConfig> bannerQueue = {AdsInstanceRegionConfig()};
    std::vector<AdsNetworkConfig> adNetworks = {
        {"IronSource", app::PackagedKey("serviceKeyAndroid"), app::PackagedKey("serviceKeyIOS")}};
    static void Describe(TypeBuilder<CorAdsV2Config>& t);
};

struct OpenAppAdModel {
    std::string type = "interstitial";
    static void Describe(TypeBuilder<OpenAppAdModel>& t);
};

struct AdSongFail {
    std::string type = "fs";
    int interval_end = 15;
    static void Describe(TypeBuilder<AdSongFail>& t);
};

struct FSProgressionModel {
    std::vector<int> fs;
    std::vector<int> songAmount;
    static void Describe(TypeBuilder<FSProgressionModel>& t);
};

struct ABAdsConfig {
    float checkAdsInterval = 1;  // seconds
    float retryDelay = 1;        // seconds
    float requestInterval = 1;   // seconds
    static void Describe(TypeBuilder<ABAdsConfig>& t);
};

}  // namespace config
