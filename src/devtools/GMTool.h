// The developers' panel: what its buttons do, and the flags that they set in it while they play. Its object lies
// inactive in the scene stack, whose ShowGM wakes it: after the password (GMOpenFlow), or at once with --developer.
// From then on three quick presses in the upper left corner open the panel.
//
// What is seen is PanelPages, made at its first showing; PanelButtons says which operation stands where.
#pragma once
#include <functional>

#include "devtools/Room.h"
#include "engine/base/Log.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace config {
class FeatureConfig;
}

namespace devtools {

class GMCommand;
class PanelPages;

// One captured line of the log.
struct LogInfo {
    std::string logString, logTrace;
    LogKind logType = LogKind::Info;
};

class GMTool : public Component {
public:
    // None until its object has been woken: asking never makes one.
    static Ref<GMTool> Instance() { return *instance; }

    // ---- what the game reads

    static inline Static<float> additionSize{1.0f};  // a factor on the heights of hit boxes
    static inline Static<float> yOffset{0.0f};       // of hit boxes
    static inline Static<float> flickDistance{1.0f};
    static inline Static<bool> bCachedSongs{true};  // songs on the device may be used
    static inline Static<bool> isShowDebugLine{false};
    static inline Static<bool> useTouchAssistant{false};
    static inline Static<bool> isUseGreenBG{false};
    static bool IsShowIronSourceTest();
    static void SetShowIronSourceTest(bool on);

    // ---- showing and hiding

    void ShowGM(bool shown);
    bool IsShow() const { return isShow; }
    void Open();
    void Back() { ShowGM(false); }
    void OnKeyBack();     // out of a screen, else out of the panel
    void ProcessGM();     // one press in the corner
    bool isUseGM = true;  // the three presses open it

    // ---- its screens; each opens the panel, too

    Ref<SceneObject> ShowPage(const std::string& page);
    void AB_back();  // out of any of them
    void OnGM_AB_Click() { ShowPage("developer/ab_test"); }
    void OnGM_URL_Click() { ShowPage("developer/sources"); }
    void OpenParty() { ShowPage("developer/party"); }
    void QueryEvent();
    void ShowTestLocalNotification();
    void OpenNewGameplayPanel() { ShowPage("developer/new_gameplay"); }
    void GM_OffSearch() { ShowPage("developer/song_filter"); }
    void OnShowConfigTagHashButtonClick() { ShowPage("developer/log_tags"); }
    void OnPOToolClicked() { ShowPage("developer/po_tool"); }
    void OnGameplayVFXConfigClicked() { ShowPage("developer/gameplay_vfx"); }
    void ButtonOpenTestAssetBundle_OnClick() { ShowPage("developer/test_asset_bundle"); }
    static void ShowTestIngamePopup();  // nothing where there is no panel
    void OnPOToolClose() { AB_back(); }

    // ---- over the game, also while the panel is hidden

    void GM_ShowGameplaySupport();
    void TogglePerfOverlay();
    void GM_ToggleFPS();
    void GM_OffFPS();  // the counter's whole object
    static bool IsFPSShown();

    // ---- the log, which is captured from the first refresh on, and the command line

    void UpdateLog();
    void ShowLogType(bool full);  // with stack traces
    void ShowFull() { ShowLogType(true); }
    void ShowNormal() { ShowLogType(false); }
    void OnLogFilterChange(int filter);  // 0 all, 1 plain, 2 warnings, 3 errors, 4 exceptions
    void Clear() { listLog.clear(); }
    void ShowReporter();
    void SaveLog();
    void Command();
    GMCommand& GetCommands() const { return **cmdInstance; }
    int limitLog = 20;  // the view has one line more

    // ---- cheats

    void GM_Coin();
    void GM_Diamond();
    void GM_Exp();
    void GM_MaxLevel();
    void GM_Auto();
    void CheatBoost();
    void CheatQuest();
    void ButtonSkipTutorial_OnClick();
    void ResetAppShortCutsData();
    void ForceEndWeeklyChallenge();

    // ---- switches, and the keys under which they are saved

    static constexpr auto FORCE_COUNTRY = "gm_tool_force_country", BATTLE_MODE = "gm_battle_mode",
                          TEST_SONG_LIST = "gm_tool_use_test_song_list", SHOW_ON_START = "gm_show_on_start",
                          TEST_BANNER = "gm_test_banner", RANK_SERVER = "gm_tool_rank_server",
                          TEST_ENVIRONMENT = "PREF_TEST_ENVIRONMENT";
    static void SaveInt(const char* key, int value);
    static void ToggleSaved(const char* key);  // 0 becomes 1, all else 0
    void GM_ToggleBattleModeServer() { ToggleSaved(BATTLE_MODE); }
    void GM_ToggleDevMode();
    void GM_ToggleTestSongList() { ToggleSaved(TEST_SONG_LIST); }
    void GM_ToggleShowGMOnStart() { ToggleSaved(SHOW_ON_START); }
    void ButtonToggleTestBanner_OnClick() { ToggleSaved(TEST_BANNER); }
    void CachedSongs_OnClick() { bCachedSongs = !*bCachedSongs; }
    void GM_ToggleCustomSongListURL();
    void GM_ToggleRankServer();
    void GM_ChangeLykServer();
    void GM_ChangeLykTestApp();

    // ---- what ends the game

    void GM_ClearAllData() { WipeAndQuit(); }
    void GM_ToggleChinaConfig();
    void ButtonTestEnvironment_OnClick();
    void CheatFirstDate();
    void ClearTourdata();
    // The wipe comes when nothing saves any more; the settings that `survivors` sets after it are all that is left.
    static void WipeAndQuit(std::function<void()> survivors = {});
    // The wipe itself, at once: a game that goes on writes its data again.
    static void ClearAllData();
    // Only within the game's own two folders. The lock of the save folder stays.
    static void DeleteAllFilesAndFolders(const std::string& folder);
    static void ClearDB();  // throws DatabaseError

    // ---- log files and dumps

    void AppendLogFileIrons(const std::string&) {}
    static std::vector<std::string> ReadlogFileIrons();  // its blocks, the newest first
    void ShowLogIrons();
    void CloseLogIrons() { AB_back(); }
    void AppendLogFileLoadingStep(const std::string& line);
    static std::string ReadlogFileLoadingStep();
    void ShowLogLoadingTime();
    void CloseLogLoadingTime() { AB_back(); }
    void PrintRemoteConfig();  // keys and passwords are masked
    static std::vector<std::string> GetFeatureConfigKeys(const config::FeatureConfig& flags);
    void GM_CheckAdsNetwork();
    void GM_PrintCORID();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<GMTool>& t);

private:
    Ref<PanelPages> Pages();
    void Capture(const LogEntry& entry);

    static inline Static<Ref<GMTool>> instance;
    static inline Static<std::shared_ptr<GMCommand>> cmdInstance;

    Ref<SceneObject> objShowGM, gameplayUIObj, _perfOverlayInstance, fps_obj;
    bool isShow = false;
    int timePress = 0;
    float lastTimePress = 0;

    std::vector<LogInfo> listLog;  // the oldest first
    bool isShowLogFull = false;
    int logInfo = 0;
    bool isClear = false;  // the loading-time log has been emptied in this run
};

}  // namespace devtools
