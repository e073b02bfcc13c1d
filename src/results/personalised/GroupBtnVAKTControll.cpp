/*
 * Fills a row of result buttons from a list of options and reports what became of them. SetupItem
 * places the buttons or falls back to the ordinary group, and the button operations each add a
 * word to clickItem. When the group is disabled, LogEventWhenLeft sends the buttons shown, the
 * clicks and the list received as one event. Apart from that, the ranking label is refreshed at
 * the start and whenever a ranking sync is announced.
 */
#include "results/personalised/GroupBtnVAKTControll.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/VAKTAnalytics.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/ui/RectTransform.h"
#include "notemode/CantivoGameplayData.h"
#include "player/session/GlobalService.h"
#include "rankings/songs/LevelRankingService.h"
#include "results/ResultSceneController.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/navigation/SceneManager.h"

namespace results {

using analytics::AnalyticsHelper;
using app::LogV2;
using navigation::SceneManager;

REGISTER_COMPONENT(GroupBtnVAKTControll);

// Nothing changes for a player who is not in AB_VAKT_GROUP.
DEVELOPER_ENTRY("Result/Personalised buttons", From::Result, [] {
    const auto root =
        ResultSceneController::Instance()->SongResultCardContentRoot->Object()->Parent()->FindChild("Ways");
    // A group left by an earlier use is taken again, so that a second one is not put beside it.
    auto group = root->GetInChildren<GroupBtnVAKTControll>(true);
    if (!group) group = Instantiate("results/personalised", root)->GetComponent<GroupBtnVAKTControll>();
    // Must be set before GetData, since SetupItem switches groupOld whether or not a list comes.
    group->groupOld = root->FindChild("Again");
    analytics::VAKTAnalytics::Instance()->GetData({group, &GroupBtnVAKTControll::SetupItem});
});

void GroupBtnVAKTControll::Describe(TypeBuilder<GroupBtnVAKTControll>& t) {
    using G = GroupBtnVAKTControll;
    t.Base<Component>();
    t.Fields<&G::groupOld, &G::lstItemBtn, &G::lstPos, &G::lbLevelRanking, &G::lbRanking, &G::iconFacebook,
             &G::iconRank, &G::levelRankBtn, &G::itemName>();
    t.Operations<&G::SignIn, &G::ShowVideoReward, &G::ShowLeaderBoard, &G::OpenOnlineMode>();
}

void GroupBtnVAKTControll::OnEnable() {
    // Clicks are counted for one stay on the screen; those of an earlier one have gone out in
    // OnDisable.
    clickItem.clear();
    app::MessageBus::Subscribe(app::MessageBusType::FinishSyncLevelRanking,
                               {this, &GroupBtnVAKTControll::SyncLevelCompleted});
}

void GroupBtnVAKTControll::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::FinishSyncLevelRanking,
                                 {this, &GroupBtnVAKTControll::SyncLevelCompleted});
    if (Playing()) LogEventWhenLeft();
}

// No list and an empty list differ: without one the old group returns, while an empty one still
// hides it and shows this group with no buttons.
void GroupBtnVAKTControll::SetupItem(std::optional<std::vector<int>> options) {
    cacheListIndex = options.value_or(std::vector<int>());
    Object()->SetActive(options.has_value());
    groupOld->SetActive(!options);
    if (!options) return;

    // The cut to three comes before the options are checked, so one that is skipped is not
    // replaced by the fourth.
    const auto count = std::min<std::size_t>(options->size(), 3);
    LogV2::Log(app::LogV2Type::VAKT,
               Format(" GROUP: count {0}  lstItemBtn: {1}  lstPos {2}", count, lstItemBtn.size(), lstPos.size()));
    top3ItemName.clear();
    // All are hidden first because the loop reads an active button as one already placed.
    for (const auto& button : lstItemBtn) Show(button, false);
    for (const int option : std::span(*options).first(count)) {
        // The list may come from a saved text.
        const auto button = option >= 0 && option < std::ssize(lstItemBtn) ? lstItemBtn[option] : nullptr;
        // Skips options out of range, options without a button and repeats. With buttons for 1 and
        // 4, the list 4, 4, 1 puts button 4 in the first position, passes over the second 4 and
        // puts button 1 in the second position.
        if (!button || button->IsActive()) continue;
        // The number of names so far is the next free position, so a skipped option leaves no gap.
        // lstPos needs a position for each button shown, and itemName an entry for each option
        // that has a button; at() throws otherwise.
        button->SetParent(lstPos.at(top3ItemName.size()), Keep::Local);
        // Keeps the x the button was laid out with and sets it level with its new parent.
        button->SetLocalPosition(Vector2{button->LocalPosition().x, 0});
        button->SetActive(true);
        top3ItemName.push_back(itemName.at(option));
    }
}

