// What a finished song does to its record, to experience and level, and what all records come to together.
#include "app/MessageBus.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/MultiplierSystem.h"
#include "config/device/TimeHelper.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Guard.h"
#include "engine/data/Settings.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/boards/LeaderboardServices.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/own/LocalSong.h"

namespace player {

// ---- experience and level

namespace {

struct LevelRange {
    int last;  // level of the range
    int xp;    // to leave each of its levels
};
// Has to ascend by last, since GetRequiredXP takes the first range that reaches the level: level
// 12 passes 5 and 10, stops at 15 and costs 200.
constexpr LevelRange Ranges[] = {{5, 50},    {10, 100},  {15, 200},  {20, 300},  {25, 400},
                                 {30, 500},  {35, 750},  {40, 1000}, {45, 1200}, {50, 1500},
                                 {60, 2000}, {70, 3000}, {80, 4000}, {90, 5000}, {99, 6000}};

}  // namespace

// Takes a level, despite the parameter's name. It gives 0 for levels below 1 and above 99, so code
// that divides by the result or loops on it should go through NextLevelXP.
int PlayerDataModel::GetRequiredXP(int range) {
    if (range <= 0) return 0;
    const auto* found = std::ranges::find_if(Ranges, [&](const LevelRange& one) { return one.last >= range; });
    return found == std::end(Ranges) ? 0 : found->xp;
}

// Beyond the last range levels are as easy as in the first.
int PlayerDataModel::NextLevelXP() const {
    // Must stay above 0: GetXPProgress divides by it, and CheckForLevelUp would never end with a
    // need of 0. It reads the levelNew field and not LevelNew(), so a level from the service
    // doesn't change the cost.
    return levelNew < 1 || levelNew > std::end(Ranges)[-1].last ? Ranges[0].xp : GetRequiredXP(levelNew);
}

int PlayerDataModel::Level() const { return (service ? service->GetPlayerLevelAPI() : std::nullopt).value_or(level); }
int PlayerDataModel::LevelNew() const {
    return (service ? service->GetPlayerLevelAPI() : std::nullopt).value_or(levelNew);
}

// Steps already reached earn the base rate, steps beyond them the additional one. For stars, going
// from 1 to 3 gives 1 * 5 + 2 * 10 = 25, while 2 stars where there were 3 give 2 * 5 = 10.
int PlayerDataModel::CalculateXPForLevel(int previousLevel, int currentLevel, int baseXP, int additionalXP) {
    if (currentLevel <= previousLevel) return currentLevel * baseXP;
    return previousLevel * baseXP + (currentLevel - previousLevel) * additionalXP;
}

int PlayerDataModel::CalculateStarXP(int previousStar, int currentStar) {
    return CalculateXPForLevel(previousStar, currentStar, 5, 10);
}

int PlayerDataModel::CalculateCrownXP(int previousCrown, int currentCrown) {
    return CalculateXPForLevel(previousCrown, currentCrown, 10, 20);
}

int PlayerDataModel::CalculateXP(int previousStar, int previousCrown, int currentStar, int currentCrown) {
    return CalculateStarXP(previousStar, currentStar) + CalculateCrownXP(previousCrown, currentCrown);
}

// Compares the result with the record as it stands now, so a caller that raises stars or crowns
// must do so afterwards, or new ones would earn only the base rate. A song without a record counts
// as having had none.
void PlayerDataModel::AddSongXP(const std::string& key, int star, int crown) {
    star = std::min(star, 3);
    if (star <= 0 && crown < 1) return;
    const auto record = GetPlayerSongData(key);
    const int gained = CalculateXP(record ? record->star : 0, record ? record->crown : 0, star, crown);
    if (gained <= 0) return;
    xp += gained;
    NeedSave();
    CheckForLevelUp();
}

// Spends xp level by level and carries the rest over. At level 5 with 160 xp, 50 are taken for
// level 6 and 100 for level 7, which leaves 10; a single message then announces the step from 5 to
// 7.
void PlayerDataModel::CheckForLevelUp() {
    const int oldLevel = levelNew;
    for (int need = NextLevelXP(); xp >= need; need = NextLevelXP()) {
        xp -= need;
        ++levelNew;
    }
    if (levelNew == oldLevel) return;
    // Whatever a screen makes of it, the result that brought the level is booked to its end.
    Guarded([&] {
        app::MessageBus::AnnouceHighPriorityMessage(
            {app::MessageBusType::UserLevelChanged, LevelUpVFXData{.OldLevel = oldLevel, .NewLevel = levelNew}});
    });
}

void PlayerDataModel::MigrateToNewLevelSystem() {
    // Each record is measured against itself, so its stars and crowns earn the base rate: 3 stars
    // and 2 crowns give 15 + 20 = 35. Experience or a level gained since then shuts the condition,
    // but the flag is set either way.
    if (GetTotalStar() > 0 && xp == 0 && levelNew == 1)
        for (const auto& record : PlayerSongs()) AddSongXP(record->IdToString(), record->star, record->crown);
    Change(IsMigrated, true);
}

// ---- the record of a song

namespace {

// What a record gains on the player's first day travels with the tournament's check instead. Once his tournament is
// over (3 and above), the service counts it for the one that runs; so it does before the first check of a start (0).
void CountForTournament(PlayerDataModel& profile, int gain) {
    using rankings::TournamentPopup;
    // Leaves the saving to UpdateSongDataScore, which has noted a change before it calls this.
    if (config::TimeHelper::IsToday(profile.UserFirstPlayDate())) {
        profile.first_score += gain;
        return;
    }
    const auto tournament = profile.tournament_id.value_or("");
    const int status = TournamentPopup::tournamentStatus;
    // The gain can be 0 when a best below zero is raised to 0, and then nothing is sent. A status
    // of 1 passes only through the flag.
    if (gain > 0 && (status >= 2 || (status == 0 && !tournament.empty()) ||
                     config::ABTestManager::Instance()->ABTestNextEvolution().isUsingTournament)) {
        rankings::APIRankingController::Instance()->UpdateScore(tournament, gain);
        TournamentPopup::callUpdateScore = true;
    }
}

}  // namespace

UpdateSongDataResult PlayerDataModel::UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded,
                                                          const std::string& lykId) {
    // Must give the same key under which the record is stored: id 17 becomes "17", while an id of
    // 0 or less falls back to the content id.
    const auto key = id >= 1 ? ToText(id) : lykId;
    const auto multiplier = config::MultiplierSystem::Instance();
    auto record = GetPlayerSongData(key);
    // A first record counts as a change even if the result has no score, star or crown, so it is
    // saved and synced.
    bool isChanged = !record;
    if (!record) {
        record =
            MakeShared<PlayerSongModel>(PlayerSongModel{.id = id, .lykId = lykId, .isWatchRewarded = isWatchRewarded});
        SetSongData(key, record);
    }

    // The incoming score includes the multiplier, so it is held against the multiplied best while
    // the multiplier is in use.
    const int best = multiplier->IsUsingMultiplier() ? record->scoreMult : record->score;
    if (score > best) {
        isChanged = true;
        // Ids from START_ID on are the player's own songs and stay out of the tournament. Only the
        // improvement counts: 900 over a best of 600 adds 300.
        if (id < songs::LocalSong::START_ID) CountForTournament(*this, score - std::max(best, 0));
        if (score >= record->score) {
            record->highScoreCount += record->played;
            // Takes the multiplier out again, with at least 1 as divisor. With a multiplier of 3,
            // a score of 900 over a plain 250 stores 300 as score and 900 as scoreMult.
            record->score = std::max(record->score, score / std::max(multiplier->TotalMultiplier(), 1));
            record->scoreMult = score;
        } else {
            // Reached when the multiplied best lags behind the plain one: with score 1000 and
            // scoreMult 600, a result of 900 lifts scoreMult to 1000 and leaves score alone.
            record->scoreMult = record->score;
        }
    }

    AddSongXP(key, star, crown);  // looks at the stars and crowns of before

    // Has to be read before the record is raised below. With 1 star on record, a result of 3
    // reports 1 repeated and 2 new; a result of 1 over 3 reports 3 repeated and none new, and the
    // record never falls.
    UpdateSongDataResult result{.RepeatedStar = record->star, .RepeatedCrown = record->crown};
    result.NewStar = std::max(star - record->star, 0);
    result.NewCrown = std::max(crown - record->crown, 0);
    record->star += result.NewStar;
    record->crown += result.NewCrown;
    isChanged |= result.NewStar > 0 || result.NewCrown > 0;
    // A different reward flag alone is saved and reported as IsNewHighScore, but it doesn't start
    // a leaderboard sync.
    const bool isOtherReward = record->isWatchRewarded != isWatchRewarded;
    record->isWatchRewarded = isWatchRewarded;

    result.IsNewHighScore = isChanged || isOtherReward;
    if (result.IsNewHighScore) NeedSave();
    if (isChanged) rankings::LeaderboardServices::StartLeaderboardSync();
    return result;
}

