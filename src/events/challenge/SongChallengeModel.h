// What the song challenge remembers, in the setting "song_challenge_data": where its schedule stands, and the day's
// session with its songs and the player's best on each. Dates are readings of the device's clock, without a zone.
#pragma once
#include "engine/base/Dictionary.h"
#include "events/EventChallengeHelper.h"

namespace events {

struct SongData {
    std::string Id;
    int StarRequirement = 0;
    bool Unlocked = false;  // the session's stars have reached that
    int Score = 0, Star = 0, Crown = 0;
    static void Describe(TypeBuilder<SongData>& t);
};

struct SongChallengeProgressData {
    using Table = Dictionary<std::string, SongData>;

    std::optional<Table> SongProgress;  // none until the songs are drawn
    int GetTotalStars() const;
    static void Describe(TypeBuilder<SongChallengeProgressData>& t);
};

struct SongChallengeSessionData {
    std::string SessionID;
    std::vector<std::string> SongIds;
    SongChallengeProgressData ProgressData;

    void CreateSession();
    void ClearSession();
    void SetSongData(SongChallengeProgressData::Table table);
    std::optional<SongData> TryGetSongProgressData(const std::string& id) const;
    void UpdateSongProgressData(const std::string& id, SongData record);
    static void Describe(TypeBuilder<SongChallengeSessionData>& t);
};

struct SongChallengeData {
    SongChallengeData();

    EventTimeStatus Status = EventTimeStatus::NotStarted;
    std::optional<std::string> CacheLastPlayedSong;
    std::string StartDateString, EndDateString;
    SongChallengeSessionData SessionData;

    // A text that is no date reads as now.
    DateTime StartDate() const;  // of the session that runs, or of the next
    DateTime EndDate() const;
    void SetStartDate(DateTime date) { StartDateString = ToText(date, "o"); }
    void SetEndDate(DateTime date) { EndDateString = ToText(date, "o"); }
    static void Describe(TypeBuilder<SongChallengeData>& t);
};

class SongChallengeLogger {
public:
    static void LogInfo(const std::string& message);
    static void LogWarning(const std::string& message);
    static void LogError(const std::string& message);
};

class SongChallengeModel : public Tracked {
public:
    static constexpr const char* KEY = "song_challenge_data";

    SongChallengeData Data;

    void Load();  // what is missing or unreadable is replaced by a new record
    void Save() const;
};

}  // namespace events
