// What the menu asks of the ranking service, and what it makes of the answers.
#include "battle/menus/ModeMenuController.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/seasons/RankingBattleUser.h"
#include "rankings/seasons/RankingLeaderboardScreen.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

using rankings::APIRankingController;
using rankings::ERankBMItem;
using rankings::RankingBattleModeModel;
using rankings::RankingLeaderboardScreen;

// ---- asking

void ModeMenuController::InitData() {
    // With the ranking off no answer will ever come, so the loading sign is put away here and
    // nothing is asked.
    if (!enableRanking) return loading->SetActive(false);
    // In the older layout a call that comes while an earlier one is unanswered ends here: exchange
    // sets the flag and returns its former value. The top hundred, a failed fetch or
    // ResetStateForUpdateData clears it. The newer layout skips the test and asks at each call.
    if (!abtestNewUI && std::exchange(isLoading, true)) return;
    CallGetUserSeason();  // first: the fetch moves the player's record on to the new season
    CallFetchSeason();
    if (!abtestNewUI) CheckUserData();
}

void ModeMenuController::CallGetUserSeason() {
    calledGetUserSeason = true;
    APIRankingController::Instance()->ClaimSeasonReward();
}

void ModeMenuController::CallFetchSeason() {
    calledFetchSeason = true;
    isSeasonKnown = false;
    // A success leaves isLoading set, because the older layout still waits for the top hundred;
    // OnGetTop100 clears it then.
    const auto check = [this](const rankings::ResultDataSession& result) {
        if (result.result_code != rankings::ResultData::Success) isLoading = false;  // the next visit asks again
    };
    APIRankingController::Instance()->FetchSeasonRanking({this, check});
}

void ModeMenuController::CheckUserData() {
    fbObj->SetActive(useLogin());
    dataObj->SetActive(false);
    const auto userData = MakeShared<RankingBattleModeModel>();
    userData->country = config::GeoLocationManager::Instance()->GetCountryCode();
    userUI->SetData(userData);
}

void ModeMenuController::Reload() {
    const auto controller = APIRankingController::Instance();
    controller->GetTop100();
    if (!player::PlayerDataService::Instance()->GetPlayerData()->facebook_id.empty()) controller->GetRankMe();
}

// ---- answers

void ModeMenuController::OnPlayerDataSyncFinished(const app::Message&) {
    // A sync may finish before the first visit has claimed; the flag keeps a later sync from
    // claiming again.
    if (!abtestNewUI && !calledGetUserSeason) CallGetUserSeason();
    CheckSongShardAbtest();
}

void ModeMenuController::OnUserSeason(const app::Message&) {
    // After a reset no fetch is under way, so this answer starts one and leaves the rank to
    // OnGetSeasonData.
    if (!calledFetchSeason) return CallFetchSeason();
    if (abtestNewUI) return;
    CheckUserData();
    // The claim and the fetch may be answered in either order. If the season is known, the rank is
    // asked for here; if not, OnGetSeasonData does it, since calledGetUserSeason is set.
    if (isSeasonKnown) APIRankingController::Instance()->GetRankMe();
}

void ModeMenuController::GetUserSeasonReward(const app::Message& message) {
    const auto views = navigation::SV_Root::Instance();
    if (views->CurrentScreen() == "RankingLeaderboardScreen") return;  // which shows it, too
    if (message.data.Is<rankings::ResultDataUserSeason>())
        views->LoadPopup(navigation::PopupID::BattleRankingSeasonEndedPopup, message.data, true);
}

void ModeMenuController::OnGetSeasonData(const app::Message& message) {
    const auto left = message.data.Get<int64_t>();
    // Tests whether the message holds a number at all, not its value: 0 milliseconds is a valid
    // answer and passes. Without a number the season stays unknown and the timer is left as it
    // was.
    if (!left) return Log::Error("error get data from fetch season");
    const auto controller = APIRankingController::Instance();
    timeLeft = *left;
    timer = Time::Real();
    ShowTimeLeft();
    startTimer = isSeasonKnown = true;
    seasonTxt->SetText(Format(Localization::Get("922"), controller->UserSeason()));
    if (abtestNewUI) {
        calledFetchSeason = true;
        return;
    }
    loopList->loadingOnTop = false;
    controller->GetTop100();
    if (calledGetUserSeason) controller->GetRankMe();
}

void ModeMenuController::OnGetTop100(const app::Message&) {
    // The message only says that the list has arrived; the rows are built from what the controller
    // now holds.
    loopList->Answer(MakeRows());
    isLoading = false;
    loading->SetActive(false);
}

// ---- the time that is left

void ModeMenuController::ShowTimeLeft() {
    for (const auto& label : {countDownTimer, newTimer})
        label->SetText(RankingLeaderboardScreen::TimeLeftText(timeLeft));
}

void ModeMenuController::OnFrame() {
    // Counts whole minutes only, so the labels change once a minute. At 150 seconds after timer
    // this gives 2; timer then moves on by 120 seconds, and the other 30 count towards the next
    // minute.
    const auto minutes = startTimer ? int64_t((Time::Real() - timer) / 60) : 0;
    if (minutes == 0) return;
    timer += double(minutes) * 60;
    timeLeft -= minutes * RankingLeaderboardScreen::MINUTE;
    ShowTimeLeft();
    if (timeLeft > 0) return;
    // Stopped first, or every further frame would fetch again until the answer comes. The reset
    // must precede InitData, which in the older layout returns at once while isLoading is set.
    startTimer = false;
    ResetStateForUpdateData();
    InitData();
}

// ---- the list

rankings::SeasonList::Rows ModeMenuController::MakeRows() {
    const auto controller = APIRankingController::Instance();
    rankings::SeasonList::Rows rows;
    if (!controller->listTopUser) return rows;
    const auto& bands = controller->promotions;
    std::size_t next = 0;
    // Hands out the bands in their order, each at most once, and does nothing after the last.
    const auto addBand = [&] {
        if (next == bands.size()) return;
        const auto& band = bands[next++];
        rows.push_back(MakeShared<RankingBattleModeModel>(
            RankingBattleModeModel{.typeItem = ERankBMItem::Promotion, .id = band.title, .name = band.content}));
    };

    addBand();
    const auto players = RankingLeaderboardScreen::MakeRows();
    for (const auto& player : players) {
        // Only the next band is compared, so promotions must be sorted by rank. With bands at 1, 4
        // and 101 and a full list, the first stands on top, the second above the player ranked 4,
        // and the third after the hundredth.
        if (next < bands.size() && bands[next].rank == player->rank && player != players.back()) addBand();
        rows.push_back(player);
    }
    if (players.size() == 100) addBand();
    return rows;
}

Ref<ListRow> ModeMenuController::MakeRow(const Shared<RankingBattleModeModel>& model) {
    const auto list = loopList->GetComponent<ListView>();
    if (model->typeItem == ERankBMItem::Promotion) {
        const auto row = list->NewRow(PROMOTION);
        row->GetComponent<rankings::RankPromotion>()->SetData(*model);
        return row;
    }
    // Rank 2 takes the row "rankitem2"; rank 4, and also 0 for a player without a place, takes the
    // plain "rankitem".
    const auto row = list->NewRow(model->rank >= 1 && model->rank <= 3 ? RANK + ToText(model->rank) : RANK);
    row->GetComponent<rankings::RankingBattleUser>()->SetData(model);
    return row;
}

}  // namespace battle
