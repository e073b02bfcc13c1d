// What the tournament's screen and its two cards agree on. What is known of the tournament stands in the statics of
// TournamentPopup, in the settings that APIRankingController writes, and in the profile.
#pragma once
#include "engine/base/DateTime.h"
#include "rankings/tournaments/TournamentRecords.h"

namespace rankings {

// 0 to 2 for the first three ranks, 3 up to the tenth, 4 for all others and for none.
int RankGroup(int rank);
std::optional<TournamentReward> BandOf(int rank);  // from 1; none beyond the last band

std::string TournamentId();  // the profile's
std::string TournamentName();
std::optional<DateTime> SavedTournamentTime(const char* key);  // on the device's clock
DateTime TournamentNow();                                      // the server's time, likewise
std::string TimeLeftText(Span left);

// Stars that were earned after the player's tournament and before he joined another count for the one in whose time
// they fall. Taking them also drops those of earlier ones, which he has passed over.
void KeepStarForLater(DateTime earned);
int TakeStarsWithin(std::optional<DateTime> start, std::optional<DateTime> end);

bool IsMilestoneClaimable();
float MilestoneProgress(const std::vector<TournamentPersonalReward>& milestones, int stars);
// Kinds that are none, or whose feature is off, and amounts that are no gift.
void DropUnusableRewards(std::vector<player::QuestReward>& rewards);

// Stores the answer of a check with its ranking and the player's place. None for a text that is no such answer.
std::optional<TournamentResponseData> TakeTournamentAnswer(const std::string& text);
int OwnTournamentPlace();  // in the ranking that is held, from 1; 0 when he is not in it

// Shows the loading overlay; the callbacks that it gives take it down before they go on, also when their owner has
// gone.
struct LoadingWait {
    explicit LoadingWait(float seconds = 0);  // 0: the configured time-out
    Callback<std::string> Then(Callback<std::string> next = {}) const;
};

}  // namespace rankings
