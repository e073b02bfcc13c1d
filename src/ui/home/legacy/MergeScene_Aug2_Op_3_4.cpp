/*
 * Runs the social panel of the older shells. Remote settings choose which buttons and groups are
 * seen, and taps lead on to scenes, popups, a rewarded video or the shell's online overlay. While
 * enabled, the panel listens to its slide, and on arrival it wakes the leaderboard and carries out
 * a pending onboarding, which ends in the online overlay. ShowHideForThemes, apart from all this,
 * keeps its object only under the matching test theme.
 */
#include "ui/home/legacy/MergeScene_Aug2_Op_3_4.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/motion/After.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/ScrollView.h"
#include "rankings/friends/LeaderBoardHome.h"
#include "ui/home/legacy/MergeSceneUI.h"
#include "ui/navigation/SceneManager.h"

namespace home {

using config::ConfigManager;
using navigation::SceneManager;

REGISTER_COMPONENT(MergeScene_Aug2_Op_3_4);
REGISTER_COMPONENT(ShowHideForThemes);
REGISTER_COMPONENT(MoveObject);
REGISTER_COMPONENT(ResetAnmWhenActive);

void Describe(EnumBuilder<ABSceneThemesAug2>& e) {
    using enum ABSceneThemesAug2;
    e.Values<None, Current, Op1, Op2, Op3, Op4>();
}

void MergeScene_Aug2_Op_3_4::Describe(TypeBuilder<MergeScene_Aug2_Op_3_4>& t) {
    using M = MergeScene_Aug2_Op_3_4;
    t.Base<Component>();
    t.Fields<&M::animSwich, &M::leaderBoard, &M::group1EventAndDailyReward, &M::group2Dailyreward, &M::group3Event,
             &M::groupAllParent, &M::MoreGameButton, &M::MoreGameButtonAndAppleMusic, &M::panelScale, &M::scroll>();
    t.Operations<&M::PlayBattleModeTap, &M::ChallengeModeTap, &M::OpenOnlineMode, &M::FreeDiamondsTap,
                 &M::ShowOfferwallButtonClicked, &M::MoreGame, &M::ShowDailyReward, &M::AppleMusic,
                 &M::NotificationsEvent, &M::OnDragFinished, &M::OnFinish, &M::SetupScreen>();
}

void MergeScene_Aug2_Op_3_4::OnCreate() {
    // Read once at creation: exactly one of the two button sets is on, and a setting that changes
    // later is not picked up here.
    const bool withMusic = ConfigManager::Instance()->configsFrb->showAppleMusicButton;
    MoreGameButton->SetActive(!withMusic);
    MoreGameButtonAndAppleMusic->SetActive(withMusic);
}

void MergeScene_Aug2_Op_3_4::OnEnable() {
    const auto remote = ConfigManager::Instance()->configsFrb;
    const bool event = remote->isActivePopupEvent, bonus = remote->isActiveDailyBonus;
    // The conditions exclude each other, so at most one group shows. With event on and bonus off,
    // only group3Event and the parent are active; with both off the parent goes too.
    group1EventAndDailyReward->SetActive(event && bonus);
    group2Dailyreward->SetActive(!event && bonus);
    group3Event->SetActive(event && !bonus);
    groupAllParent->SetActive(event || bonus);
    // The slide is optional. Where there is one, OnDisable takes the handler off again, so a
    // disabled panel does not react to arrivals.
    if (animSwich) animSwich->finishActiveInScene.AddOnce(this, &MergeScene_Aug2_Op_3_4::RefeshOnEnable);
}

void MergeScene_Aug2_Op_3_4::OnDisable() {
    if (animSwich) animSwich->finishActiveInScene.Remove(this, &MergeScene_Aug2_Op_3_4::RefeshOnEnable);
}

void MergeScene_Aug2_Op_3_4::RefeshOnEnable() {
    leaderBoard->SetActive();
    const auto scenes = SceneManager::Instance();
    // Reads and clears the flag in one go, so a pending onboarding runs on one arrival and not on
    // those after it.
    if (!std::exchange(scenes->activeOnboardingControll, false)) return;
    scenes->ShowOnboardingOnline();
    After(this, 3, [this] { GoOnlineFromOnboarding(); });
}

void MergeScene_Aug2_Op_3_4::GoOnlineFromOnboarding() {
    // Loading cover and onboarding are taken down first, because OpenOnlineMode may return without
    // opening anything and they would then stay up.
    SceneManager::Instance()->SetLoadingVisible(false);
    SceneManager::Instance()->OffOnboardingOnline();
    OpenOnlineMode();
}

void MergeScene_Aug2_Op_3_4::PlayBattleModeTap() {
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
}

void MergeScene_Aug2_Op_3_4::ChallengeModeTap() {
    SceneManager::Instance()->OpenSceneNormal(navigation::Scenes::MergeSceneUI_1,
                                              navigation::MergeSceneType::CHALLENGE);
}

void MergeScene_Aug2_Op_3_4::OpenOnlineMode() {
    const auto shell = OlderShell::Current();
    // Without a current shell there is neither an overlay nor a click event. Otherwise the event
    // counts the tap and does not wait to see the overlay arrive.
    if (!shell) return;
    shell->OpenOnlineMenu();
    analytics::AnalyticsHelper::LogNormalAnalytic("MP_Click", "from", "Social");
}

void MergeScene_Aug2_Op_3_4::FreeDiamondsTap() {
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::Ruby, "Social tab", "DiamondSocial");
}

void MergeScene_Aug2_Op_3_4::MoreGame() {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::CrossPromotionPopup);
}

void MergeScene_Aug2_Op_3_4::ShowDailyReward() {
    SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyRewardPopUp);
}

void MergeScene_Aug2_Op_3_4::AppleMusic() { OpenAddress(ConfigManager::Instance()->configsFrb->appleMusicLink); }
void MergeScene_Aug2_Op_3_4::OnDragFinished() { MoveAnchoredYTo(scroll->content, -560, 0.3f); }
void MergeScene_Aug2_Op_3_4::OnFinish() { scroll->SetEnabled(true); }

void MergeScene_Aug2_Op_3_4::SetupScreen() {
    // Height over width, scaled so that 16:9 upright gives 1: 1080 x 1920 gives 1.0, 1200 x 1920
    // gives 0.9 and 1536 x 2048 gives 0.75. The casts keep the division from dropping its
    // fraction.
    const float factor = 0.5625f * static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
    // Not a point: x is the panel's anchored y and y its height. The three sizes above get 114 and
    // 906, 201 and 728, 260 and 610. The limit of 0.99 leaves room for rounding at exactly 16:9.
    const Vector2 band = factor >= 0.99f ? Vector2{114, 906} : factor > 0.8f ? Vector2{201, 728} : Vector2{260, 610};
    cachePos = {panelScale->AnchoredPosition().x, band.x, panelScale->Width(), band.y};
    panelScale->SetHeight(band.y);
    panelScale->SetAnchoredPosition({cachePos.x, cachePos.y});
}

void ShowHideForThemes::Describe(TypeBuilder<ShowHideForThemes>& t) {
    t.Base<Component>();
    t.Field<&ShowHideForThemes::themesShow>();
}

void ShowHideForThemes::OnCreate() {
    // Compared as numbers, so Op2 shows when currThemes is 2. An object left at None shows only
    // when it is -1. Decided once, at creation.
    Object()->SetActive(config::ABTestManager::Instance()->currThemes == static_cast<int>(themesShow));
}

}  // namespace home
