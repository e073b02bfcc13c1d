/*
 * Shows the gift of one level, pays it out on a tap, directly or after a rewarded video, and
 * reports that it was seen. InitUIWithLevel reads the state from PlayerDataService into
 * currentStateReward, which guards the tap, and Claim asks the service again before it pays. The
 * end of a video comes as a message to the enabled rows, and the static waitsForVideo tells which
 * of them asked. LevelRewardInfo loads the row on first use and afterwards only hands it new
 * levels.
 */
#include "ui/songs/rewards/LevelRewardItemUGUI.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "assets/loading/Resources2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "social/badges/NotificationsManager.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace songcards {

using analytics::AnalyticsHelper;
using app::LogV2;
using config::ABName;
using config::AbtestController;
using player::PlayerDataService;
using player::RewardLevelState;

REGISTER_COMPONENT(LevelRewardItemUGUI);
REGISTER_COMPONENT(LevelRewardInfo);

namespace {

// Without a global config videos count as on; only a config that is present can switch them off.
bool AreVideosOn() {
    const auto& global = config::ConfigManager::Instance()->configsFrb->globalConfig;
    return !global || global->enableRewardVideo;
}

}  // namespace

void LevelRewardItemUGUI::Describe(TypeBuilder<LevelRewardItemUGUI>& t) {
    using I = LevelRewardItemUGUI;
    t.Base<ItemInSongList>();
    t.Fields<&I::lbDiamonds, &I::lbCoins, &I::lbLevelUnlock, &I::openObj, &I::tipsLocksObj, &I::txtOpen,
             &I::txtOpenWithAds, &I::notifiObj, &I::stateGift, &I::opacity, &I::touchZoneVS, &I::collectBtnVS>();
    t.Operation<&I::ClaimBtnTap>();
}

void LevelRewardItemUGUI::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ClaimLevelReward, {this, &LevelRewardItemUGUI::OnVideoWatched});
}

void LevelRewardItemUGUI::OnDisable() {
    // OnFrame acts on changes only, so this makes a row that is enabled again within view count as
    // newly seen.
    isInView = false;
    app::MessageBus::Unsubscribe(app::MessageBusType::ClaimLevelReward, {this, &LevelRewardItemUGUI::OnVideoWatched});
}

// ---- what it shows

void LevelRewardItemUGUI::InitUIWithLevel(int level) {
    const auto& table = config::ConfigManager::Instance()->config_level_reward;
    rewardModel = table ? table->GetLevelRewardByLevel(level) : nullptr;
    // The labels keep their old texts here, but the null rewardModel makes ClaimBtnTap do nothing.
    if (!rewardModel) return LogV2::LogError("null reward with level : " + ToText(level));
    lbDiamonds->SetText("+" + ToText(rewardModel->diamond));
    lbCoins->SetText("+" + ToText(rewardModel->coin));
    UpdateUIWithStateReward(level);
    // The option is shifted by one: option 0 selects state 1, and -1 would select state 0.
    touchZoneVS->SetState(1 + AbtestController::Instance()->GetOptionAb(ABName::AB_TOUCH_ZONE_BTN_PLAY));
}

void LevelRewardItemUGUI::UpdateUIWithStateReward(int level) {
    currentStateReward = PlayerDataService::Instance()->GetStateLevelReward(level);
    LogV2::Log(Format("stateReward : {0} with level: {1}", currentStateReward, level));
    const bool isClaimed = currentStateReward == RewardLevelState::Claimed;
    const bool isReady = currentStateReward == RewardLevelState::Unlock;
    // The flag serves as the index: false takes sprite 0, true sprite 1. Both lists need at least
    // two entries, or at() throws.
    opacity.at(1).As<Image>()->sprite = stateGift.at(isClaimed);
    for (const auto& part : opacity) part->color.a = isClaimed ? 0.7f : 1;
    openObj->SetActive(isReady);
    notifiObj->SetActive(isReady);
    tipsLocksObj->SetActive(true);
    if (isClaimed) return lbLevelUnlock->SetTextKey("541");
    if (isReady) return ShowCollectButton();
    // Text 636 is a whole sentence in which "[level]" is replaced, say by 7. Where it is missing,
    // the number is put between texts 538 and 539.
    lbLevelUnlock->SetText(Localization::Has("636")
                               ? Replace(Localization::Get("636"), "[level]", ToText(level))
                               : Localization::Get("538") + ToText(level) + Localization::Get("539"));
}

