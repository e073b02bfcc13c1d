// The way to the mobile analytics service: events, which AnalyticsHelper hands over, and the player's properties.
//
// It takes only events that are on its list; features add their own names there. Each that it takes becomes a row of
// the local database, and is sent if the service is ready. Properties wait for that in a queue. The component stands in
// the first scene and is kept; in a game without it the operations do nothing.
#pragma once
#include "analytics/Room.h"
#include "app/Singletons.h"
#include "engine/base/Static.h"

namespace analytics {

// The property "utype": six digits.
struct MyUserType {
    std::string login = "0", playSingleMode = "0", playOnlineBattle = "0", playChallenge = "0";
    std::string fifth = "0", sixth = "0";  // "1" for every player

    std::string GetStringType() const {
        return login + playSingleMode + playOnlineBattle + playChallenge + fifth + sixth;
    }
};

class MyFireBaseAnalytic : public app::MonoSingleton<MyFireBaseAnalytic> {
public:
    using Text = const std::string&;
    using Name = const char*;

    // Properties.
    static constexpr Name SEGMENT_USER_LEVEL = "lvl";
    static constexpr Name SEGMENT_USER_TYPE = "utype";
    static constexpr Name SEGMENT_USER_RUBY = "Rown";
    static constexpr Name SEGMENT_USER_RUBY_RECEIVE = "Rcol";
    static constexpr Name SEGMENT_USER_COIN = "Cown";
    static constexpr Name SEGMENT_USER_COIN_RECEIVE = "Ccol";
    static constexpr Name SEGMENT_USER_VIDEOADS = "RAd";
    static constexpr Name SEGMENT_USER_TIME_OPEN_GAME = "Session";
    static constexpr Name SEGMENT_USER_TIME_PLAY = "Songstart";
    static constexpr Name SEGMENT_USER_TIME_END = "Songend";
    static constexpr Name SEGMENT_USER_SONG_PURCHARSED = "SongBuy";
    static constexpr Name SEGMENT_USER_REFERER_SOURCE = "Source";
    static constexpr Name SEGMENT_USER_REFERER_CAMPAIGN = "Campaign";
    static constexpr Name SEGMENT_USER_TIME_IN_GAME = "TotalTime";
    static constexpr Name SEGMENT_USER_TIME_IN_GAMEPLAY = "TimeSP";
    static constexpr Name SEGMENT_USER_TIME_IN_GAMEPLAY_MP = "TimeMP";
    static constexpr Name SEGMENT_USER_ADVERTISE_ID = "UID";
    static constexpr Name SEGMENT_USER_APPSFLYER_ID = "appsflyer_id";
    static constexpr Name APPFLYER_ID_KEY = "properties_appflyer_id_key";

    // Counts in the settings. The last three are raised by those who start such a play.
    static constexpr Name CACHE_TIME_OPEN = "FrB_CACHE_TIME_OPEN";
    static constexpr Name CACHE_TIME_PLAY_SONG_START = "FrB_CACHE_PLAY_START";
    static constexpr Name CACHE_TIME_PLAY_SONG_END = "FrB_CACHE_PLAY_END";
    static constexpr Name CACHE_COUNT_PLAY_SINGLE = "CACHE_COUNT_PLAY_SINGLE";
    static constexpr Name CACHE_COUNT_PLAY_MULTIPLAY = "CACHE_COUNT_PLAY_MULTIPLAY";
    static constexpr Name CACHE_COUNT_PLAY_CHALLENGE = "CACHE_COUNT_PLAY_CHALLENGE";

    static Static<std::set<std::string>> Whitelist;  // as the names are before cleaning

    // Once the service has said that it is available, or 30 seconds of the game have passed.
    static bool IsInit();

    // Also takes the loading steps. An event with a value that is none is dropped.
    static void LogNormalDic(Text name, const Dictionary<std::string, Value>& parameters);
    // The parameters end at the first empty key or value.
    static void LogNormal(Text name, Text key = "", Text value = "", Text key2 = "", Text value2 = "");
    // Whatever its name. The value -100 is no parameter.
    static void LogNormalInt(Text name, Text key, int value);
    // Trimmed, with "_" for blanks and hyphens.
    static std::string ValidateFirebaseName(std::string_view text);

    static void SegmentProperties(Text segmentName, Text value);
    static void SegmentTimeOpen();
    static void SegmentTimePlayStart();
    static void SegmentTimePlayEnd();
    static void SegmentUserType();
    static void InitialSegmentInGame();  // all properties; counts a session

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<MyFireBaseAnalytic>& t);

private:
    static constexpr std::size_t maxQueuedEvents = 100;

    Task<> CheckDependencies();
    Routine WaitingFirebaseCheckDependency();
    void DoInit();
    void InitializeFirebase();
    void CheckFireQueuedEvents();
    static void RunWhenReady(std::function<void()> action);
    static void AddQueuedEvents(std::function<void()> action);
    static void CountAndPublish(Name key, Name segmentName);
    static void PublishPlayer();
    static void SendAndStore(Text name, const Dictionary<std::string, Value>* parameters);

    std::vector<std::function<void()>> queuedEvents;
    bool init = false;
    bool isFirebaseChecked = false;
};

class SegmentationForIRS {
public:
    static constexpr const char* USER_CREATION_DATE = "userCreationDate";

    static void SetUserCreationDate();   // now, in Unix seconds
    static void SetSegmentationIRS() {}  // the video network is told no segments
};

}  // namespace analytics
