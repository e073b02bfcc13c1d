/*
 * Carries the player's season record forward as seasons, ranks and rewards become known.
 * UpdateSeason and UpdateRank set the current values and then call UpdateHistory, which copies the
 * rank into the current season's entry and trims the list. EntryOf finds or creates the entries
 * and keeps them sorted, on which the trimming relies. A season must be set before its rank, since
 * a rank is booked on whichever season is current.
 */
#include "rankings/seasons/SeasonHistory.h"

#include "ui/navigation/SceneManager.h"

namespace rankings {

using player::LocalRankBMData;
using player::RankingMatchHistory;

namespace {

constexpr int SeasonsKept = 10;

// Sorting moves the new entry, so it is looked up once more, and this time it is found. The
// reference holds only until the history next changes.
RankingMatchHistory& EntryOf(LocalRankBMData& record, int season) {
    auto& history = record.history;
    const auto known = std::ranges::find(history.rbegin(), history.rend(), season, &RankingMatchHistory::season);
    if (known != history.rend()) return *known;
    history.push_back({.season = season});
    std::ranges::stable_sort(history, [](const auto& a, const auto& b) { return CompareSeason(a, b) < 0; });
    return EntryOf(record, season);
}

}  // namespace

void AddBattlePoint(LocalRankBMData& record, int point) { record.curPoints += point; }

void AddAvatar(LocalRankBMData& record, const std::string& avatar) {
    if (!avatar.empty() && !std::ranges::count(record.allAvatar, avatar)) record.allAvatar.push_back(avatar);
}

void UpdateRank(LocalRankBMData& record, int newRank) {
    record.curRank = newRank;
    UpdateHistory(record);
}

void UpdateSeason(LocalRankBMData& record, int season) {
    // Seasons that are still to come were seen by a clock that was wrong.
    std::erase_if(record.history, [=](const RankingMatchHistory& entry) { return entry.season > season; });
    // The season left behind gets an entry even without a rank, so that its reward stays open:
    // going from 4 to 5 keeps one for 4.
    if (record.curSeason > 0 && record.curSeason < season) EntryOf(record, record.curSeason);
    // Cleared before UpdateHistory runs, or the old season's rank would be booked on the new one.
    if (record.curSeason != season) record.curRank = 0;
    record.curSeason = season;
    UpdateHistory(record);
}

void UpdateHistory(LocalRankBMData& record) {
    if (record.curRank != 0) EntryOf(record, record.curSeason).rank = record.curRank;
    auto& history = record.history;
    // With 11 entries the first one goes, which is the oldest.
    if (history.size() > SeasonsKept) history.erase(history.begin(), history.end() - SeasonsKept);
}

void ClaimReward(LocalRankBMData& record, int season, int rank) {
    auto& entry = EntryOf(record, season);
    if (rank != -1) entry.rank = rank;
    entry.claimed = true;
}

int CompareSeason(const RankingMatchHistory& a, const RankingMatchHistory& b) {
    return (a.season > b.season) - (a.season < b.season);
}

void SetLastTimePlayed(LocalRankBMData& record) {
    record.battleRankingTrace.lastTimePlayed = DateTime::Now().Ticks();
    navigation::SceneManager::Instance()->RemovePopupFlowShow(navigation::Scenes::BattleRankingPromotePopup);
}

void SetPlayed(LocalRankBMData& record) { record.battleRankingTrace.isPlayed = true; }

}  // namespace rankings
