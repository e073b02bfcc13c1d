/*
 * Sends the season requests and folds their answers into the player's record, the save and the
 * message bus. A season answer fills seasonRewards and the promotion texts and moves the record to
 * the server's season. A claim runs from GetUserSeason through TakeUserSeason to Grant, which
 * marks the season as claimed, pays, saves and then reports to the server, in that order. The map
 * of running claims keeps a season from being asked for twice at once. The frame is stored as one
 * text in the record and split into its two parts whenever it is read.
 */
#include "rankings/seasons/APIRankingController.h"

#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "config/GameConst.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "player/profile/PlayerDataService.h"
#include "player/wallet/CurrencyService.h"
#include "rankings/seasons/APIRankingClient.h"
#include "rankings/seasons/SeasonHistory.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;

namespace {

constexpr size_t TopListSize = 100;

player::PlayerDataModel& SeasonPlayer() { return *PlayerDataService::Instance()->GetPlayerData(); }

// The player's id is all that the service asks for, so only its beginning goes into the log.
std::string ForLog(Json data) {
    // An id "1234567" is logged as "1234...".
    data.Set("facebook_id", data["facebook_id"].Text().substr(0, 4) + "...");
    return data.Write();
}

// Where there is a wallet, players see and spend no other coins.
void PayCoins(int coins, int season) {
    const auto wallet = player::CurrencyService::Current();
    if (!wallet) return PlayerDataService::Instance()->AddCoin(coins);
    wallet->ModifyCurrency(player::CurrencyType::Coin, coins,
                           {.ModifyReason = "season_reward", .ModifySourceId = ToText(season), .InstanceUpdate = true});
}

// True for success; any other code is logged.
bool Succeeded(const ResultData& result, const std::string& request) {
    if (result.result_code == ResultData::Success) return true;
    Log::Error((result.result_code == -102                    ? "Ranking Api network error: "
                : result.result_code == -101                  ? "Ranking Api error in callback: "
                : result.result_code == ResultData::DataError ? "Ranking Api data error: "
                                                              : "Ranking Api Unexpected error: ") +
               request);
    return false;
}

// Used where a code promises data that did not come. The branch for success is then not entered,
// so the code in it may dereference result.data without a check.
void MarkIncomplete(ResultData& result) {
    result.result_code = ResultData::DataError;
    result.detail = "The answer has no data.";
}

std::string ContentOf(const SeasonReward& band, int weeks) {
    std::string content;
    const auto add = [&](const char* key, const auto&... values) {
        content += Format(APIRankingController::formatDash, Format(Localization::Get(key), values...));
    };
    if (!band.rank_frame.empty()) add("914", weeks);
    Dictionary<std::string, int> rarities;
    // Avatars are counted by rarity rather than listed: two Epic ids and one Rare id give two
    // lines, with the counts 2 and 1.
    for (const auto& id : band.avatar) ++rarities[APIRankingController::GetStorageAvatar(id)];
    for (const auto& [rarity, count] : rarities) add("915", rarity, count);
    // Bands that come through FetchSeasonRanking have their diamonds set to 0, so they get no such
    // line.
    if (band.diamond > 0) add("917", band.diamond);
    return content;
}

}  // namespace

void APIRankingController::Initialize(std::string url, std::string urlTournament, std::string key) {
    uriBattleRanking = std::move(url);
    uriTournament = std::move(urlTournament);
    Api()->Initialize(std::move(key));
    // The methods below dereference the service's player data, so the service has to be
    // initialized before them.
    if (const auto service = PlayerDataService::Instance(); !service->IsInit()) service->Init();
    Object()->GetOrAddComponent<battle::OnlineAnalyticHelper>();
}

Ref<APIRankingClient> APIRankingController::Api() {
    if (!api) api = Object()->GetOrAddComponent<APIRankingClient>();
    return api;
}

// ---- the season

void APIRankingController::FetchSeasonRanking(Callback<ResultDataSession> callback) {
    const auto url = uriBattleRanking + "api/fetchSeason";
    const auto take = [=, this](ResultDataSession result) {
        // Comes before Succeeded, so that a success without data is logged as an error and the
        // callback sees DataError too.
        if (result.result_code == ResultData::Success && !result.data) MarkIncomplete(result);
        if (Succeeded(result, url)) {
            // Cleared before TakeSeason copies the bands, so the promotion texts name no diamonds,
            // and the callback sees zeros as well. What a claim pays is read from the claim's own
            // answer in Grant.
            for (auto& band : result.data->season_rewards) band.diamond = band.coin = 0;
            TakeSeason(*result.data);
            MessageBus::Announce({MessageBusType::GetSeasonData, result.time_left});
        }
        callback(result);
    };
    Api()->SendRequest<ResultDataSession>(url, nullptr, {this, take});
}

