// The panel's cheats and switches.
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "config/GameConst.h"
#include "content/client/LykConstant.h"
#include "content/client/LykSetting.h"
#include "devtools/GMTool.h"
#include "devtools/commands/ConsoleCommands.h"
#include "devtools/panel/PanelPages.h"
#include "devtools/panel/TestConfig.h"
#include "engine/app/App.h"
#include "engine/data/Settings.h"
#include "engine/ui/InputField.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/session/GlobalService.h"
#include "social/shortcuts/AppShortcutsReturnService.h"
#include "songs/catalogue/TheNewSongListManager.h"
#include "ui/navigation/tutorials/welcome/SkipTutorial.h"

namespace devtools {

using player::PlayerDataService;

// ---- cheats

void GMTool::GM_Coin() { ConsoleCommands::ExecuteCommand("coin 5000"); }
void GMTool::GM_Diamond() { ConsoleCommands::ExecuteCommand("ruby 500"); }
void GMTool::GM_Exp() { ConsoleCommands::ExecuteCommand("addexp 1000000"); }
void GMTool::GM_Auto() { ConsoleCommands::ExecuteCommand("auto"); }

// Gains levels by sheer points, through 100 runs of the same command: 100 x 1,000,000 =
// 100,000,000 in all.
void GMTool::GM_MaxLevel() {
    for (int i = 0; i < 100; ++i) GM_Exp();
}

// Sets the three counts rather than adding to them, so a second press changes nothing and a count
// of 120 would fall to 99.
void GMTool::CheatBoost() {
    const auto inventory = PlayerDataService::Instance()->GetPlayerData()->Inventory();
    inventory->boostCheckpoint = inventory->boostMultiplier = inventory->boostShield = 99;
}

void GMTool::CheatQuest() {
    const auto manager = player::QuestManager::Instance();
    const auto pack = manager->ListPlayerQuests();
    if (!pack) return;
    // Walks a copy of the list, so that the loop holds even if counting a quest changes the pack.
    // Each quest is credited with its whole requirement, rounded up: 2.5 counts as 3.
    for (const auto& quest : std::vector(pack->quests))
        manager->CountQuest(quest.questType, CeilToInt(quest.requirement));
}

void GMTool::ButtonSkipTutorial_OnClick() {
    if (navigation::SkipTutorial::isSkipped() || PlayerDataService::Instance()->isTutorialDone()) return;
    navigation::SkipTutorial::Skip();
    Back();
}

void GMTool::ResetAppShortCutsData() { social::AppShortcutsReturnService::ResetData(); }

void GMTool::ForceEndWeeklyChallenge() { app::MessageBus::Announce(app::MessageBusType::EndWeeklyChallengeEvent); }

// ---- switches

void GMTool::SaveInt(const char* key, int value) {
    Settings::SetInt(key, value);
    // Written out at once, since a caller such as ButtonTestEnvironment_OnClick quits right after.
    Settings::Flush();
}

void GMTool::ToggleSaved(const char* key) { SaveInt(key, Settings::GetInt(key) == 0); }

bool GMTool::IsShowIronSourceTest() { return Settings::GetInt("gm_ironsource_test_suite") == 1; }
void GMTool::SetShowIronSourceTest(bool on) { SaveInt("gm_ironsource_test_suite", on); }

void GMTool::GM_ToggleDevMode() { ToggleSaved(config::GameConst::GM_TOOL_DEV_MODE); }

void GMTool::GM_ToggleCustomSongListURL() {
    using List = songs::TheNewSongListManager;
    // The address is stored on each press, also on one that turns the list off, and before the
    // flip, so that turning on goes with the text now in the field.
    List::SetCustomSongListURL(Pages()->customSongListURLInputField->Text());
    List::SetUseCustomSongListURL(!List::IsUsingCustomSongListURL());
}

void GMTool::GM_ToggleRankServer() {
    // The field's own interactable flag is the state: one press unlocks it for typing, the next
    // locks it and stores the text. Until that second press nothing is saved here.
    const auto field = Pages()->inputServerRanking;
    field->interactable = !field->interactable;
    if (field->interactable) return;
    Settings::SetText(RANK_SERVER, field->Text());
    Settings::Flush();
}

void GMTool::GM_ChangeLykServer() {
    ConsoleCommands::ExecuteCommand(Format("ChangeLykServer {0} \"{1}\"", content::LykConstant::API_BASE_URL_STAGING,
                                           content::LykSetting::Load()->accessKey));
}

void GMTool::GM_ChangeLykTestApp() {
    ConsoleCommands::ExecuteCommand(Format("ChangeLykServer {0} \"\"", content::LykConstant::API_BASE_URL));
}

// ---- what ends the game

void GMTool::GM_ToggleChinaConfig() {
    // Read before the wipe and captured by value, because the new country has to outlast the wipe.
    // Anything but "cn" counts as off, so "jp" turns into "cn".
    const bool wasChina = Settings::GetText(FORCE_COUNTRY) == "cn";
    WipeAndQuit([wasChina] { Settings::SetText(FORCE_COUNTRY, wasChina ? "" : "cn"); });
}

void GMTool::ButtonTestEnvironment_OnClick() {
    // Each system flips from its own state, so one already on goes off while the others come on.
    for (const auto& testConfig : TestConfig::All()) testConfig->Switch();
    // Here just 1 counts as on, so a 2 would become 1. SaveInt flushes, which has to come before
    // the quit.
    SaveInt(TEST_ENVIRONMENT, Settings::GetInt(TEST_ENVIRONMENT) != 1);
    App::Quit();
}

void GMTool::CheatFirstDate() {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    profile->SetUserFirstPlayDate(DateTime());
    profile->first_score = std::max(profile->first_score, 1);
    PlayerDataService::Instance()->ForceSave(true);
    App::Quit();
}

void GMTool::ClearTourdata() {
    const auto session = player::GlobalService::Instance();
    // Checked before a field is touched: the emptied profile has to go to the server ahead of the
    // wipe.
    if (!session->IsSyncParseDataOK()) return app::LogV2::LogError("xxx not ready to sync data");
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    profile.userFirstPlayDate = profile.appsflyer_id = profile.tournament_id = "";
    profile.claimedPersonalReward = profile.crownsTournament = profile.crownsOldTournament = 0;
    profile.first_score = profile.questCycle = 0;
    profile.currentQuests = nullptr;
    profile.huntedLetters.clear();
    profile.huntingWord = {};
    // The wipe waits in the callback, so that it cannot overtake the upload. An absent answer is
    // logged as 0 and the wipe follows all the same.
    session->SyncNewDataToServer({this, [this](std::optional<player::CloudLoginResult> answer) {
                                      app::LogV2::LogError(Format("xxx res: {0}", answer ? answer->result_code : 0));
                                      GM_ClearAllData();
                                  }});
}

}  // namespace devtools
