/*
 * A profile menu that folds, two prompts for the fan page, a picture loader and small buttons,
 * which share no objects with each other. The menu's state is hideProfile alone: a tap flips it,
 * two tweens run forward or back, and the end of the background's tween puts up the fitting arrow.
 * OnoffProfilerForOP3 picks its prompt from a count kept in Settings, and picks again when the
 * panel has slid in, when a login message arrives and when the link has been followed. The visible
 * parts are set by ResetUI in both prompt classes, so a new reason to refresh should go through
 * it.
 */
#include "ui/home/legacy/ProfileMenu_Aug2.h"

#include "assets/download/ResourceLoaderManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/friends/LeaderBoardHome.h"
#include "rankings/rows/PlayerPictures.h"
#include "ui/home/legacy/MergeScene_Aug2_Op_3_4.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/effects/UITweener.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;

REGISTER_COMPONENT(ProfilerControl_Aug2);
REGISTER_COMPONENT(ProfileMenu_Aug2);
REGISTER_COMPONENT(OnoffProfilerForOP3);
REGISTER_COMPONENT(LogInControllFacebook);
REGISTER_COMPONENT(AvatarDowloader);
REGISTER_COMPONENT(BtnController);
REGISTER_COMPONENT(CrownBtn);

// ---- the menu that folds

void ProfileMenu_Aug2::Describe(TypeBuilder<ProfileMenu_Aug2>& t) {
    using P = ProfileMenu_Aug2;
    t.Base<Component>();
    t.Fields<&P::tweenBG, &P::tweenAvatar, &P::showArrowObj, &P::hideArrowObj, &P::loginObj, &P::profilerObj,
             &P::loadingObj>();
    t.Operations<&P::ProfileTap, &P::HideArrowTap, &P::OnSetFirst>();
}

// Only the background's tween is listened to, though two of them play, so that one motion does not
// end twice.
void ProfileMenu_Aug2::OnCreate() { tweenBG->OnFinished.Add(this, &ProfileMenu_Aug2::Onfinish); }

// The flag is flipped before the motion starts, because Onfinish reads it at the end to learn
// which way the menu went. The message carries the new value, true for folded.
void ProfileMenu_Aug2::ProfileTap(bool) {
    hideProfile = !hideProfile;
    hideProfile ? OnProfileHide() : OnProfileShow();
    MessageBus::Announce({MessageBusType::OnMoveMenu, hideProfile});
}

// Folds whatever the state was before, where ProfileTap would unfold a folded menu. It sends no
// OnMoveMenu.
void ProfileMenu_Aug2::HideArrowTap() {
    hideProfile = true;
    OnProfileHide();
}

// The arrow for the other direction goes at once, and its counterpart comes only in Onfinish, so
// neither arrow can be tapped during the motion.
void ProfileMenu_Aug2::OnProfileShow() {
    for (const auto& part : {showArrowObj, loginObj, profilerObj}) Show(part, false);
    for (const auto& tween : {tweenBG, tweenAvatar}) tween->PlayForward();
}

void ProfileMenu_Aug2::OnProfileHide() {
    for (const auto& part : {hideArrowObj, loginObj, profilerObj, loadingObj}) Show(part, false);
    for (const auto& tween : {tweenBG, tweenAvatar}) tween->PlayReverse();
}

// Reads the direction from hideProfile and not from the tween, so a tap in the middle of a motion
// ends with the arrow for the latest tap.
void ProfileMenu_Aug2::Onfinish() {
    if (!hideProfile) Show(profilerObj, false);
    (hideProfile ? showArrowObj : hideArrowObj)->SetActive(true);
}

// needSet is the wanted value of hideProfile: true folds, false unfolds. If the menu is already
// so, nothing plays and nothing is announced.
void ProfileMenu_Aug2::OnSetFirst(bool needSet) {
    if (needSet != hideProfile) ProfileTap();
}

// ---- the prompts

void OnoffProfilerForOP3::Describe(TypeBuilder<OnoffProfilerForOP3>& t) {
    using O = OnoffProfilerForOP3;
    t.Base<Component>();
    t.Fields<&O::profile, &O::profileWithFanpage, &O::loginObj, &O::loginObjWithFanpage, &O::leaderboard, &O::social,
             &O::animLogin>();
    t.Operation<&O::LikeFanPage>();
}

MessageBus::Listeners OnoffProfilerForOP3::Listeners() {
    return {{MessageBusType::FinishSyncLevelRanking, {this, &OnoffProfilerForOP3::OnLoggedInServer}},
            {MessageBusType::FacebookLoginFailed, {this, &OnoffProfilerForOP3::OnFBLoginFailed}}};
}

// The listeners cover what comes later, and the last call covers the present, since the panel may
// already be in place when this is enabled.
void OnoffProfilerForOP3::OnEnable() {
    if (const auto slide = social->GetAnimSwich()) {
        slide->finishActiveInScene.AddOnce(this, &OnoffProfilerForOP3::ResetUI);
        slide->finishUnactiveOutScene.AddOnce(this, &OnoffProfilerForOP3::UnActive);
    }
    MessageBus::Subscribe(Listeners());
    ResetUI();
}

