// What developers and reviewers reach in the game's own screens.
#include "analytics/testing/SentEvents.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "assets/loading/R2_Log.h"
#include "config/AbtestController.h"
#include "content/LykHelper.h"
#include "content/client/GameService.h"
#include "content/client/LykSDK.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/commands/ConsoleCommands.h"
#include "devtools/screens/ApprovalProcessPopup.h"
#include "devtools/screens/RequestRows.h"
#include "devtools/testing/DeveloperPhone.h"
#include "results/BoxEventCollecting.h"
#include "results/personalised/GroupBtnVAKTControll.h"
#include "songs/audio/SP.h"
#include "songs/charts/MidiGeneratorNew.h"
#include "standin/content/ContentService.h"
#include "standin/testing/StandInForTests.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {
namespace {

using songs::SP;

// The destructor's body runs before the members are destroyed, so the phone is turned off while
// the servers and the log still exist.
struct GameScreens : testing::Test, DeveloperPhone {
    ~GameScreens() override { TurnOff(); }
    standin::StandInForTests servers;
    LogLines log;
};

// Goes through a failed request first, then a good one, and at last plays the song "Clair de lune"
// with the files of "habanera". Using another song's files is what lets the checks at the end tell
// the chosen files from the usual ones.
TEST_F(GameScreens, AReviewerChoosesTheFilesThatACardPlays) {
    using content::LykHelper;
    // Two ids times two slots give four drafts. The id "own" in the sound slot becomes "own.ogg"
    // with the address "clair-de-lune.ogg", and "other" in the level slot becomes "other.mid" with
    // "habanera.mid".
    auto drafts = Json::List();
    // The ids are the outer loop, so in both slots "own" comes before "other". The choice of index
    // 1 further down counts on that order.
    for (const std::string id : {"own", "other"})
        for (const auto& [slot, ending] :
             {std::pair(LykHelper::BGM_SlotID_Test, ".ogg"), {LykHelper::LEVELDATA_SlotID_Test, ".mid"}})
            drafts.Add(
                Json::Object({{"id", id + ending},
                              {"name", id},
                              {"slot_id", slot},
                              {"content_url", (id == "own" ? "clair-de-lune" : "habanera") + std::string(ending)}}));
    servers.Get<standin::ContentService>().changes["clair-de-lune"] = Json::Object({{"contents", drafts}});

    ASSERT_TRUE(StartAtHome());
    // Written once the first start has made settings available, and flushed, so that the second
    // start is the one that runs with it.
    Settings::SetInt("gm_tool_approval_process", 1);
    Settings::Flush();
    ASSERT_TRUE(StartAtHome());
    const auto card = Card("Clair de lune");
    ASSERT_TRUE(card);
    // Set only after the start and the search for the card, so that neither of them meets the
    // failure and only the request behind the button does.
    servers.Fault("content", {.status = 500});
    card->OnBtnUnlockAds();
    app->RunSeconds(2);
    const auto popup = Scenes::FindFirst<ApprovalProcessPopup>();
    // A failed request has to leave the player on the home scene, with the popup open over it to
    // show the error.
    ASSERT_TRUE(popup && IsAt("MergeSceneUI_3"));
    EXPECT_FALSE(popup->error->Text().empty());
    popup->OnBtnCancelClicked();
    app->RunSeconds(1);

    servers.Heal();
    // The popup found earlier is used again without a new search, so this also checks that a
    // second opening clears the old error.
    card->OnBtnUnlockAds();
    app->RunSeconds(2);
    EXPECT_EQ(popup->error->Text(), "");
    EXPECT_EQ(popup->songName->Text(), "Clair de lune");
    ASSERT_EQ(popup->audio->Options().size(), 2u);
    // Index 1 is "other" in both lists. Leaving index 0 would play the song's own files, and the
    // checks below could not tell whether the choice had counted.
    popup->audio->Set(1);
    popup->levelDesign->Set(1);
    Look("approval");
    content::SingleSongResponse older;  // from before that file was there
    older.id = "clair-de-lune";
    // This response holds nothing but an id. Playing must still reach the chosen files with it in
    // the memory cache.
    LykHelper::Sdk()->GameService().SongContent_SetTo_MemCache(older);
    popup->OnBtnPlayClicked();
    ASSERT_TRUE(WaitForSong());
    const auto fileOf = [](const std::string& name) {
        return Files::Read(Files::Packaged("standin/songs/" + name)).bytes;
    };
    // The expected number of notes comes from running the generator on the chosen file. It gets a
    // clone, which keeps the song being played out of this second run.
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    // Compared right after GenerateNotes returns, so the callback must have run by then, else this
    // would still be 0.
    size_t notes = 0;
    songs::MidiGeneratorNew().GenerateNotes(
        fileOf("habanera.mid"), song->Clone(), {},
        {app->Owner(), [&](const songs::NoteList& read, const songs::SpeedList&) { notes = read.size(); }}, {});
    EXPECT_EQ(core->noteDatas.size(), notes);
    EXPECT_NEAR(SP::duration(), AudioClip::FromFile(fileOf("habanera.ogg"))->Length(), 0.1);
    // Looks at the file stored under the song's own note name. If the chosen notes had been
    // written there, later plays without the popup would get them too.
    EXPECT_FALSE(Files::Read(assets::FileUtilities::GetWritablePath(song->GetNoteDataName())).bytes ==
                 fileOf("habanera.mid"))
        << "the song's own files stay what they are";
}

// Follows the buttons from the result screen of a lost song through three things: which buttons
// get a place, when the old group comes back, and how clicks are gathered into one event.
TEST_F(GameScreens, PersonalisedButtonsTakeThePlaceOfPlayAgainAndReportTheirClicks) {
    ASSERT_TRUE(StartAtHome() && OpenSong());
    TapStartTile();
    PlayFor(3);
    ASSERT_TRUE(Miss() && WaitFor("ResultUI", 30));
    app->RunSeconds(5);
    // Replaces the first test in the list, which must therefore not be empty, and does so before
    // the entry that shows the buttons runs.
    config::AbtestController::Instance()->listAllAbtestModel.front() =
        MakeShared<config::AbTestModel>(config::AbTestModel{.abName = "AB_VAKT_GROUP", .focusOp = 3});
    ASSERT_TRUE(RunEntry("Result/Personalised buttons"));
    const auto group = Scenes::FindFirst<results::GroupBtnVAKTControll>();
    ASSERT_TRUE(group);
    EXPECT_FALSE(group->groupOld->IsActive());

    // The first three numbers, 4, 2 and 3, get the three places in that order. Button 0 comes
    // fourth and stays hidden, yet the event below still reports all five numbers.
    group->SetupItem(std::vector{4, 2, 3, 0, 9});
    app->RunSeconds(0.5);
    Look("personalised");
    EXPECT_EQ(group->lstItemBtn[4]->Parent(), group->lstPos[0]);
    EXPECT_FALSE(group->lstItemBtn[0]->IsActive());
    analytics::SentEvents sent;
    Tap(group->lstItemBtn[4]);
    app->RunSeconds(1);

    // The event is looked for only after the group has been hidden and one step has run, not
    // straight after the tap.
    group->Object()->SetActive(false);
    app->Step();
    EXPECT_THAT(sent.Take(),
                testing::HasSubstr("result_screen_item(item_1='is_LeadboardSong_click' item_2='is_VideoAds_Show' "
                                   "item_3='is_Battle_Mode_play' clicked_item='is_LeadboardSong_click' "
                                   "vakt_predicted_probs='4,2,3,0,9'"));

    // Neither 6 nor -1 takes up a place, so button 2 moves to the first one instead of the third.
    group->SetupItem(std::vector{6, -1, 2});
    EXPECT_EQ(group->lstItemBtn[2]->Parent(), group->lstPos[0]);
    // Without a prediction the old group returns and the personalised one goes.
    group->SetupItem(std::nullopt);
    EXPECT_TRUE(group->groupOld->IsActive() && !group->Object()->IsActive());

    group->SetupItem(std::vector{0, 2, 3});
    // Turned off by hand first, so that only the message can be what turns it on again.
    group->levelRankBtn->interactable = false;
    app::MessageBus::Announce({app::MessageBusType::FinishSyncLevelRanking});
    app->Step();
    EXPECT_TRUE(group->levelRankBtn->interactable);
    group->SignIn();
    group->ShowVideoReward();
    app->RunSeconds(1);
    // Empties what has been sent so far. The first two clicks can then appear in the last check
    // only if the group has kept them until the scene changes, joined by commas in the order of
    // the clicks.
    sent.Take();
    group->OpenOnlineMode();
    ASSERT_TRUE(WaitFor("MergeSceneUI_1"));
    EXPECT_THAT(sent.Take(), testing::HasSubstr("clicked_item='is_FB_login_all,is_VideoAds_Show,is_Battle_Mode_play'"));
}

// Checks two commands by what they put on the screen, not by the text they return.
TEST_F(GameScreens, CommandsOpenBoxesAndSettingsWithTheDevelopersCard) {
    ASSERT_TRUE(StartAtHome());
    ConsoleCommands::ExecuteCommand("eventbox 2");
    app->RunSeconds(1);
    Look("boxes");
    const auto sheet = Scenes::FindFirst<results::BoxEventCollecting>();
    ASSERT_TRUE(sheet);
    // For the argument 2 the box at index 1 is shown and the one at index 2 is not.
    EXPECT_TRUE(sheet->boxes[1]->IsActive() && !sheet->boxes[2]->IsActive());

    // Each pass starts the app anew, so the settings opened in the first pass cannot supply the
    // button that the second expects to be missing.
    for (const bool isDeveloper : {true, false}) {
        ASSERT_TRUE(StartAtHome());
        Device().debugBuild = isDeveloper;
        ConsoleCommands::ExecuteCommand("stting");
        app->RunSeconds(1);
        if (isDeveloper) Look("settings");
        EXPECT_EQ(bool(Find("Clear settings and quit")), isDeveloper);
    }
}

// Calls the commands with made-up arguments and asks only that none reports an error or throws.
// Their effects are not looked at, apart from those of "country" at the end.
TEST_F(GameScreens, EveryCommandRuns) {
    // Kept out of the loop. "country" quits the app, as checked below, so it runs by itself after
    // the others.
    const std::set<std::string> ending{"country", "SetTimeCheat", "SetPartyEnv"};
    ASSERT_TRUE(StartAtHome());
    for (const auto* overloads : ConsoleCommands::GetAllCommands())
        for (const auto& method : *overloads) {
            if (ending.contains(method.name)) continue;
            auto line = method.name;
            // Parameters are counted by their commas. A declaration with two of them has one
            // comma, splits into 2 parts and gets " 1 1", while one ending in "()" gets nothing.
            if (!method.declaration.ends_with("()"))
                for (auto count = Split(method.declaration, ',').size(); count > 0; --count) line += " 1";
            if (method.name == "scene") line = "scene 9999";
            EXPECT_THAT(ConsoleCommands::ExecuteCommand(line), testing::Not(testing::StartsWith("ERROR"))) << line;
            app->Step();
        }
    // Some work goes on after a command has returned, so the log is searched for exceptions only
    // after two more seconds.
    app->RunSeconds(2);
    EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty());

