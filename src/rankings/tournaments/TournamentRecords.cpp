/*
 * Names the fields of the tournament records for the TypeBuilder, so that JSON answers can be
 * turned into them, and adds up rewards. The records nest: a TournamentResponseData holds players,
 * personal rewards and rank rewards, and the latter two hold lists of QuestReward. A field added
 * to a struct has to be added to its Describe too.
 */
#include "rankings/tournaments/TournamentRecords.h"

namespace rankings {

void TournamentPlayerRank::Describe(TypeBuilder<TournamentPlayerRank>& t) {
    using T = TournamentPlayerRank;
    t.Fields<&T::appsflyer_id, &T::facebook_id, &T::name, &T::score>();
}

void TournamentPersonalReward::Describe(TypeBuilder<TournamentPersonalReward>& t) {
    using T = TournamentPersonalReward;
    t.Fields<&T::milestone, &T::totalStar, &T::reward>();
}

void TournamentReward::Describe(TypeBuilder<TournamentReward>& t) {
    t.Fields<&TournamentReward::rank, &TournamentReward::reward>();
}

void TournamentResponseData::Describe(TypeBuilder<TournamentResponseData>& t) {
    using T = TournamentResponseData;
    t.Fields<&T::tournament_id, &T::type, &T::is_claimed, &T::season_name, &T::start_time, &T::end_time, &T::status,
             &T::players, &T::personal_reward, &T::tour_reward, &T::next_tournament_id, &T::next_tournament_date>();
}

void TourNotFoundData::Describe(TypeBuilder<TourNotFoundData>& t) {
    t.Field<&TourNotFoundData::next_tournament_date>();
}

void TournamentHistory::Describe(TypeBuilder<TournamentHistory>& t) {
    t.Fields<&TournamentHistory::tournamentId, &TournamentHistory::claimed>();
}

void Tournament::Describe(TypeBuilder<Tournament>& t) { t.Fields<&Tournament::curTournament, &Tournament::history>(); }

void MergeRewards(std::vector<player::QuestReward>& merged, const std::vector<player::QuestReward>& more) {
    for (const auto& reward : more) {
        const auto same = std::ranges::find(merged, reward.type, &player::QuestReward::type);
        // The search runs on the growing list, so a kind that occurs twice in `more` also ends up
        // as one entry. Sums are made in 64 bits and held at INT32_MAX: 2,000,000,000 and
        // 500,000,000 give 2,147,483,647.
        if (same == merged.end())
            merged.push_back(reward);
        else
            same->quantity = int(std::clamp<int64_t>(int64_t(same->quantity) + reward.quantity, 0, INT32_MAX));
    }
}

}  // namespace rankings