void LevelRewardItemUGUI::ShowCollectButton() {
    lbLevelUnlock->SetTextKey(AreVideosOn() ? "540" : "780");
    if (!AreVideosOn()) return collectBtnVS->SetState(1);
    // A negative option shows the plain text; 0 already counts as an option and shows the one with
    // ads.
    const int option = AbtestController::Instance()->GetOptionAb(ABName::AB_TEST_GET_LEVELREAWRD_WITH_ADS_AUG2);
    if (option >= 0) LogV2::Log("is ab test AB_TEST_GET_LEVELREAWRD_WITH_ADS_AUG2 " + ToText(option));
    txtOpen->SetActive(option < 0);
    txtOpenWithAds->SetActive(option >= 0);
}

// ---- claiming

void LevelRewardItemUGUI::ClaimBtnTap() {
    if (!rewardModel || currentStateReward != RewardLevelState::Unlock) return;
    // Nothing is paid yet. The row and its reward are noted before the ad starts, so that
    // OnVideoWatched finds both.
    if (AreVideosOn() && AbtestController::IsIn(ABName::AB_TEST_GET_LEVELREAWRD_WITH_ADS_AUG2)) {
        *waitsForVideo = this;
        rewardOfVideo = rewardModel;
        return ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::AbLevelReward, "HomeScene", "Levelreward");
    }
    RunRoutine(Claim(rewardModel));
}

void LevelRewardItemUGUI::OnVideoWatched(const app::Message&) {
    // The message is not read for a row, so each subscriber compares itself with waitsForVideo.
    // Clearing that before the claim makes a repeated message do nothing.
    if ((*waitsForVideo).Get() != this) return;
    *waitsForVideo = nullptr;
    RunRoutine(Claim(rewardOfVideo));
}

Routine LevelRewardItemUGUI::Claim(Shared<config::ConfigLevelRewardModel> reward) {
    openObj->SetActive(false);
    co_await Seconds(0.1);
    const auto player = PlayerDataService::Instance();
    // The state must be read after the wait. Two quick taps both get past ClaimBtnTap and start a
    // Claim each; the first one pays, and the second finds the level no longer at Unlock and
    // stops.
    if (!reward || player->GetStateLevelReward(reward->level) != RewardLevelState::Unlock) co_return;
    player->AddLevelRewardForUser(*reward);
    social::NotificationsManager::Instance()->CheckNotifi(social::NotificationType::G1_levelUpReward);
    // During a video the list may have given this row another level, whose display must then stay
    // as it is.
    if (reward == rewardModel) InitUIWithLevel(reward->level);
    AnalyticsHelper::LogNormalAnalytic("LevelReward_Claim", "level", ToText(reward->level));
}

// ---- whether it was seen

void LevelRewardItemUGUI::OnFrame() {
    if (IsInView() == isInView) return;
    isInView = !isInView;
    // Leaving the view cancels a pending report, so a row that scrolls away too early is not
    // counted.
    seenCheck.Stop();
    if (isInView && rewardModel && currentStateReward == RewardLevelState::Unlock)
        seenCheck = RunRoutine(ReportWhenMoved());
}

Routine LevelRewardItemUGUI::ReportWhenMoved() {
    const int level = rewardModel->level;
    // The first sighting of level 3 skips the wait and sets the flag in GlobalService; later ones
    // wait like the rest. For other levels the exchange is not evaluated, so they leave the flag
    // alone.
    if (level != 3 || std::exchange(player::GlobalService::Instance()->cheatt, true)) {
        const auto shownAt = Object()->Position().XY();
        // Every half second the distance from the first position is measured, not from the last
        // one, so slow scrolling adds up until it exceeds 0.6.
        do co_await Seconds(0.5);
        while ((Object()->Position().XY() - shownAt).Length() <= 0.6f);
    }
    AnalyticsHelper::LogNormalAnalytic("LevelReward_Seen", "level", ToText(level));
}

// ---- its place in a list

void LevelRewardInfo::Describe(TypeBuilder<LevelRewardInfo>& t) {
    t.Base<Component>();
    t.Fields<&LevelRewardInfo::itemLevelReward, &LevelRewardInfo::link>();
}

void LevelRewardInfo::Init(int levelFocus) {
    if (itemLevelReward) return itemLevelReward->InitUIWithLevel(levelFocus);
    assets::Resources2::Load_Resources<Template>(link).Set_Priority(100).Set_OnComplete(
        {this, [this, levelFocus](Asset<Template> row) {
             // A failed load leaves no row, and the next Init tries again.
             if (!row) return;
             // Several Init calls may be waiting for the load at once. The first to finish makes
             // the row, and the others reuse it with their own level.
             if (!itemLevelReward)
                 itemLevelReward = Instantiate(row->Root(), Object())->GetComponent<LevelRewardItemUGUI>();
             itemLevelReward->InitUIWithLevel(levelFocus);
         }});
}

}  // namespace songcards
