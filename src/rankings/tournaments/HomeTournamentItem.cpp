/*
 * Drives the tournament card and the slot that shows or hides it. InitData reads the saved times,
 * picks a state and starts CountDown, which calls Tick once a second; Tick carries the state on
 * from Waiting to Running, Ended and Checked, where the loop stops. From there CheckAfterEnd or
 * CheckNext asks the server, and an accepted answer can lead back to InitData, directly or through
 * a message on the bus. While a gift waits to be claimed, InitData shows that instead and starts
 * no countdown.
 */
#include "rankings/tournaments/HomeTournamentItem.h"

#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"
#include "rankings/RankingsAtHome.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRules.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(HomeTournamentItem);
REGISTER_COMPONENT(TournamentSlot);

void HomeTournamentItem::Describe(TypeBuilder<HomeTournamentItem>& t) {
    using H = HomeTournamentItem;
    t.Base<Component>();
    t.Fields<&H::badge, &H::textTimeLeft, &H::textTournamentName, &H::borderImg, &H::startImg, &H::look>();
    t.Operation<&H::OnClick>();
}

MessageBus::Listeners HomeTournamentItem::Listeners() {
    const MessageBus::MessageHandler update{this, &HomeTournamentItem::OnUpdateHome};
    return {{MessageBusType::UpdateHomeTournament, update}, {MessageBusType::CloseRewardTournament, update}};
}

void HomeTournamentItem::OnEnable() {
    MessageBus::Subscribe(Listeners());
    InitData();
}

void HomeTournamentItem::OnDisable() {
    countdownCor.Stop();
    MessageBus::Unsubscribe(Listeners());
}

void HomeTournamentItem::OnClick() {
    navigation::SV_Root::Instance()->LoadScreen(navigation::PopupID::TournamentPopup);
}

// ---- what it shows

void HomeTournamentItem::InitData() {
    // Messages and server answers can arrive while the card is out of sight; OnEnable calls this
    // again when it appears.
    if (!Object()->IsActiveInScene()) return;
    countdownCor.Stop();
    look->SetStateWithoutTransition(IsMilestoneClaimable());
    if (IsMilestoneClaimable()) {
        textTournamentName->SetText(Localization::Get("tournament.claim"));
        textTimeLeft->SetText("");
        return badge.number->SetText("");
    }
    startTime = SavedTournamentTime(APIRankingController::TOUR_START_TIME).value_or(startTime);
    endTime = SavedTournamentTime(APIRankingController::TOUR_END_TIME).value_or(endTime);
    now = TournamentNow();
    textTournamentName->SetText(TournamentName());
    if (now < startTime) {
        ShowWaiting();
    } else if (now < endTime) {
        tournamentState = State::Running;
        textTimeLeft->SetText(TimeLeftText(endTime - now));
        ShowRank();
    } else {
        tournamentState = State::Ended;
        textTimeLeft->SetText(Localization::Get("tournament.ended"));
        // From here on startTime may hold the date of the next tournament, while endTime is still
        // that of the old one. A date ahead makes the card wait; one that has passed is cleared
        // from the settings and the state stays Ended, so that the next Tick can go to CheckNext.
        // ShowRank runs afterwards in both cases, so the border and the rank are shown while
        // waiting too.
        if (const auto next = SavedTournamentTime(APIRankingController::NEXT_TOUR_DATE)) {
            startTime = *next;
            now > startTime ? Settings::SetText(APIRankingController::NEXT_TOUR_DATE, "") : ShowWaiting();
        }
        ShowRank();
    }
    countdownCor = RunRoutine(CountDown());
}

void HomeTournamentItem::ShowWaiting() {
    tournamentState = State::Waiting;
    textTournamentName->SetText(Localization::Get(NEXT_TOURNAMENT));
    textTimeLeft->SetText(TimeLeftText(startTime - now));
    borderImg->SetActive(false);
    startImg->SetActive(true);
}

void HomeTournamentItem::ShowRank() {
    borderImg->SetActive(true);
    startImg->SetActive(false);
    badge.Show(player::GlobalService::Instance()->tournamentRank);
}

// ---- the time

Routine HomeTournamentItem::CountDown() {
    while (tournamentState != State::Checked) {
        co_await RealSeconds(1);
        now = TournamentNow();
        Tick();
    }
}

// Once the start holds the next tournament's date, it is no longer before the end.
void HomeTournamentItem::Tick() {
    // With the old end on day 10 and the next start on day 12, the card waits until day 12, turns
    // Running on that tick, shows 00:00 and turns Ended on the second, and calls CheckNext on the
    // third.
    const bool isNextKnown = startTime >= endTime;
    if (tournamentState == State::Waiting) {
        textTimeLeft->SetText(TimeLeftText(startTime - now));
        if (now < startTime) return;
        tournamentState = State::Running;
        textTournamentName->SetText(TournamentName());
        ShowRank();
    } else if (tournamentState == State::Running) {
        if (isNextKnown || now >= endTime) tournamentState = State::Ended;
        textTimeLeft->SetText(isNextKnown      ? "00:00"
                              : now >= endTime ? Localization::Get("tournament.ended")
                                               : TimeLeftText(endTime - now));
    } else if (isNextKnown || now > endTime.AddSeconds(3)) {
        // Set before the calls: it lets CountDown end, and an answer that comes at once may put
        // Ended back, which a later assignment would overwrite. Without a known next date the
        // question waits until three seconds past the end.
        tournamentState = State::Checked;
        isNextKnown ? CheckNext() : CheckAfterEnd();
    }
}

void HomeTournamentItem::CheckAfterEnd() {
    const auto take = [this](const std::string& text) {
        // Asked too soon after another check: where a claim has made way for the next tournament, it must ask again.
        if (text.empty() && TournamentPopup::isRankRewardClaimed) tournamentState = State::Ended;
        if (TakeTournamentAnswer(text)) InitData();
    };
    APIRankingController::Instance()->CheckCurRank(TournamentId(), {this, take}, {});
}

void HomeTournamentItem::CheckNext() {
    const auto client = APIRankingController::Instance();
    // Holds the client and not the card, so the message goes out to the listeners without using
    // this object.
    const auto moveOn = [client] {
        client->CheckNextTournament({client, [] { MessageBus::Announce({MessageBusType::CloseRewardTournament}); }});
    };
    // A known id for the next tournament needs no further look at the rank; otherwise
    // TakeTournamentAnswer must accept the answer before anything moves on.
    if (!Settings::GetText(APIRankingController::NEXT_TOUR_ID).empty()) return moveOn();
    const LoadingWait wait;
    const auto take = [moveOn](const std::string& text) {
        if (TakeTournamentAnswer(text)) moveOn();
    };
    client->CheckCurRank(TournamentId(), wait.Then({client, take}), wait.Then());
}

// ---- its place

void TournamentSlot::Describe(TypeBuilder<TournamentSlot>& t) {
    t.Base<Component>();
    t.Field<&TournamentSlot::card>();
}

void TournamentSlot::OnEnable() {
    MessageBus::Subscribe(MessageBusType::UpdateHomeTournament, {this, &TournamentSlot::ShowCard});
    ShowCard();
    RankingsAtHome::Instance()->CheckTournament();
}

void TournamentSlot::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::UpdateHomeTournament, {this, &TournamentSlot::ShowCard});
}

void TournamentSlot::ShowCard(const app::Message&) { card->SetActive(RankingsAtHome::Instance()->HasTournament()); }

}  // namespace rankings
