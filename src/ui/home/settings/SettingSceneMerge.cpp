/*
 * Fills the settings page when it is enabled and answers its rows. OnEnable hides the rows that
 * are not offered and draws the switches from stored values. After that, each row's operation
 * changes a setting, opens a screen, popup or address, or starts the tutorial. The sound switch
 * lives in enableSound between OnEnable and OnDisable and is written back on each change and again
 * on leaving. The haptic switch has no field here: GlobalService holds it, and hapticVS only
 * mirrors it. OnEnable and OnDisable work as a pair, since one borrows the scene location for
 * analytics and the other returns it.
 */
#include "ui/home/settings/SettingSceneMerge.h"

#include "ads/promotion/ItemCrossPromotion.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/ViewRecords.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/app/App.h"
#include "engine/base/Event.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/device/Haptics.h"
#include "engine/device/Permissions.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/legacy/OlderShell.h"
#include "ui/home/prompts/RequireUpdatePopup.h"
#include "ui/home/settings/ChooseLanguagePopUp.h"
#include "ui/home/settings/FeedbackPopup.h"
#include "ui/home/settings/PerfectAreaSettingPopup.h"
#include "ui/home/settings/SyncMusicPopup.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using config::ABName;
using config::AbtestController;
using config::ConfigManager;
using navigation::PopupID;
using navigation::SceneManager;
using navigation::SV_Root;
using player::GlobalService;
using player::PlayerDataService;
using songs::AudioEffectManager;

using navigation::Scenes;

REGISTER_COMPONENT(SettingSceneMerge);

void SettingSceneMerge::Describe(TypeBuilder<SettingSceneMerge>& t) {
    using S = SettingSceneMerge;
    t.Base<Component>();
    t.Fields<&S::groupSoundOn, &S::groupSoundOff, &S::hapticBtn, &S::tutorialActive, &S::itemCross, &S::hapticVS,
             &S::scrollContent, &S::permissionBtn, &S::TermOfUserGo, &S::PrivatePolicesGo, &S::perfectLineSetting,
             &S::syncAudioObj, &S::language, &S::model>();
    t.Operations<&S::OnSoundChange, &S::OnHapticChange, &S::OnMusicSyncClicked, &S::OnPerfectAreaSetting,
                 &S::OnChooseLanguageClicked, &S::OnTutorialClicked, &S::OnFeedbackButtonClicked,
                 &S::OnRequestButtonClicked, &S::LogFbClicked, &S::LikeFanpage, &S::OnClickMoreGames,
                 &S::OnClickThankPopUp, &S::OnClickSpecialThankPopup, &S::OnAboutCorvelle, &S::OnPermissionBtnClicked,
                 &S::onCompletedRequest, &S::OnTermOfUserClicked, &S::OnPrivatePolicesClicked, &S::CloseScene,
                 &S::OnQuickAmazonChange, &S::ClearApply>();
}

namespace {

constexpr auto musicKey = "soundbackground";

// The haptic type that the configuration gives for tiles. None comes back both when no default
// configuration is loaded and when its hapticTileType maps to no known type, so callers need to
// test only for None.
HapticTypes OfferedHaptic() {
    const auto defaults = ConfigManager::Instance()->configsFrb->defaultConfig;
    if (!defaults) return HapticTypes::None;
    return gameplay::HapticFeedbackController::GetMMHapticTypes(defaults->hapticTileType).value_or(HapticTypes::None);
}

}  // namespace

// ---- the page comes and goes

void SettingSceneMerge::OnEnable() {
    const auto scenes = SceneManager::Instance();
    // Must be read before the next line overwrites it, or OnDisable would put back "setting"
    // instead of the screen the player came from.
    lastScreen = scenes->SceneLocation();
    scenes->SetSceneLocation(navigation::SceneLocationForAnalytics::setting);
    Show(syncAudioObj, AbtestController::IsIn(ABName::AB_SYNC_MUSIC));
    if (itemCross) Show(itemCross->Object(), itemCross->RanCross());
    // This can only hide the tutorial row. When the test does not ask for that, the row keeps
    // whatever state it had.
    if (config::ABTestManager::Instance()->CheckOffTutorial()) Show(tutorialActive, false);
    // With nothing stored the sound counts as on. This has to come before ShowSound, which draws
    // from enableSound and not from the store.
    enableSound = Settings::GetInt(musicKey, 1) != 0;
    ShowSound();
    CheckEnableHaptic();
    // These four rows are hidden at each enabling, whatever state the template gives them.
    for (const auto& row : {permissionBtn, TermOfUserGo, PrivatePolicesGo, perfectLineSetting}) Show(row, false);
    Localization::OnChanged.AddOnce(this, &SettingSceneMerge::ShowLanguage);
    ShowLanguage();
}

