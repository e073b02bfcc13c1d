/*
 * Plays an interstitial network by chance: a request starts Load and a show starts Show, and both
 * report through the base class's callbacks after a random or short wait. The base class is asked
 * first and may refuse either.
 */
#include "ads/front/AdsV2_Mockup.h"

#include "engine/base/Random.h"

namespace ads {

void AdsV2_Mockup::Describe(TypeBuilder<AdsV2_Mockup>& t) {
    using M = AdsV2_Mockup;
    t.Base<AdsNetworkBase>();
    t.Fields<&M::adsNetworkId, &M::mockupUI, &M::cacheSuccessProbability, &M::showSuccessProbability,
             &M::clickProbability, &M::minResponseTime, &M::maxResponseTime, &M::minCloseTime, &M::maxCloseTime>();
}
REGISTER_COMPONENT(AdsV2_Mockup);

void AdsV2_IronSrc::Describe(TypeBuilder<AdsV2_IronSrc>& t) { t.Base<AdsNetworkBase>(); }
REGISTER_COMPONENT(AdsV2_IronSrc);

bool AdsV2_Mockup::Inter_Request() {
    if (!AdsNetworkBase::Inter_Request()) return false;
    RunRoutine(Load());
    return true;
}

Routine AdsV2_Mockup::Load() {
    co_await Seconds(Random::Float(minResponseTime, maxResponseTime));
    // With a probability of 0.5, draws up to 50000 succeed. The flag is set before the callback,
    // so code running inside it sees the new state.
    interHasCached = cacheSuccessProbability >= static_cast<float>(Random::Int(0, 100'000)) / 100'000;
    interHasCached ? Inter_OnRequestSuccess() : Inter_OnRequestFail({});
}

bool AdsV2_Mockup::Inter_Show() {
    if (!AdsNetworkBase::Inter_Show()) return false;
    // The loaded ad is used up at once, even if Show then reports a failure.
    interHasCached = false;
    RunRoutine(Show());
    return true;
}

Routine AdsV2_Mockup::Show() {
    // Lets Inter_Show return before the result is reported.
    co_await Seconds(0.1);
    if (!Random::Chance(showSuccessProbability)) {
        Inter_OnShowFail({});
        co_return;
    }
    if (mockupUI) mockupUI->SetActive(true);
    Inter_OnShowSucess();
    if (Random::Chance(clickProbability)) Inter_OnAdsClick();
    co_await Seconds(Random::Float(minCloseTime, maxCloseTime));
    if (mockupUI) mockupUI->SetActive(false);
    Inter_OnAdsClosed();
}

}  // namespace ads
