/*
 * Shows the final rank of an ended season with a gift picture, and leads on to the rewards. OnSet
 * keeps a copy of the reply, since InitUI fills the view from it and BtnOpen_Click later hands it
 * to the next popup.
 */
#include "battle/seasons/BattleRankingSeasonEndedPopup.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

void BattleRankingSeasonEndedPopup::OnSet(const Value& data) {
    const auto given = data.Get<rankings::ResultDataUserSeason>();
    if (!given) return;
    reply = *given;
    InitUI();
}

void BattleRankingSeasonEndedPopup::InitUI() {
    // Ranks up to 10 take the first picture without a look at the bands. The limit below is needed
    // because GetStateGift returns the size of the list, one past its end, when no band reaches
    // the rank.
    const int gift = reply.final_rank <= 10 ? 0 : GetStateGift(reply.final_rank);
    if (!listGift.empty()) giftImg->sprite = listGift[std::min(gift, int(listGift.size()) - 1)];
    contentRewardTxt->SetText(Format(Localization::Get("909"), ToText(reply.season)));
    rankTxt->SetText(Localization::Get("910"));
    numRankTxt->SetText(reply.final_rank);
    // The rank logged is that of the band, not the final rank, and 0 when the reply has no band.
    OnlineAnalyticHelper::LogEventOnlineNormal(
        OnlineAnalyticHelper::BATTLERANKING_SEASON_ENDED_POPUP_SHOW,
        {{"season_no", reply.season}, {"user_rank", reply.data ? reply.data->rank : 0}});
}

// With 4 gifts and bands ending at 10, 50, 100 and 500, rank 70 lies within the last two, so 4 - 2
// gives index 2. More matching bands than gifts give 0.
int BattleRankingSeasonEndedPopup::GetStateGift(int final_rank) const {
    const auto fromHere = std::ranges::count_if(rankings::APIRankingController::Instance()->seasonRewards,
                                                [&](const auto& band) { return band.rank >= final_rank; });
    return std::max(int(std::ssize(listGift) - fromHere), 0);
}

void BattleRankingSeasonEndedPopup::BtnOpen_Click() {
    OnClose();
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::BattleRankingRewardPopup, reply, true, 1);
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::BATTLERANKING_SEASON_ENDED_REWARD_OPEN);
}

void BattleRankingSeasonEndedPopup::Describe(TypeBuilder<BattleRankingSeasonEndedPopup>& t) {
    using B = BattleRankingSeasonEndedPopup;
    t.Base<SVView>();
    t.Fields<&B::contentRewardTxt, &B::rankTxt, &B::numRankTxt, &B::giftImg, &B::listGift>();
    t.Operation<&B::BtnOpen_Click>();
}
REGISTER_COMPONENT(BattleRankingSeasonEndedPopup);

}  // namespace battle
