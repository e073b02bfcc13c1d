/*
 * Shows one offer and reports the answer through its model. OnSet fills the view and logs the
 * opening; both buttons log their click and end in OnClose, which raises the result. If the config
 * asks for it, the first tap on close only brings up the notice, and the next one closes.
 */
#include "events/giveaway/GiveAwayRewardsPopup.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/giveaway/GiveAwayRewardsService.h"

namespace events {

REGISTER_COMPONENT(GiveAwayRewardsPopup);

void GiveAwayRewardsPopup::Describe(TypeBuilder<GiveAwayRewardsPopup>& t) {
    using P = GiveAwayRewardsPopup;
    t.Base<SVView>();
    t.Fields<&P::title, &P::subText, &P::claimLabel, &P::playButton, &P::closeButton, &P::rewardIcon, &P::notice>();
}

void GiveAwayRewardsPopup::Init() {
    playButton->OnClick.AddOnce(this, &GiveAwayRewardsPopup::OnClickPlay);
    closeButton->OnClick.AddOnce(this, &GiveAwayRewardsPopup::OnClickClose);
}

void GiveAwayRewardsPopup::OnSet(const Value& offer) {
    model = offer.Get<Shared<GiveAwayRewardsPopupModel>>(nullptr);
    if (!model) return;
    title->SetText(model->Title);
    subText->SetText(model->SubText);
    // The default cover stands in until the offer's own picture has been loaded.
    rewardIcon->sprite = app::Singleton::GameConfigManager()->GameInfo()->DefaultSongCover();
    model->GetCoverImageAction(rewardIcon);
    if (GiveAwayRewardsService::GetConfig().UseNewPopupText) {
        subText->SetTextKey("giveaway.keep");
        claimLabel->SetTextKey("giveaway.play_now");
    }
    // The popup may still hold the state of an earlier offer.
    wantsToPlay = isNoticeShown = false;
    notice->Object()->SetActive(false);
    GiveAwayRewardsAnalytic::LogEventPopupOpen(model->Analytic);
}

void GiveAwayRewardsPopup::LogClick(const std::string& action) const {
    if (model)
        GiveAwayRewardsAnalytic::LogEventPopupClick(action + (isNoticeShown ? "_notification" : ""), model->Analytic);
}

void GiveAwayRewardsPopup::OnClickPlay() {
    wantsToPlay = true;
    LogClick("claim");
    OnClose();
}

void GiveAwayRewardsPopup::OnClickClose() {
    LogClick("close");
    // The exchange comes last, so the flag is set only when a notice is due. It yields the old
    // value: false on the first tap, which shows the notice, true on the second, which closes. The
    // click is logged before, so the taps count as "close" and "close_notification".
    if (!model || !GiveAwayRewardsService::GetConfig().ShowNotification || std::exchange(isNoticeShown, true))
        return OnClose();
    notice->Object()->SetActive(true);
    FadeTo(notice, 1, 0.3f).From(0.5f);
    ScaleTo(notice->Object(), 1, 0.3f).With(Ease::OutBack).From(0.5f);
}

void GiveAwayRewardsPopup::OnClose() {
    SVView::OnClose();
    // The model is taken out before the event is raised, so closing again raises nothing. Without
    // a tap on play the answer is false.
    if (const auto answered = std::exchange(model, nullptr)) answered->ResultAction.Raise(wantsToPlay);
}

}  // namespace events
