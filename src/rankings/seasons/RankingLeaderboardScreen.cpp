/*
 * Shows the running battle season: its number and remaining time, the top players and the player's
 * own row. Opening the screen claims old rewards and asks for the season. The season's answer
 * starts the countdown and asks for the top list, and the own rank is asked for once the season is
 * known. Good answers come back as messages on the bus, while the request callbacks look just for
 * failures. When the time runs out, the whole round starts again.
 */
#include "rankings/seasons/RankingLeaderboardScreen.h"

#include "analytics/AnalyticsHelper.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "config/device/GeoLocationManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/seasons/RankingBattleUserNewUI.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(RankingLeaderboardScreen);
DEVELOPER_ENTRY("Rankings/Battle season", From::Home,
                [] { SV_Root::Instance()->LoadScreen(PopupID::RankingLeaderboardScreen); });

void RankingLeaderboardScreen::Describe(TypeBuilder<RankingLeaderboardScreen>& t) {
    using R = RankingLeaderboardScreen;
    t.Base<SVView>();
    t.Fields<&R::rankTxt, &R::seasonTxt, &R::timeLeftTxt, &R::userUI, &R::dataObj, &R::loopList, &R::loading, &R::empty,
             &R::noConnection, &R::rootRect>();
    t.Operations<&R::RuleClicked, &R::ScreenClicked, &R::Retry>();
}

// Used both to subscribe and to unsubscribe, so the two lists cannot drift apart.
MessageBus::Listeners RankingLeaderboardScreen::Listeners() {
    using R = RankingLeaderboardScreen;
    return {{MessageBusType::PlayerDataSyncFinished, {this, &R::OnPlayerDataSyncFinished}},
            {MessageBusType::GetSeasonData, {this, &R::OnGetSeasonData}},
            {MessageBusType::GetTop100, {this, &R::OnGetTop100}},
            {MessageBusType::GetUserRank, {this, &R::OnUserRank}},
            {MessageBusType::GetUserSeason, {this, &R::OnUserSeason}},
            {MessageBusType::GetUserSeasonReward, {this, &R::GetUserSeasonReward}}};
}

void RankingLeaderboardScreen::OnCreate() {
    loopList->makeRow = {this, &RankingLeaderboardScreen::MakeRow};
    loopList->onRefresh = {this, &RankingLeaderboardScreen::Reload};
    // A drag counts as a tap on the screen, so an open reward bubble does not travel along with
    // the list.
    loopList->GetComponent<ScrollView>()->OnDragBegun.Add(this, &RankingLeaderboardScreen::ScreenClicked);
}

// The screen hears answers while it is enabled; one that is announced while it is disabled is not
// caught up later.
void RankingLeaderboardScreen::OnEnable() { MessageBus::Subscribe(Listeners()); }
void RankingLeaderboardScreen::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void RankingLeaderboardScreen::OnSet(const Value& data) {
    SVView::OnSet(data);
    // A list that is already set up is emptied, so that the rows of the last visit are not shown
    // while new ones load. Before that, the list is scaled to the width: the smaller of the two
    // ratios is at most 1, so half and twice the normal width both give 0.5. A width of 0 leaves
    // the scale alone.
    if (loopList->GetComponent<ListView>()->IsSetUp()) {
        loopList->LoadLeaderboard({});
    } else if (const float width = rootRect->Width(); width > 0) {
        const float factor = std::min(width / NORMAL_WIDTH, NORMAL_WIDTH / width);
        loopList->Object()->SetLocalScale({factor, factor, 1});
    }
    Retry();
}

void RankingLeaderboardScreen::OnClose() {
    analytics::AnalyticsHelper::LogNormalAnalytic(LOG_EXIT);
    SVView::OnClose();
}

void RankingLeaderboardScreen::RuleClicked() {
    ScreenClicked();
    battle::OnlineAnalyticHelper::LogEventOnlineNormal(battle::OnlineAnalyticHelper::BATTLERANKING_INFO_CLICK);
    SV_Root::Instance()->LoadPopup(PopupID::BattleRankingSeasonRulePopup);
}

// Carries no row, which the rows take as a sign to close their bubbles.
void RankingLeaderboardScreen::ScreenClicked() { MessageBus::Announce({MessageBusType::ChestRankingTap}); }

// ---- asking

