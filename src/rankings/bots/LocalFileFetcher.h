// The daily and weekly boards: packaged bots, among whom the player stands by his stars. They know no date. The bots
// are listed in text/bot_profiles.json, of which tools/bots makes the boards.
#pragma once
#include "engine/base/Dictionary.h"
#include "rankings/boards/LeaderboardServices.h"

namespace rankings {

struct FakeBotProfile {
    std::string name, avatarId;
    int level = 0;
    std::string countryCode;
    static void Describe(TypeBuilder<FakeBotProfile>& t);
};

struct FakeLeaderboardBot {
    std::string name;
    int minScore = 0;  // its value on this board, whatever the metric
    int maxScore = 0;
    static void Describe(TypeBuilder<FakeLeaderboardBot>& t);
};

struct FakeLeaderboardData {
    std::vector<FakeLeaderboardBot> bots;
    static void Describe(TypeBuilder<FakeLeaderboardData>& t);
};

// All of it in one record; the game reads the single files.
struct LeaderboardDatabase {
    std::vector<FakeBotProfile> botProfiles;
    Dictionary<std::string, FakeLeaderboardData> leaderboardsData;
    static void Describe(TypeBuilder<LeaderboardDatabase>& t);
};

struct BotBoardKey {
    std::string timeScope, region, metric;
};

class LocalFileFetcher : public Fetcher<BotBoardKey, LeaderboardServices::Board> {
public:
    LocalFileFetcher();

    // Answers after 0.3 s, as a server would; a board that is not packaged is an error at once.
    Routine Fetch(BotBoardKey param, LeaderboardServices::OnBoard onSuccess, OnFetchError onError) override;
    // Ranked by stars. The player's row holds nothing else.
    LeaderboardServices::Board MakeBoard(const FakeLeaderboardData& data) const;

private:
    std::map<std::string, FakeBotProfile> _botProfileDict;  // of two with one name, the first
};

}  // namespace rankings
