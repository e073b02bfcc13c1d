/*
 * Builds a leaderboard out of packaged JSON files. The constructor reads the bots' profiles once
 * into a map keyed by name. Fetch then reads the file of one board, and MakeBoard joins its bots
 * to those profiles by name, adds the player's own row and ranks the whole by stars. The profiles
 * do not change after construction, so a board differs between calls only through its file, the
 * multiplier and the player's data.
 */
#include "rankings/bots/LocalFileFetcher.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"

namespace rankings {

void FakeBotProfile::Describe(TypeBuilder<FakeBotProfile>& t) {
    using F = FakeBotProfile;
    t.Fields<&F::name, &F::avatarId, &F::level, &F::countryCode>();
}

void FakeLeaderboardBot::Describe(TypeBuilder<FakeLeaderboardBot>& t) {
    t.Fields<&FakeLeaderboardBot::name, &FakeLeaderboardBot::minScore, &FakeLeaderboardBot::maxScore>();
}

void FakeLeaderboardData::Describe(TypeBuilder<FakeLeaderboardData>& t) { t.Field<&FakeLeaderboardData::bots>(); }

void LeaderboardDatabase::Describe(TypeBuilder<LeaderboardDatabase>& t) {
    t.Fields<&LeaderboardDatabase::botProfiles, &LeaderboardDatabase::leaderboardsData>();
}

LocalFileFetcher::LocalFileFetcher() {
    const auto file = Files::Packaged("bot_profiles", {".json"});
    std::vector<FakeBotProfile> profiles;
    // A missing file passes without a log entry; one that cannot be parsed is logged. Without
    // profiles MakeBoard skips every bot, and the board holds the player alone.
    if (!file.empty() && !ReadRecord(Files::Read(file).bytes, profiles)) Log::Error("The bots' profiles are damaged.");
    for (const auto& profile : profiles) _botProfileDict.try_emplace(profile.name, profile);
}

Routine LocalFileFetcher::Fetch(BotBoardKey param, LeaderboardServices::OnBoard onSuccess, OnFetchError onError) {
    // Only the region is lowered, so "VN" finds a file with "vn". The time scope and the metric
    // must already be spelt as in the file's name.
    const auto path = "leaderboards/" + param.timeScope + "_" + Lower(param.region) + "_" + param.metric;
    const auto file = Files::Packaged(path, {".json"});
    if (file.empty())
        co_return onError("[LocalFileFetcher] Không tìm thấy file leaderboard tại Resources/" + path + ".json");
    const auto data = ReadRecord<FakeLeaderboardData>(Files::Read(file).bytes);
    if (!data) co_return onError("[LocalFileFetcher] " + path + ".json is damaged.");

    // Made before the wait, so the row shows the player's stars at the time of the request.
    auto board = MakeBoard(*data);
    co_await Seconds(0.3);
    onSuccess(std::move(board));
}

LeaderboardServices::Board LocalFileFetcher::MakeBoard(const FakeLeaderboardData& data) const {
    const auto& feature = app::Singleton::FeatureConfig()->ScoreMultiplier;
    // With the feature off the factor is 1 and the scaled value equals minScore. With a factor of
    // 1.5, a minScore of 120 becomes 180.
    const float multiplier = feature.IsEnabled() ? feature.Config().Multiplier : 1;
    LeaderboardServices::Board board;
    for (const auto& bot : data.bots) {
        const auto found = _botProfileDict.find(bot.name);
        // A bot without a profile is left out. Ranks are given after the sort, so this leaves no
        // gap in them.
        if (found == _botProfileDict.end()) continue;
        const auto& profile = found->second;
        const int value = bot.minScore;
        board.push_back({"bot_" + profile.name,
                         profile.name,
                         profile.avatarId,
                         profile.countryCode,
                         {profile.level, value, value, RoundToInt(multiplier * float(value)), value}});
    }
    auto& own = *player::PlayerDataService::Instance()->GetPlayerData();
    board.push_back({player::UserProfileServices::Instance()->FirebaseId(),
                     own.username,
                     own.avatarId,
                     own.country,
                     {.star = own.GetTotalStar()}});
    // Highest first. The sort is stable and the player was added last, so he stands below every
    // bot with as many stars: bots with 50 and 30 put a player with 30 third.
    std::ranges::stable_sort(board, std::greater(), [](const auto& item) { return item.customInfo.star; });
    for (int rank = 0; auto& item : board) item.rank = ++rank;
    return board;
}

}  // namespace rankings
