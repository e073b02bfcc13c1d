/*
 * Runs one screen made of four panels: profile, settings, leaderboard and share. Buttons, the back
 * key and bus messages end in ShowPanel, which decides what is visible and gives the shared
 * picture back as soon as the share panel is left. OnSet remembers whether the settings were asked
 * for, and OnAfterShow acts on it. While the screen is enabled it holds the IsOpenUserProfile
 * flag, by which SocialPost chooses to send its picture here.
 */
#include "social/profile/ProfilerUserPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/parties/PartyBackground.h"
#include "rankings/friends/LeaderBoardHomeUGUI.h"
#include "social/profile/Avatar.h"
#include "social/share/SocialPost.h"
#include "ui/home/settings/SettingSceneMerge.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"

namespace social {

using analytics::AnalyticsHelper;
using analytics::ScenePopupTracking;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(ProfilerUserPopup);

DEVELOPER_ENTRY("Home/Settings", From::Home, [] { SV_Root::Instance()->LoadScreen(PopupID::UserProfilerPopup, true); });

void ProfilerUserPopup::Describe(TypeBuilder<ProfilerUserPopup>& t) {
    using P = ProfilerUserPopup;
    t.Base<SVView>();
    t.Fields<&P::fanpageObj, &P::textIcon, &P::settingScene, &P::texture, &P::background, &P::ProfileCanvas,
             &P::SettingCanvas, &P::LeaderboardCanvas, &P::ShareCanvas>();
    t.Operations<&P::OnBtnCloseClicked, &P::OnBtnSettingClicked, &P::OnBtnLeaderboardClicked, &P::OnBtnLeaderboardClose,
                 &P::OnBtnShareFacebook, &P::OnBtnShareFacebookClose, &P::OnBtnLikeFanPage,
                 &P::OnBattleRankingSeasonAvatarPopup, &P::OnMusicSyncClicked, &P::LogFbClicked, &P::OnLocalize>();
}

// ---- coming and going

MessageBus::Listeners ProfilerUserPopup::Listeners() {
    using enum MessageBusType;
    // OnEnable and OnDisable both build their list here, so what is unsubscribed matches what was
    // subscribed. A type added here also needs a case in OnMessage, or it falls to the default and
    // resets the screen.
    MessageBus::Listeners all;
    for (const auto type : {FinishSyncLevelRanking, FacebookLoginFailed, ProfileSettingClose, UserProfileClose,
                            ProfileLeaderboardOpen, CallUserProfileShareFacebook, JumpToDiscovery})
        all.push_back({type, {this, &ProfilerUserPopup::OnMessage}});
    return all;
}

void ProfilerUserPopup::OnMessage(const app::Message& message) {
    switch (message.messageType) {
        case MessageBusType::ProfileSettingClose:
            return OnProfileSettingClose();
        case MessageBusType::UserProfileClose:
        case MessageBusType::JumpToDiscovery:
            return OnClose();
        case MessageBusType::ProfileLeaderboardOpen:
            return OnBtnLeaderboardClicked();
        case MessageBusType::CallUserProfileShareFacebook:
            // The record is shared with SocialPost. It is kept in r until FreePicture hands it to
            // Release, which ends the share.
            r = message.data.Get<Shared<IResultShareRequest>>();
            if (r) texture->sprite = Sprite::Make(r->texture);
            return OnBtnShareFacebook();
        default:
            // FinishSyncLevelRanking and FacebookLoginFailed arrive here; both rebuild the screen
            // and return it to the profile panel.
            return ResetUI();
    }
}

void ProfilerUserPopup::OnEnable() {
    SVView::OnEnable();
    // SocialPost reads this flag when a picture arrives and when a share fails. With it set, the
    // picture comes as a message to this screen instead of opening the ShowImageShare scene.
    ConfigManager::Instance()->IsOpenUserProfile = true;
    MessageBus::Subscribe(Listeners());
}

void ProfilerUserPopup::OnDisable() {
    MessageBus::Unsubscribe(Listeners());
    // When play has ended, the steps below, which reach for other singletons, are left out.
    if (!Playing()) return;
    FreePicture();
    ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::SETTINGS);
    // The leaderboard, which covers this screen, has set the flag for its own share panel.
    if (SV_Root::Instance()->CurrentScreen() != navigation::InfoPrefabs::NameOf(PopupID::LeaderboardPopup))
        ConfigManager::Instance()->IsOpenUserProfile = false;
}

void ProfilerUserPopup::OnSet(const Value& opened) {
    // The wish is only stored here, since ResetUI on the next line turns to the profile panel;
    // OnAfterShow carries it out. Without a bool in the data the screen opens on the profile.
    showSetting = opened.Get<bool>(false);
    ResetUI();
    background->Object()->GetOrAddComponent<events::PartyBackground>()->Refresh();
}