void RankingLeaderboardScreen::ResetStateForUpdateData() {
    // isLoading has to be cleared here, as InitData does nothing while it is set.
    calledFetchSeason = calledGetUserSeason = isLoading = false;
}

void RankingLeaderboardScreen::Retry() {
    ResetStateForUpdateData();
    loading->SetActive(true);
    empty->SetActive(false);
    noConnection->SetActive(false);
    InitData();
}

void RankingLeaderboardScreen::InitData() {
    // Sets the flag and checks its old value in one step, so a second call during a round sends
    // nothing. OnGetTop100 and OnLoadFailed clear it again.
    if (std::exchange(isLoading, true)) return;
    CallGetUserSeason();
    CallFetchSeason();
    CheckUserData();
}

void RankingLeaderboardScreen::CallGetUserSeason() {
    calledGetUserSeason = true;
    APIRankingController::Instance()->ClaimSeasonReward();
}

void RankingLeaderboardScreen::CallFetchSeason() {
    calledFetchSeason = true;
    // Until the new season arrives, an answer to the claim must not ask for the rank.
    isSeasonKnown = false;
    // Handles failure alone; a good answer arrives as GetSeasonData and goes on in
    // OnGetSeasonData.
    const auto check = [this](const ResultDataSession& result) {
        if (result.result_code != ResultData::Success) OnLoadFailed();
    };
    APIRankingController::Instance()->FetchSeasonRanking({this, check});
}

void RankingLeaderboardScreen::CallGetTop100() {
    const auto check = [this](const ResultDataTop100& result) {
        // A success without data counts as a failure too, or the loading sign would be left on.
        if (result.result_code != ResultData::Success || !result.data) OnLoadFailed();
    };
    APIRankingController::Instance()->GetTop100({this, check});
}

// Puts an empty model with just the country into the own row, so no old rank is shown while the
// new one is on its way. The rank text is copied from that row and therefore has to be read after
// the row is filled.
void RankingLeaderboardScreen::CheckUserData() {
    dataObj->SetActive(false);
    userData = MakeShared<RankingBattleModeModel>();
    userData->country = config::GeoLocationManager::Instance()->GetCountryCode();
    userUI->SetDataNewUI(userData);
    rankTxt->SetText(userUI->RankText());
}

// ---- answers

void RankingLeaderboardScreen::OnPlayerDataSyncFinished(const app::Message&) {
    // After a sync the claim is made just if this round has not made it yet.
    if (!calledGetUserSeason) CallGetUserSeason();
}

void RankingLeaderboardScreen::OnUserSeason(const app::Message&) {
    if (!calledFetchSeason) return CallFetchSeason();
    CheckUserData();
    // CheckUserData has just blanked the own row, so the rank is asked for again. If the season is
    // not known yet, OnGetSeasonData asks for it instead.
    if (isSeasonKnown) APIRankingController::Instance()->GetRankMe();
}

void RankingLeaderboardScreen::GetUserSeasonReward(const app::Message& message) {
    if (message.data.Is<ResultDataUserSeason>())
        SV_Root::Instance()->LoadPopup(PopupID::BattleRankingSeasonEndedPopup, message.data, true);
}

void RankingLeaderboardScreen::OnGetSeasonData(const app::Message& message) {
    const auto left = message.data.Get<int64_t>();
    if (!left) return Log::Error("error get data from fetch season");
    const auto controller = APIRankingController::Instance();
    timer = Time::Real();
    // A negative time is taken as 0. The countdown still waits for a full minute before it
    // reloads, so a season that has already ended does not cause a request on each frame.
    timeLeft = std::max<int64_t>(*left, 0);
    timeLeftTxt->SetText(TimeLeftText(timeLeft));
    startTimer = isSeasonKnown = true;
    seasonTxt->SetText(Format(Localization::Get("922"), controller->UserSeason()));
    loopList->loadingOnTop = false;
    // The list is asked for after the season, because MakeRows takes the reward bands from the
    // controller.
    CallGetTop100();
    if (calledGetUserSeason) controller->GetRankMe();
}

void RankingLeaderboardScreen::OnGetTop100(const app::Message&) {
    auto rows = MakeRows();
    // Read before the rows are moved into the list.
    empty->SetActive(rows.empty());
    loopList->Answer(std::move(rows));
    isLoading = false;
    loading->SetActive(false);
    noConnection->SetActive(false);
}

