/*
 * Makes a card for each thing that a season has paid and counts the pictures still to come. OnSet
 * clears the old cards, adds up the pictures expected and lets each card start its own load. Each
 * raise of OnCallBackLoading then reaches OnHandleLoadingComplete, until OnBeforeHide ends the
 * subscription.
 */
#include "battle/seasons/BattleRankingRewardPopup.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {

void BattleRankingRewardPopup::OnSet(const Value& data) {
    using enum BattleRankingRewardItem::TYPE_REWARD;
    const auto reply = data.Get<rankings::ResultDataUserSeason>();
    if (!reply || !reply->data) return;
    stateReward->SetState(0);
    for (const auto& item : std::exchange(listItem, {})) Destroy(item->Object());
    totalLoadingAssets = currentLoadingAssets = 0;  // or a picture that was missed once would be for ever
    // Subscribed before the first card is made, for InitUI starts loads, and a picture that came
    // at once would go uncounted.
    OnCallBackLoading->AddOnce(this, &BattleRankingRewardPopup::OnHandleLoadingComplete);

    const auto add = [&](auto kind, std::size_t pictures, const std::string& avatarId = {}) {
        // Raised before InitUI for the same reason: a sole picture that came at once would count 1
        // against 0 and miss the match.
        totalLoadingAssets += int(pictures);
        listItem.push_back(Instantiate(itemTemplate, parent));
        listItem.back()->InitUI(*reply, kind, avatarId);
    };
    const auto& band = *reply->data;
    if (band.coin > 0) add(coin, 0);
    if (band.diamond > 0) add(diamond, 0);
    // Each part of the frame's text is a picture of its own: "gold,star" adds 2.
    if (!band.rank_frame.empty()) add(rank_frame, Split(band.rank_frame, ',').size());
    for (const auto& id : band.avatar)
        if (!id.empty()) add(avatar, 1, id);
}

void BattleRankingRewardPopup::OnHandleLoadingComplete() {
    // With a frame of two parts and one avatar the total is 3, so the third raise lights the
    // popup.
    if (++currentLoadingAssets == totalLoadingAssets) stateReward->SetState(1);
}

void BattleRankingRewardPopup::OnBeforeHide() {
    SVView::OnBeforeHide();
    OnCallBackLoading->Remove(this, &BattleRankingRewardPopup::OnHandleLoadingComplete);
}

void BattleRankingRewardPopup::BtnClose_Click() {
    OnClose();
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::BATTLERANKING_SEASON_ENDED_REWARD_CLAIM);
}

void BattleRankingRewardPopup::Describe(TypeBuilder<BattleRankingRewardPopup>& t) {
    using B = BattleRankingRewardPopup;
    t.Base<SVView>();
    t.Fields<&B::parent, &B::itemTemplate, &B::stateReward>();
    t.Operation<&B::BtnClose_Click>();
}
REGISTER_COMPONENT(BattleRankingRewardPopup);

}  // namespace battle