    ConsoleCommands::ExecuteCommand("country JP");
    app->Step();
    EXPECT_TRUE(App::HasQuit());
    // The code is stored in small letters, whatever case was typed.
    EXPECT_EQ(Settings::GetText(GMTool::FORCE_COUNTRY), "jp");
    EXPECT_FALSE(Settings::Has("phasethemes"));
}

TEST_F(GameScreens, RequestsAreListedAndTellMore) {
    ASSERT_TRUE(StartAtHome());
    // No other call adds the record to a list, so Make itself must do that. It happens before the
    // page opens, and the page then has the record to show.
    const auto record = assets::R2_Log::Make();
    record->id = "covers/moon";
    record->url = "https://media.invalid/moon.png";
    record->typeT = "Texture";
    record->location = assets::R2_LogLocation::Web;
    record->status = assets::R2_LogStatus::ERROR;
    record->errorMessage = "No moon tonight";
    ASSERT_TRUE(RunEntry("Tools/Asset requests"));
    app->RunSeconds(1);
    Look("requests");
    ASSERT_TRUE(Press("covers/moon"));
    EXPECT_EQ(Clipboard(), record->url);
    const auto page = Scenes::FindFirst<RequestsPage>();
    // Row 0 is the newest record, here the one made above. Its status icon must log the error
    // text, and just once.
    Tap(page->list->ShownRow(0)->GetComponent<R2_LogRow>()->statusIcon->Object());
    EXPECT_EQ(log.Count("No moon tonight"), 1);
    // Either end will do, as the outcome of the sample request is not the point. A percentage
    // would mean that it is still running.
    EXPECT_THAT(R2_Utils::FindChild(page->webRow, "Status")->GetComponent<Label>()->Text(),
                testing::AnyOf("Completed", "Error"));
}

}  // namespace
}  // namespace devtools
