/*
 * Chooses and shows the ranking card of the result screen. OnEnable starts Decide, which fetches
 * the song's top list and then calls Init; Init tries a gift to claim, then the tournament rank,
 * then the place in the song's list. The branches that show a card set showTournament before
 * ShowCard, as the caption and later the button depend on it. FinishRankProcess is static and
 * outlives the view, so ReportSongResult has to clear it before the next result.
 */
#include "rankings/tournaments/NextRankResultView.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/songs/LevelRankingService.h"
#include "rankings/songs/SongTop.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRules.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;
using player::GlobalService;

REGISTER_COMPONENT(NextRankResultView);

void NextRankResultView::Describe(TypeBuilder<NextRankResultView>& t) {
    using N = NextRankResultView;
    t.Base<Component>();
    t.Fields<&N::card, &N::giftObj, &N::badge, &N::text, &N::detail>();
    t.Operation<&N::ButtonViewRank>();
}

void NextRankResultView::OnEnable() {
    MessageBus::Subscribe(MessageBusType::HideTournamentCard, {this, &NextRankResultView::OnHideCard});
    // Decided already: the view has been enabled again for the same result, and the card keeps the
    // look it had.
    if ((*FinishRankProcess).has_value()) return;
    ShowCard(false);
    RunRoutine(Decide());
}

void NextRankResultView::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::HideTournamentCard, {this, &NextRankResultView::OnHideCard});
}

Routine NextRankResultView::Decide() {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (!IsRanked(song)) co_return;
    const auto service = LevelRankingService::Instance();
    service->FetchGlobalLeaderboard(song->id, song->lykID, BestScoreOf(song));
    // Waits for the list for three seconds of real time at most, then goes on with the place that
    // is known by then.
    co_await Until(
        [service, end = Time::Real() + 3] { return !service->fetchingGlobalLeaderboard || Time::Real() >= end; });
    Init();
}

void NextRankResultView::Init() {
    giftObj->SetActive(IsMilestoneClaimable());
    badge.Show(0);
    if (IsMilestoneClaimable()) {
        showTournament = true;
        text->SetText(Localization::Get("tournament.claim"));
        return ShowCard(true);
    }
    // The tournament is asked when callUpdateScore is set and the status is 2; clearing the flag
    // keeps a second call from asking again. If the request fails, the song's place is shown
    // instead.
    if (!TournamentPopup::callUpdateScore || TournamentPopup::tournamentStatus != 2) return ShowSongPlace();
    TournamentPopup::callUpdateScore = false;
    const LoadingWait wait(3);  // a silent server must not keep the player here
    APIRankingController::Instance()->CheckCurRank(TournamentId(),
                                                   wait.Then({this, &NextRankResultView::OnRankChecked}),
                                                   wait.Then({this, [this](const std::string&) { ShowSongPlace(); }}));
}

void NextRankResultView::OnRankChecked(const std::string& answer) {
    const int place = TakeTournamentAnswer(answer) ? OwnTournamentPlace() : 0;
    if (place == 0) return;
    FinishRankProcess = showTournament = true;
    badge.Show(place);
    text->SetText(Localization::Get("tournament.reached") + ToText(place));
    ShowCard(true);
}

void NextRankResultView::ShowSongPlace() {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    const int place = song ? LevelRankingService::Instance()->GlobalPlaceIn(song->GetCorrectSongId()) : 0;
    // Place 0 gives false, which counts as decided too, so enabling the view again does not start
    // over. Stored before the message, so that its listeners find the decision made.
    FinishRankProcess = place > 0;
    if (place == 0) return MessageBus::Announce({MessageBusType::HideTournamentCard});
    showTournament = false;
    // Place 1000 is shown as that number with the text ranking.made_top; 1001 gets the words of
    // InterpolateRankToString without their "TOP ", and the text ranking.you_beat.
    const auto shown =
        place <= 1000 ? ToText(place) : Replace(GlobalService::InterpolateRankToString(place), "TOP ", "");
    badge.number->SetText(shown);
    text->SetText(Format(Localization::Get(place <= 1000 ? "ranking.made_top" : "ranking.you_beat"), shown));
    ShowCard(true);
}

void NextRankResultView::ShowCard(bool isShown) {
    card->SetActive(isShown);
    if (!isShown) return;
    detail->SetTextKey(showTournament ? "tournament.title" : "ranking.song");
    ScaleTo(card, 1, 0.32f).From(0.9f).With(Ease::OutBack);
}

void NextRankResultView::ButtonViewRank() {
    using analytics::AnalyticsHelper;
    const auto views = navigation::SV_Root::Instance();
    if (showTournament) {
        views->LoadScreen(navigation::PopupID::TournamentPopup);
        return AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_RESULT_VIEW_TOURNAMENT);
    }
    MessageBus::Announce({MessageBusType::OnHideMergeSceneUI});
    views->LoadScreen(navigation::PopupID::LeaderboardPopup, GlobalService::Instance()->CurrentSongPlay());
    AnalyticsHelper::LogNormalAnalytic("result_ldbsong_click");
}

}  // namespace rankings
