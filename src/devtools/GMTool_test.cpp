#include <filesystem>

#include "analytics/store/SQLiteService.h"
#include "app/Deployment.h"
#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/SandboxController.h"
#include "devtools/commands/ConsoleCommands.h"
#include "devtools/screens/GMAudioDeviceInfo.h"
#include "devtools/screens/GMGameplay.h"
#include "devtools/screens/GM_ABTest.h"
#include "devtools/screens/NewGameplayPanel.h"
#include "devtools/screens/QueryEvent.h"
#include "devtools/testing/DeveloperPhone.h"
#include "engine/data/Database.h"
#include "engine/data/FileLock.h"
#include "engine/device/AudioDevices.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/StandardInput.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "gameplay/core/Counter.h"
#include "player/wallet/CurrencyService.h"
#include "standin/testing/StandInForTests.h"

namespace devtools {
namespace {

using config::ABName;
using player::PlayerDataService;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(LogView, ShowsTheNewestLinesThatPassTheFilter) {
    std::vector<LogInfo> log{{"first", "here", LogKind::Error}, {"thrown", "", LogKind::Exception}};
    for (int i = 0; i < 30; ++i) log.push_back({ToText(i), "", LogKind::Info});
    const std::string end = "</color>\n-------------------------";

    // The log holds 32 entries, and a limit of 20 gives 21 lines, newest first: 29 down to 9.
    const auto all = LogPage::LinesOf(log, 0, 20, false);
    ASSERT_EQ(all.size(), 21u);
    EXPECT_EQ(all.front(), "<color=white>29\n" + end);
    // Filter 3 lets the error through, 4 the exception, and 5 nothing that is in this log. The
    // last argument adds the stack after "<= ", but an empty stack, as in "thrown", adds nothing.
    EXPECT_THAT(LogPage::LinesOf(log, 3, 20, false), ElementsAre("<color=red>first\n" + end));
    EXPECT_THAT(LogPage::LinesOf(log, 3, 20, true), ElementsAre("<color=red>first\n<= here" + end));
    EXPECT_THAT(LogPage::LinesOf(log, 4, 20, true), ElementsAre("<color=magenta>thrown\n" + end));
    EXPECT_THAT(LogPage::LinesOf(log, 5, 20, false), testing::IsEmpty());
    // A text of 1500 characters is cut to its first 999, and the notice about the limit follows.
    EXPECT_THAT(LogPage::LinesOf({{std::string(1500, 'a'), "", LogKind::Info}}, 0, 20, false),
                ElementsAre(std::string(999, 'a') + "\n... (limit show)" + end));
}

TEST(DeveloperFiles, AreReadAsBlocksAndDeletedOnlyInTheGamesOwnFolders) {
    TestApp app({.game = false});
    LogLines log;
    Files::Write(Files::Persistent("irons_logs.txt"), "a\nb\n\nc\n\nd");
    // A blank line ends a block and the newest block comes first. The "d" has no blank line after
    // it, so it is not returned.
    EXPECT_THAT(GMTool::ReadlogFileIrons(), ElementsAre("c\n\n", "a\nb\n\n"));

    const auto beside = Files::Persistent() + "-beside";
    Files::Write(beside + "/kept", "");
    // A link inside the game's folder that leads out of it: following it would delete the "kept"
    // file beside.
    std::filesystem::create_directory_symlink(beside, Files::Persistent("link"));
    // The game's own folder comes last, as deleting it takes the link away too. The calls before
    // it must leave "kept" alone, whether the path is empty, outside, a link or climbs out through
    // "..".
    for (const auto& folder :
         {std::string(), beside, Files::Persistent("link"), Files::Persistent() + "/..", Files::Persistent()})
        GMTool::DeleteAllFilesAndFolders(folder);
    EXPECT_TRUE(Files::Exists(beside + "/kept"));
    EXPECT_THAT(Files::List(Files::Persistent(), true), testing::IsEmpty());

    Database db(Files::Persistent("KX_DB"));
    // The table's name is a"b, with its quote doubled for SQL, so ClearDB has to escape names as
    // it drops them. AUTOINCREMENT makes SQLite add sqlite_sequence, a table that cannot be
    // dropped, which is why the count leaves it out.
    db.Run(R"(CREATE TABLE "a""b" (id INTEGER PRIMARY KEY AUTOINCREMENT))");
    GMTool::ClearDB();
    EXPECT_EQ(db.First("SELECT count(*) AS n FROM sqlite_master WHERE name != 'sqlite_sequence'")["n"].Int(), 0);
}

struct OpenPanel : testing::Test, DeveloperPhone {
    // The app goes off in the destructor's body, while the servers and the log below still exist;
    // members are destroyed only after it.
    ~OpenPanel() override { TurnOff(); }
    static int OptionOf(ABName test) { return config::AbtestController::Instance()->GetOptionAb(test); }
    // Opens the A/B screen, picks the test by its place in the sorted list and presses the option,
    // but applies nothing. A failed ASSERT leaves just this helper, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void ChooseOption(const std::string& test, const std::string& option) {
        ASSERT_TRUE(Press("Screens", "A/B tests"));
        const auto names = Scenes::FindFirst<GM_ABTest>()->abName;
        EXPECT_TRUE(
            std::ranges::is_sorted(names->Options(), [](auto& a, auto& b) { return CompareForReading(a, b) < 0; }));
        names->Set(int(std::ranges::find(names->Options(), test) - names->Options().begin()));
        ASSERT_TRUE(Press(option));
    }
    // Stays empty unless a test calls emplace, so the other tests run without servers.
    std::optional<standin::StandInForTests> servers;
    LogLines log;
};

TEST_F(OpenPanel, CheatsAndCommandsAct) {
    ASSERT_TRUE(StartAtHome());
    const auto profile = PlayerDataService::Instance();
    const auto wallet = player::CurrencyService::Current();
    ASSERT_TRUE(wallet);
    const int seen = wallet->GetCurrencyBalance(player::CurrencyType::Coin);
    const int coins = profile->GetCoin(), diamonds = profile->GetRuby();
    ASSERT_TRUE(Press("Cheats", "5,000 coins") && Press("500 diamonds") && Press("99 of each booster"));
    Look("cheats");
    // The command's name may be in capitals and may carry the "GMCommand." prefix. An empty line
    // and an unknown word must do no harm, and "quality 2" comes last because the top line of the
    // log is checked for it.
    for (const auto line : {"COIN -100", "addcrown 3", "GMCommand.addcrown 3", "", "nothing", "quality 2"}) Enter(line);
    Look("log");
    // 5000 from the button less 100 from the console makes 4900. The wallet is compared with its
    // own earlier balance, as it is read apart from the profile.
    EXPECT_EQ(profile->GetCoin(), coins + 4900);
    EXPECT_EQ(wallet->GetCurrencyBalance(player::CurrencyType::Coin), seen + 4900);
    EXPECT_EQ(profile->GetPlayerData()->Inventory()->boostShield, 99);
    EXPECT_TRUE(profile->GetPlayerData()->GetPlayerSongData("1001") &&
                profile->GetPlayerData()->GetPlayerSongData("1002"));
    EXPECT_THAT(Pages()->log->contentRoot->Child(0)->GetComponent<Label>()->Text(),
                HasSubstr("Quality now set to: Simple (2)"));
    GMTool::Instance()->Back();
    app->RunSeconds(3);
    EXPECT_TRUE(Find(ToText(diamonds + 500))) << "in the top bar";

    // A pipe plays the terminal: the app listens at the reading end and the test writes into the
    // other.
    int terminal[2];
    ASSERT_EQ(pipe(terminal), 0);
    StandardInput::Listen(terminal[0]);
    const std::string_view typed =
        "set gamespeed 1.5\nset gamespeed fast\ncoin 1\nhide fps\nshow fps\nset gameautoplay 1\n"
        "increase achievementproperty first 2";
    ASSERT_EQ(write(terminal[1], typed.data(), typed.size()), std::ssize(typed));
    // Closing the writing end marks the end of input, which matters for the last command, as it
    // has no line break after it.
    close(terminal[1]);
    app->RunSeconds(0.1);
    close(terminal[0]);
    // One line from "1.5" and one from "fast", which is no number.
    EXPECT_EQ(log.Count("Setting game speed to 1.5") + log.Count("Wrong float format"), 2);
    EXPECT_EQ(log.Count("FPS is hidden") + log.Count("Increasing achievement property by 2"), 2);
    EXPECT_TRUE(GMTool::IsFPSShown() && config::GameConst::isPlayAuto);
    EXPECT_EQ(profile->GetCoin(), coins + 4900) << "the terminal reaches nothing of the console";
}

TEST_F(OpenPanel, ASwitchAndAnEditedOptionHoldOverARestart) {
    ASSERT_TRUE(StartAtHome());
    ASSERT_EQ(OptionOf(ABName::AB_FEVER_MODE5), -1);
    ASSERT_TRUE(Press("Switches", "Test Banner: OFF"));
    Look("switches");
    // The choice is stored by "Apply", which quits, so its effect is looked for after the next
    // start. "Fetch again" later drops it, and the option is back at -1.
    ASSERT_NO_FATAL_FAILURE(ChooseOption("AB_FEVER_MODE5", "1"));
    Look("ab");
    ASSERT_TRUE(Press("Apply") && App::HasQuit());

    ASSERT_TRUE(StartAtHome());
    EXPECT_EQ(OptionOf(ABName::AB_FEVER_MODE5), 1);
    EXPECT_TRUE(Press("Switches", "Test Banner: ON"));
    ASSERT_TRUE(Press("Screens", "A/B tests") && Press("Fetch again") && App::HasQuit());

    ASSERT_TRUE(StartAtHome());
    EXPECT_EQ(OptionOf(ABName::AB_FEVER_MODE5), -1);
    // Set so that the end of the test can tell whether "Wipe and apply" keeps the country while it
    // makes the player new.
    Settings::SetText(GMTool::FORCE_COUNTRY, "cn");
    ASSERT_NO_FATAL_FAILURE(ChooseOption("AB_FEVER_MODE5", "0"));
    ASSERT_TRUE(Press("Wipe and apply") && App::HasQuit());
    TurnOff();
    TurnOn();
    // Waits for the edited option to show up after the fresh start instead of expecting it at
    // once.
    ASSERT_TRUE(app->RunUntil([] { return OptionOf(ABName::AB_FEVER_MODE5) == 0; }));
    EXPECT_TRUE(PlayerDataService::Instance()->IsNewUser());
    EXPECT_EQ(Settings::GetText(GMTool::FORCE_COUNTRY), "cn");
}

TEST_F(OpenPanel, AWipeInTheMiddleOfASongLeavesANewPlayer) {
    servers.emplace();
    ASSERT_TRUE(StartAtHome());
    // Held during the wipe; the list of what is left expects this file still to be there.
    const FileLock lock(Files::Persistent("lock"));
    const auto oldDevice = Device().id;
    GMTool::Instance()->GM_Coin();
    // The wipe has to come while a song is running, so that nothing the game still holds is
    // written back over the emptied data.
    ASSERT_TRUE(OpenSong());
    TapStartTile();
    PlayFor(3);
    ASSERT_TRUE(Press("Data", "Wipe all data") && App::HasQuit());
    // Both paths are taken while the app is on, for the checks made after TurnOff.
    const auto folder = Files::Persistent(), cache = Files::Temporary();
    TurnOff();
    EXPECT_THAT(Files::List(folder, true), testing::UnorderedElementsAre("KX_DB", "lock"));
    EXPECT_THAT(Files::List(cache, true), testing::IsEmpty());
    // The database file may stay, but with no table in it at all: the first row of sqlite_master
    // is null.
    EXPECT_TRUE(Database(folder + "/KX_DB").First("SELECT * FROM sqlite_master").IsNull());

    TurnOn();
    app->RunSeconds(10);
    EXPECT_NE(Device().id, oldDevice);
    EXPECT_FALSE(PlayerDataService::Instance()->isTutorialDone());
    // The cheat alone had given 5000 coins, so a smaller sum shows that they are gone.
    EXPECT_LT(PlayerDataService::Instance()->GetCoin(), 5000);
}

TEST_F(OpenPanel, TheFirstPlayDateIsResetAndTheChinaSwitchOutlivesItsWipe) {
    ASSERT_TRUE(StartAtHome());
    // Starts from 0 to show that the reset raises the score to 1; a score already above that would
    // stay.
    PlayerDataService::Instance()->GetPlayerData()->first_score = 0;
    ASSERT_TRUE(Press("Data", "Reset first play date") && App::HasQuit());

    ASSERT_TRUE(StartAtHome());
    // An empty DateTime is the first day of year 1, hence 00010101.
    EXPECT_EQ(ToText(PlayerDataService::Instance()->GetPlayerData()->UserFirstPlayDate(), "yyyyMMdd"), "00010101");
    EXPECT_EQ(PlayerDataService::Instance()->GetPlayerData()->first_score, 1);

    Settings::SetText(GMTool::FORCE_COUNTRY, "jp");
    // The rounds build on each other: "jp" counts as off, so the first press writes "cn", and the
    // second finds that and clears it. Each press also wipes, so the country has to survive the
    // wipe both times.
    for (const auto& [label, country] : {std::pair{"China: OFF", "cn"}, {"China: ON", ""}}) {
        ASSERT_TRUE(Press("Data", label) && App::HasQuit());
        TurnOff();
        TurnOn();
        Device().debugBuild = true;
        app->RunSeconds(10);
        EXPECT_EQ(Settings::GetText(GMTool::FORCE_COUNTRY), country);
        EXPECT_FALSE(PlayerDataService::Instance()->isTutorialDone());
    }
}

TEST_F(OpenPanel, TheTournamentResetNeedsTheServerAndThenWipes) {
    ASSERT_TRUE(StartAtHome());
    app::LogV2::SetTagHash({"dev"});
    ASSERT_TRUE(Press("Data", "Clear tournament, wipe"));
    // Without a finished sync the button stops at its first check: it logs, touches no field and
    // does not quit.
    EXPECT_EQ(log.Count("xxx not ready to sync data"), 1);
    ASSERT_FALSE(App::HasQuit());
    TurnOff();

    servers.emplace();
    ASSERT_TRUE(StartAtHome());
    player::GlobalService::Instance()->ReadyForSync(true);
    // A value to look for in the upload: its absence proves that the profile was emptied before it
    // was sent.
    PlayerDataService::Instance()->GetPlayerData()->tournament_id = "last-week";
    // Drops the calls made during the start, so that the first UpdateUserData found below belongs
    // to the button.
    servers->ForgetCalls();
    // The quit comes only after the server's answer, so the app has to run on until then.
    ASSERT_TRUE(Press("Data", "Clear tournament, wipe") && app->RunUntil(App::HasQuit));
    EXPECT_EQ(log.Count("xxx res: "), 1);
    const auto calls = servers->Calls();
    const auto upload = std::ranges::find_if(calls, [](auto& call) { return call.path.ends_with("UpdateUserData"); });
    ASSERT_NE(upload, calls.end());
    // The field must be sent, yet without its old value. A body that merely left the field out
    // would not clear it on the server.
    EXPECT_THAT(upload->body, testing::AllOf(HasSubstr("tournament_id"), testing::Not(HasSubstr("last-week"))));
    const auto folder = Files::Persistent();
    TurnOff();
    EXPECT_THAT(Files::List(folder, true), testing::ElementsAre("KX_DB"));
}

TEST_F(OpenPanel, TheTestEnvironmentFlipsEachSystemByItself) {
    ASSERT_TRUE(StartAtHome());
    // One system is on beforehand. The button flips each by itself, so this one ends at 0 and the
    // others at 1.
    Settings::SetInt("PREF_TEST_IG_POPUP", 1);
    ASSERT_TRUE(Press("Data", "Turn ON test environment") && App::HasQuit());
    for (const auto key : {"PREF_TEST_LOCAL_NOTIFICATION", "party_test_config", "PREF_TEST_ENVIRONMENT"})
        EXPECT_EQ(Settings::GetInt(key), 1) << key;
    EXPECT_EQ(Settings::GetInt("PREF_TEST_IG_POPUP"), 0);
}

TEST_F(OpenPanel, NoButtonThrowsOrLogsASecret) {
    servers.emplace();
    KnowTheGame();
    // Hides four secrets at different depths: in an object, at the top level, in JSON kept as text
    // within a list, and in text that is cut off and does not parse. "timeoutLogin" is no secret
    // and must stay readable.
    Files::Write(saves + "/persistent/platform/remote_configuration.json",
                 R"({"globalConfig": {"passwordGM": "hush1", "timeoutLogin": 7}, "access_key_ranking": "hush2",
                     "nested": {"all": ["{\"appKey\": \"hush3\"}"]}, "broken": "{\"token\": \"hush4",
                     "feature_replay": {"is_enabled": true}})");
    ASSERT_TRUE(StartAtHome());
    // Turns every tag on, so that no line escapes the search by being filtered out.
    app::LogV2::SetTagHash(app::LogV2Type::GetAllValueFields());
    for (const auto& button : PanelButton::All()) {
        // This tab holds the buttons that wipe or quit, which would end the round; other tests
        // press them.
        if (button.tab == PanelTab::Data) continue;
        // Taken before the press, since a switch changes its own label from OFF to ON.
        const auto label = button.label();
        // The tab's number picks its caption, so this array must keep the order of PanelTab.
        EXPECT_TRUE(Press(std::array{"Log", "Switches", "Cheats", "Screens"}[int(button.tab)], label)) << label;
        app->RunSeconds(0.2);
        if (button.tab == PanelTab::Screens) Look(Replace(label, "/", ""));
    }
    EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty());
    EXPECT_THAT(log.Texts(LogKind::Error), testing::Each(testing::Not(HasSubstr(".json"))));
    for (const auto key : {"passwordGM", "passwordApproval", "contentKey", "access_key_config", "access_key_ranking"})
        EXPECT_EQ(log.Count(app::PackagedKey(key)), 0) << key;
    EXPECT_EQ(log.Count("hush"), 0);
    EXPECT_EQ(log.Count(R"(globalConfig => {"passwordGM":"***","timeoutLogin":7})"), 1);
    EXPECT_EQ(log.Count("feature_replay => "), 1);
    EXPECT_EQ(log.Count("feature_combo_vfx: null"), 1);
    // One from the experience button and 100 from the one for the highest level.
    EXPECT_EQ(log.Count("Execute:addexp"), 101);
}