void APIRankingController::TakeSeason(const SeasonRanking& season) {
    serverSeason = season.season;
    seasonRewards = season.season_rewards;
    SeasonDuration = season.duration;
    const auto record = RankingData();
    // Compared before UpdateSeason, which can move curSeason and would then hide that the season
    // has changed.
    const bool isNew = record->curSeason != serverSeason;
    UpdateSeason(*record, serverSeason);
    // A list that has been built is kept. With fewer than four bands it stays empty, and the next
    // season answer tries again.
    if (promotions.empty()) SetupPromotion();
    // A frame is worn for the season after the one that won it.
    const auto hasWonIt = [this](const auto& entry) {
        // With serverSeason 8, the frame stays on if the history has a claimed entry for season 7
        // with a rank above 0. An older win, an open claim or a rank of 0 or less does not keep
        // it.
        return entry.season == serverSeason - 1 && entry.claimed && entry.rank > 0;
    };
    // An empty history proves nothing about the frame, so it is left as it is.
    if (!record->history.empty() && std::ranges::none_of(record->history, hasWonIt)) SetFrame("");
    if (!isNew) return;
    SeasonPlayer().NeedSave();  // the next claim asks for this season
    PlayerDataService::Instance()->Save();
}

// The first three bands are the medals, which need no words.
void APIRankingController::SetupPromotion() {
    // Returns before the clear, so too short a list of bands leaves the earlier promotions
    // standing.
    if (seasonRewards.size() < 4) return;
    promotions.clear();
    for (size_t i = 3; i < seasonRewards.size(); ++i) {
        const auto& band = seasonRewards[i];
        // The last rank of the band before. It is held below INT32_MAX because 1 is added to it in
        // the next steps, which would overflow for a band that is open to the end.
        const int before = std::min(seasonRewards[i - 1].rank, INT32_MAX - 1);
        const bool isLast = i + 1 == seasonRewards.size();
        // With band ranks 1, 2, 3, 10, 50, 100 and 1000, the fourth band reads 1 to 10, as it
        // takes in the medals, the next ones 11 to 50 and 51 to 100. The last is titled by the
        // rank it lies beyond, 100, and its first rank is 101.
        const int first = !isLast && band.rank <= 10 ? 1 : before + 1;
        const auto title =
            isLast ? Format(Localization::Get("918"), before) : Format(Localization::Get("913"), first, band.rank);
        // The second value is the position in the list, from 0, taken before the entry is added.
        // The weeks are rounded down: a duration of 30 gives 4.
        promotions.push_back({first, int(promotions.size()), title, ContentOf(band, SeasonDuration / 7)});
    }
}

void APIRankingController::GetTop100(Callback<ResultDataTop100> callback) {
    const auto url = uriBattleRanking + "api/top";
    const auto take = [=, this](ResultDataTop100 result) {
        // A success without a list keeps the old one and announces nothing, but the callback still
        // gets the result.
        if (Succeeded(result, url) && result.data) {
            if (result.data->size() > TopListSize) result.data->resize(TopListSize);
            listTopUser = result.data;
            MessageBus::Announce({MessageBusType::GetTop100});
        }
        callback(result);
    };
    Api()->SendRequest<ResultDataTop100>(url, nullptr, {this, take});
}

void APIRankingController::GetRankMe(Callback<ResultDataIndexMe> callback) {
    const auto data = Json::Object({{"facebook_id", SeasonPlayer().facebook_id}});
    const auto take = [=, this](const ResultDataIndexMe& result) {
        if (Succeeded(result, ForLog(data))) {
            // The record is fetched again when the answer arrives, since another may have taken
            // its place while the request was under way.
            RankingData()->curPoints = result.battle_points;
            UpdateRank(*RankingData(), result.rank_me);
            MessageBus::Announce({MessageBusType::GetUserRank});
        }
        // Stands outside the branch for success, so it also runs after a failed request, and
        // before the callback.
        PlayerDataService::Instance()->ForceSave(true);
        callback(result);
    };
    Api()->SendRequest<ResultDataIndexMe>(uriBattleRanking + "api/rankMe", data, {this, take});
}

