/*
 * Fills the command table with the developers' commands, grouped by subject into free functions
 * that GMCommand::ListCommands calls in turn. A command mostly passes its converted arguments
 * straight to a game service, to the saved settings or to the loaded configuration. What a
 * function returns becomes the console's answer; the others answer with an empty text and report,
 * if at all, through GMCommands::Reply or the log. Some changes are made only in memory, others
 * are saved, and a few commands end the app after saving.
 */
#include "devtools/commands/GMCommand.h"

#include "ads/AdHelper.h"
#include "ads/MyOfferWall.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ABSmoothnessManager.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/GameSettingInitial.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "content/LykHelper.h"
#include "content/client/LykSDK.h"
#include "devtools/GMTool.h"
#include "devtools/commands/GMCommands.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/RenderScale.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Scenes.h"
#include "events/parties/PartyManager.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/quests/QuestManager.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "rankings/songs/LevelRankingService.h"
#include "social/notifications/LocalPushManager.h"
#include "social/notifications/NotificationsSettingHandler.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/catalogue/GenreController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {

namespace {

using analytics::AnalyticsHelper;
using app::LogV2;
using config::ConfigManager;
using config::GameConst;
using navigation::SceneManager;
using player::PlayerDataService;
using Word = const std::string&;

// Nothing that is drawn depends on it.
constexpr std::array QualityNames{"Fastest", "Fast", "Simple", "Good", "Beautiful", "Fantastic"};
// An index into QualityNames, used there without a check, so whoever sets it must keep it from 0
// to 5.
Static<int> qualityLevel{5};

std::string CheckQuality() { return Format("{0} ({1})", QualityNames[*qualityLevel], *qualityLevel); }

// Gives the text back after logging it, so that one expression serves both the log and the
// console's answer.
std::string LoggedAsError(std::string text) {
    Log::Error(text);
    return text;
}

// Sets the flag for games to come and, if a game is running, the core's own copy, too. The answer
// repeats the number typed, not the flag: 3 turns it on and gives "Is AutoPlay:3".
std::string SetAutoPlay(int value) {
    GameConst::isPlayAuto = value > 0;
    if (const auto core = gameplay::GamePlayCore::Instance()) core->_isAutoPlay = value > 0;
    return Format("Is AutoPlay:{0}", value);
}

// The window keeps its size, and shows so many pixels stretched.
void DrawWithPixels(float width, float height) {
    // A share of the screen for each axis, held at 1 so that there are never more pixels than the
    // screen has. On a screen of 960 x 1708, 480 x 854 gives 0.5 and 0.5; on one of 400 x 800 both
    // stay at 1.
    RenderScale::Set(
        {std::min(width / float(Screen::Width()), 1.0f), std::min(height / float(Screen::Height()), 1.0f)});
}

// Into both purses: where there is a wallet, home shows no other coins.
void AddCoins(int coins) {
    PlayerDataService::Instance()->AddCoin(coins);
    // There may be no wallet, and then only the player data changes. The amount goes to both as
    // typed, so a negative one is passed on as negative.
    if (const auto wallet = player::CurrencyService::Current())
        wallet->ModifyCurrency(player::CurrencyType::Coin, coins, {.ModifyReason = "console", .InstanceUpdate = true});
}

// Makes the function of a command that saves its one number under `key`. Only the pointer is kept,
// so the key must live as long as the table: a literal or a constant, not the text of a temporary
// string.
auto SavesAs(const char* key) {
    return [key](int value) { GMTool::SaveInt(key, value); };
}

void OpenPopup(navigation::Scenes popup) { SceneManager::Instance()->OpenPopup(popup); }

void ListHelpAndEngine(CommandTable& t) {
    t.Add("Help", {}, "Display all available command",
          [] { return LoggedAsError(ConsoleCommands::GetAllCommandHelps()); });
    // The number of items picks the overload: "Help" lists everything, "Help coin" one command.
    t.Add("Help", {"command"}, "Display a specific command",
          [](Word command) { return LoggedAsError(ConsoleCommands::GetCommandHelp(command)); });
    t.Add("Quality", {"value"}, "Change current quality settings.", [](int value) {
         // Out of range goes to the nearest end: 9 becomes 5 and the answer ends in "Fantastic
         // (5)", -1 becomes 0.
         qualityLevel = Clamp(value, 0, int(QualityNames.size()) - 1);
         return "Quality now set to: " + CheckQuality();
     }).detailDescription = "Params> 0: Fastest, 1: Fast, 2: Simple, 3: Good, 4: Beautiful, 5: Fantastic.";
    t.Add("CheckQuality", {}, "Get current quality settings.", CheckQuality);
    t.Add("ts", {"time"}, "ts", [](float time) {
        // Outside 0 to 100 the scale stays as it was, and the same goes for NaN, which fails both
        // comparisons. The reply reads the scale back, so "ts 200" shows the value still in force.
        if (time >= 0 && time <= 100) Time::scale = time;
        GMCommands::Reply(Format("timescale {0}", *Time::scale));
    });
    t.Add("sd", {}, "", [] {
        DrawWithPixels(480, 854);
        LogV2::Log("sd ne");
    });
    t.Add("hd", {}, "", [] {
        DrawWithPixels(640, 1136);
        LogV2::Log("hd ne");
    });
    t.Add("offgm", {}, "offGM", [] { Show(Scenes::Find("GMCommand"), false); });
    t.Add("logevent", {"name"}, "logevent", [](Word name) {
        // An empty name, typed as "", sends no event and writes no log line.
        if (name.empty()) return;
        LogV2::Log("LogEvent: " + name);
        AnalyticsHelper::LogNormalAnalytic(name);
    });
}

void ListPlay(CommandTable& t) {
    using NoteBoard = notemode::DarezUzadidedaGamePlaySyncOp3;
    t.Add("Auto", {"auto"}, "", SetAutoPlay);
    // Without a number it means "Auto 1"; NotAuto below is the same as "Auto 0".
    t.Add("Auto", {}, "", [] { return SetAutoPlay(1); });
    t.Add("NotAuto", {}, "", [] { return SetAutoPlay(0); });
    t.Add("PauseGame", {"pause"}, "", [](int pause) {
        // From 1 upwards it pauses; 0 and negative numbers continue.
        pause >= 1 ? NoteBoard::GMPauseGame() : NoteBoard::GMContinueGame();
        return std::string(pause >= 1 ? "Pausing game" : "Continuing game");
    });
    t.Add("game", {"num"}, "changeGamePlay",
          [](int num) { ConfigManager::Instance()->configs->useBackupGamePlay = num == 0; });
    t.Add("bg", {"themes"}, "action phase BG", [](int themes) { Settings::SetInt("phasethemes", themes); });
    t.Add("usesp", {"num"}, "usesp", [](int num) {
        LogV2::Log(Format("use superpowered: {0}", num));
        GMTool::SaveInt(GMCommand::GM_USE_SUPERPOWERED, num);
    });
    t.Add("jav", {}, "jav", [] {
        songs::CantivoNativeAudio::Instance()->OnAVRestart();
        LogV2::LogError("restart av ios");
    });
    t.Add("Setaudiolatency", {"value"}, "", [](float value) {
        // Infinity and NaN are not stored, as they would spoil each sum made with the value. The
        // log line shows what was typed in either case.
        if (std::isfinite(value)) GameConst::HEADSET_SYNC_VAL = value;
        LogV2::LogError(Format("Setaudiolatency: {0}", value));
    });
}

void ListPlayer(CommandTable& t) {
    t.Add("ruby", {"rb"}, "ruby", [](int rb) { PlayerDataService::Instance()->AddRuby(rb); });
    t.Add("coin", {"rb"}, "coin", AddCoins);
    t.Add("elo", {"elo"}, "elo", [](int elo) { PlayerDataService::Instance()->AddEloSystem(elo); });
    t.Add("addexp", {"exp"}, "addexp",
          [](int exp) { PlayerDataService::Instance()->GetPlayerData()->AddExpLevel(exp, false, false); });
    // The number is needed for the line to fit but is not used: "cleardtsong 1" clears, a bare
    // "cleardtsong" does not match.
    t.Add("cleardtsong", {"crown"}, "cleardtsong", [](int) {
        PlayerDataService::Instance()->ClearSongData();
        PlayerDataService::Instance()->ForceSave(true);
    });
    t.Add("quest", {}, "quest", [] { player::DailyQuestService::Instance()->GMResetDailyQuest(); });
    t.Add("nextdayquest", {}, "nextdayquest", [] { player::DailyQuestService::Instance()->NextDayQuestSong(); });
    t.Add("SetQuest", {"value"}, "", [](int value) {
        // Typed from 1, stored from 0: 3 becomes 2. Everything below 1 counts as 1 and is stored
        // as 0; taking the maximum first also keeps the subtraction from overflowing. The pack is
        // updated after the cycle is set, and the save comes last.
        PlayerDataService::Instance()->GetPlayerData()->questCycle = std::max(value, 1) - 1;
        player::QuestManager::Instance()->UpdateNewQuestPack();
        PlayerDataService::Instance()->ForceSave(true);
    });
    t.Add("AddSecondCheat", {"cheatSecond"}, "", [](std::int64_t cheatSecond) {
        LogV2::LogError(Format("Add Cheat second:{0}", cheatSecond));
        // Replaces the former value and does not add to it: 60 and then 30 leaves 30.
        player::GlobalService::Instance()->secondCheatAdd = cheatSecond;
    });
    t.Add("AutoSync", {}, "", [] { player::GlobalService::Instance()->AutoSyncTime(); });
    t.Add("GlobalRanking", {}, "", [] {
        LogV2::LogError("GlobalRanking");
        rankings::LevelRankingService::Instance()->GetGlobalRankingData(false, 50, 0);
    });
}

void ListSavedData(CommandTable& t) {
    // Deletes the same as deletepref, which also writes a log line. Neither ends the app, unlike
    // country below.
    t.Add("clear", {}, "clearData", [] { Settings::DeleteAll(); });
    t.Add("deletepref", {}, "", [] {
        Settings::DeleteAll();
        LogV2::Log("deletepref");
    });
    t.Add("country", {"countryCode"}, "country", [](Word code) {
        // The new country is written by the function handed to the wipe; written before the call,
        // it would be deleted with everything else. The function holds its own copy of the code,
        // since the argument lives only as long as the command. "country US" stores "us", and
        // "country clear" stores nothing.
        GMTool::WipeAndQuit([code] {
            if (code != "clear") Settings::SetText(GMTool::FORCE_COUNTRY, Lower(code));
        });
    });
    t.Add("InterRewardSongBattle", {"value"}, "", SavesAs("GM_ShowSongRewardInBattleResult"));
    t.Add("SetTimeCheat", {"value"}, "", [](int value) {
        // Only 1 turns it on; each other number saves it as off. The value is saved before the app
        // quits.
        GMTool::SaveInt("isCheat_ForceUseSystemTime", value == 1);
        App::Quit();
    });
    t.Add("SetPartyEnv", {"i"}, "", [](int i) {
        events::PartyManager::Instance()->SetTestPartyEnabled(i);
        App::Quit();
    });
}

void ListExperiments(CommandTable& t) {
    t.Add("ab", {"index"}, "ab", [](int index) {
        GMTool::SaveInt(GameConst::CACHE_AB_TEST_GAMEPLAY, index);
        GMCommands::Reply(Format("ab test gameplay {0}", index));
    });
    // The number typed goes only into the second entry; the other two get the same values each
    // time.
    t.Add("abt", {"index"}, "abt", [](int index) {
        Settings::SetInt(GameConst::CACHE_NEW_TUTORIAL_JUN3, -1);
        Settings::SetInt(GameConst::CACHE_AB_TEST_TUTORIAL, index);
        GMTool::SaveInt(GameConst::playerPrefsTutorial, 1);
    });
    t.Add("sm", {"op"}, "sm", [](int op) {
        config::ABSmoothnessManager::Instance()->GMSetSmooth(op);
        GMCommands::Reply("ok change smooth");
    });
    t.Add("themes", {"op"}, "themes", [](int op) {
        config::ABTestManager::Instance()->GMsetThemes(op);
        GMCommands::Reply("ok change themes");
    });
    t.Add("shop", {"op"}, "shop", [](int op) { config::ABTestManager::Instance()->GMSetShop(op); });
    t.Add("sl", {"sl"}, "songlistAB", SavesAs(GameConst::CACHE_AB_TEST_SONGLIST));
    t.Add("abnoti", {"op"}, "shopoption", SavesAs("AB_TEST_NOTIFICATIONS_SONGLIST"));
    t.Add("abexp", {"ab"}, "abexp", [](int ab) {
        // Sends an event that carries the option, so "abexp 2" logs "Ab_exp_Op2", and then saves
        // the number.
        AnalyticsHelper::LogNormalAnalytic(Format("Ab_exp_Op{0}", ab));
        GMTool::SaveInt(GameConst::CACHE_AB_TEST_EXPPLAY, ab);
    });
}

using AdQueue = std::vector<std::string> config::GameConfigFirebase::*;

// With a key the network is removed, and noted under that key.
auto ChangesQueue(AdQueue member, const char* removedKey = nullptr) {
    // One function for both queues and both directions: `member` says which queue of the
    // configuration is meant, and the key, if there is one, makes it a removal. Both are captured
    // by value because the command runs long after this function has returned.
    return [=](Word network) {
        // A reference, so that the change reaches the loaded configuration and not a copy of it.
        auto& queue = (*ConfigManager::Instance()->configsFrb).*member;
        const auto found = std::ranges::find(queue, network);
        if (removedKey) Settings::SetText(removedKey, Settings::GetText(removedKey) + network);
        // Adding a network that is already there, or removing one that is not, leaves the queue
        // alone. A new one goes to the end.
        if (removedKey && found != queue.end())
            queue.erase(found);
        else if (!removedKey && found == queue.end())
            queue.push_back(network);
        Settings::Flush();
        // Logs the queue as it stands after the change, in its order, before the configuration is
        // saved.
        for (const auto& entry : queue) LogV2::Log(entry);
        config::GameSettingInitial::Instance()->SaveGameConfigData();
    };
}

void ListAds(CommandTable& t) {
    using Remote = config::GameConfigFirebase;
    t.Add("Ads", {}, "Ads", [] {
        LogV2::LogError("GM Ads");
        ads::AdHelper::GMAds();
    });
    t.Add("IronAds", {}, "IronAds", ads::AdHelper::GMIronAds);
    t.Add("IroVideo", {}, "IronVideo", ads::AdHelper::GMIronVideoAds);
    t.Add("loadads", {}, "", [] { GMCommands::Run("load ads"); });
    t.Add("asd", {}, "asd", [] {
        ConfigManager::Instance()->configsFrb->adsInterval = 0;
        GMCommands::Reply("adsInterval 0");
    });
    t.Add("aads", {"ads"}, "add ads", ChangesQueue(&Remote::adsFullQueue));
    t.Add("rads", {"ads"}, "remove ads", ChangesQueue(&Remote::adsFullQueue, "rads"));
    t.Add("avads", {"ads"}, "add v ads", ChangesQueue(&Remote::adsVideoQueue));
    t.Add("rvads", {"ads"}, "remove v ads", ChangesQueue(&Remote::adsVideoQueue, "rvads"));
    t.Add("GetTJ", {}, "GetTJBanlace", [] {
        LogV2::Log("GetTJ");
        ads::MyOfferWall::Instance()->ShowOfferwallButtonClicked("Less than 50 Diamonds");
    });
    // Only writes the log line; no diamonds are given.
    t.Add("AwardTJ", {"diamond"}, "", [](int diamond) { LogV2::Log(Format("AwardTJ:{0}", diamond)); });
    // These commands reply with a text and make no ad call: "ogload" gives the one that ends in
    // "RequestAds". `call` is copied into each function, as the pair it comes from is gone after
    // the loop, while the literal it points to stays.
    for (const auto& [name, call] : {std::pair{"ogload", "RequestAds"},
                                     {"ogshow", "ShowAdsTest"},
                                     {"ogad", "adToserve"},
                                     {"oginit", "CheckInitOgury"}})
        t.Add(name, {}, name, [call] { GMCommands::Reply(std::string("OguryManager.Instance.") + call); });
}

void ListScreens(CommandTable& t) {
    using Scene = navigation::Scenes;
    // The number is the enum's own value, so it opens something else once the enum is reordered.
    t.Add("scene", {"index"}, "scene", [](int index) { OpenPopup(static_cast<Scene>(index)); });
    t.Add("survey", {}, "survey", [] { OpenPopup(Scene::SurvayPopUp); });
    t.Add("stting", {}, "open setting",
          [] { navigation::SV_Root::Instance()->LoadScreen(navigation::PopupID::UserProfilerPopup, true); });
    t.Add("eventbox", {"num"}, "eventbox", [](int num) {
        // Set before the popup opens, so that the count is already there when it is built.
        gameplay::Counter::bonusTileHit = num;
        OpenPopup(Scene::BoxEventCollecting);
    });
    t.Add("waitingadspopup", {}, "open popup waiting ads for testing only", [] {
        OpenPopup(Scene::WaitingAdsPopup);
        LogV2::LogError("Begin call here");
    });
    // Three numbers must be typed for the line to fit, but they are not used; the command only
    // logs.
    t.Add("tutorialdailymixmainmenu", {"x", "y", "z"}, "open popup tutorial dailymix mainmenu",
          [](float, float, float) { LogV2::LogError("error"); });
    t.Add("tutorialdailymixresult", {}, "", [] { LogV2::LogError("error"); });
}

void ListNotifications(CommandTable& t) {
    using Push = social::LocalPushManager;
    t.Add("notify", {"op"}, "notify", [](int op) {
        Push::Instance()->GMPush(op);
        GMCommands::Reply("ok set push");
    });
    t.Add("pushlocal", {"songId"}, "pushlocal", [](int songId) {
        Push::Instance()->GMPushSong(songId);
        LogV2::LogError(Format("Add Push Song with id: {0}", songId));
    });
    // The text is a single item, so one with blanks needs quotes, here as well as for pushscreen
    // and pushdata.
    t.Add("pushaction", {"action"}, "", [](Word action) {
        Push::Instance()->GMPushAction(action);
        LogV2::LogError("Add pushlocalaction: " + action);
    });
    t.Add("pushscreen", {"screen"}, "pushscreen", [](Word screen) {
        Push::Instance()->GMPushScreen(screen);
        LogV2::LogError("Add Push Open Screen: " + screen);
    });
    t.Add("pushdata", {"data"}, "", [](Word data) { Push::Instance()->GMPushExtraInfo(data); });
    // Changes nothing: it reads the present state and writes it to the log, and the console's
    // answer stays empty.
    t.Add("Allownotif", {}, "",
          [] { LogV2::Log(Format("AllowNotif: {0}", social::NotificationsSettingHandler::IsNotificationOn())); });
}

void ChangeLykServer(Word serverUrl, Word accessKey) {
    using navigation::MessagePopup;
    // Captures nothing, so both callbacks below can hold a copy of it and use it after this
    // function has returned.
    const auto tell = [](std::string title, std::string content) {
        navigation::SV_Root::Instance()->LoadPopup(
            navigation::PopupID::MessagePopup, MessagePopup::MessagePopupData{.type = navigation::MessagePopupType::Ok,
                                                                              .title = std::move(title),
                                                                              .content = std::move(content),
                                                                              .isPlainText = true});
    };
    const auto sdk = content::LykHelper::Sdk();
    // Returns before the outcome is known to the console, whose answer is therefore empty; the
    // popup tells how it ended. On failure it shows the error text and the genre data stays.
    sdk->SubmitSwitching(serverUrl, accessKey,
                         {sdk, [tell](std::string error) { tell(Localization::Get("323"), error); }},
                         {sdk, [tell] {
                              // The genres came from the former server, so they are dropped before
                              // success is reported.
                              songs::GenreController::ClearGenreData();
                              tell("", "Change Server Staging Success");
                          }});
}

// These do nothing any more.
void ListOldNames(CommandTable& t) {
    // The names stay listed with their parameters, so an old line that fits still gets an empty
    // answer in place of an "ERROR: " one.
    t.Add("Connect", {"userId", "UserName"}, "Connect and login", [](Word, Word) {});
    t.Add("Disconnect", {}, "", [] { LogV2::LogError("Disconnect"); });
    t.Add("Sync", {"status", "score"}, "Sync Behavior", [](int, int) {});
    t.Add("Chat", {"content"}, "Chat", [](Word) {});
    t.Add("slui", {"n"}, "songlist UI AB", [](int) {});
    t.Add("gacha", {"count"}, "gacha", [](int) {});
    for (const auto& [name, help] : {std::pair{"Join", "JoinRoom"},
                                     {"Leave", "LeaveRoom"},
                                     {"MoveToGamePlay", "MoveToGamePlay"},
                                     {"SyncReady", "OnSyncReady"},
                                     {"Ping", "OnPing"},
                                     {"pushf", "pushf"}})
        t.Add(name, {}, help, [] {});
}

}  // namespace

// A new group function must be named in this list, or its commands cannot be reached. They all
// need the same signature, since the loop goes over plain function pointers.
void GMCommand::ListCommands(CommandTable& t) {
    for (const auto list : {ListHelpAndEngine, ListPlay, ListPlayer, ListSavedData, ListExperiments, ListAds,
                            ListScreens, ListNotifications, ListOldNames})
        list(t);
    // Marked because the access key is one of its arguments; the mark keeps them out of the log
    // and out of answers.
    t.Add("ChangeLykServer", {"serverUrl", "accessKey"}, "", ChangeLykServer).hasSecrets = true;
    // Uses a member, so the provider must live as long as the command does. That is given for one
    // added through AddCommandProvider, which keeps it.
    t.Add("addcrown", {"crown"}, "addcrown", [this](int crown) {
        const auto profile = PlayerDataService::Instance();
        // The counter moves first and its new value is the song's id: from 4, the call writes song
        // 5 and the next one song 6. Repeating the command thus gives crowns to one song after
        // another.
        profile->GetPlayerData()->UpdateSongDataScore(++idsong, crown, 0, 200, false, "");
        profile->Save();
    });
}

}  // namespace devtools