void ProfilerUserPopup::OnAfterShow() {
    SVView::OnAfterShow();
    // The exchange clears the wish, so a later show does not jump to the settings again.
    if (std::exchange(showSetting, false)) ShowSetting();
}

// ---- the panels

void ProfilerUserPopup::ShowPanel(Panel panel) {
    ProfileCanvas->ToggleOnOff(panel == Panel::Profile, false);
    SettingCanvas->ToggleOnOff(panel == Panel::Settings, false);
    // The leaderboard panel stays on beneath the share panel. OnKeyBack depends on this overlap in
    // the order of its tests.
    LeaderboardCanvas->ToggleOnOff(panel == Panel::Leaderboard || panel == Panel::Share, true);
    ShareCanvas->ToggleOnOff(panel == Panel::Share, true);
    // Leaving the share panel by whatever route releases the picture, and with it the share, so
    // the next one can start.
    if (panel != Panel::Share) FreePicture();
}

void ProfilerUserPopup::ResetUI() {
    ShowPanel(Panel::Profile);
    // The stored count is compared with a configured limit. With a limit of 1, a player without a
    // count (-1) sees the object; one click stores 1 and hides it.
    fanpageObj->SetActive(Settings::GetInt(LIKE_FANPAGE_QX3, -1) < ConfigManager::Instance()->configs->fanpageClick);
    if (const auto friends = Object()->GetInChildren<rankings::LeaderboardProfileUGUI>(true)) friends->SetActive();
    textIcon->SetText(Localization::Get("518"));
}

void ProfilerUserPopup::ShowSetting() {
    ScenePopupTracking::StoreCurrentPopup(ScenePopupTracking::SETTINGS);
    ShowPanel(Panel::Settings);
    settingScene->ResetContentScrollView();
}

void ProfilerUserPopup::OnProfileSettingClose() {
    ScenePopupTracking::RemoveCurrentPopup(ScenePopupTracking::SETTINGS);
    ShowPanel(Panel::Profile);
}

void ProfilerUserPopup::OnBtnShareFacebook() { ShowPanel(Panel::Share); }
void ProfilerUserPopup::OnBtnShareFacebookClose() { ShowPanel(Panel::Leaderboard); }

void ProfilerUserPopup::FreePicture() {
    // Emptying r first makes a second call harmless: OnDisable can follow a panel change that has
    // already released the picture.
    const auto shown = std::exchange(r, {});
    if (!shown) return;
    // The image lets go of its sprite before Release removes the texture beneath it.
    texture->sprite = {};
    SocialPost::Instance()->Release(*shown);
}

// ---- buttons

void ProfilerUserPopup::OnKeyBack() {
    // The share panel has to be tested before the leaderboard, because both are on during a share.
    // The other way round, the back key would close the whole screen instead of just the picture.
    if (SettingCanvas->isON()) return OnProfileSettingClose();
    if (ShareCanvas->isON()) return OnBtnShareFacebookClose();
    if (LeaderboardCanvas->isON()) return OnBtnLeaderboardClose();
    OnBtnCloseClicked();
}

void ProfilerUserPopup::OnBtnCloseClicked() {
    OnClose();
    AnalyticsHelper::LogNormal("profile_back_home");
}

void ProfilerUserPopup::OnBtnSettingClicked() {
    ShowSetting();
    AnalyticsHelper::LogNormal("setting_click");
}

void ProfilerUserPopup::OnBtnLikeFanPage() {
    // A missing count reads as -1 and is raised to 0 first, so the first click stores 1 and the
    // second 2.
    Settings::SetInt(LIKE_FANPAGE_QX3, std::max(Settings::GetInt(LIKE_FANPAGE_QX3, -1), 0) + 1);
    Settings::Flush();
    OpenAddress(ConfigManager::Instance()->configsFrb->FAN_PAGE_URL);
    ResetUI();
    AnalyticsHelper::LogNormal("fb_like_click");
}

void ProfilerUserPopup::OnBtnLeaderboardClicked() { SV_Root::Instance()->LoadScreen(PopupID::LeaderboardPopup); }
void ProfilerUserPopup::OnBattleRankingSeasonAvatarPopup() { Avatar::OpenSeasonAvatars(); }
void ProfilerUserPopup::OnMusicSyncClicked() { SV_Root::Instance()->LoadPopup(PopupID::SyncMusicPopup); }
void ProfilerUserPopup::LogFbClicked() { AnalyticsHelper::LogFBLoginClick("profile"); }

}  // namespace social