void RankingLeaderboardScreen::OnLoadFailed() {
    isLoading = false;
    loading->SetActive(false);
    empty->SetActive(false);
    // Rows from an earlier answer stay visible after a failure; the sign for no connection appears
    // when there are none.
    noConnection->SetActive(loopList->Shown().empty());
    if (loopList->loadingOnTop) loopList->EndPull(0);
}

// ---- the time that is left

std::string RankingLeaderboardScreen::TimeLeftText(int64_t milliseconds) {
    // Both numbers are rounded down. 90000000 ms is 25 hours and gives "01d 01h", and a negative
    // time gives the text for 0 hours and 0 minutes.
    const auto left = std::max<int64_t>(milliseconds, 0);
    const auto hour = Localization::Get("1433", "h");
    constexpr auto pattern = "{0:D2}{1} {2:D2}{3} ";
    const auto time = left >= DAY
                          ? Format(pattern, left / DAY, Localization::Get("1432", "d"), left % DAY / HOUR, hour)
                          : Format(pattern, left / HOUR, hour, left % HOUR / MINUTE, Localization::Get("1434", "m"));
    return time + Localization::Get("1426", "remain");
}

void RankingLeaderboardScreen::OnFrame() {
    const auto minutes = startTimer ? int64_t((Time::Real() - timer) / 60) : 0;
    if (minutes == 0) return;
    // Moves the start by whole minutes and keeps the rest: after 130 seconds, 2 minutes are taken
    // off and the other 10 seconds count towards the next one.
    timer += double(minutes) * 60;
    timeLeft -= minutes * MINUTE;
    timeLeftTxt->SetText(TimeLeftText(timeLeft));
    if (timeLeft > 0) return;
    // Stops the countdown before the new round, so the next frames do not start it again. InitData
    // is called without Retry, so the old rows stay in view with no loading sign.
    startTimer = false;
    ResetStateForUpdateData();
    InitData();
}

// ---- the list

RankingLeaderboardScreen::Rows RankingLeaderboardScreen::MakeRows() {
    const auto controller = APIRankingController::Instance();
    const auto& bands = controller->promotions;
    Rows rows;
    // Without an answer for the top list there are no rows, which is not the same as a failure.
    if (!controller->listTopUser) return rows;
    size_t next = 1;
    for (const auto& user : *controller->listTopUser) {
        const int rank = int(rows.size()) + 1;
        // next is the index of the band after the current one. With bands from 1, 11 and 51, rank
        // 10 still uses bands[0], and rank 11 moves next to 2 and uses bands[1]. One step per row
        // is enough as long as the bands are sorted and start at different ranks.
        if (next < bands.size() && rank >= bands[next].rank) ++next;
        rows.push_back(MakeShared<RankingBattleModeModel>(RankingBattleModeModel{
            ERankBMItem::RankItem, bands.empty() ? PromotionText() : bands[next - 1], rank, user.facebook_id,
            user.facebook_name, user.avatarType, user.level, user.battle_points, user.country}));
    }
    return rows;
}

// Searches from the last band back to the first one that starts at or before the rank: with bands
// from 1, 11 and 51, rank 50 skips 51 and finds 11. Ranks above 100 take the last band at once.
// Rank 0, meaning no rank, gets an empty text, and a rank before the first band gets the first.
PromotionText RankingLeaderboardScreen::GetPromotionData(int rank) {
    const auto& bands = APIRankingController::Instance()->promotions;
    if (rank == 0 || bands.empty()) return {};
    const auto found =
        std::find_if(bands.rbegin(), bands.rend(), [=](const auto& band) { return rank > 100 || band.rank <= rank; });
    return found == bands.rend() ? bands.front() : *found;
}

// List rows are used again, so SetDataNewUI has to set the medal, the chest and the player anew.
Ref<ListRow> RankingLeaderboardScreen::MakeRow(const Shared<RankingBattleModeModel>& model) {
    const auto row = loopList->GetComponent<ListView>()->NewRow(RANK);
    row->GetComponent<RankingBattleUserNewUI>()->SetDataNewUI(model);
    return row;
}

// Pulling the list down renews the top players and the own rank, but not the season or the claim.
// Without a Facebook id the rank is not asked for.
void RankingLeaderboardScreen::Reload() {
    CallGetTop100();
    if (!player::PlayerDataService::Instance()->GetPlayerData()->facebook_id.empty())
        APIRankingController::Instance()->GetRankMe();
}

}  // namespace rankings
