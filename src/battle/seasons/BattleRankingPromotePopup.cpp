/*
 * Decides whether to invite the player to ranked battles, shows one of several looks in turn, and
 * takes him to online play. CheckShowPopup applies the limits from ConditionBattleRankingPromote;
 * OnSet shows the look at currentIndex and advances both counters, which the next check reads. The
 * season's number comes separately, through the callback UpdateSeason.
 */
#include "battle/seasons/BattleRankingPromotePopup.h"

#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/seasons/SeasonSettings.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {

bool BattleRankingPromotePopup::CheckShowPopup() {
    const auto condition = ConditionBattleRankingPromote::OfPlayer();
    // Without a condition for the player nothing is shown. A numShow of 2 lets the popup through
    // while countShow is 0 or 1.
    if (!condition || !condition->enablePopup || countShow >= condition->numShow) return false;
    if (currentIndex >= std::ssize(condition->loopIndex)) currentIndex = 0;
    const auto service = player::PlayerDataService::Instance();
    const auto trace = service->GetPlayerData()->BattleModeRanking()->battleRankingTrace;
    // Someone who has not played yet is asked once install_day_0h reaches dayDiff. Before that day
    // he too reaches the removal below, and gets false.
    if (!trace.isPlayed && service->install_day_0h >= condition->dayDiff) return true;

    navigation::SceneManager::Instance()->RemovePopupFlowShow(navigation::Scenes::BattleRankingPromotePopup);
    // With hours 24 the pause is 25 hours: after 24 h 59 min only 24 whole hours have passed,
    // which is not more than 24.
    const auto pause = Span::Hours(condition->hours + 1.0);  // more whole hours than that
    return trace.isPlayed && !config::TimeHelper::Lasts(DateTime::FromTicks(trace.lastTimePlayed) + pause, pause);
}

int BattleRankingPromotePopup::GetIndexPromote() {
    const auto condition = ConditionBattleRankingPromote::OfPlayer();
    if (!condition) return 0;
    const auto& looks = condition->loopIndex;
    // The place wraps round: with three looks, 3 becomes 0. An empty loopIndex gives 0 as well,
    // and the check below keeps it from being read.
    if (currentIndex >= std::ssize(looks)) currentIndex = 0;
    return looks.empty() ? 0 : looks[*currentIndex];
}

void BattleRankingPromotePopup::OnSet(const Value&) {
    rankings::APIRankingController::Instance()->FetchSeasonRanking({this, &BattleRankingPromotePopup::UpdateSeason});
    // The log and SetState come before the increments: at the first showing countShow is 0, so 1
    // is sent, and GetIndexPromote still reads the place meant for this showing.
    LogWithCounts(OnlineAnalyticHelper::BATTLERANKING_PROMO_POPUP_SHOW);
    statePopup->SetState(GetIndexPromote());
    ++*currentIndex;
    ++*countShow;
}

void BattleRankingPromotePopup::UpdateSeason(const rankings::ResultDataSession& result) {
    // Without data the label keeps its text. The {0} is joined on before Format runs, so the
    // season follows the translated text.
    if (result.data) textSeason->SetText(Upper(Format(Localization::Get("953") + " {0}", result.data->season)));
}

void BattleRankingPromotePopup::OnPlay_Click() {
    config::ConfigManager::Instance()->SetCurrentSceneType(navigation::MergeSceneType::ONLINE);
    OpenHome();
    app::MessageBus::Announce(
        {app::MessageBusType::SetSceneType, navigation::MergeSceneType::ONLINE});  // if he is there
    LogWithCounts(OnlineAnalyticHelper::BATTLERANKING_PROMO_POPUP_CLICK);
    OnClose();
}

void BattleRankingPromotePopup::LogWithCounts(const char* event) {
    OnlineAnalyticHelper::LogEventOnlineNormal(
        event, {{"popup_version", ToText(*currentIndex)}, {"popup_no_in_session", ToText(*countShow + 1)}});
}

void BattleRankingPromotePopup::Describe(TypeBuilder<BattleRankingPromotePopup>& t) {
    using B = BattleRankingPromotePopup;
    t.Base<SVView>();
    t.Fields<&B::statePopup, &B::textSeason>();
    t.Operation<&B::OnPlay_Click>();
}
REGISTER_COMPONENT(BattleRankingPromotePopup);

}  // namespace battle
