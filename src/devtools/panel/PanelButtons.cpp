/*
 * Builds the table of the panel's buttons: for each, a tab, a function that gives its text and a
 * function that acts on GMTool. The Says helpers make the text functions, either fixed or
 * dependent on a state that is read anew at each call; Shows and ShowsInLog make actions that need
 * an argument or several calls. PanelPages turns the rows into buttons, asks for the labels of the
 * open tab in every frame and passes the tool in on a press.
 */
#include "devtools/panel/PanelButtons.h"

#include "config/GameConst.h"
#include "devtools/GMTool.h"
#include "engine/data/Settings.h"
#include "songs/catalogue/TheNewSongListManager.h"

namespace devtools {

namespace {

using ButtonLabel = std::function<std::string()>;

// Only the pointer is kept, so the text must outlive the label, as a string literal does.
ButtonLabel Says(const char* text) {
    return [text] { return text; };
}

// Nothing is read until the label is asked for, so a state changed elsewhere shows at the next
// call.
ButtonLabel Says(std::function<bool()> isOn, const char* on, const char* off) {
    return [=] { return isOn() ? on : off; };
}

// Just the value 1 counts as on; a stored 0 or 2 gives the off text. A key given as a C string
// lands here and not in the overload above, because it cannot be called as a function.
ButtonLabel Says(const char* key, const char* on, const char* off) {
    return Says([key] { return Settings::GetInt(key) == 1; }, on, off);
}

auto Shows(const char* page) {
    return [page](GMTool& tool) { tool.ShowPage(page); };
}

// The view comes first: before its first refresh nothing is captured.
auto ShowsInLog(void (GMTool::*print)()) {
    // print points to a method of GMTool, so one wrapper serves several reports. UpdateLog comes
    // last, so that the view is refreshed once print has run.
    return [print](GMTool& tool) {
        tool.ShowReporter();
        (tool.*print)();
        tool.UpdateLog();
    };
}

}  // namespace

std::vector<PanelButton> PanelButton::All() {
    using enum PanelTab;
    using G = GMTool;
    // The order here is the order in which a tab gets its buttons. A method of GMTool can stand as
    // the action directly, since std::function calls a member pointer on the tool it is given. A
    // lambda is needed where the method is static or two calls follow each other, as with Gameplay
    // tuning, which goes Back() before it calls GM_ShowGameplaySupport(). No row names Log or
    // More, so those tabs get no buttons from this table.
    return {
        {Switches, Says("Ranking server: edit or save"), &G::GM_ToggleRankServer},
        {Switches,
         Says(songs::TheNewSongListManager::IsUsingCustomSongListURL, "Custom Song List URL: ON",
              "Custom Song List URL: OFF"),
         &G::GM_ToggleCustomSongListURL},
        {Switches, Says(config::GameConst::GM_TOOL_DEV_MODE, "Disable DevMode", "Enable DevMode"),
         &G::GM_ToggleDevMode},
        {Switches, Says(G::TEST_SONG_LIST, "Disable Test Song List", "Enable Test Song List"),
         &G::GM_ToggleTestSongList},
        {Switches, Says([] { return *G::bCachedSongs; }, "Cached Songs: ON", "Cached Songs: OFF"),
         &G::CachedSongs_OnClick},
        {Switches, Says(G::BATTLE_MODE, "BattleMode\nLocal", "BattleMode\nLive"), &G::GM_ToggleBattleModeServer},
        {Switches, Says(G::SHOW_ON_START, "ShowGM: ON", "ShowGM: OFF"), &G::GM_ToggleShowGMOnStart},
        {Switches, Says(G::TEST_BANNER, "Test Banner: ON", "Test Banner: OFF"), &G::ButtonToggleTestBanner_OnClick},
        {Switches, Says(G::IsFPSShown, "Hide FPS", "Show FPS"), &G::GM_ToggleFPS},
        {Switches, Says("FPS object on or off"), &G::GM_OffFPS},
        {Switches, Says("Content: staging"), &G::GM_ChangeLykServer},
        {Switches, Says("Content: production"), &G::GM_ChangeLykTestApp},
        {Switches, Says("Performance overlay"), &G::TogglePerfOverlay},

        {Cheats, Says("5,000 coins"), &G::GM_Coin},
        {Cheats, Says("500 diamonds"), &G::GM_Diamond},
        {Cheats, Says("Experience"), &G::GM_Exp},
        {Cheats, Says("Experience 100 times"), &G::GM_MaxLevel},
        {Cheats, Says("Auto-play"), &G::GM_Auto},
        {Cheats, Says("99 of each booster"), &G::CheatBoost},
        {Cheats, Says("Complete missions"), &G::CheatQuest},
        {Cheats, Says("Skip the tutorial"), &G::ButtonSkipTutorial_OnClick},
        {Cheats, Says("Reset app shortcuts"), &G::ResetAppShortCutsData},
        {Cheats, Says("End weekly challenge"), &G::ForceEndWeeklyChallenge},

        {Screens, Says("A/B tests"), &G::OnGM_AB_Click},
        {Screens, Says("Config sources"), &G::OnGM_URL_Click},
        {Screens, Says("Gameplay tuning"), [](G& tool) { tool.Back(), tool.GM_ShowGameplaySupport(); }},
        {Screens, Says("New gameplay"), &G::OpenNewGameplayPanel},
        {Screens, Says("Gameplay effects"), &G::OnGameplayVFXConfigClicked},
        {Screens, Says("Product sheets"), &G::OnPOToolClicked},
        {Screens, Says("Party time"), &G::OpenParty},
        {Screens, Says("SQL"), &G::QueryEvent},
        {Screens, Says("In-game popups"), [](G&) { G::ShowTestIngamePopup(); }},
        {Screens, Says("Local notifications"), &G::ShowTestLocalNotification},
        {Screens, Says("Asset bundles"), &G::ButtonOpenTestAssetBundle_OnClick},
        {Screens, Says("Actions"), Shows("developer/actions")},
        {Screens, Says("Version, ids, audio"), Shows("developer/device")},
        {Screens, Says("Song filter"), &G::GM_OffSearch},
        {Screens, Says("Ad log"), &G::ShowLogIrons},
        {Screens, Says("Loading times"), &G::ShowLogLoadingTime},
        {Screens, Says("Log tags"), &G::OnShowConfigTagHashButtonClick},
        {Screens, Says("Save the log"), &G::SaveLog},
        {Screens, Says("Log remote config"), ShowsInLog(&G::PrintRemoteConfig)},
        {Screens, Says("Log ad networks"), ShowsInLog(&G::GM_CheckAdsNetwork)},
        {Screens, Says("Log identity ids"), ShowsInLog(&G::GM_PrintCORID)},

        {Data, Says(G::TEST_ENVIRONMENT, "Turn OFF test environment", "Turn ON test environment"),
         &G::ButtonTestEnvironment_OnClick},
        {Data, Says("Reset first play date"), &G::CheatFirstDate},
        {Data, Says([] { return Settings::GetText(G::FORCE_COUNTRY) == "cn"; }, "China: ON", "China: OFF"),
         &G::GM_ToggleChinaConfig},
        {Data, Says("Clear tournament, wipe"), &G::ClearTourdata},
        {Data, Says("Wipe all data"), &G::GM_ClearAllData},
    };
}

}  // namespace devtools
