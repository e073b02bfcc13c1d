// The answers of the ranking service, and what they hold of battle seasons. Field names are the keys on the wire.
#pragma once
#include "rankings/Room.h"

namespace rankings {

struct UserRankingModel {
    std::string facebook_id, facebook_name, country;
    int level = 0, battle_points = 0, total_battle = 0, total_win = 0;
    std::string avatarType, avatarFrameType, subFrameType;
    static void Describe(TypeBuilder<UserRankingModel>& t);
};

// What a band of final ranks wins.
struct SeasonReward {
    int rank = 0;  // its last
    std::string rank_frame;
    std::vector<std::string> avatar;
    int diamond = 0, coin = 0;
    std::vector<int> songs;  // never granted
    static void Describe(TypeBuilder<SeasonReward>& t);
};

struct SeasonRanking {
    int season = 0;
    std::string detail, status;
    int total_players = 0;
    uint64_t time_start = 0, time_end = 0;
    int duration = 0;  // days
    std::vector<SeasonReward> season_rewards;
    static void Describe(TypeBuilder<SeasonRanking>& t);
};

struct RankCollect {
    int season = 0, battle_points = 0, rank = 0;
    static void Describe(TypeBuilder<RankCollect>& t);
};

struct AvatarCollect {
    std::vector<std::string> avatarTypes, avatarFrameTypes;
    static void Describe(TypeBuilder<AvatarCollect>& t);
};

struct ResultData {
    static constexpr int Success = 1;
    static constexpr int DataError = -3;  // also when no answer has come, or one that cannot be read

    int result_code = DataError;
    std::string detail;   // the server's message, or the transport's
    std::string rawdata;  // of tournaments: JSON
    static void Describe(TypeBuilder<ResultData>& t);
};

struct ResultDataTop100 : ResultData {
    std::optional<std::vector<UserRankingModel>> data;
    static void Describe(TypeBuilder<ResultDataTop100>& t);
};

struct ResultDataSession : ResultData {
    std::optional<SeasonRanking> data;  // there when the code is Success
    int64_t time_left = 0;              // milliseconds
    static void Describe(TypeBuilder<ResultDataSession>& t);
};

struct ResultDataUserSeason : ResultData {
    static constexpr int Granted = 2, NothingToGrant = 3;

    int final_rank = 0, season = 0, current_season = 0;
    std::optional<SeasonReward> data;  // there when the code is Granted
    static void Describe(TypeBuilder<ResultDataUserSeason>& t);
};

struct ResultDataIndexMe : ResultData {
    int rank_me = 0, battle_points = 0;
    static void Describe(TypeBuilder<ResultDataIndexMe>& t);
};

struct ResultDataScore : ResultData {
    int season = 0;
    static void Describe(TypeBuilder<ResultDataScore>& t);
};

struct ResultAllAvatarId : ResultData {
    std::vector<std::string> data;
    static void Describe(TypeBuilder<ResultAllAvatarId>& t);
};

// The reward of a band, in words.
struct PromotionText {
    int rank = -1;      // its first; -1: no band
    int rewardIdx = 0;  // its place among the bands, which picks the chest
    std::string title, content;
};

enum class ERankBMItem : int { RankItem = 0, Promotion = 1, Loading = 2 };

// A row of a season's list.
struct RankingBattleModeModel {
    ERankBMItem typeItem = ERankBMItem::RankItem;
    PromotionText promotionData;
    int rank = 0;
    std::string id, name, avatar;
    int level = 0, battlePoints = 0;
    std::string country;
};

}  // namespace rankings