TEST_F(OpenPanel, ItsSmallScreensWork) {
    ASSERT_TRUE(StartAtHome());
    ASSERT_TRUE(Press("Screens", "SQL"));
    const auto viewer = Scenes::FindFirst<QueryEvent>();
    // The statements run in this order and build on each other: the insert answers with nothing,
    // but the 8 and then the 2 deleted rows show that it worked. The last one names a table that
    // does not exist.
    const std::pair<const char*, const char*> statements[] = {{"CREATE TABLE t (a)", "0"},
                                                              {"INSERT INTO t SELECT 7 UNION SELECT 8", ""},
                                                              {"SeLeCt max(a) FROM t", "8"},
                                                              {"DELETE FROM t", "2"},
                                                              {"DELETE FROM nothing", ""}};
    for (const auto& [sql, answer] : statements) {
        viewer->queryInput->SetText(sql);
        Press("Run");
        EXPECT_EQ(Trim(viewer->queryResult->Text()), answer) << sql;
    }

    ASSERT_TRUE(Press("Screens", "New gameplay"));
    const auto mechanics = Scenes::FindFirst<NewGameplayPanel>();
    mechanics->toggles[0]->Set(true);
    // Toggle 0 and field 0 belong to the same mechanic, and Save joins them into one setting,
    // "enable" first and the condition after the comma.
    mechanics->uniqueSongs[0]->SetText("song_start:3");
    Press("Save");
    EXPECT_EQ(Settings::GetText("GM_CompanionTile"), "enable,song_start:3");

    app::LogV2::SetTagHash({"ads", "dev"});
    // A press on a tag changes the running list at once, while the stored one still has both tags
    // until Save.
    ASSERT_TRUE(Press("Screens", "Log tags") && Press("ads"));
    EXPECT_THAT(app::LogV2::GetListTagHash(), ElementsAre("dev"));
    EXPECT_THAT(app::LogV2::LoadTagHashFromPlayerPrefs(), ElementsAre("ads", "dev"));
    Press("Save");
    EXPECT_THAT(app::LogV2::LoadTagHashFromPlayerPrefs(), ElementsAre("dev"));

    // The second round needs the first: it looks for the label that the first press left behind.
    for (const auto& [text, isOn] : {std::pair{"IronSource Test: OFF", true}, {"IronSource Test: ON", false}}) {
        ASSERT_TRUE(Press("Switches") && Press(text)) << text;
        EXPECT_EQ(GMTool::IsShowIronSourceTest(), isOn);
    }

    ASSERT_TRUE(Press("Screens", "Version, ids, audio"));
    auto& devices = dynamic_cast<AudioDevicesStandIn&>(AudioDevices::Current());
    devices.PlugIn("Buds;TYPE_BLUETOOTH_A2DP");
    app->RunSeconds(0.5);
    EXPECT_THAT(Scenes::FindFirst<GMAudioDeviceInfo>()->logs->Text(), testing::StartsWith("\n-Device Added: "));

    // Left by an earlier run. The first step appended in this run has to replace it, so the copied
    // text holds just "one" and "two".
    Files::Write(Files::Persistent("loading_time_logs.txt"), "of the last run\n");
    GMTool::Instance()->AppendLogFileLoadingStep("one");
    GMTool::Instance()->AppendLogFileLoadingStep("two");
    ASSERT_TRUE(Press("Screens", "Loading times") && Press("Copy the chosen one"));
    EXPECT_EQ(Clipboard(), "one\ntwo\n");
    const auto panel = GMTool::Instance();
    // Each way of closing has to bring the tabbed page back after the log view has hidden it.
    for (const auto close : {&GMTool::CloseLogLoadingTime, &GMTool::CloseLogIrons, &GMTool::OnPOToolClose}) {
        panel->ShowLogIrons();
        EXPECT_FALSE(Pages()->tabbed->IsActive());
        std::invoke(close, *panel.Get());
        EXPECT_TRUE(Pages()->tabbed->IsActive());
    }

    ASSERT_TRUE(RunEntry("Tools/Pointer events"));
    app->Step();
    Drag(PlaceOf(Find("Left")->Object()), {90, 0});
    Find("Left")->Object()->Parent()->Call("OnCancel");
    for (const auto event : {"itouch: Left", "IBeginDragHandler: Left", "OnPointerUp: Left", "OnCancel: Left"})
        EXPECT_EQ(log.Count(event), 1) << event;
}

