/*
 * Adds medals, a reward chest and its bubble to the plain player row. The base fills the texts and
 * picture first, then the medal and chest are chosen from the rank and band in the stored model.
 * Opening a bubble is announced on the message bus with the row's model, and the other rows close
 * theirs when they hear it. An announcement without a model closes the bubbles of all active rows.
 */
#include "rankings/seasons/RankingBattleUserNewUI.h"

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/RectTransform.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(RankingBattleUserNewUI);

void RankingBattleUserNewUI::Describe(TypeBuilder<RankingBattleUserNewUI>& t) {
    using R = RankingBattleUserNewUI;
    t.Base<RankingBattleUser>();
    t.Fields<&R::medals, &R::chests, &R::badge, &R::chestImg, &R::chestImgPopup, &R::popup, &R::rankChestTxt,
             &R::rewardChestTxt, &R::rankChestRect, &R::look>();
    t.Operation<&R::ChestClicked>();
}

// Subscribed on creation and not on enabling, so a disabled row still hears the taps and the
// handler has to check for that.
void RankingBattleUserNewUI::OnCreate() {
    MessageBus::Subscribe(MessageBusType::ChestRankingTap, {this, &RankingBattleUserNewUI::OnChestRankingTap});
}

// The data must be set first, since AddNewUI reads _data.
void RankingBattleUserNewUI::SetDataNewUI(Shared<RankingBattleModeModel> row) {
    SetData(std::move(row));
    AddNewUI();
}

// Hides the base method rather than overriding it, so a call through a base reference would leave
// the bubble and the look untouched. The comparison comes before the base call, which replaces
// _data. Setting the same model again keeps an open bubble open.
void RankingBattleUserNewUI::SetData(Shared<RankingBattleModeModel> row) {
    if (row != _data) HideRewardPopup();
    RankingBattleUser::SetData(std::move(row));
    // Comes after the base call, which has just written the level.
    if (config::ConfigManager::Instance()->SongSuggestionOption().isRemoveLevel()) playerLvl->SetText("");
    const auto& ownId = player::PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    // The test for an empty id keeps a player without an account from matching rows that have no
    // id either.
    if (look) look->SetStateWithoutTransition(!ownId.empty() && _data->id == ownId ? 1 : 0);
}

void RankingBattleUserNewUI::AddNewUI() {
    const int rank = _data->rank;
    if (badge) {
        // Rank 1 takes medals[0] and rank 3 takes medals[2], as far as the list reaches. From rank
        // 4 on the number is shown instead, and a row without a badge shows its number at any
        // rank.
        if (rank >= 1 && rank <= std::min(3, int(medals.size()))) badge->sprite = medals[rank - 1];
        badge->Object()->SetActive(rank < 4);
    }
    playerRank->Object()->SetActive(!badge || rank >= 4);

    const auto& band = _data->promotionData;
    chestImg->Object()->SetActive(band.rank != -1);
    // A band rank of -1 means that the row has no reward, so the chest is hidden and its texts are
    // left alone.
    if (band.rank == -1) return;
    if (band.rewardIdx >= std::ssize(chests)) Log::Error("reward idx is too large: " + ToText(band.rewardIdx));
    // An index past the end uses the last chest: with 3 pictures, index 5 gives chests[2]. The
    // list needs at least one picture, as at() throws on an empty one.
    chestImg->sprite = chestImgPopup->sprite = chests.at(std::min<size_t>(band.rewardIdx, chests.size() - 1));
    rankChestTxt->SetText(band.title);
    rewardChestTxt->SetText(band.content);
}

void RankingBattleUserNewUI::ChestClicked() {
    // The text must be laid out before its height is read, or the bubble would get the size of the
    // previous text.
    rankChestRect->LayoutNow();
    popup->SetHeight(PADDING_TOP + rankChestRect->Height());
    Object()->SetAsLastSibling();  // the bubble lies over the other rows
    // Ends the timer of an earlier tap, which would otherwise close the newly opened bubble too
    // soon. The new one opens in 0.1 s, stays for 5 s and closes in 0.1 s.
    seq.Kill();
    seq = Sequence(this).Append(ScaleYTo(popup->Object(), 1, 0.1f)).Wait(5).Append(ScaleYTo(popup->Object(), 0, 0.1f));
    MessageBus::Announce({MessageBusType::ChestRankingTap, _data});
}

void RankingBattleUserNewUI::HideRewardPopup() {
    // A running sequence would go on writing the scale and open the bubble again, so it is stopped
    // first.
    seq.Kill();
    popup->Object()->SetLocalScale({1, 0, 1});
}

void RankingBattleUserNewUI::OnChestRankingTap(const app::Message& message) {
    const auto tapped = message.data.Get<Shared<RankingBattleModeModel>>();
    // Models are compared by pointer, so the row that was tapped keeps its bubble and the others
    // close theirs.
    if (IsActiveAndEnabled() && (!tapped || tapped != _data)) HideRewardPopup();
}

}  // namespace rankings