void OnoffProfilerForOP3::OnDisable() {
    // social can be empty here, and then there is no slide to detach from.
    if (const auto slide = social ? social->GetAnimSwich() : nullptr) {
        slide->finishActiveInScene.Remove(this, &OnoffProfilerForOP3::ResetUI);
        slide->finishUnactiveOutScene.Remove(this, &OnoffProfilerForOP3::UnActive);
    }
    MessageBus::Unsubscribe(Listeners());
}

void OnoffProfilerForOP3::ResetUI() {
    for (const auto& block : {profile, profileWithFanpage})
        if (block) block->Object()->SetActive(false);
    // A count that was never stored reads as -1 and is raised to 0. With fanpageClick at 2, counts
    // 0 and 1 show the fan page's prompt and count 2 shows the plain one.
    const int visits = std::max(Settings::GetInt(VISITS, -1), 0);
    const bool offersFanPage = visits < ConfigManager::Instance()->configs->fanpageClick;
    loginObjWithFanpage->SetActive(offersFanPage);
    loginObj->SetActive(!offersFanPage);
    leaderboard->SetActive();
    RunRoutine(LightPrompt());
}

// The pause keeps the triggers apart, so that the animator can act on "off" before "on" is set.
Routine OnoffProfilerForOP3::LightPrompt() {
    animLogin->SetTrigger("off");
    co_await Seconds(0.15);
    animLogin->SetTrigger("on");
}

// Waits for the end of the slide out, as the panel would otherwise vanish while still moving.
void OnoffProfilerForOP3::UnActive() { social->GetAnimSwich()->Object()->SetActive(false); }

// The raised count is written out before the address opens, since that can send the game to the
// background. ResetUI comes last because it reads the new count.
void OnoffProfilerForOP3::LikeFanPage() {
    Settings::SetInt(VISITS, std::max(Settings::GetInt(VISITS, -1), 0) + 1);
    Settings::Flush();
    OpenAddress(ConfigManager::Instance()->configsFrb->FAN_PAGE_URL);
    ResetUI();
}

// Serves the failed login as well. A panel that is out of the scene is skipped, as the end of its
// next slide in calls ResetUI anyway.
void OnoffProfilerForOP3::OnLoggedInServer(const app::Message&) {
    if (const auto slide = social->GetAnimSwich(); slide && slide->activeInScene) ResetUI();
}

void LogInControllFacebook::Describe(TypeBuilder<LogInControllFacebook>& t) {
    using L = LogInControllFacebook;
    t.Base<Component>();
    t.Fields<&L::lbTitleCall, &L::lbbuttonFB, &L::iconRuby, &L::loadingAnm, &L::btnObj>();
    t.Operation<&L::ButtonTap>();
}

void LogInControllFacebook::ResetUI() {
    Show(loadingAnm, false);
    Show(btnObj, true);
    Show(iconRuby, true);
    lbTitleCall->SetTextKey("311");
    lbbuttonFB->SetTextKey("347");
}

// CLICKED is a mark and not a count: it is written the first time and then left. This way to the
// fan page does not add to VISITS, so it has no effect on which prompt OnoffProfilerForOP3 shows.
void LogInControllFacebook::GoToFanPage() {
    if (Settings::GetInt(CLICKED, 0) == 0) Settings::SetInt(CLICKED, 1);
    OpenAddress(ConfigManager::Instance()->configsFrb->FAN_PAGE_URL);
}

// ---- picture and buttons

void AvatarDowloader::Describe(TypeBuilder<AvatarDowloader>& t) {
    t.Base<Component>();
    t.Field<&AvatarDowloader::avatar>();
}

// Without a profile or a facebook_id nothing is requested, and the avatar keeps its sprite. The
// same holds when the download hands over an empty picture.
void AvatarDowloader::OnEnable() {
    const auto& profile = player::PlayerDataService::Instance()->GetPlayerData();
    if (!profile || profile->facebook_id.empty()) return;
    assets::ResourceLoaderManager::Instance()->DownloadSprite(rankings::SocialPictureUrl(profile->facebook_id),
                                                              {this, [this](const Asset<Sprite>& picture) {
                                                                   if (picture && avatar) avatar->sprite = picture;
                                                               }});
}

void BtnController::Describe(TypeBuilder<BtnController>& t) {
    t.Base<Component>();
    t.Operation<&BtnController::GotoSetting>();
}

// The overlay's type travels as the data of the scene that is opened.
void BtnController::GotoSetting() {
    navigation::SceneManager::Instance()->OpenSceneNormal(navigation::Scenes::MergeSceneUI_1,
                                                          navigation::MergeSceneType::SETTING);
}

void CrownBtn::Describe(TypeBuilder<CrownBtn>& t) {
    t.Base<Component>();
    t.Operation<&CrownBtn::OpenLeaderBoard>();
}

}  // namespace home
