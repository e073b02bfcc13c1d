/*
 * Holds the tournament's rules on ranks, stars, gifts and rewards, worked out from the statics of
 * TournamentPopup, the own profile and the saved settings. TakeTournamentAnswer brings in a
 * server's answer, after which the place and the bands can be looked up. Stars earned too early
 * are saved as a text of times by KeepStarForLater and counted later by TakeStarsWithin.
 * LoadingWait covers the screen while a request runs.
 */
#include "rankings/tournaments/TournamentRules.h"

#include "config/ABTestManager.h"
#include "config/remote/AbTestRecords.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

// Ranks 1, 2 and 3 give 0, 1 and 2, ranks 4 to 10 give 3, and the rest, 0 included, give 4.
int RankGroup(int rank) { return rank >= 1 && rank <= 3 ? rank - 1 : rank >= 4 && rank <= 10 ? 3 : 4; }

std::optional<TournamentReward> BandOf(int rank) {
    // The first band that reaches the rank wins, so the bands must be in ascending order. With
    // bands 1, 3 and 10, rank 2 gets the band of 3 and rank 11 none. Rank 0 would get the first,
    // so a player without a place has to be ruled out beforehand.
    for (const auto& band : *TournamentPopup::rewards)
        if (rank <= band.rank) return band;
    return std::nullopt;
}

std::string TournamentId() { return OwnProfile().tournament_id.value_or(""); }
std::string TournamentName() { return Replace(Settings::GetText(APIRankingController::TOUR_NAME), "_", " "); }
std::optional<DateTime> SavedTournamentTime(const char* key) { return DateTime::Parse(Settings::GetText(key)); }

// Not GetCurrentTimeServer, which stays in the time zone where it was first asked.
DateTime TournamentNow() {
    const auto session = player::GlobalService::Instance();
    return session->GetCurrentServerTimeWithTimeZone() + Span::Seconds(double(session->secondCheatAdd));
}

std::string TimeLeftText(Span left) { return player::GlobalService::GetTimeText(std::max<int64_t>(left.ticks, 0)); }

void KeepStarForLater(DateTime earned) {
    constexpr size_t longest = 10'000;  // some three hundred stars, more than any gift takes
    auto stars = Settings::GetText(APIRankingController::NEXT_TOUR_STARS) + ToText(earned, "o") + ' ';
    // The oldest time stands first and is the one dropped. Each time ends with a blank, so one is
    // always found.
    if (stars.size() > longest) stars.erase(0, stars.find(' ') + 1);
    Settings::SetText(APIRankingController::NEXT_TOUR_STARS, stars);
}

int TakeStarsWithin(std::optional<DateTime> start, std::optional<DateTime> end) {
    int count = 0;
    std::string later;
    for (const auto& star : Split(Settings::GetText(APIRankingController::NEXT_TOUR_STARS), ' ')) {
        const auto earned = DateTime::Parse(star);
        if (!earned) continue;
        // An absent optional compares as less than any time: without an end every star is kept for
        // later, without a start none is too early. For 10:00 to 12:00, stars of 10:00 and 12:00
        // count, 13:00 stays saved and 9:00 is dropped. Counted stars leave the settings, so the
        // caller must credit them.
        if (earned > end)
            later += star + ' ';
        else if (earned >= start)
            ++count;
    }
    Settings::SetText(APIRankingController::NEXT_TOUR_STARS, later);
    return count;
}

// The screen has three gifts; what a server adds is paid when the tournament has ended.
bool IsMilestoneClaimable() {
    constexpr size_t giftsOfTheScreen = 3;
    const auto& milestones = *TournamentPopup::personalRewards;
    // The number of gifts claimed is also the index of the next one, so they are claimed in order.
    // The size test must precede the access.
    const auto next = size_t(OwnProfile().claimedPersonalReward);
    return next < std::min(milestones.size(), giftsOfTheScreen) &&
           OwnProfile().crownsTournament >= milestones[next].totalStar;
}

float MilestoneProgress(const std::vector<TournamentPersonalReward>& milestones, int stars) {
    float from = 0;
    for (int reached = 0; const auto& milestone : milestones) {
        const auto to = float(milestone.totalStar);
        // With milestones 10, 30 and 60, 20 stars give 0.34 + 10 / 20 * 0.33 = 0.505, and 30 give
        // 0.68. The steps suit three milestones.
        if (stars < milestone.totalStar)
            return float(reached) * 0.34f + (float(stars) - from) / std::max(to - from, 1.0f) * 0.33f;
        from = to;
        ++reached;
    }
    return milestones.empty() ? 0 : 1;
}

void DropUnusableRewards(std::vector<player::QuestReward>& rewards) {
    using enum player::QuestRewardType;
    std::erase_if(rewards, [](const player::QuestReward& reward) {
        if (reward.quantity <= 0) return true;
        if (reward.type == MULTIPLIER || reward.type == INF_MULTIPLIER) return !IsMultiplierUsed();
        if (reward.type == SONG_SHARD)
            return !config::ABTestManager::Instance()->ABTestNextEvolution().isUsingSongShard;
        // Relies on the order of the enum: SONG_SHARD to INF_SHIELD stay, as does SONGS.
        return reward.type != SONGS && (reward.type < SONG_SHARD || reward.type > INF_SHIELD);
    });
}

int OwnTournamentPlace() {
    const auto& ranks = *TournamentPopup::ranks;
    const auto own =
        std::ranges::find(ranks, OwnProfile().appsflyer_id.value_or(""), &TournamentPlayerRank::appsflyer_id);
    return own == ranks.end() ? 0 : int(own - ranks.begin()) + 1;
}

std::optional<TournamentResponseData> TakeTournamentAnswer(const std::string& text) {
    auto answer = TournamentResponseData::CreateFronJson(text);
    if (!answer) return answer;
    // Set before the place is looked up, which searches this list. A text that is no JSON object
    // has returned earlier and changes nothing.
    TournamentPopup::ranks = answer->players;
    APIRankingController::Instance()->UpdateTourData(*answer);
    // A player missing from the list keeps the rank noted before.
    if (const int place = OwnTournamentPlace()) player::GlobalService::Instance()->tournamentRank = place;
    return answer;
}

LoadingWait::LoadingWait(float seconds) { navigation::SceneManager::Instance()->SetLoadingVisible(true, seconds); }

Callback<std::string> LoadingWait::Then(Callback<std::string> next) const {
    const auto scenes = navigation::SceneManager::Instance();
    // Captures copies and not `this`, so the LoadingWait may be gone when the answer comes.
    // Loading is hidden first, so `next` can show it again.
    return {scenes, [scenes, next](const std::string& text) {
                scenes->SetLoadingVisible(false);
                next(text);
            }};
}

}  // namespace rankings
