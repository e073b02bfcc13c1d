/*
 * Opens a form with a single field, worded for its purpose, and sends what was written as an
 * analytics event. The two AskFor methods put the texts and a type into a FeedbackDataModel, OnSet
 * unpacks it, and OnSendClicked uses the type as the name of the event. A song request logs more
 * than that: one event when the form opens and another when it is sent.
 */
#include "ui/home/settings/FeedbackPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "config/ViewRecords.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/scene/LifetimeScope.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using analytics::AnalyticsHelper;
using app::Message;
using navigation::SceneManager;

REGISTER_COMPONENT(FeedbackPopup);

// Serves as the mark that OnSet and OnSendClicked compare with and also as the name of an event,
// so another value here would rename that event.
static constexpr auto SongRequestType = "SongRequest";

void FeedbackPopup::Describe(TypeBuilder<FeedbackPopup>& t) {
    using F = FeedbackPopup;
    t.Base<SVView>();
    t.Fields<&F::title, &F::subtitle, &F::buttonLabel, &F::field>();
    t.Operation<&F::OnSendClicked>();
}

void FeedbackPopup::AskForFeedback() {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::FeedbackPopup,
                                        config::FeedbackDataModel{.title = Localization::Get("58"),
                                                                  .subtitle = Localization::Get("59"),
                                                                  .buttonLabel = Localization::Get("62"),
                                                                  .type = "UserFeedback"});
}

void FeedbackPopup::AskForSongRequest() {
    SceneManager::Instance()->OpenPopup(
        navigation::Scenes::FeedbackPopup,
        config::FeedbackDataModel{.title = Localization::Get("pu_requestsong_title"),
                                  .subtitle = Localization::Get("pu_requestsong_subject"),
                                  .buttonLabel = Localization::Get("pu_requestsong_btn"),
                                  .type = SongRequestType});
}

void FeedbackPopup::OnSet(const Value& opened) {
    // Without a fitting record the form is filled from a default one.
    const auto form = opened.Get<config::FeedbackDataModel>().value_or(config::FeedbackDataModel());
    title->SetText(form.title);
    subtitle->SetText(form.subtitle);
    buttonLabel->SetText(form.buttonLabel);
    type = form.type;
    if (type == SongRequestType) AnalyticsHelper::LogSongRequestPopupImpression();
    field->Clear();
    field->SetError("");
}

void FeedbackPopup::OnSendClicked() {
    // Blank text keeps the form open with an error at the field. The type is still untouched here,
    // so the next attempt can send.
    if (IsBlank(field->Text())) return field->SetError(Localization::Get("feedback.empty"));
    if (!type.empty()) {
        if (type == SongRequestType) AnalyticsHelper::LogSongRequest(field->Text(), "");
        // The exchange hands over the name and leaves type empty, so a second tap before the form
        // has gone sends nothing and only closes. The test for a song request has to stand before
        // it, while type still has its value.
        AnalyticsHelper::LogNormalAnalytic(std::exchange(type, {}), "text", field->Text());
        const auto services = LifetimeScope::ProjectScope()->GetContainer();
        services->Resolve<app::SignalBus>()->Fire(app::ToastSignal{.Message = Localization::Get("feedback.thanks")});
    }
    OnClose();
}

}  // namespace home
