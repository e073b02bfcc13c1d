// The event gateway among the services of CorSDK. It builds records (GatewayEvents.h) and describes app and device, but
// has no server to deliver to: a record leaves the device only through an IFirebaseAnalytics service, where one is
// listed.
#pragma once
#include "analytics/gateway/CountlyConfiguration.h"
#include "analytics/gateway/GatewayEvents.h"
#include "engine/base/DateTime.h"

namespace analytics {

class EventGateway : public Component, public app::IEventGateway {
public:
    static inline Static<Ref<EventGateway>> Instance;
    static inline Static<std::optional<std::string>> FirebaseAppInstanceId;

    Asset<CountlyConfiguration> configuration;

    static std::string ChangeDateFormat(DateTime date);  // "20251231"
    static std::int64_t Microseconds();                  // since 1970, UTC
    static std::string GetMicrosecond() { return ToText(Microseconds()); }
    static std::string AnalyticsAppId();

    // Each is made at its first use, and stays so but for the install source.
    const std::string& Platform();
    const Parameters& DeviceInfo();
    const Parameters& AppInfo();

    // From its start on; the identity service waits for it.
    bool IsInitialized() const override { return isInitialized; }

    // The place of a delivery, which EnableSendEvent would switch.
    void LogEvent(const std::string&) override {}
    void LogEvent(const std::string&, const Parameters&) override {}

    void LogVideoAdsShowReady(Video video) override { AdsEvents::LogVideoAdsShowReady(video); }
    void LogVideoAdsShowNotReady(Video video) override { AdsEvents::LogVideoAdsShowNotReady(video); }
    void LogVideoAdsShow(Video video) override { AdsEvents::LogVideoAdsShow(video); }
    void LogVideoAdsShowFailed(Video video) override { AdsEvents::LogVideoAdsShowFailed(video); }
    void LogVideoAdsFinish(Video video) override { AdsEvents::LogVideoAdsFinish(video); }
    void LogVideoAdsClick(Video video) override { AdsEvents::LogVideoAdsClick(video); }

    void LogSongStart(Song song, Place place) override { EngagementEvents::LogSongStart(song, place); }
    void LogSongEnd(Song song, Place place, int songPlayTime) override {
        EngagementEvents::LogSongEnd(song, place, songPlayTime);
    }
    void LogSongResult(Song song, Place place, Result result) override {
        EngagementEvents::LogSongResult(song, place, result);
    }
    void LogSongFailed(Song song, Place place, Result result, const std::string& obstacleType,
                       const std::string& ableToRevive) override {
        EngagementEvents::LogSongFailed(song, place, result, obstacleType, ableToRevive);
    }
    void LogSongRevive(Song song) override { EngagementEvents::LogSongRevive(song); }
    void LogSongReviveImpression(Song song) override { EngagementEvents::LogSongReviveImpression(song); }
    void LogSongImpression(Song song, Place place) override { EngagementEvents::LogSongImpression(song, place); }
    void LogSongClick(Song song, Place place) override { EngagementEvents::LogSongClick(song, place); }
    void LogSongAP(Song song, Place place) override { EngagementEvents::LogSongAP(song, place); }
    void LogSongUnlock(Song song, Place place) override { EngagementEvents::LogSongUnlock(song, place); }
    void LogMeStart(Song song, Place place) override { EngagementEvents::LogMeStart(song, place); }
    void LogMeResult(Song song, Place place, Result result) override {
        EngagementEvents::LogMeResult(song, place, result);
    }

    void LogAppFirstOpen() override { CorPassportEvents::LogFirstTimeOpen(); }
    void LogAppOpen() override { CorPassportEvents::LogAppOpen(); }
    void LogAppClose() override { CorPassportEvents::LogAppClose(); }
    void LogUserLogin() override { CorPassportEvents::LogLoginSocial(); }
    void LogUserLogout() override { CorPassportEvents::LogLogoutSocial(); }
    void PauseApp() override { CorPassportEvents::PauseApp(); }
    void SetInstallSource(const std::string& installSource) override;

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<EventGateway>& t);

private:
    bool isInitialized = false;
    std::string _platform;
    Parameters _deviceInfo, _appInfo;
};

}  // namespace analytics
