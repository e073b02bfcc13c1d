/*
 * Turns each way of leaving the popup into a stored answer and, for most of them, an analytics
 * event. "CLOSED" is final, while "LATER" and "DISLIKE" go through SetRatingAfterSong, which also
 * sets the song count for the next invitation. The running count of answers is loaded in OnEnable,
 * raised in GlobalService by LogAnswer and written back to the settings there.
 */
#include "ui/home/prompts/RateMessagePopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/device/Review.h"
#include "player/session/GlobalService.h"
#include "ui/home/settings/FeedbackPopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using analytics::AnalyticsHelper;
using app::LogV2;
using config::ConfigManager;
using navigation::PopupID;
using navigation::SV_Root;
using player::GlobalService;

REGISTER_COMPONENT(RateMessagePopup);

void RateMessagePopup::Describe(TypeBuilder<RateMessagePopup>& t) {
    using R = RateMessagePopup;
    t.Base<SVView>();
    t.Field<&R::RateButton>();
    t.Operations<&R::OnRateNowClick, &R::OnLaterClick, &R::OnCloseClick, &R::ShowFeedbackPopup, &R::OnRate,
                 &R::CloseScene>();
}

DEVELOPER_ENTRY("Home/Rating", From::Home, [] { SV_Root::Instance()->LoadPopup(PopupID::RateMessagePopup); });

void RateMessagePopup::OnEnable() {
    SVView::OnEnable();
    GlobalService::Instance()->AccumulatedCount = Settings::GetInt("accumulated_count");
}

void RateMessagePopup::OnRateNowClick() {
    AnalyticsHelper::LogButtonClick("RateBtnClick", "RateNow");
    // Stored and flushed before the review begins, so the answer holds even if the player leaves
    // the game during it.
    Settings::SetText("rating", "CLOSED");
    Settings::Flush();
    RequestReview(this);
    LogAnswer(false, "submit", "like");
}

// It outlives the popup, and closes no other.
Task<> RateMessagePopup::RequestReview(Ref<RateMessagePopup> popup) {
    auto error = co_await Review::Current().RequestFlow();
    // An empty error means success. The review is launched only if the request went well, and a
    // failure of either step leads to the external rating instead.
    if (error.empty()) error = co_await Review::Current().LaunchFlow();
    if (popup && !error.empty()) popup->RateButton->OpenExternalRatingUI();
    if (popup) popup->OnClose();
    if (!error.empty()) LogV2::LogError(error);
}

void RateMessagePopup::OnLaterClick() {
    AnalyticsHelper::LogButtonClick("RateBtnClick", "Later");
    SetRatingAfterSong("LATER");
    OnClose();
    LogAnswer(true, "submit", "dislike");
}

void RateMessagePopup::OnCloseClick() {
    SetRatingAfterSong("LATER");
    LogAnswer(true, "cancel", "");
    OnClose();
}

void RateMessagePopup::OnKeyBack() {
    // Same pause as the close button, but without an analytics event.
    SetRatingAfterSong("LATER");
    OnClose();
}

void RateMessagePopup::ShowFeedbackPopup() {
    // The different status does not change the pause, which is computed as for "LATER".
    SetRatingAfterSong("DISLIKE");
    OnClose();
    FeedbackPopup::AskForFeedback();
}

void RateMessagePopup::OnRate(int star) { GlobalService::Instance()->starRate = star; }

void RateMessagePopup::SetRatingAfterSong(const std::string& status) {
    // Keeps a given rating from being overwritten by a later dismissal.
    if (Settings::GetText("rating") == "CLOSED") return;
    const int pause = ConfigManager::Instance()->configsFrb->rating_pop_up->re_open_after;
    // With 12 songs started and a pause of 5, the stored number is 17.
    Settings::SetInt("NUMSONGSLATER", GlobalService::Instance()->CountSongStart() + pause);
    Settings::SetText("rating", status);
    Settings::Flush();
}

void RateMessagePopup::LogAnswer(bool isCounted, const std::string& action, const std::string& score) {
    // The bool adds 1 or 0, and the sum is what gets logged. From 2, "Later" logs 3, while
    // "RateNow" logs 2 again.
    const int count = GlobalService::Instance()->AccumulatedCount += isCounted;
    AnalyticsHelper::Parameters parameters{{"accumulated_count", count}, {"action", action}};
    if (!score.empty()) parameters.Set("score_submit", score);
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue("popup_rating", parameters);
    Settings::SetInt("accumulated_count", count);
}

}  // namespace home
