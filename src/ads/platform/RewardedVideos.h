// The platform's ad mediation service: it loads and shows videos, and reports what becomes of them. Only the provider's
// adapter calls it. No callback comes from inside the call that causes it.
//
// The stand-in shows a card that says what it is, also offline. "platform/videos.json" in the save folder changes what
// it does; its members are those of Script:
//
//     { "length": 1, "loadFailures": 3 }
#pragma once
#include "ads/Room.h"
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"
#include "engine/scene/SceneObject.h"

namespace ads {

struct AdInfo {
    std::string adNetwork;  // who serves the ad
};

struct AdError {
    std::optional<int> code;
    std::string description;
};

struct AdImpression {
    std::string adUnit;  // the name of the format
    std::string adNetwork, instanceName, instanceId;
    std::optional<double> revenue;  // US dollars
};

class RewardedVideos : public PlatformService<RewardedVideos> {
public:
    static constexpr const char* Interstitial = "interstitial";
    static constexpr const char* Rewarded = "rewardedvideo";
    static constexpr const char* Banner = "banner";

    // ---- before Initialize

    virtual void StartAdQuality(const std::string& appKey) = 0;
    virtual void SetAdQualityConsent(bool consent) = 0;
    virtual void EnableClientRewardCallbacks() = 0;
    virtual void SetMetaData(const std::string& key, const std::string& value) = 0;
    virtual void EnableAdapterDebugging() = 0;
    virtual void ValidateIntegration() = 0;
    virtual void TrackNetworkState() = 0;
    virtual void LoadManually() = 0;  // a video is loaded only when asked for
    virtual void SetConsent(bool consent) = 0;

    virtual void Initialize(const std::string& appKey, const std::vector<std::string>& formats) = 0;
    Event<bool> OnInitialized;  // whether it has worked

    virtual void LaunchTestSuite() = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetPaused(bool paused) = 0;
    virtual std::string AdvertiserId() const = 0;
    Event<const AdImpression&> OnImpression;

    // ---- rewarded videos

    virtual void Load() = 0;
    virtual bool IsAvailable() const = 0;
    virtual void Show(const std::string& placement) = 0;  // "": the default placement
    // A video covers the game and has the back key.
    virtual bool IsShowing() const = 0;
    Event<const AdInfo&> OnOpened, OnClosed, OnAvailable, OnReady, OnRewarded, OnClicked;
    Event<> OnUnavailable;
    Event<const AdError&> OnLoadFailed;
    Event<const AdError&, const AdInfo&> OnShowFailed;

    // ---- interstitials, which are loaded but never shown

    virtual void CreateInterstitial(const std::string& adUnitId) = 0;
    virtual void LoadInterstitial() = 0;
    virtual bool IsInterstitialReady() const = 0;
    Event<const AdInfo&> OnInterstitialLoaded;
    Event<const AdError&> OnInterstitialLoadFailed;

    static std::shared_ptr<RewardedVideos> MakeStandIn();
};

// While `failing` it cannot be initialised.
class RewardedVideosStandIn : public RewardedVideos, public StandIn, public Tracked {
public:
    struct Script {
        double length = 5;                // seconds
        int loadFailures = 0;             // so many loads fail, then they work
        bool none = false;                // there is no ad, as long as this holds
        bool showFailure = false;         // a loaded video cannot be shown
        bool rewardAfterClosing = false;  // as some networks do
    } script;

    RewardedVideosStandIn();

    void StartAdQuality(const std::string&) override { Note("StartAdQuality"); }
    void SetAdQualityConsent(bool consent) override { Note(consent ? "AdQualityConsent" : "NoAdQualityConsent"); }
    void EnableClientRewardCallbacks() override { Note("EnableClientRewardCallbacks"); }
    void SetMetaData(const std::string& key, const std::string& value) override {
        Note("SetMetaData " + key + " " + value);
    }
    void EnableAdapterDebugging() override { Note("EnableAdapterDebugging"); }
    void ValidateIntegration() override { Note("ValidateIntegration"); }
    void TrackNetworkState() override { Note("TrackNetworkState"); }
    void LoadManually() override { Note("LoadManually"); }
    void SetConsent(bool consent) override { Note(consent ? "Consent" : "NoConsent"); }
    void Initialize(const std::string& appKey, const std::vector<std::string>& formats) override;
    void LaunchTestSuite() override { Note("LaunchTestSuite"); }
    void SetUserId(const std::string& id) override { Note("SetUserId " + id); }
    void SetPaused(bool paused) override { Note(paused ? "Pause" : "Resume"); }
    std::string AdvertiserId() const override { return ""; }

    void Load() override;
    bool IsAvailable() const override { return isLoaded && !script.none; }
    void Show(const std::string& placement) override;
    bool IsShowing() const override { return isShowing; }

    void CreateInterstitial(const std::string& adUnitId) override { Note("CreateInterstitial " + adUnitId); }
    void LoadInterstitial() override;
    bool IsInterstitialReady() const override { return isInterstitialLoaded && !script.none; }

private:
    void Later(std::function<void()> answer);
    bool NextLoadFails();
    void Open();
    void Close(bool isWatched);

    bool isLoaded = false, isInterstitialLoaded = false, isShowing = false;
};

}  // namespace ads
