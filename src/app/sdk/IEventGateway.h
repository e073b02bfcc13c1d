// The event gateway: it turns what happens into flat records of one fixed schema. Found by CorSDK::GetService; a build
// may lack it. The game's own analytics do not pass it: see AnalyticsHelper.
#pragma once
#include "app/sdk/CorSDK.h"

namespace app {

// What the gateway's events tell, in the order of their parameters. Units and meanings are the caller's.
namespace gateway {

struct Song {
    std::string songLykId, songName, songMode;
    int songOrder = 0;
    std::string songUnlockType, songPlayType, connection;
};

struct Place {
    std::string location;
    int accumulatedCount = 0;
};

struct Result {
    int songProgress = 0, songScore = 0, songPlayTime = 0, songLastNote = 0, songPlayTimeMIDI = 0, currencyEarned = 0;
};

struct Video {
    std::string connection, location;
    int accumulatedCount = 0;
    std::string songLykId, songName, songUnlockType, reward;
};

}  // namespace gateway

class IAnalytics {
public:
    using Parameters = Dictionary<std::string, Value>;

    virtual ~IAnalytics() = default;
    virtual void LogEvent(const std::string& name) = 0;
    virtual void LogEvent(const std::string& name, const Parameters& parameters) = 0;
};

// A service of this kind gets a copy of each record of the gateway. The game is packaged with none.
class IFirebaseAnalytics : public IAnalytics, public ICorSDKService {
public:
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetSessionTimeoutDuration(double seconds) = 0;
    virtual std::string AppId() const = 0;
};

class IEventGateway : public IAnalytics, public ICorSDKService {
public:
    using Song = const gateway::Song&;
    using Place = const gateway::Place&;
    using Result = const gateway::Result&;
    using Video = const gateway::Video&;

    virtual void LogVideoAdsShowReady(Video video) = 0;
    virtual void LogVideoAdsShowNotReady(Video video) = 0;
    virtual void LogVideoAdsShow(Video video) = 0;
    virtual void LogVideoAdsShowFailed(Video video) = 0;
    virtual void LogVideoAdsFinish(Video video) = 0;
    virtual void LogVideoAdsClick(Video video) = 0;

    virtual void LogSongStart(Song song, Place place) = 0;
    virtual void LogSongEnd(Song song, Place place, int songPlayTime) = 0;
    virtual void LogSongResult(Song song, Place place, Result result) = 0;
    virtual void LogSongFailed(Song song, Place place, Result result, const std::string& obstacleType,
                               const std::string& ableToRevive) = 0;
    virtual void LogSongRevive(Song song) = 0;
    virtual void LogSongReviveImpression(Song song) = 0;
    virtual void LogSongImpression(Song song, Place place) = 0;
    virtual void LogSongClick(Song song, Place place) = 0;
    virtual void LogSongAP(Song song, Place place) = 0;
    virtual void LogSongUnlock(Song song, Place place) = 0;
    virtual void LogMeStart(Song song, Place place) = 0;
    virtual void LogMeResult(Song song, Place place, Result result) = 0;

    virtual void LogAppFirstOpen() = 0;  // counts once for each installation
    virtual void LogAppOpen() = 0;
    virtual void LogAppClose() = 0;  // of the run before this one
    virtual void LogUserLogin() = 0;
    virtual void LogUserLogout() = 0;
    virtual void SetInstallSource(const std::string& installSource) = 0;
    virtual void PauseApp() = 0;
};

}  // namespace app
