/*
 * Fills the rows of the ranking and of the table of rank rewards. Both take an index from 0, turn
 * it into a rank from 1 and hand that to their RankBadge, which picks its picture through
 * RankGroup. A row's mark as the player's own depends on TournamentPopup::ranks, so that list must
 * be set before the rows are filled.
 */
#include "rankings/tournaments/TournamentRows.h"

#include "rankings/tournaments/TournamentRules.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(TournamentRankItemView);
REGISTER_COMPONENT(TournamentInfoRankRewardView);

void RankBadge::Describe(TypeBuilder<RankBadge>& t) {
    t.Fields<&RankBadge::image, &RankBadge::number, &RankBadge::icons>();
}

void RankBadge::Show(int rank) const {
    // RankGroup yields 0 to 4, so five pictures are needed; `at` throws if there are fewer.
    image->sprite = icons.at(RankGroup(rank));
    number->SetText(rank > 3 ? ToText(rank) : "");
}

void TournamentRankItemView::Describe(TypeBuilder<TournamentRankItemView>& t) {
    using T = TournamentRankItemView;
    t.Base<PlayerRow>();
    t.Fields<&T::badge, &T::textName, &T::textScore, &T::gift, &T::gifts, &T::vsMe>();
    t.Operation<&T::OpenRewardPopup>();
}

void TournamentRankItemView::SetRankData(const TournamentPlayerRank& player, std::optional<TournamentReward> band,
                                         int rankIndex, OnGift callback) {
    badge.Show(rankIndex + 1);
    textName->SetText(player.name);
    textScore->SetText(Format("{0:N0}", player.score));
    gift->Object()->SetActive(bool(band));
    gift->sprite = gifts.at(RankGroup(rankIndex + 1));
    // Moved only after the gift's visibility has been taken from it.
    tournamentReward = std::move(band);
    cbOnClick = std::move(callback);
    // OwnTournamentPlace is 0 for a player who is not listed, so an index of -1 also marks the row
    // as his.
    vsMe->SetStateWithoutTransition(rankIndex + 1 == OwnTournamentPlace() ? 1 : 0);
    ShowPictureOf(player.facebook_id);
}

void TournamentRankItemView::OpenRewardPopup() {
    if (tournamentReward) cbOnClick(tournamentReward->reward, gift->Object()->Position());
}

void TournamentInfoRankRewardView::Describe(TypeBuilder<TournamentInfoRankRewardView>& t) {
    using T = TournamentInfoRankRewardView;
    t.Base<Component>();
    t.Fields<&T::badge, &T::rewardItem, &T::holder>();
}

void TournamentInfoRankRewardView::Setdata(const TournamentReward& band, int idx, const Ref<RectTransform>& bubble) {
    badge.Show(idx + 1);
    home::TournamentInfoRewardItemView::ShowAll(band.reward, rewardItem, holder);
    // Comes after ShowAll, so that the items it has put into the holder get the bubble.
    for (const auto& item : holder->GetAllInChildren<home::TournamentInfoRewardItemView>(true)) item->bubble = bubble;
}

}  // namespace rankings