// ---- totals

int PlayerDataModel::GetTotalStar() {
    int total = 0;
    for (const auto& [key, record] : SongData()) total += std::clamp(record->star, 0, 3);
    return total;
}

int PlayerDataModel::GetTotalCrown() {
    int total = 0;
    for (const auto& [key, record] : SongData()) total += std::clamp(record->crown, 0, 3);
    return total;
}

float PlayerDataModel::GetTotalScore() {
    float total = 0;
    for (const auto& [key, record] : SongData()) total += float(std::max(record->score, 0));
    return total;
}

int PlayerDataModel::GetTotalUniqueSongPlayed() {
    // A song that was played without scoring isn't counted. The entry is used without a null
    // check, which relies on AfterRead for loaded profiles.
    return int(std::ranges::count_if(SongData(), [](const auto& entry) { return entry.second->score > 0; }));
}

// Songs that have left the catalogue may be told not to count. Their records stay: the catalogue may be the packaged
// one for a while, and own songs are never in it.
int64_t PlayerDataModel::GetTotalRanking() {
    const auto holder = config::ConfigManager::Instance();
    const auto& catalogue = holder->configSongData();
    int crowns = GetTotalCrown();
    // With an empty catalogue no song would be known and all crowns would be taken off, so the
    // check is skipped then.
    if (holder->configs->ENABLE_REMOVE_OLDSONGS && catalogue && !catalogue->IsEmpty()) {
        const auto ids = catalogue->GetAllIdSongs();
        const std::set<std::string> known(ids.begin(), ids.end());
        for (const auto& [key, record] : SongData())
            if (!known.contains(record->GetCorrectId())) crowns -= std::clamp(record->crown, 0, 3);
    }
    // 12 crowns, 3 of them on a song that no longer counts, give 9 * 10000 + 100 = 90100. The cast
    // comes before the product so that it is worked out in 64 bits.
    return int64_t(crowns) * 10000 + 100;
}

static constexpr const char* NoInterAdsEndKey = "NoInterAdsEndTime";

void PlayerDataModel::ActivateNoInterAds(int minutes) {
    // Sets a new end counted from now and doesn't add to time that is still left: 30 minutes
    // bought with 20 to go leave 30.
    Settings::SetText(NoInterAdsEndKey,
                      ToText(GlobalService::Instance()->GetCurrentUTCTime().AddMinutes(minutes), "o"));
    Settings::Flush();
    NeedSave();
}

float PlayerDataModel::GetTimeNoFs() {
    const auto end = DateTime::Parse(Settings::GetText(NoInterAdsEndKey), DateTime::Zoned::KeepUtc);
    const double left = end ? (end->ToUtc() - GlobalService::Instance()->GetCurrentUTCTime()).TotalSeconds() : 0;
    if (left > 0) return float(left);
    // A missing, unreadable or past end all come to 0, and asking then also removes the setting.
    Settings::Delete(NoInterAdsEndKey);
    return 0;
}

}  // namespace player