void APIRankingController::PostScore(int point, int index, Callback<ResultDataScore> callback) {
    const auto& profile = SeasonPlayer();
    const auto data = Json::Object({{"facebook_id", profile.facebook_id},
                                    {"facebook_name", profile.facebook_name},
                                    {"battle_points", point},
                                    {"index", index},
                                    {"level", profile.Level()},
                                    {"country", config::GeoLocationManager::Instance()->GetCountryCode()},
                                    {"avatarType", Avatar()},
                                    {"avatarFrameType", Frame()}});
    const auto take = [=](const ResultDataScore& result) {
        // Code 4 is kept out of the error log; the callback gets it like any other code.
        if (result.result_code != 4) Succeeded(result, ForLog(data));
        callback(result);
    };
    Api()->SendRequest<ResultDataScore>(uriBattleRanking + "api/postScore", data, {this, take});
}

void APIRankingController::UpdateProfileFull(int level, const std::string& country, const std::string& curAvatar,
                                             const std::string& curFrame, Callback<ResultData> callback) {
    const auto data = Json::Object({{"facebook_id", SeasonPlayer().facebook_id},
                                    {"facebook_name", SeasonPlayer().facebook_name},
                                    {"level", level},
                                    {"country", country},
                                    {"avatarType", curAvatar},
                                    {"avatarFrameType", curFrame}});
    const auto take = [=](const ResultData& result) {
        Succeeded(result, ForLog(data));
        callback(result);
    };
    Api()->SendRequest<ResultData>(uriBattleRanking + "api/postProfile", data, {this, take});
}

void APIRankingController::GetAllAvatarID(Callback<std::vector<std::string>> callback) {
    // The result code is not passed on, so the caller sees the list alone, whatever the outcome.
    Api()->SendRequest<ResultAllAvatarId>(uriBattleRanking + "api/getAllAvatar", nullptr,
                                          {this, [=](const ResultAllAvatarId& result) { callback(result.data); }});
}

// ---- its reward

std::vector<int> APIRankingController::CheckIfLastSeasonGetReward() {
    const auto record = RankingData();
    std::vector<int> open;
    for (const auto& entry : record->history)
        if (!entry.claimed) open.push_back(entry.season);
    return open;
}

void APIRankingController::ClaimSeasonReward() {
    auto seasons = CheckIfLastSeasonGetReward();
    // The record's own season is added unless the history already lists it as open, so no season
    // is claimed twice here. With 5 and 6 open and the record at 7, the claims are for 5, 6 and 7.
    if (std::ranges::find(seasons, UserSeason()) == seasons.end()) seasons.push_back(UserSeason());
    for (const int season : seasons) GetUserSeason(season);
}

void APIRankingController::GetUserSeason(int season, Callback<ResultDataUserSeason> callback) {
    if (season == 0) return MessageBus::Announce({MessageBusType::GetUserSeason});
    // The list for a season also marks that its request is under way. The call that makes it one
    // long sends the request; later ones just join it until TakeUserSeason takes the list out. An
    // empty callback is queued as well, because the length is what counts.
    auto& waiting = claims[season];
    waiting.push_back(std::move(callback));
    if (waiting.size() > 1) return;
    const auto data = Json::Object({{"facebook_id", SeasonPlayer().facebook_id}, {"season", season}});
    Api()->SendRequest<ResultDataUserSeason>(
        uriBattleRanking + "api/getUserSeason", data,
        {this, [=, this](const ResultDataUserSeason& result) { TakeUserSeason(season, data, result); }});
}

void APIRankingController::TakeUserSeason(int season, const Json& data, ResultDataUserSeason result) {
    // Taken out before anything is announced or called. A handler that asks for the same season
    // again then starts a new request instead of joining a list that is already being answered.
    // The entry is sure to exist, as GetUserSeason makes it before sending.
    const auto waiting = std::move(claims.extract(season).mapped());
    if (result.result_code == ResultDataUserSeason::Granted && !result.data) MarkIncomplete(result);
    if (result.result_code == ResultDataUserSeason::Granted) {
        Grant(result);
    } else if (result.result_code == ResultDataUserSeason::NothingToGrant) {
        // The namespace is needed: a plain ClaimReward would find the member for tournaments. The
        // season is closed with -1 in place of a final rank, so it is no longer listed as open.
        rankings::ClaimReward(*RankingData(), season, -1);
        PlayerDataService::Instance()->ForceSave(true);
    } else if (result.result_code != -1 && result.result_code != -2) {
        Succeeded(result, ForLog(data));
    }
    MessageBus::Announce({MessageBusType::GetUserSeason});
    for (const auto& callback : waiting) Guarded([&] { callback(result); });
}

