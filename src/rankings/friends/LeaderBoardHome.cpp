/*
 * Picks the player and his neighbours out of a ranked friends list and writes them into a fixed
 * set of rows. RefeshListUser first hides the rows, then fills as many as it has players for.
 * Messages about a finished sync or a failed login end the waiting state and bring the sign-in
 * prompt back.
 */
#include "rankings/friends/LeaderBoardHome.h"

#include "engine/base/Text.h"
#include "rankings/OwnPlayer.h"

namespace rankings {

void LeaderBoardHome::Describe(TypeBuilder<LeaderBoardHome>& t) {
    using L = LeaderBoardHome;
    t.Base<Component>();
    t.Fields<&L::login, &L::data, &L::watingAnim, &L::listItem>();
}

app::MessageBus::Listeners LeaderBoardHome::Listeners() {
    return {{app::MessageBusType::FinishSyncLevelRanking, {this, &LeaderBoardHome::OnFinishSyncLevelRanking}},
            {app::MessageBusType::FacebookLoginFailed, {this, &LeaderBoardHome::OnFacebookLoginFailed}}};
}

void LeaderBoardHome::SetActive() {
    login->SetActive(true);
    data->SetActive(false);
}

void LeaderBoardHome::OnFinishSyncLevelRanking(const app::Message&) {
    isLogingFB = false;
    watingAnim->SetActive(false);
    SetActive();
}

void LeaderBoardHome::OnFacebookLoginFailed(const app::Message&) {
    isLogingFB = false;
    watingAnim->SetActive(false);
    login->SetActive(true);
}

LeaderBoardHome::Players LeaderBoardHome::GetListUserAroundMe(const Players& topUser, int& myrank,
                                                              Shared<OnePlayerRankingData>& me) {
    const auto own = std::ranges::find_if(topUser, [](const auto& player) { return IsOwnSocialId(player->id); });
    // The out parameters stay untouched here, so the caller must set them beforehand.
    if (own == topUser.end()) return {};
    me = *own;
    myrank = int(own - topUser.begin()) + 1;
    const int count = std::min(int(topUser.size()), 3);
    // Starts one place above him, shifted to stay inside the list: of 10 players, rank 5 gives
    // ranks 4 to 6, rank 1 gives 1 to 3, and rank 10 gives 8 to 10.
    const auto first = topUser.begin() + std::clamp(myrank - 2, 0, int(topUser.size()) - count);
    return {first, first + count};
}

void LeaderBoardHome::ResetListUser() {
    for (const auto& item : listItem) item->Object()->SetActive(false);
}

void LeaderBoardHome::RefeshListUser(const Players& topUser) {
    ResetListUser();
    int myrank = 0;
    Shared<OnePlayerRankingData> me;
    const auto rows = GetListUserAroundMe(topUser, myrank, me);
    // The rank of the top row: rank 5 at position 1 of the rows gives 4.
    const int firstRank = myrank - int(std::ranges::find(rows, me) - rows.begin());
    for (int i = 0; i < std::min(std::ssize(rows), std::ssize(listItem)); ++i) {
        listItem[i]->Object()->SetActive(true);
        listItem[i]->Init(*rows[i], ToText(firstRank + i));
    }
}
REGISTER_COMPONENT(LeaderBoardHome);

}  // namespace rankings