void SettingSceneMerge::OnDisable() {
    // Gives back the location that OnEnable took, and skips this when there is no manager.
    if (const auto scenes = SceneManager::Instance()) scenes->SetSceneLocation(lastScreen);
    SaveSound();
}

void SettingSceneMerge::ShowLanguage() const {
    if (language) language->SetText(Localization::Language());
}

void SettingSceneMerge::ResetContentScrollView() {
    if (scrollContent) scrollContent->SetVerticalPosition(1);
}

// Leaving goes through the shell that holds the page. Without a current shell the call does
// nothing.
void SettingSceneMerge::CloseScene() {
    if (const auto shell = OlderShell::Current()) shell->SettingBack();
}

// ---- switches

void SettingSceneMerge::OnSoundChange() {
    // The flip comes first because all that follows reads the new value: the store, the logged
    // "on" or "off", the mute and the two groups of parts.
    enableSound = !enableSound;
    SaveSound();
    AnalyticsHelper::LogEventWithAccummulatedUpdate("music_setting_click", {{"sound", enableSound ? "on" : "off"}});
    AudioEffectManager::Instance()->MuteBGSound(!enableSound);
    ShowSound();
}

// Stores the switch as 1 or 0, the form OnEnable reads back, and flushes at once so that the
// choice does not wait for a later write.
void SettingSceneMerge::SaveSound() const {
    Settings::SetInt(musicKey, enableSound);
    Settings::Flush();
}

void SettingSceneMerge::ShowSound() const {
    for (const auto& part : groupSoundOn) Show(part, enableSound);
    for (const auto& part : groupSoundOff) Show(part, !enableSound);
}

// When the configuration offers no haptic type the button is hidden and its switch is left
// undrawn, as there would be nothing to turn on.
void SettingSceneMerge::CheckEnableHaptic() {
    const bool isOffered = OfferedHaptic() != HapticTypes::None;
    Show(hapticBtn, isOffered);
    if (isOffered) UpdateHapticState();
}

// State 1 stands for any type other than None, so the switch shows whether haptics are on but not
// which type is set.
void SettingSceneMerge::UpdateHapticState() {
    if (hapticVS) hapticVS->SetState(GlobalService::Instance()->UserHapticSetting() != HapticTypes::None ? 1 : 0);
}

// The new value follows from the state the switch shows. From state 1 the type becomes None and
// "off" is logged; from state 0 it becomes the offered type and "on" is logged. If None is
// offered, the setting stays None and the switch stays off.
void SettingSceneMerge::OnHapticChange() {
    const auto type = hapticVS && hapticVS->state() == 1 ? HapticTypes::None : OfferedHaptic();
    const bool isOn = type != HapticTypes::None;
    GlobalService::Instance()->SetUserHapticSetting(type);
    UpdateHapticState();
    AnalyticsHelper::LogEventWithAccummulatedUpdate("haptic_setting_click", {{"haptic", isOn ? "on" : "off"}});
    // A sample for the player to feel. It comes after SetUserHapticSetting, so the new choice is
    // already in force when it plays.
    if (isOn) gameplay::HapticFeedbackController::Instance()->TileHaptic();
}

// ---- ways

void SettingSceneMerge::OnMusicSyncClicked() { SV_Root::Instance()->LoadScreen(PopupID::SyncMusicPopup); }

void SettingSceneMerge::OnPerfectAreaSetting() { SV_Root::Instance()->LoadScreen(PopupID::PerfectAreaSettingPopup); }

void SettingSceneMerge::OnChooseLanguageClicked() {
    AnalyticsHelper::LogNormalAnalytic("language_setting_show");
    SceneManager::Instance()->OpenPopup(Scenes::ChooseLanguagePopUp);
}

// Starts the tutorial song from the settings. The song is the first record of the main table, but
// its data may come from the tutorial table, so that both tables agree on which song it is. The
// player's tutorial state and the session are set before the change to the game is asked for.
void SettingSceneMerge::OnTutorialClicked() {
    const auto config = ConfigManager::Instance();
    const auto main = config->configSongData();
    const auto flow = config->configsFrb->TutorialFlow;
    // The tutorial table is used only when the flow is configured and its newSong1m is set. In
    // every other case the main table serves for both steps.
    const auto table = flow && flow->newSong1m ? config->configTutorialSongData : main;
    AnalyticsHelper::LogNormalAnalytic("tutorial_setting_click");
    // front() on an empty list is undefined, so a missing or empty main table ends here with a log
    // entry, before any state of the player or session has changed.
    if (!main || main->GetAllSongInRecord().empty())
        return LogV2::LogError("this first song not exist in tutorial data");
    auto song = main->GetAllSongInRecord().front();
    // Looks up the same id in the chosen table. If the first main song has id "a" and the tutorial
    // table lists "a", that entry is played; if it does not, the main entry stays.
    if (const auto listed = table ? table->GetSongDataItemById(song->id) : nullptr) song = listed;

    PlayerDataService::Instance()->SetTutorialState(true);
    const auto session = GlobalService::Instance();
    session->CurrentSongPlayType = "tutorial_setting";
    session->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "tutorial_setting", "");
    SceneManager::Instance()->SetSmoothChangeToMainGame();
    // UserProfilerPopup listens for this message and closes itself, which takes the settings page
    // away with it.
    MessageBus::Announce({MessageBusType::UserProfileClose});
    Settings::SetInt("PREF_FORCE_TUTORIAL_STATE", 1);
}