void APIRankingController::Grant(const ResultDataUserSeason& result) {
    const auto record = RankingData();
    // The server grants again for as long as the report has not reached it. It must not come before the disk has the
    // reward, also one that was paid a while ago.
    const auto report = [&] {
        // When Wait returns false, nothing is reported. The server then still holds the season as
        // unclaimed, and a later claim can send the report.
        if (Saves::Wait()) ReportClaimedToServer(result.season);
    };
    const auto isPaid = [&](const auto& entry) { return entry.season == result.season && entry.claimed; };
    // A grant for a season that the record has as claimed was paid before, so nothing is paid
    // again and the report alone is repeated.
    if (std::ranges::any_of(record->history, isPaid)) return report();

    // TakeUserSeason has already turned a grant without data into an error, so the data are there.
    const auto& band = *result.data;
    const auto service = PlayerDataService::Instance();
    rankings::ClaimReward(*record, result.season, result.final_rank);  // first: paying may save
    for (const auto& avatar : band.avatar) AddAvatar(*record, avatar);
    // A frame won in season 7 is put on only while season 8 runs; a later claim still pays the
    // rest but leaves the frame alone. The wider type keeps the addition from overflowing at the
    // largest season number.
    if (result.current_season == int64_t(result.season) + 1) SetFrame(band.rank_frame);
    if (band.diamond > 0) service->AddRuby(band.diamond);
    if (band.coin > 0) PayCoins(band.coin, result.season);
    // Has to come before the report, which waits for the saves.
    service->ForceSave(true);
    report();
    MessageBus::Announce({MessageBusType::GetUserSeasonReward, result});
}

void APIRankingController::ReportClaimedToServer(int season, Callback<ResultData> callback) {
    const auto data = Json::Object({{"facebook_id", SeasonPlayer().facebook_id}, {"season", season}});
    const auto take = [=](const ResultData& result) {
        if (Succeeded(result, ForLog(data))) Log::Error("nhan set claimed");
        callback(result);
    };
    Api()->SendRequest<ResultData>(uriBattleRanking + "api/setClaimed", data, {this, take});
}

// ---- the player's record

Shared<player::LocalRankBMData> APIRankingController::RankingData() { return SeasonPlayer().BattleModeRanking(); }

int APIRankingController::GetLastRank() {
    const auto record = RankingData();
    const auto& history = record->history;
    // Without two entries, or with a history that runs ahead of the record, there is no earlier
    // season to tell apart, so the current rank is given.
    if (history.size() < 2 || history.back().season > record->curSeason) return record->curRank;
    // With entries for seasons 5, 6 and 7, a record at season 7 gives the rank of 6, since the
    // last entry is the current season's own. A record at 8 gives the rank of 7.
    return history[history.size() - (history.back().season == record->curSeason ? 2 : 1)].rank;
}

std::string APIRankingController::Frame() {
    CheckIfNeedToCacheFrame();
    return cacheFrame;
}

std::string APIRankingController::SubFrame() {
    CheckIfNeedToCacheFrame();
    return cacheSubFrame;
}

// The record may have been replaced by the cloud's since the parts were taken, so it is split anew each time.
void APIRankingController::CheckIfNeedToCacheFrame() { SplitFrame(); }

void APIRankingController::SplitFrame() {
    const auto& frame = RankingData()->curAvatarFrameType;
    // More than one comma is not a form that can be split, so the parts from the last good split
    // stay.
    if (std::ranges::count(frame, ',') > 1) return;
    const auto comma = frame.find(',');
    // "gold,star" gives "gold" and "star". "gold" has no comma, so the whole text is the frame and
    // the second part is empty.
    cacheFrame = frame.substr(0, comma);
    cacheSubFrame = comma == frame.npos ? "" : frame.substr(comma + 1);
}

void APIRankingController::SetFrame(const std::string& frame) {
    RankingData()->curAvatarFrameType = frame;
    SplitFrame();
}

void APIRankingController::SetAvatar(const std::string& avatar) {
    RankingData()->curAvatarType = avatar;
    SeasonPlayer().NeedSave();
    Settings::SetText(AVATAR_NOTIFICATION_PLAYER_PREFS, Join(RankingData()->allAvatar, "|"));
}

std::string APIRankingController::GetStorageAvatar(const std::string& id) {
    // The first word found wins, in this order and with exact case: "Epic_03" gives "Epic", and an
    // id with both "Common" and "Rare" gives "Common".
    for (const char* rarity : {"Common", "Epic", "Legendary", "Rare", "Facebook"})
        if (id.find(rarity) != id.npos) return rarity;
    return "";
}

std::string APIRankingController::GetUrlAvatar(const std::string& id) {
    // The rarity is one of the fixed words above or empty, so the id alone needs escaping.
    return Format(config::GameConst::formatAvatar(), GetStorageAvatar(id), EscapeUrl(id));
}

}  // namespace rankings
