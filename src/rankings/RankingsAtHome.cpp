#include "rankings/RankingsAtHome.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/motion/After.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/songs/LevelRankingService.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "rankings/tournaments/TournamentRules.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(RankingsAtHome);

namespace {

// An answer may come when the player is in a song; the gifts then wait for the next home.
void GiveOldGiftsAtHome() {
    if (navigation::IsHome(navigation::SceneManager::Instance()->CurrentScene))
        APIRankingController::Instance()->CheckOldPersonalReward();
}

// The game may have stayed open over its end.
bool IsTournamentOver() {
    const auto end = SavedTournamentTime(APIRankingController::TOUR_END_TIME);
    return end && *end <= TournamentNow();
}

}  // namespace

void RankingsAtHome::OnHomeOpened() {
    const auto service = LevelRankingService::Instance();
    if (!std::exchange(hasBegun, true)) {
        for (const auto type : {MessageBusType::FinishGetInfoFacebook, MessageBusType::SetUsername})
            MessageBus::Subscribe(type, {this, &RankingsAtHome::OnPlayerChanged});
        service->Initial();
        if (Device().IsOnline()) service->SyncNewFromServer();
    }
    if (Device().IsOnline()) service->GetGlobalRankingData(false, 100, 0);
    if (std::exchange(*TournamentPopup::needCheckTournament, false) || !hasTournament || IsTournamentOver())
        CheckTournament();
    After(this, 0.2, [] { GiveOldGiftsAtHome(); });
}

// A moment later, for the account hears of a new name after this listener.
void RankingsAtHome::OnPlayerChanged(const app::Message&) {
    After(this, 0, [] {
        LevelRankingService::Instance()->SyncNewFromServer();
        LevelRankingService::Instance()->GetGlobalRankingData(true, 100, 0);
    });
}

void RankingsAtHome::OnPauseApp(bool paused) {
    if (!paused) MessageBus::Announce({MessageBusType::UpdateHomeTournament});
}

void RankingsAtHome::CheckTournament() {
    if (!hasBegun || !Device().IsOnline()) return;
    auto& id = OwnProfile().appsflyer_id;
    if (id.value_or("").empty()) {
        id = analytics::AnalyticsHelper::GetAppsFlyerId();
        OwnProfile().NeedSave();
    }
    if (id->empty()) return;
    const auto checkOwn = [this] {
        Check(TournamentId().empty() ? APIRankingController::REG_USER : TournamentId(), true);
    };
    if (!TournamentPopup::rewards->empty()) return checkOwn();
    const auto take = [checkOwn](const std::string& text) {
        if (const auto tables = TournamentResponseData::CreateFronJson(text))
            APIRankingController::Instance()->FilterRewardTournament(*tables);
        checkOwn();
    };
    APIRankingController::Instance()->GetRewardConfig({this, take});
}

void RankingsAtHome::Check(const std::string& tournamentId, bool mayGoOn) {
    const auto take = [=, this, own = TournamentId()](const std::string& text) {
        // Where the card has moved on meanwhile, going back would take the new tournament's stars.
        if (own == TournamentId()) OnChecked(text, mayGoOn);
    };
    APIRankingController::Instance()->CheckTournament(OwnProfile().username, tournamentId, {this, take}, {});
}

void RankingsAtHome::OnChecked(const std::string& text, bool mayGoOn) {
    const auto answer = TakeTournamentAnswer(text);
    if (!answer) return;
    // With nothing left to claim he goes on at once, or his stars would count nowhere until he looked at the card.
    const auto next = Settings::GetText(APIRankingController::NEXT_TOUR_ID);
    const auto begin = SavedTournamentTime(APIRankingController::NEXT_TOUR_DATE);
    if (mayGoOn && answer->status >= 3 && !next.empty() && begin && *begin <= TournamentNow())
        return Check(next, false);
    hasTournament = true;
    MessageBus::Announce({MessageBusType::UpdateHomeTournament});
    GiveOldGiftsAtHome();
}

}  // namespace rankings
