// Sets the ad front up at the start: from the remote config "adsConfig", two A/B tests and the player's country. From
// then on it keeps the front from loading during a song, and turns the screen upright after a video.
// Banners are off: what screens ask about them has fixed answers.
#pragma once
#include "ads/front/AdsEvent.h"
#include "ads/front/AdsV2Config.h"
#include "app/Singletons.h"
#include "engine/base/Event.h"

namespace ads {

class AdsHelperV2 : public app::MonoSingleton<AdsHelperV2> {
public:
    // A second call only refreshes the front's queues.
    static void Init();
    // The remote record itself, with the queues of the A/B test written into it.
    static Shared<config::CorAdsV2Config> GetAdsConfig(bool refresh);
    static void InitAdsNetworkKey(AdsV2Config& front);
    static void InitAdsInstanceRegion(AdsV2Config& front);
    // The networks for the player's country, else those of the last "default" group, else none.
    static std::optional<std::vector<std::string>> getRegion(
        const std::vector<config::AdsInstanceRegionConfig>& groups);
    static std::string getIronSourceId();  // the service key of the A/B test, or ""
    static bool CanRequestAds();           // not while a song is played, alone or in a duel
    static void SetPrivacyMetaData();

    static bool EnableBanner() { return false; }
    static bool IsActiveBannerAds() { return false; }
    static bool CheckShowBanner(const std::string&) { return false; }
    static void ShowBanner(const std::string&, const std::string&, bool) {}
    static void HideBanner(bool force);
    Event<bool> OnEnableBannerChanged;

    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<AdsHelperV2>& t);

private:
    void HandleEvent(const AdsEvent& event);
    Routine ResetScreen();

    Shared<config::CorAdsV2Config> adsConfig;
};

}  // namespace ads