void SettingSceneMerge::OnFeedbackButtonClicked() {
    AnalyticsHelper::LogNormalAnalytic("feedback_click");
    FeedbackPopup::AskForFeedback();
}

void SettingSceneMerge::OnRequestButtonClicked() { FeedbackPopup::AskForSongRequest(); }

void SettingSceneMerge::LogFbClicked() { AnalyticsHelper::LogFBLoginClick("setting"); }

void SettingSceneMerge::LikeFanpage() {
    AnalyticsHelper::LogNormalAnalytic("fb_like_click");
    OpenAddress(ConfigManager::Instance()->configsFrb->FAN_PAGE_URL);
}

void SettingSceneMerge::OnClickMoreGames() {
    SceneManager::Instance()->OpenPopup(Scenes::CrossPromotionPopup);
    AnalyticsHelper::LogNormalAnalytic("cross_promotion_show");
}

void SettingSceneMerge::OnClickThankPopUp() { SceneManager::Instance()->OpenPopup(Scenes::ThanksPopUp); }

void SettingSceneMerge::OnClickSpecialThankPopup() {
    SceneManager::Instance()->OpenPopup(Scenes::SpecialThankPopup);
    AnalyticsHelper::LogNormalAnalytic("special_thanks_popup_show");
}

void SettingSceneMerge::OnAboutCorvelle() {
    SceneManager::Instance()->OpenPopup(
        Scenes::MessagePopup,
        navigation::MessagePopup::MessagePopupData{.type = navigation::MessagePopupType::Ok,
                                                   .title = Localization::Get("1043", "About Corvelle"),
                                                   .content = Localization::Get("1042", "Corvelle makes music games."),
                                                   .showClose = false});
    AnalyticsHelper::LogNormalAnalytic("about_cor_popup_show");
}

void SettingSceneMerge::OnPermissionBtnClicked() {
    // The row's fate is decided by asking for the permission again once the popup is answered, not
    // by the answer itself: granted hides the row, anything else shows it.
    const Callback<> answered(this, [this] { Show(permissionBtn, !Permissions::Current().IsGranted("storage")); });
    SceneManager::Instance()->OpenPopup(Scenes::ConfirmPermission, answered);
}

// Only these two answers hide the row. Any other result leaves it as it is.
void SettingSceneMerge::onCompletedRequest(std::string result) {
    if (result == "PERMISSION_ACTIVE_ALL" || result == "USER_RESPONSE_YES") Show(permissionBtn, false);
}

void SettingSceneMerge::OnTermOfUserClicked() {
    OpenAddress(ConfigManager::Instance()->configsFrb->termsOfUserLinkIOS);
}

void SettingSceneMerge::OnPrivatePolicesClicked() {
    OpenAddress(ConfigManager::Instance()->configsFrb->privatePolicesIOS);
}

// ---- for developers

void SettingSceneMerge::OnQuickAmazonChange(Ref<Toggle> toggle) {
    // A toggle that goes off is ignored, so when one of a pair takes over from the other only the
    // newly chosen one writes to the model.
    if (!PlayerDataService::Instance()->GetDevMode() || !model || !toggle || !toggle->IsOn()) return;
    // The choice is read from the name of the toggle's object: "On" gives 2 and any other name
    // gives 1. Renaming that object in the template changes the result.
    model->focusOp = toggle->Object()->Name() == "On" ? 2 : 1;
}

// The order matters. DeleteAll comes first, since it would otherwise wipe the flag set below, and
// the flush comes before Quit so that the flag is stored when the app ends.
void SettingSceneMerge::ClearApply() {
    if (!PlayerDataService::Instance()->GetDevMode()) return;
    Settings::DeleteAll();
    config::FireBaseConfigManager::Instance()->GM_SaveCurrentConfig();
    Settings::SetInt("Manual_set_config_ab_test", 1);
    Settings::Flush();
    App::Quit();
}

}  // namespace home
