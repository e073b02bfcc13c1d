// One week's challenge as it is saved in the setting "WEEKLY_CHALLENGE": its songs, the player's records on them, and
// the bots, whose scores are drawn once and then stay.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"
#include "engine/task/Task.h"
#include "events/Room.h"
#include "player/profile/SongRecords.h"

namespace events {

struct WeeklyChallengeData {
    std::string Id;
    int SeasonNumber = 0;
    std::string StartDate, EndDate;  // "1/4/2027 12:00:00 AM"
    std::vector<int> SongIDs;

    DateTime End() const { return DateTime::Parse(EndDate).value_or(DateTime()); }  // unreadable: long past
    static void Describe(TypeBuilder<WeeklyChallengeData>& t);
};

struct PlayerWeeklyChallengeInfo {
    std::optional<std::string> CurrentChallengeID;  // never set
    Dictionary<std::string, Shared<player::PlayerSongModel>> PlayerSongData;

    int PlayerTotalScore() const;  // without multipliers
    static void Describe(TypeBuilder<PlayerWeeklyChallengeInfo>& t);

private:
    void IgnoreTotal(int) {}
};

struct WeeklyChallengeLeaderBoardItem {
    std::optional<std::string> Name, CountryCode;
    int Level = 0, Scores = 0;
    std::string AvatarId;

    // From the fields of one line of the bot list; score and avatar are drawn.
    void ReadData(const std::vector<std::string>& fields);
    static void Describe(TypeBuilder<WeeklyChallengeLeaderBoardItem>& t);
};

struct WeeklyChallengeLeaderBoardData {
    using Bots = std::vector<WeeklyChallengeLeaderBoardItem>;

    // The best first; the weakest three in ten are easy to beat. A long list takes several frames.
    static Task<Bots> Parse(std::string csv, CancelToken token = {});
};

struct WeeklyChallengeInfo {
    WeeklyChallengeData CurrentChallengeConfig;
    PlayerWeeklyChallengeInfo PlayerInfo;
    std::optional<WeeklyChallengeLeaderBoardData::Bots> WeeklyChallengeLeaderBoardItems;  // none until they have come

    bool HasBots() const { return WeeklyChallengeLeaderBoardItems && !WeeklyChallengeLeaderBoardItems->empty(); }
    static void Describe(TypeBuilder<WeeklyChallengeInfo>& t);
};

}  // namespace events
