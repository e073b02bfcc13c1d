/*
 * Works through the queue of rewards that OnSet takes from the opening data. Claim and close each
 * run their callback and then ShowNext, which shows the front reward or, with none left, closes
 * the popup. OnClose empties the model and reports false, so a click that comes later finds
 * neither rewards nor callbacks.
 */
#include "results/SingleRewardPopup.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Guard.h"
#include "engine/ui/Label.h"

namespace results {

REGISTER_COMPONENT(SingleRewardPopup);

void SingleRewardPopup::Describe(TypeBuilder<SingleRewardPopup>& t) {
    using S = SingleRewardPopup;
    t.Base<SVView>();
    t.Fields<&S::title, &S::subText, &S::difficulty, &S::cover>();
    t.Operations<&S::OnClickClaim, &S::OnClickClose>();
}

void SingleRewardPopup::OnSet(const Value& opened) {
    model = opened.Get<RewardPopupModel>().value_or(RewardPopupModel());
    if (!model.Rewards.empty()) ShowNext();
}

void SingleRewardPopup::OnAfterShow() {
    SVView::OnAfterShow();
    // The cover is still null here only if OnSet found no reward to show.
    if (!shownCover) OnClose();  // opened without a reward
}

void SingleRewardPopup::OnClickClaim() {
    Guarded([&] { model.ClaimAction(); });
    ShowNext();
}

void SingleRewardPopup::OnClickClose() {
    Guarded([&] { model.CloseAction(); });
    ShowNext();
}

void SingleRewardPopup::ShowNext() {
    if (model.Rewards.empty()) return OnClose();
    // Moved out before the pop, since the front element is gone after it.
    const auto reward = std::move(model.Rewards.front());
    model.Rewards.pop_front();
    title->SetText(reward.Title);
    subText->SetText(reward.SubText);
    difficulty->SetText(reward.Difficulty);
    difficulty->Object()->SetActive(!reward.Difficulty.empty());

    if (shownCover) Destroy(shownCover->Object());
    shownCover = Instantiate(cover->Object(), cover->Object()->Parent())->GetComponent<Image>();
    // Stands in until the reward's own picture arrives, or for good if none does.
    shownCover->sprite = app::Singleton::GameConfigManager()->GameInfo()->DefaultSongCover();
    shownCover->Object()->SetActive(true);
    Guarded([&] { reward.GetCoverImageAction(shownCover); });
}

void SingleRewardPopup::OnClose() {
    SVView::OnClose();
    // Emptied before the callback runs, so closing again from within it doesn't report twice.
    std::exchange(model, {}).ResultAction(false);
}

void SingleRewardPopup::OnAfterHide() {
    if (shownCover) Destroy(shownCover->Object());
}

}  // namespace results
