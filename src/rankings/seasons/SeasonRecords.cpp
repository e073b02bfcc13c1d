/*
 * Lists the fields of the ranking service's records for reading and writing. The plain records are
 * nested in the answers, as SeasonReward is in both SeasonRanking and ResultDataUserSeason.
 * Answers derived from ResultData name it as their base, which brings in the result code and the
 * message. A new field must be listed here as well as declared in its struct.
 */
#include "rankings/seasons/SeasonRecords.h"

namespace rankings {

void UserRankingModel::Describe(TypeBuilder<UserRankingModel>& t) {
    using U = UserRankingModel;
    t.Fields<&U::facebook_id, &U::facebook_name, &U::country, &U::level, &U::battle_points, &U::total_battle,
             &U::total_win, &U::avatarType, &U::avatarFrameType, &U::subFrameType>();
}

void SeasonReward::Describe(TypeBuilder<SeasonReward>& t) {
    using S = SeasonReward;
    t.Fields<&S::rank, &S::rank_frame, &S::avatar, &S::diamond, &S::coin, &S::songs>();
}

void SeasonRanking::Describe(TypeBuilder<SeasonRanking>& t) {
    using S = SeasonRanking;
    t.Fields<&S::season, &S::detail, &S::status, &S::total_players, &S::time_start, &S::time_end, &S::duration,
             &S::season_rewards>();
}

void RankCollect::Describe(TypeBuilder<RankCollect>& t) {
    t.Fields<&RankCollect::season, &RankCollect::battle_points, &RankCollect::rank>();
}

void AvatarCollect::Describe(TypeBuilder<AvatarCollect>& t) {
    t.Fields<&AvatarCollect::avatarTypes, &AvatarCollect::avatarFrameTypes>();
}

// A result that was never filled in keeps DataError as its code, and so does not pass for a
// success.
void ResultData::Describe(TypeBuilder<ResultData>& t) {
    t.Fields<&ResultData::result_code, &ResultData::detail, &ResultData::rawdata>();
}

// The type behind data differs from answer to answer, here a list of players, so it is described
// with each answer and not in the base.
void ResultDataTop100::Describe(TypeBuilder<ResultDataTop100>& t) {
    t.Base<ResultData>();
    t.Field<&ResultDataTop100::data>();
}

void ResultDataSession::Describe(TypeBuilder<ResultDataSession>& t) {
    t.Base<ResultData>();
    t.Fields<&ResultDataSession::data, &ResultDataSession::time_left>();
}

void ResultDataUserSeason::Describe(TypeBuilder<ResultDataUserSeason>& t) {
    using R = ResultDataUserSeason;
    t.Base<ResultData>();
    t.Fields<&R::final_rank, &R::season, &R::current_season, &R::data>();
}

void ResultDataIndexMe::Describe(TypeBuilder<ResultDataIndexMe>& t) {
    t.Base<ResultData>();
    t.Fields<&ResultDataIndexMe::rank_me, &ResultDataIndexMe::battle_points>();
}

void ResultDataScore::Describe(TypeBuilder<ResultDataScore>& t) {
    t.Base<ResultData>();
    t.Field<&ResultDataScore::season>();
}

void ResultAllAvatarId::Describe(TypeBuilder<ResultAllAvatarId>& t) {
    t.Base<ResultData>();
    t.Field<&ResultAllAvatarId::data>();
}

}  // namespace rankings
