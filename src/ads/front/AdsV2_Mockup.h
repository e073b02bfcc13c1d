// Two adapters that a scene may put beside the ad front; the packaged one has neither.
#pragma once
#include "ads/front/AdsNetworkBase.h"

namespace ads {

// Interstitials that load, show, are clicked and fail by chance, to try the front without a network. It requests
// nothing until somebody calls OnSDKInitCompleted.
class AdsV2_Mockup : public AdsNetworkBase {
public:
    std::string adsNetworkId;
    Ref<SceneObject> mockupUI;  // shown in the ad's place; may be none
    float cacheSuccessProbability = 0.5f, showSuccessProbability = 0.5f, clickProbability = 0.5f;
    float minResponseTime = 0.01f, maxResponseTime = 5, minCloseTime = 0.01f, maxCloseTime = 5;  // seconds

    std::string id() const override { return adsNetworkId; }
    bool IsInterstitial(std::string_view adUnit) const override { return adUnit == "INTER"; }
    bool IsRewarded(std::string_view adUnit) const override { return adUnit == "REWARD"; }
    bool IsBanner(std::string_view adUnit) const override { return adUnit == "BANNER"; }
    bool Inter_Request() override;
    bool Inter_Show() override;

    static void Describe(TypeBuilder<AdsV2_Mockup>& t);

private:
    Routine Load();
    Routine Show();
};

// Knows the mediation service's names and serves nothing. Beside the front it takes the place of the provider's
// adapter, and so switches all videos off.
class AdsV2_IronSrc : public AdsNetworkBase {
public:
    std::string id() const override { return "IronSource"; }
    bool IsInterstitial(std::string_view adUnit) const override { return adUnit == "interstitial"; }
    bool IsRewarded(std::string_view adUnit) const override { return adUnit == "rewardedvideo"; }
    bool IsBanner(std::string_view adUnit) const override { return adUnit == "banner"; }

    static void Describe(TypeBuilder<AdsV2_IronSrc>& t);
};

}  // namespace ads
