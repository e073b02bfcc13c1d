// The schema of the gateway's records. Each holds the event's own parameters, then name, local date, time stamp, the
// ids of device and player and an id of its own, and last what the caller adds. EventGateway calls these.
#pragma once
#include "analytics/Room.h"
#include "app/sdk/IEventGateway.h"

namespace analytics {

class EngagementEvents {
public:
    using Song = app::IEventGateway::Song;
    using Place = app::IEventGateway::Place;
    using Result = app::IEventGateway::Result;
    using Custom = const app::IAnalytics::Parameters&;

    static void LogSongStart(Song song, Place place, Custom custom = {});
    static void LogSongEnd(Song song, Place place, int songPlayTime, Custom custom = {});
    static void LogSongResult(Song song, Place place, Result result, Custom custom = {});
    static void LogSongFailed(Song song, Place place, Result result, const std::string& obstacleType,
                              const std::string& ableToRevive, Custom custom = {});
    static void LogSongRevive(Song song, Custom custom = {});
    static void LogSongReviveImpression(Song song, Custom custom = {});
    static void LogSongImpression(Song song, Place place, Custom custom = {});
    static void LogSongClick(Song song, Place place, Custom custom = {});
    static void LogSongAP(Song song, Place place, Custom custom = {});
    static void LogSongUnlock(Song song, Place place, Custom custom = {});
    static void LogMeStart(Song song, Place place, Custom custom = {});
    static void LogMeResult(Song song, Place place, Result result, Custom custom = {});
};

class AdsEvents {
public:
    using Video = app::IEventGateway::Video;
    using Custom = EngagementEvents::Custom;

    static void LogVideoAdsShowReady(Video video, Custom custom = {});
    static void LogVideoAdsShowNotReady(Video video, Custom custom = {});
    static void LogVideoAdsShow(Video video, Custom custom = {});
    static void LogVideoAdsShowFailed(Video video, Custom custom = {});
    static void LogVideoAdsFinish(Video video, Custom custom = {});
    static void LogVideoAdsClick(Video video, Custom custom = {});
};

// Their records also tell what the identity service knows. A session is one run of the game.
class CorPassportEvents {
public:
    using Custom = EngagementEvents::Custom;

    static void LogFirstTimeOpen(Custom custom = {});  // once for each installation
    static void LogAppOpen(Custom custom = {});
    // Of the last session that was paused, unless that is this one.
    static void LogAppClose(Custom custom = {});
    static void LogLoginSocial(Custom custom = {});
    static void LogLogoutSocial(Custom custom = {});
    static void PauseApp();
};

// Any event, for the gateway that CorSDK finds. Its keys get "ep_" before them, and never replace the common fields.
class EGHelper {
public:
    static void LogEvent(const std::string& eventName, const app::IAnalytics::Parameters& param = {});
};

}  // namespace analytics
