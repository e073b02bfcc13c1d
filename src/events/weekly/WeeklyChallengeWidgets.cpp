/*
 * Counts down to the challenge's end in two views and leads from the card to the challenge's
 * screen. The host starts the controller, whose answer sets the card's rank and then, through
 * Init, its end and its countdown. A click waits for the controller, loads the screen and passes
 * it to InfoCardClickCallback, by which the host opens it.
 */
#include "events/weekly/WeeklyChallengeWidgets.h"

#include "app/LogV2.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/home/shell/PrefabLoader.h"

namespace events {

REGISTER_COMPONENT(WeeklyChallengeTimer);
REGISTER_COMPONENT(WeeklyChallengeInfoCard);
REGISTER_COMPONENT(WeeklyChallengeInfoCardHost);

void WeeklyChallengeTimer::Describe(TypeBuilder<WeeklyChallengeTimer>& t) {
    t.Base<Component>();
    t.Field<&WeeklyChallengeTimer::text>();
}

// With 23 hours left Day() is 0 and the clock text stands alone, without a "0d" before it.
std::string WeeklyChallengeTimer::TimeText(Span left) {
    return (left.Day() > 0 ? Format("{0}d ", left.Day()) : "") + EventChallengeHelper::ClockText(left);
}

Routine WeeklyChallengeTimer::Run() {
    const auto info = WeeklyChallengeController::Instance()->CurrentInfo();
    // Without a current challenge the text stays as it is, and the next try comes with the next
    // OnEnable.
    if (!info) co_return;
    // The end is read once and kept for the whole run; an unreadable date lies in the past, so the
    // loop is not entered.
    for (const auto end = info->CurrentChallengeConfig.End(); DateTime::Now() <= end;) {
        text->SetText(TimeText(end - DateTime::Now()));
        co_await Seconds(1);
    }
    app::LogV2::Log("[WeeklyChallenge] Event ended fire end event and change timer visual");
}

// ---- the card

void WeeklyChallengeInfoCard::Describe(TypeBuilder<WeeklyChallengeInfoCard>& t) {
    using C = WeeklyChallengeInfoCard;
    t.Base<Component>();
    t.Fields<&C::rankText, &C::seasonText, &C::timeText, &C::cardButton, &C::loader>();
}

void WeeklyChallengeInfoCard::OnCreate() {
    cardButton->OnClick.Add(this, [this] { RunRoutine(Click()); });
    app::MessageBus::Subscribe(app::MessageBusType::EndWeeklyChallengeEvent, {this, [this](const app::Message&) {
                                                                                  if (mainView)
                                                                                      Destroy(mainView->Object());
                                                                              }});
}

// Also called by Init. The old routine is stopped first, so that two never write the same texts;
// before the first Init there is no end and nothing runs.
void WeeklyChallengeInfoCard::OnEnable() {
    running.Stop();
    if (end) running = RunRoutine(Run());
}

void WeeklyChallengeInfoCard::Init(const WeeklyChallengeData& challengeData) {
    seasonText->SetText(challengeData.SeasonNumber);
    end = challengeData.End();
    // Undoes what Run does to the button when a challenge ends.
    cardButton->interactable = true;
    OnEnable();
}

Routine WeeklyChallengeInfoCard::Run() {
    while (DateTime::Now() <= *end) {
        const auto left = WeeklyChallengeTimer::TimeText(*end - DateTime::Now());
        timeText->SetText(Format(Localization::Get("weekly.ends_in"), left));
        co_await Seconds(1);
    }
    timeText->SetText(Localization::Get("events.coming_soon"));
    rankText->SetText(Format(Localization::Get("weekly.rank"), "---"));
    cardButton->interactable = false;
}

void WeeklyChallengeInfoCard::ShowPlayerRank() {
    const auto [rank, fraction] = WeeklyChallengeController::Instance()->GetPlayerRank();
    // A rank of -1 means there is none to show, and the text stays.
    if (rank == -1) return;
    // If the board shows 100 users, rank 99 appears as a number, but rank 100 as a share: a
    // fraction of 0.127 gives 13.
    rankText->SetText(rank < WeeklyChallengeController::Config().NumberOfUserShowOnLeaderBoard
                          ? Format(Localization::Get("weekly.rank"), rank)
                          : Format(Localization::Get("weekly.rank_top"), RoundToInt(fraction * 100)));
}

Routine WeeklyChallengeInfoCard::Click() {
    while (!WeeklyChallengeController::Instance()->Initialized) co_await NextFrame();
    loader->Load({this, [this](const Ref<SceneObject>& loaded) {
                      if (!loaded) return;
                      // Kept so that the message of the challenge's end can destroy the screen.
                      mainView = loaded->GetComponent<WeeklyChallengeMainUI>();
                      InfoCardClickCallback(loaded);
                  }});
}

void WeeklyChallengeInfoCardHost::OnStart() {
    const auto card = GetComponent<WeeklyChallengeInfoCard>();
    // Set before the controller starts, so that it is there once the card can be clicked.
    card->InfoCardClickCallback = {
        this, [](const Ref<SceneObject>& view) { view->GetComponent<WeeklyChallengeMainUI>()->Open(); }};
    WeeklyChallengeController::Instance()->Init({card, [card](const Shared<WeeklyChallengeInfo>& info) {
                                                     // The rank comes first: if the week is already over,
                                                     // the routine started by Init must have the last
                                                     // word with its "---".
                                                     card->ShowPlayerRank();
                                                     card->Init(info->CurrentChallengeConfig);
                                                 }});
}

}  // namespace events
