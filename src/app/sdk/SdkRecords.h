// Plain records of the shared services (CorSDK.h): their list, their settings, and what they tell each other.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"

namespace app::sdk {

struct Dependency {
    std::string id, name, version, url;
    static void Describe(TypeBuilder<Dependency>& t);
};

struct PackageInfo {
    std::string version, date, corsdk, url;
    std::vector<Dependency> dependencies;
    static void Describe(TypeBuilder<PackageInfo>& t);
};

struct BucketInfo {
    std::string id, version;
    std::vector<PackageInfo> packages;
    static void Describe(TypeBuilder<BucketInfo>& t);
};

// An entry of "corsdk-services". The game reads name and isEnable; the rest tells where the module comes from.
struct BaseService {
    std::string id, name, installpath;
    bool isEssential = false;
    std::string bucketUrl, documentation;
    bool isEnable = false;
    std::string packageName, prefix;
    std::vector<std::string> depends;
    bool activeDepend = false;
    std::string githudrepo;
    static void Describe(TypeBuilder<BaseService>& t);
};

struct Service : BaseService {
    std::string changelog, currentVersion;
    int selectedVersionIndex = 0;
    std::vector<std::string> versions;
    BucketInfo bucketInfo;
    bool installed = false;
    static void Describe(TypeBuilder<Service>& t);
};

// Settings of single modules; their values belong to the build.
struct IdentityConfig {
    std::string APP_SECRET;
    static void Describe(TypeBuilder<IdentityConfig>& t);
};

struct AttributionConfig {
    std::string IOSDevKey, AndroidDevKey, IOSAppID, AndroidAppID;
    static void Describe(TypeBuilder<AttributionConfig>& t);
};

struct FirstAdNetworkConfig {
    std::string IOSKey, AndroidKey;
    static void Describe(TypeBuilder<FirstAdNetworkConfig>& t);
};

struct SecondAdNetworkConfig {
    std::string SDKKey, IOSBannerID, IOSInterstitialID, IOSRewardID;
    std::string AndroidBannerID, AndroidInterstitialID, AndroidRewardID;
    static void Describe(TypeBuilder<SecondAdNetworkConfig>& t);
};

struct AdPlacement {
    std::string PlacementName, RewardName;
    int RewardAmount = 0;
    static void Describe(TypeBuilder<AdPlacement>& t);
};

struct Location {
    std::string lat, lon;
    static void Describe(TypeBuilder<Location>& t);
};

struct LocalData {
    std::string fbName;
    static void Describe(TypeBuilder<LocalData>& t);
};

using CorIdChanged = Callback<std::string, std::string>;   // the player id, and an error or ""
using GetValueError = Callback<std::string, std::string>;  // the key, and the error

}  // namespace app::sdk