// Each control of each screen, so that a call which its template misspells cannot hide.
TEST_F(OpenPanel, EveryControlOfItsScreensIsConnected) {
    servers.emplace();
    ASSERT_TRUE(StartAtHome());
    // Captions of buttons that quit the app. They are passed over, and the check of HasQuit at the
    // end would catch one that is not listed here.
    const std::set<std::string> ending{"Wipe and apply", "Fetch again", "Apply and quit", "Store and quit"};
    // The last one first, for "Hide" stands above what it hides.
    const auto useAll = [&](const std::function<Ref<SceneObject>()>& open) {
        Ref<SceneObject> screen = open();
        app->Step();
        for (auto left = screen->GetAllInChildren<Control>().size(); left-- > 0;) {
            // The control used before may have closed or hidden the screen, so it is opened again
            // when needed.
            if (!screen || !screen->IsActiveInScene()) screen = open();
            app->Step();
            // Collected anew in each round, because a click can add or remove controls. If fewer
            // are left than the index asks for, the round is skipped.
            const auto controls = screen->GetAllInChildren<Control>();
            if (left >= controls.size()) continue;
            const auto& control = controls[left];
            const auto caption = control->Object()->GetInChildren<Label>();
            const auto text = caption ? caption->Text() : "";
            // "Apply" quits only on the A/B screen; elsewhere it is pressed like the rest.
            if (ending.contains(text) || (text == "Apply" && Scenes::FindFirst<GM_ABTest>())) continue;
            if (const auto button = control.As<Button>()) button->Click();
            if (const auto toggle = control.As<Toggle>()) toggle->Set(!toggle->IsOn());
            if (const auto slider = control.As<Slider>()) slider->SetNormalizedValue(0.6f);
            // Option 1 is the second one, so a list with fewer than two is left alone.
            if (const auto list = control.As<Dropdown>(); list && list->Options().size() > 1) list->Set(1);
            app->Step();
        }
    };
    // The page opened last is the last child of the holder.
    const auto shownPage = [] { return Pages()->pageHolder->Children().back(); };
    for (const auto& button : PanelButton::All()) {
        if (button.tab != PanelTab::Screens) continue;
        const auto open = [&] {
            GMTool::Instance()->Open();
            button.press(*GMTool::Instance().Get());
            return Pages() ? shownPage() : nullptr;
        };
        // Some only write into the log, and one lies over the game.
        if (const auto page = open(); page && page != Pages()->tabbed) useAll(open);
    }
    useAll([] {
        GMTool::Instance()->GM_ShowGameplaySupport();
        return (*GMGameplay::Api)->Object();
    });
    useAll([] {
        GMTool::Instance()->ShowReporter();
        return Pages()->log->Object();
    });
    for (const auto& entry : DeveloperEntry::All()) {
        // The entry is run as part of the condition, because only then can IsOpen tell whether it
        // shows a page. Entries that do not are left out.
        if (entry.Heading() != "Tools" || !RunEntry(entry.title) || !IsOpen()) continue;
        useAll([&] {
            RunEntry(entry.title);
            return shownPage();
        });
    }
    for (const auto sandbox : {"Sandboxes/Widgets", "Sandboxes/Shared services"}) {
        useAll([&] {
            // The sandbox is entered only if it is not there already, and the second of running
            // time lets its scene appear before the controller is fetched.
            if (!Scenes::FindFirst<SandboxController>()) RunEntry(sandbox);
            app->RunSeconds(1);
            return Scenes::FindFirst<SandboxController>()->Object();
        });
        // Leaves the sandbox; otherwise the next entry would find the old controller and never be
        // run.
        app->Back();
        app->RunSeconds(1);
    }
    EXPECT_FALSE(App::HasQuit());
    EXPECT_EQ(log.Count("that stands in data cannot be made"), 0);
    EXPECT_THAT(log.Texts(LogKind::Exception), testing::ElementsAre(HasSubstr("the key does not open it")))
        << "only the plain file that was to be a chart";
}

