/*
 * Describes the share records field by field for serialization and fills short lists of players
 * with placeholder rows.
 */
#include "social/share/ShareRecords.h"

#include "engine/base/Format.h"

namespace social {

void Describe(EnumBuilder<TYPESCENESHARE>& e) {
    using enum TYPESCENESHARE;
    e.Values<normalResultScore, friendLeaderboard, globalLeaderboard, friendSongLeaderboard, globalSongLeaderboard,
             multiplayerResult, rankUp, challengeResult>();
}

void RawDataUserShare::Describe(TypeBuilder<RawDataUserShare>& t) {
    using R = RawDataUserShare;
    t.Fields<&R::rank, &R::fbId, &R::name, &R::totalCrown, &R::level, &R::score, &R::me>();
}

void ShareDataRepones::Describe(TypeBuilder<ShareDataRepones>& t) {
    using S = ShareDataRepones;
    t.Fields<&S::appId, &S::typeScene, &S::fbToken, &S::songName, &S::totalFriends, &S::myRank, &S::indexMe,
             &S::rawDataUser>();
}

void IResultShareRequest::Describe(TypeBuilder<IResultShareRequest>& t) {
    using I = IResultShareRequest;
    t.Fields<&I::image, &I::link, &I::title, &I::description>();
}

// The kind travels as its name; SocialPost::ShareScreenshot compares the same text to find the
// event to log.
ShareDataRepones ShareDataRepones::Of(TYPESCENESHARE kind) { return {.typeScene = ToText(kind)}; }

void ShareDataRepones::PadBoard() {
    // Sorting puts the highest rank number last, and the placeholders count on from there: ranks 7
    // and 4 become 4 and 7, followed by a placeholder with 8. An empty board gets 1, 2 and 3.
    if (rawDataUser.size() < 3) std::ranges::stable_sort(rawDataUser, ShareDataUserComparer());
    while (rawDataUser.size() < 3) {
        rawDataUser.push_back(RawDataUserShare::Placeholder(rawDataUser.empty() ? 1 : rawDataUser.back().rank + 1));
        indexMe = std::max(indexMe - 1, 1);
    }
}

// Ranks follow the row count, without sorting: two rows are joined by placeholders 3 and 4.
void ShareDataRepones::PadBattle() {
    while (rawDataUser.size() < 4) rawDataUser.push_back(RawDataUserShare::Placeholder(int(rawDataUser.size()) + 1));
}

}  // namespace social
