/*
 * Ties the records' fields to the reader and works out the orders in which rankings are listed.
 * Results that were read pass through DropEmpty, which matters because SortBy and the comparers
 * dereference entries without a check. The orders are built from LargerFirst, either on a weighted
 * sum or on a chain of tie-breakers.
 */
#include "rankings/songs/RankingRecords.h"

#include "config/MultiplierSystem.h"
#include "engine/base/Text.h"

namespace rankings {

namespace {

// Gives -1 for (5, 3), 1 for (3, 5) and 0 for equal values. Comparing instead of subtracting keeps
// far apart values from overflowing.
int LargerFirst(int64_t x, int64_t y) { return (x < y) - (x > y); }
// 3 crowns, level 12 and 45 stars give 30000 + 1200 + 45 = 31245. The parts are weights and not
// separate digits: level 100 weighs as much as one crown. The sum is formed in 64 bits and then
// cut to 32.
int SumOf(int64_t crowns, int64_t level, int64_t stars = 0) { return int32_t(crowns * 10000 + level * 100 + stars); }
// An entry with crowns but no stars counts as its crowns plus 3, so 2 crowns rank like 5 stars.
// Stars other than 0 are taken as they are.
int64_t EffectiveStars(const InfoPlayerInSong& entry) {
    return entry.star == 0 && entry.crown > 0 ? int64_t(entry.crown) + 3 : entry.star;
}

}  // namespace

void Describe(EnumBuilder<LDTabType>& e) { e.Values<LDTabType::FRIENDS, LDTabType::GLOBAL>(); }

void SmallRankPlayerSongModel::Describe(TypeBuilder<SmallRankPlayerSongModel>& t) {
    t.Fields<&SmallRankPlayerSongModel::Key, &SmallRankPlayerSongModel::Value>();
}

void OnePlayerRankingData::Describe(TypeBuilder<OnePlayerRankingData>& t) {
    using O = OnePlayerRankingData;
    t.Fields<&O::id, &O::name, &O::level, &O::totalStar, &O::totalCrown, &O::multiplier, &O::country, &O::rank,
             &O::new_rank>();
}

// An existing new_rank wins even when it is empty. Otherwise rank is copied into _rankDict on
// demand, and a differing count is the only sign that the copy is stale. With neither list the
// result is an empty dictionary. The reference points into this record, so it must not outlive it.
const OnePlayerRankingData::Results& OnePlayerRankingData::RankDict() {
    if (new_rank) return *new_rank;
    if (rank && rank->size() != _rankDict.Count()) {
        _rankDict.Clear();
        for (const auto& result : *rank) _rankDict.Set(result.Key, result.Value);
    }
    return _rankDict;
}

// Inside the parentheses the names mean the parameters, so the fallback for scoreMult doesn't
// depend on the order in which members are set. The default constructor has no such fallback and
// leaves 0.
InfoPlayerInSong::InfoPlayerInSong(std::string id, std::string name, int crown, int star, int score, int scoreMult,
                                   int multiplier, int level, std::string country)
    : player_id(std::move(id)),
      player_name(std::move(name)),
      star(star),
      crown(crown),
      score(score),
      scoreMult(scoreMult == 0 ? score : scoreMult),
      multiplier(multiplier),
      level(level),
      country(std::move(country)) {}

void InfoPlayerInSong::Describe(TypeBuilder<InfoPlayerInSong>& t) {
    using I = InfoPlayerInSong;
    t.Fields<&I::player_id, &I::player_name, &I::star, &I::crown, &I::score, &I::scoreMult, &I::multiplier, &I::level,
             &I::country>();
}

// Fills a second dictionary, so that nothing is removed from the one being walked. The records
// themselves are shared, not cloned.
void CloudFriendDataResult::DropEmpty() {
    Friends kept;
    for (const auto& [id, record] : data)
        if (record) kept.Set(id, record);
    data = std::move(kept);
}

void CloudFriendDataResult::Describe(TypeBuilder<CloudFriendDataResult>& t) {
    using C = CloudFriendDataResult;
    t.Fields<&C::result_code, &C::extra, &C::data, &C::server_time>();
    // Runs once the fields are filled, so that users of data can dereference each friend.
    t.AfterRead<&C::DropEmpty>();
}

void GlobalRankingPlayer::Describe(TypeBuilder<GlobalRankingPlayer>& t) {
    using G = GlobalRankingPlayer;
    t.Fields<&G::level, &G::total_ranking, &G::total_crown, &G::total_star, &G::user_id, &G::user_name, &G::country>();
}

void GlobalRankingData::Describe(TypeBuilder<GlobalRankingData>& t) {
    using G = GlobalRankingData;
    t.Fields<&G::data, &G::extra, &G::index_me, &G::result_code, &G::server_time>();
    t.AfterRead<&G::DropEmpty>();
}

void UserGlobalBySong::Describe(TypeBuilder<UserGlobalBySong>& t) {
    using U = UserGlobalBySong;
    t.Fields<&U::facebook_id, &U::facebook_name, &U::level, &U::score, &U::rank, &U::multiplier, &U::country>();
}

void SongRankingGlobal::Describe(TypeBuilder<SongRankingGlobal>& t) {
    t.Fields<&SongRankingGlobal::result_code, &SongRankingGlobal::index_me, &SongRankingGlobal::data>();
    t.AfterRead<&SongRankingGlobal::DropEmpty>();
}

// ---- orders

int CompareInfoPlayerInSong::Compare(const InfoPlayerInSong& x, const InfoPlayerInSong& y) {
    const bool isMultiplied = config::MultiplierSystem::Instance()->IsUsingMultiplier();
    // The first criterion that differs decides: with equal scores, 2 crowns against 1 give -1 and
    // x comes first.
    for (const int order : {isMultiplied ? LargerFirst(x.scoreMult, y.scoreMult) : LargerFirst(x.score, y.score),
                            LargerFirst(x.crown, y.crown), LargerFirst(EffectiveStars(x), EffectiveStars(y))})
        if (order != 0) return order;
    // The arguments are swapped on purpose, to turn the reading order round.
    return CompareForReading(y.player_name, x.player_name);
}

// With 1 crown, level 5 and 30 stars this gives 10530, where OnePlayerRankingComparer gives 10500.
int OnePlayerRankingComparerRank::GetSum(const OnePlayerRankingData& record) {
    return SumOf(record.totalCrown, record.level, record.totalStar);
}
int OnePlayerRankingComparerRank::Compare(const OnePlayerRankingData& x, const OnePlayerRankingData& y) {
    return LargerFirst(GetSum(x), GetSum(y));
}

// Players who differ only in stars tie here, and the stable sort in SortBy then leaves them in the
// order they came.
int OnePlayerRankingComparer::GetSum(const OnePlayerRankingData& record) {
    return SumOf(record.totalCrown, record.level);
}
int OnePlayerRankingComparer::Compare(const OnePlayerRankingData& x, const OnePlayerRankingData& y) {
    return LargerFirst(GetSum(x), GetSum(y));
}

// Neither total_star nor total_ranking has a part in this order.
int GlobalRankingComparer::GetSum(const GlobalRankingPlayer& record) { return SumOf(record.total_crown, record.level); }
int GlobalRankingComparer::Compare(const GlobalRankingPlayer& x, const GlobalRankingPlayer& y) {
    return LargerFirst(GetSum(x), GetSum(y));
}

}  // namespace rankings