TEST_F(OpenPanel, TuningActsOnTheRunAndAutoPlayFinishesIt) {
    ASSERT_TRUE(StartAtHome());
    ASSERT_TRUE(Press("Screens", "Gameplay tuning"));
    const auto tuning = *GMGameplay::Api;
    // Set before a song is open, the size stays on the slider and takes effect once a run starts:
    // 1 here, 2 after OpenSong.
    tuning->sizeSlider->Set(2);
    EXPECT_EQ(*GMTool::additionSize, 1) << "no run is bound";
    ASSERT_TRUE(OpenSong());
    EXPECT_EQ(*GMTool::additionSize, 2);
    tuning->speedSlider->Set(0.5f);
    EXPECT_EQ(*Time::scale, 0.5f);
    EXPECT_FALSE(Scenes::Find("GreenGround"));
    // The same button is pressed with this setting at 1 and at 0; the green ground is looked for
    // only after the first press.
    Settings::SetInt(GMTool::TEST_SONG_LIST, 1);
    ASSERT_TRUE(Press("Green"));
    app->RunSeconds(1);
    EXPECT_TRUE(Scenes::Find("GreenGround"));
    Look("green");
    Settings::SetInt(GMTool::TEST_SONG_LIST, 0);
    ASSERT_TRUE(Press("Green"));
    ASSERT_TRUE(Press("Touches") && Press("Reset"));
    EXPECT_TRUE(*Time::scale == 1 && *GMTool::additionSize == 1);
    Look("tuning");
    Press("Close");

    ASSERT_TRUE(Press("Cheats", "Auto-play") && Press("Close"));
    // The song may or may not be running once the panel has closed, so the start tile is tapped
    // only if needed.
    if (!IsPlaying()) TapStartTile();
    ASSERT_TRUE(app->RunUntil([] { return *gameplay::Counter::star >= 3; }, 120));
}

}  // namespace
}  // namespace devtools
