/*
 * Shows a list of granted rewards as rows that grow in one after another, followed by the claim
 * button. Open packs the arguments into a dictionary and OnSet unpacks it, building the rows at
 * scale 0. Without a rank the rows appear at once through StartShowReward; for a rank the chest's
 * animation comes first, and its clip calls StartShowReward by way of ChestAnimCallback. Until
 * that call the rows and the button stay invisible.
 */
#include "rankings/tournaments/TournamentRewardPopup.h"

#include "app/MessageBus.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/motion/Sequence.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentRules.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(TournamentRewardPopup);
REGISTER_COMPONENT(ChestAnimCallback);

void TournamentRewardPopup::Describe(TypeBuilder<TournamentRewardPopup>& t) {
    using T = TournamentRewardPopup;
    t.Base<SVView>();
    t.Fields<&T::title, &T::rankTxtObj, &T::rewardRow, &T::grid, &T::claimButton, &T::tourRewardAnim, &T::chest,
             &T::chests, &T::badge, &T::look>();
}

void ChestAnimCallback::Describe(TypeBuilder<ChestAnimCallback>& t) {
    t.Base<Component>();
    t.Field<&ChestAnimCallback::reward>();
    t.Operations<&ChestAnimCallback::StartShowItem, &ChestAnimCallback::HideReward>();
}

void TournamentRewardPopup::Open(const std::vector<player::QuestReward>& rewards, int rank) {
    // OnSet reads the same keys with the same types and has a fallback for each, so a key changed
    // here alone would go unnoticed there. Rank 5 gives type 1, rank 0 gives type 0.
    const Dictionary<std::string, Value> data{
        {"type", int(rank > 0)}, {"data", rewards}, {"showAnim", true}, {"rank", rank}};
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::TournamentRewardPopup, data);
}

void TournamentRewardPopup::OnSet(const Value& data) {
    const auto given = data.Get<Dictionary<std::string, Value>>({});
    const bool isForRank = given.Get("type").Get<int>(0) == 1;
    const int rank = given.Get("rank").Get<int>(0);
    showAnim = given.Get("showAnim").Get<bool>(false);
    look->SetStateWithoutTransition(isForRank);
    claimButton->SetLocalScale(0.0f);
    // Rows of an earlier call go first, otherwise a second OnSet would add to them. The list is
    // emptied before AddRow fills it again.
    for (const auto& row : std::exchange(allRewards, {})) Destroy(row);
    for (const auto& reward : given.Get("data").Get<std::vector<player::QuestReward>>({})) AddRow(reward);

    title->SetText(isForRank ? Localization::Get("1428", "Tournament reward") : Localization::Get("1427", "Reward"));
    rankTxtObj->Object()->SetActive(isForRank);
    // Switched off before its object becomes active, so the clip waits for the After at the end of
    // this method.
    tourRewardAnim->SetEnabled(false);
    tourRewardAnim->Object()->SetActive(isForRank);
    if (!isForRank) return StartShowReward();

    // Reached only for a rank, so showing a milestone's or a mission's reward leaves this entry of
    // the session alone.
    player::GlobalService::Instance()->tournamentReward.clear();
    const auto name = Settings::GetText(APIRankingController::OLD_TOUR_NAME);
    rankTxtObj->SetText(name.empty() ? Localization::Get("tournament.your_rank") : name);
    badge.Show(rank);
    chest->sprite = chests.at(RankGroup(rank));
    After(this, 1, [this] { tourRewardAnim->SetEnabled(true); });
}

void TournamentRewardPopup::AddRow(const player::QuestReward& reward) {
    using Item = home::TournamentInfoRewardItemView;
    const auto icon = Item::IconOf(reward);
    // A reward without a picture gets no row; the list only displays, so this takes nothing from
    // the player.
    if (!icon) return;
    const auto row = allRewards.emplace_back(Instantiate(rewardRow, grid));
    row->SetLocalScale(0.0f);
    row->FindChild("Name")->GetComponent<Label>()->SetText(Item::NameOf(reward));
    row->FindChild("Quantity")->GetComponent<Label>()->SetText(Item::AmountOf(reward));
    row->FindChild("Icon")->GetComponent<Image>()->sprite = icon;
}

void TournamentRewardPopup::StartShowReward() {
    // A copy, because the button must not get into allRewards, whose objects OnSet destroys.
    auto parts = allRewards;
    parts.push_back(claimButton);
    const Sequence animShow(this);
    for (const auto& part : parts) animShow.Append(ScaleTo(part, 1, 0.4f).With(Ease::OutBack));
    // Without animation the same sequence is finished immediately, which brings the rows and the
    // button to full size.
    if (!showAnim) animShow.Complete();
}

void TournamentRewardPopup::HideAllTourReward() { tourRewardAnim->Object()->SetActive(false); }

void TournamentRewardPopup::OnClose() {
    SVView::OnClose();
    app::MessageBus::Announce({app::MessageBusType::CloseRewardTournament});
}

}  // namespace rankings
