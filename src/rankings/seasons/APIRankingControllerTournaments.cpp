/*
 * Sends the tournament requests and keeps what their answers say in the settings, the player's
 * profile and the static state of TournamentPopup. The requests share ProcessDataTour, which hands
 * the raw answer on as text and deals with failures in one place. UpdateTourData notices a change
 * of tournament, puts the old stars and gifts aside and starts the new count.
 * CheckOldPersonalReward later pays from what was put aside, and needs the reward table that
 * FilterRewardTournament stores.
 */
#include "config/MultiplierSystem.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestRules.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingClient.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRewardPopup.h"
#include "rankings/tournaments/TournamentRules.h"

namespace rankings {

using player::PlayerDataService;

namespace {

constexpr int NoTournamentRuns = -5;

player::PlayerDataModel& Contestant() { return *PlayerDataService::Instance()->GetPlayerData(); }

// A request's data: who asks, then the rest.
Json FromContestant(std::initializer_list<Json::Member> more) {
    // A contestant without an id sends an empty one. The further members are set afterwards, so
    // one of the same name would replace it.
    auto data = Json::Object({{"appsflyer_id", Contestant().appsflyer_id.value_or("")}});
    for (const auto& [name, value] : more) data.Set(name, value);
    return data;
}

// Of the ids, which are all that the service asks for, only the beginning.
void LogTournamentError(int code, Json data) {
    for (const char* id : {"appsflyer_id", "facebook_id"})
        if (data.Has(id)) data.Set(id, data[id].Text().substr(0, 4) + "...");
    Log::Error(code == -2   ? "Tournament user not found: " + data["appsflyer_id"].Text()
               : code == -4 ? "Tournament cannot connect: " + data.Write()
               : code == -3 ? "Tournament Api data error: " + data.Write()
                            : "Ranking Api Unexpected error: " + data.Write());
}

// Stars and gifts begin anew; what was reached and not opened is given at the next home.
void LeaveTournament(player::PlayerDataModel& profile) {
    // Each exchange moves a count over and clears it in one step: 40 stars become the old
    // tournament's 40 and the new one starts at 0. What an earlier tournament had left here is
    // overwritten.
    profile.crownsOldTournament = std::exchange(profile.crownsTournament, 0);
    profile.oldClaimedPersonalReward = std::exchange(profile.claimedPersonalReward, 0);
    Settings::SetText(APIRankingController::OLD_TOUR_ID, TournamentId());
    Settings::SetText(APIRankingController::OLD_TOUR_NAME, TournamentName());
    player::GlobalService::Instance()->tournamentRank = 0;
}

}  // namespace

void APIRankingController::ProcessDataTour(const std::string& url, Json data, OnText onSuccess, OnText onError) {
    const auto take = [=](const ResultData& result) {
        // The answer goes on unparsed, since callers read different records from it.
        if (result.result_code == ResultData::Success) return onSuccess(result.rawdata);
        if (result.result_code == NoTournamentRuns) {
            // Stored before onError is called, so a handler can already read the date from the
            // settings. This outcome is an expected one and is not logged as an error.
            if (const auto next = TourNotFoundData::CreateFronJson(result.rawdata))
                Settings::SetText(NEXT_TOUR_DATE, next->next_tournament_date);
            return onError(result.detail);
        }
        onError(result.detail);
        LogTournamentError(result.result_code, data);
    };
    Api()->SendRequest<ResultData>(url, data, {this, take});
}

void APIRankingController::CheckTournament(const std::string& nameNe, const std::string& tourId, OnText onSuccess,
                                           OnText onError) {
    ProcessDataTour(uriTournament + "api/checkTournament",
                    FromContestant({{"tournament_id", tourId},
                                    {"facebook_id", Contestant().facebook_id},
                                    {"name", nameNe},
                                    {"country", config::GeoLocationManager::Instance()->GetCountryCode()},
                                    {"multiplier", config::MultiplierSystem::Instance()->CurrentMultiplier()},
                                    {"first_score", Contestant().first_score}}),
                    onSuccess, onError);
}

void APIRankingController::CheckCurRank(const std::string& tourId, OnText onSuccess, OnText onError) {
    // timeCheckCurTour starts at -35, so the first check goes through even at time 0. After a
    // check at 10 s, calls up to and including 13 s get "".
    if (Time::Real() - timeCheckCurTour <= 3) return onSuccess("");
    // Set when asking rather than on the answer, so a slow or failed request holds back the next
    // one too.
    timeCheckCurTour = Time::Real();
    ProcessDataTour(uriTournament + "api/checkRank", FromContestant({{"tournament_id", tourId}}), onSuccess, onError);
}

void APIRankingController::UpdateScore(const std::string& tourId, int score) {
    // With both callbacks empty, a failure shows in the log at most.
    ProcessDataTour(uriTournament + "api/updateScore", FromContestant({{"tournament_id", tourId}, {"score", score}}),
                    {}, {});
}

void APIRankingController::ClaimReward(const std::string& tourId, OnText onSuccess, OnText onError) {
    ProcessDataTour(uriTournament + "api/claimReward", FromContestant({{"tournament_id", tourId}}), onSuccess, onError);
}

void APIRankingController::UpdateName(const std::string& nameNe, OnText onSuccess) {
    ProcessDataTour(uriTournament + "api/updateName",
                    FromContestant({{"facebook_id", Contestant().facebook_id},
                                    {"name", nameNe},
                                    {"country", config::GeoLocationManager::Instance()->GetCountryCode()},
                                    {"multiplier", config::MultiplierSystem::Instance()->CurrentMultiplier()}}),
                    onSuccess, {});
}

void APIRankingController::GetRewardConfig(OnText onSuccess) {
    ProcessDataTour(uriTournament + "api/getRewards", Json::Object(), onSuccess, {});
}

void APIRankingController::CheckNextTournament(Callback<> onSuccess) {
    const auto next = Settings::GetText(NEXT_TOUR_ID);
    // With no next tournament known, nothing is sent and onSuccess is not called.
    if (next.empty()) return;
    const LoadingWait wait(3);  // a silent server must not keep the player here
    const auto take = [=](const std::string& text) {
        // The request can succeed and its text still be refused. That is logged as a data error,
        // and onSuccess is not called.
        if (!TakeTournamentAnswer(text))
            return LogTournamentError(ResultData::DataError, Json::Object({{"tournament_id", next}}));
        onSuccess();
    };
    CheckTournament(Contestant().tournamentUsername.value_or(""), next, wait.Then({this, take}), wait.Then());
}

void APIRankingController::UpdateTourData(const TournamentResponseData& resData) {
    auto& profile = Contestant();
    // An answer without an id does not count as a change, and one with the same id just refreshes
    // the settings below.
    if (!resData.tournament_id.empty() && profile.tournament_id != resData.tournament_id) {
        // Must come before the new id and name are stored, because LeaveTournament files the
        // current ones as the old. In a first tournament there is nothing to leave.
        if (!TournamentId().empty()) LeaveTournament(profile);
        // Added rather than assigned: after LeaveTournament the count is 0, while without a
        // tournament before this one the stars already counted are kept.
        profile.crownsTournament +=
            TakeStarsWithin(DateTime::Parse(resData.start_time), DateTime::Parse(resData.end_time));
        profile.tournament_id = resData.tournament_id;
        profile.NeedSave();
        PlayerDataService::Instance()->ForceSave(true);
    }
    // An empty start, end or name keeps the value stored earlier. The next id and date below are
    // written even when empty, so a next tournament that is no longer announced is forgotten.
    if (!resData.start_time.empty()) Settings::SetText(TOUR_START_TIME, resData.start_time);
    if (!resData.end_time.empty()) Settings::SetText(TOUR_END_TIME, resData.end_time);
    if (!resData.season_name.empty()) Settings::SetText(TOUR_NAME, resData.season_name);
    // REG_USER is no particular tournament, so it is stored as empty, and CheckNextTournament then
    // has nothing to ask for.
    Settings::SetText(NEXT_TOUR_ID, resData.next_tournament_id == REG_USER ? "" : resData.next_tournament_id);
    Settings::SetText(NEXT_TOUR_DATE, resData.next_tournament_date);
    // Compared with the id set above. If the setting already holds this tournament's id,
    // showTourPopup keeps its value.
    if (Settings::GetText(CHECK_TOUR_POPUP) != profile.tournament_id)
        TournamentPopup::showTourPopup = resData.status == 2;
    TournamentPopup::tournamentStatus = resData.status;
    TournamentPopup::isRankRewardClaimed = resData.is_claimed;
    Settings::Flush();
}

void APIRankingController::FilterRewardTournament(TournamentResponseData resData) {
    // Both tables are needed; if either is absent, those in TournamentPopup stay as they were.
    if (!resData.tour_reward || !resData.personal_reward) return;
    for (auto& band : *resData.tour_reward) DropUnusableRewards(band.reward);
    for (auto& gift : *resData.personal_reward) DropUnusableRewards(gift.reward);
    TournamentPopup::rewards = std::move(*resData.tour_reward);
    TournamentPopup::personalRewards = std::move(*resData.personal_reward);
}

void APIRankingController::CheckOldPersonalReward() {
    // The table has to be there already, so FilterRewardTournament must have stored one before
    // this is called.
    const auto& tiers = *TournamentPopup::personalRewards;
    auto& profile = Contestant();
    // With tiers at 10, 30 and 60 stars, 40 old stars and one gift opened, tier 1 is reached and
    // tier 2 is not, so the gift for 30 is paid. The count of opened gifts serves as the index of
    // the next one, and the bound ends the loop after the last tier.
    const auto isReached = [&](size_t tier) {
        return tier < tiers.size() && profile.crownsOldTournament >= tiers[tier].totalStar;
    };
    if (profile.claimedPersonalReward >= std::ssize(tiers) || !isReached(profile.oldClaimedPersonalReward)) return;

    std::vector<player::QuestReward> merged;
    // Stops at the first tier that is not reached, which relies on totalStar rising from tier to
    // tier.
    for (size_t tier = profile.oldClaimedPersonalReward; isReached(tier); ++tier)
        MergeRewards(merged, tiers[tier].reward);
    // Cleared after the loop, because isReached reads the old stars through the profile, and
    // before paying, so that a second call does not pay the same gifts again.
    profile.oldClaimedPersonalReward = profile.crownsOldTournament = 0;  // in the same save as what they pay
    for (const auto& reward : merged) player::Reward(reward, "tour");
    PlayerDataService::Instance()->ForceSave(true);
    TournamentRewardPopup::Open(merged, 0);
}

}  // namespace rankings
