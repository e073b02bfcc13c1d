/*
 * Adds a retry button, an optional button effect and a failed-sync message to the base panel.
 * SetActive and RefeshListUser build on the base's versions, so a finished sync handled there also
 * resets the parts added here. While the owner has isWaitingParse set, OnFrame keeps returning the
 * panel to its prompt. Clicks lead to a new try at the friends' data or, offline, to a message
 * box.
 */
#include "rankings/friends/LeaderBoardHomeUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "rankings/songs/LevelRankingService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/widgets/buttons/EffectButtonCtrl.h"

namespace rankings {

void LeaderBoardHomeUGUI::Describe(TypeBuilder<LeaderBoardHomeUGUI>& t) {
    using L = LeaderBoardHomeUGUI;
    t.Base<LeaderBoardHome>();
    t.Fields<&L::retry, &L::effectButtonCtrl, &L::timerRecheck>();
    t.Operations<&L::OnClickRetry, &L::OnClickItem>();
}

app::MessageBus::Listeners LeaderBoardHomeUGUI::Listeners() {
    // The base class subscribes and unsubscribes through this virtual list, so both calls cover
    // the added message.
    auto all = LeaderBoardHome::Listeners();
    all.push_back({app::MessageBusType::FailSyncLevelRanking, {this, &LeaderBoardHomeUGUI::OnFailSyncLevelRanking}});
    return all;
}

void LeaderBoardHomeUGUI::OnEnable() {
    isLogingFB = false;
    LeaderBoardHome::OnEnable();
    SetActive();
}

void LeaderBoardHomeUGUI::SetActive() {
    LeaderBoardHome::SetActive();
    watingAnim->SetActive(false);
    retry->SetActive(false);
    if (effectButtonCtrl) effectButtonCtrl->SetEnabled(false);
}

void LeaderBoardHomeUGUI::RefeshListUser(const Players& topUser) {
    watingAnim->SetActive(false);
    LeaderBoardHome::RefeshListUser(topUser);
}

void LeaderBoardHomeUGUI::OnFailSyncLevelRanking(const app::Message&) {
    isWaitingParse = false;
    SetActive();
}

void LeaderBoardHomeUGUI::OnFrame() {
    // Time adds up only while waiting: with a limit of 0.5 s and frames of 0.2 s, the third frame
    // passes it. The flag stays set, so the count then starts again.
    if (!isWaitingParse || (deltaTime += Time::Delta()) <= timerRecheck) return;
    deltaTime = 0;
    SetActive();
}

void LeaderBoardHomeUGUI::OnClickRetry() { LevelRankingService::Instance()->RetryInitFriendData(); }

void LeaderBoardHomeUGUI::OnClickItem() {
    if (Device().IsOnline()) return;
    const navigation::MessagePopup::MessagePopupData offline{.type = navigation::MessagePopupType::Ok,
                                                             .title = Localization::Get("325"),
                                                             .content = Localization::Get("849")};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessagePopup, offline);
    analytics::AnalyticsHelper::LogFBLoginFailed();
}

Routine LeaderBoardHomeUGUI::timeOutLogin() {
    co_await Seconds(LoginSeconds());
    // Only the flag is cleared; nothing on the screen changes.
    isLogingFB = false;
}

REGISTER_COMPONENT(LeaderBoardHomeUGUI);
REGISTER_COMPONENT(LeaderboardProfileUGUI);

}  // namespace rankings