// ---- the rank

void GroupBtnVAKTControll::SyncLevelCompleted(const app::Message&) {
    if (!notemode::CantivoGameplayData::IsChallengeMode()) RefreshLevelRanking();
}

void GroupBtnVAKTControll::RefreshLevelRanking() {
    Show(iconFacebook, false);
    Show(iconRank, true);
    ShowRankingInfo();
    levelRankBtn->interactable = true;
}

void GroupBtnVAKTControll::ShowRankingInfo() {
    const auto rankings = rankings::LevelRankingService::Instance();
    // Until the service is ready the labels keep their text; the icon and the button have been
    // switched by RefreshLevelRanking all the same.
    if (!rankings->IsInit()) return;
    const int rank =
        rankings->GetRankMeBySong(player::GlobalService::Instance()->CurrentSongPlay()->GetCorrectSongId());
    // Ranks count from 0: rank 0 is shown as 1 and has a text of its own, rank 4 is shown as 5
    // with the other text.
    lbLevelRanking->SetTextKey(rank == 0 ? "163" : "139");
    lbRanking->SetText(rank + 1);
}

// ---- the buttons

void GroupBtnVAKTControll::SignIn() {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::LoginMessagePopup);
    clickItem.push_back("is_FB_login_all");
}

void GroupBtnVAKTControll::ShowVideoReward() {
    AnalyticsHelper::LogClickItem("Video reward in RESULT");
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::Ruby, "ResultScene", "diamond_result");
    clickItem.push_back("is_VideoAds_Show");
}

void GroupBtnVAKTControll::ShowLeaderBoard() {
    AnalyticsHelper::LogClickItem("leadderboard in RESULT");
    SceneManager::Instance()->OpenPopup(navigation::Scenes::LevelRanking,
                                        player::GlobalService::Instance()->CurrentSongPlay());
    clickItem.push_back("is_LeadboardSong_click");
}

void GroupBtnVAKTControll::OpenOnlineMode() {
    clickItem.push_back("is_Battle_Mode_play");  // before the screen goes, and this with it
    // With the shell present the menu opens inside it and MP_Click is logged; without it a scene
    // is opened and that event is not sent.
    if (const auto shell = home::MergeSceneUGUI::Instance()) {
        LogV2::Log("OpenOnlineMenu open cur scene");
        shell->OpenOnlineMenuForce();
        AnalyticsHelper::LogNormalAnalytic("MP_Click", "from", "Result");
        return;
    }
    LogV2::Log("OpenOnlineMenu open new scene");
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_1, navigation::MergeSceneType::ONLINE, true);
}

void GroupBtnVAKTControll::LogEventWhenLeft() const {
    // A copy, filled up with empty names, so that shown[0] to shown[2] exist even when fewer
    // buttons were placed.
    auto shown = top3ItemName;
    shown.resize(3);
    std::vector<std::string> options;
    for (const int option : cacheListIndex) options.push_back(ToText(option));
    // Clicks go out in the order they were made, repeats included. The last value is the whole
    // list as received: for 3, 1, 5, 2 it is "3,1,5,2", though the 2 could not get a button.
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        "result_screen_item",
        AnalyticsHelper::Parameters{{"item_1", shown[0]},
                                    {"item_2", shown[1]},
                                    {"item_3", shown[2]},
                                    {"clicked_item", clickItem.empty() ? "no_click" : Join(clickItem, ",")},
                                    {"vakt_predicted_probs", Join(options, ",")}});
}

}  // namespace results
