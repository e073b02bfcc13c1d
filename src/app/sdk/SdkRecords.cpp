/*
 * Tells the engine which members of each record are fields, so that the JSON and map helpers can
 * read and write them. The keys come from the member names and are matched letter for letter, so
 * renaming a member changes the key it is read from. A new member takes part only once it is
 * listed here.
 */
#include "app/sdk/SdkRecords.h"

namespace app::sdk {

void Dependency::Describe(TypeBuilder<Dependency>& t) {
    t.Fields<&Dependency::id, &Dependency::name, &Dependency::version, &Dependency::url>();
}

void PackageInfo::Describe(TypeBuilder<PackageInfo>& t) {
    using P = PackageInfo;
    // The dependencies are records themselves and are read through their own Describe.
    t.Fields<&P::version, &P::date, &P::corsdk, &P::url, &P::dependencies>();
}

void BucketInfo::Describe(TypeBuilder<BucketInfo>& t) {
    t.Fields<&BucketInfo::id, &BucketInfo::version, &BucketInfo::packages>();
}

void BaseService::Describe(TypeBuilder<BaseService>& t) {
    using B = BaseService;
    t.Fields<&B::id, &B::name, &B::installpath, &B::isEssential, &B::bucketUrl, &B::documentation, &B::isEnable,
             &B::packageName, &B::prefix, &B::depends, &B::activeDepend, &B::githudrepo>();
}

void Service::Describe(TypeBuilder<Service>& t) {
    using S = Service;
    // Brings in name and isEnable, which CorSDK::LoadServices goes by; without it the list would
    // fill neither.
    t.Base<BaseService>();
    t.Fields<&S::changelog, &S::currentVersion, &S::selectedVersionIndex, &S::versions, &S::bucketInfo,
             &S::installed>();
}

// The key is in capitals, as the member is.
void IdentityConfig::Describe(TypeBuilder<IdentityConfig>& t) { t.Fields<&IdentityConfig::APP_SECRET>(); }

void AttributionConfig::Describe(TypeBuilder<AttributionConfig>& t) {
    t.Fields<&AttributionConfig::IOSDevKey, &AttributionConfig::AndroidDevKey, &AttributionConfig::IOSAppID,
             &AttributionConfig::AndroidAppID>();
}

void FirstAdNetworkConfig::Describe(TypeBuilder<FirstAdNetworkConfig>& t) {
    t.Fields<&FirstAdNetworkConfig::IOSKey, &FirstAdNetworkConfig::AndroidKey>();
}

void SecondAdNetworkConfig::Describe(TypeBuilder<SecondAdNetworkConfig>& t) {
    using S = SecondAdNetworkConfig;
    t.Fields<&S::SDKKey, &S::IOSBannerID, &S::IOSInterstitialID, &S::IOSRewardID, &S::AndroidBannerID,
             &S::AndroidInterstitialID, &S::AndroidRewardID>();
}

void AdPlacement::Describe(TypeBuilder<AdPlacement>& t) {
    // AsDictionary turns {"home", "coins", 5} into three entries under these names, with 5 under
    // RewardAmount.
    t.Fields<&AdPlacement::PlacementName, &AdPlacement::RewardName, &AdPlacement::RewardAmount>();
}

void Location::Describe(TypeBuilder<Location>& t) { t.Fields<&Location::lat, &Location::lon>(); }

void LocalData::Describe(TypeBuilder<LocalData>& t) { t.Fields<&LocalData::fbName>(); }

}  // namespace app::sdk
