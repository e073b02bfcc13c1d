// The client of the ranking service, which runs the battle seasons and the tournaments. It keeps what is known of the
// season, moves the player's record along, grants a finished season's reward, and mirrors a tournament in the settings.
//
// The start calls Initialize. Screens learn of answers by the messages named below, which come after the state has been
// stored, or by a callback, which comes in every outcome and before the message. Nothing is repeated or cancelled.
#pragma once
#include "app/Singletons.h"
#include "engine/data/Json.h"
#include "player/profile/FeatureRecords.h"
#include "rankings/seasons/SeasonRecords.h"

namespace rankings {

class APIRankingClient;
struct TournamentResponseData;

class APIRankingController : public app::MonoSingleton<APIRankingController> {
public:
    // Keys of the settings.
    static constexpr auto TOUR_START_TIME = "tournament_starttime";
    static constexpr auto TOUR_END_TIME = "tournament_endtime";
    static constexpr auto NEXT_TOUR_ID = "next_tournament_id";
    static constexpr auto TOUR_NAME = "tournament_name";
    static constexpr auto NEXT_TOUR_DATE = "next_tournament_date";
    static constexpr auto NEXT_TOUR_STARS = "next_tournament_stars";  // when each was earned
    static constexpr auto OLD_TOUR_ID = "old_tournament_id";
    static constexpr auto OLD_TOUR_NAME = "old_tournament_name";
    static constexpr auto CHECK_TOUR_POPUP = "popup_tournament";
    static constexpr auto AVATAR_NOTIFICATION_PLAYER_PREFS = "AVATAR_NOTIFICATION_PLAYER_PREFS";

    static constexpr auto REG_USER = "reg_this_user";  // in place of a tournament's id: whichever runs
    static constexpr auto formatDash = "- {0}\n";

    void Initialize(std::string url, std::string urlTournament, std::string key);

    // ---- the season

    // GetSeasonData, with the milliseconds that are left as an int64_t.
    void FetchSeasonRanking(Callback<ResultDataSession> callback = {});
    void GetTop100(Callback<ResultDataTop100> callback = {});   // GetTop100
    void GetRankMe(Callback<ResultDataIndexMe> callback = {});  // GetUserRank
    // `index` is the player's place in the battle, from 0.
    void PostScore(int point, int index, Callback<ResultDataScore> callback = {});
    void UpdateProfileFull(int level, const std::string& country, const std::string& curAvatar,
                           const std::string& curFrame, Callback<ResultData> callback = {});
    void GetAllAvatarID(Callback<std::vector<std::string>> callback);
    void SetupPromotion();

    std::optional<std::vector<UserRankingModel>> listTopUser;  // the best first; none before the first answer
    std::vector<SeasonReward> seasonRewards;                   // by rising rank, without their diamonds and coins
    std::vector<PromotionText> promotions;
    int SeasonDuration = 0;
    int serverSeason = 0;

    // ---- its reward

    // The claims for all seasons that are open, and for the record's. Call it before FetchSeasonRanking, which moves
    // the record on.
    void ClaimSeasonReward();
    // GetUserSeasonReward with the ResultDataUserSeason when it has paid, and GetUserSeason in any case. A call for a
    // season whose claim is under way shares its answer. Season 0 is not asked for, and calls nobody back.
    void GetUserSeason(int season, Callback<ResultDataUserSeason> callback = {});
    void ReportClaimedToServer(int season, Callback<ResultData> callback = {});
    std::vector<int> CheckIfLastSeasonGetReward();  // the seasons that are not claimed, the oldest first

    // ---- the player's record

    Shared<player::LocalRankBMData> RankingData();
    int Rank() { return RankingData()->curRank; }
    int Point() { return RankingData()->curPoints; }
    int UserSeason() { return RankingData()->curSeason; }
    int GetLastRank();  // of the season before, where there was one
    std::string Avatar() { return RankingData()->curAvatarType; }
    std::string Frame();
    std::string SubFrame();
    void SetAvatar(const std::string& avatar);  // all that he owns then count as seen
    void SetFrame(const std::string& frame);    // "frame" or "frame,subFrame"

    static std::string GetStorageAvatar(const std::string& id);  // its rarity, "" when it names none
    static std::string GetUrlAvatar(const std::string& id);

    // ---- tournaments; onSuccess gets the JSON of a TournamentResponseData, onError the server's message

    using OnText = Callback<std::string>;
    void CheckTournament(const std::string& nameNe, const std::string& tourId, OnText onSuccess, OnText onError);
    // Within 3 s of the last one it answers "" at once: nothing new.
    void CheckCurRank(const std::string& tourId, OnText onSuccess, OnText onError);
    void UpdateScore(const std::string& tourId, int score);  // by how much a record has grown
    void ClaimReward(const std::string& tourId, OnText onSuccess, OnText onError);
    void UpdateName(const std::string& nameNe, OnText onSuccess);
    void GetRewardConfig(OnText onSuccess);
    // Moves on to the next tournament where one is known, behind the loading overlay; a failure leaves that standing.
    void CheckNextTournament(Callback<> onSuccess);
    void UpdateTourData(const TournamentResponseData& resData);
    // Keeps the tables of rewards in TournamentPopup, without the kinds whose feature is off.
    void FilterRewardTournament(TournamentResponseData resData);
    // Grants the gifts that were reached and not opened in the tournament before.
    void CheckOldPersonalReward();

    static void Describe(TypeBuilder<APIRankingController>& t) { t.Base<MonoSingleton>(); }

private:
    Ref<APIRankingClient> Api();
    void TakeSeason(const SeasonRanking& season);
    void TakeUserSeason(int season, const Json& data, ResultDataUserSeason result);
    void Grant(const ResultDataUserSeason& result);
    void CheckIfNeedToCacheFrame();
    void SplitFrame();
    void ProcessDataTour(const std::string& url, Json data, OnText onSuccess, OnText onError);

    std::string uriBattleRanking, uriTournament;  // both end in "/"
    std::string cacheFrame, cacheSubFrame;
    double timeCheckCurTour = -35;
    Ref<APIRankingClient> api;
    std::map<int, std::vector<Callback<ResultDataUserSeason>>> claims;  // under way, by season
};

}  // namespace rankings
