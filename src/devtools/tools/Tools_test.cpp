#include "app/signals/ProjectSignals.h"
#include "config/GameConst.h"
#include "config/LazyConfigLoader.h"
#include "config/remote/GameConfigModel.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/TestAssetBundle.h"
#include "devtools/testing/DeveloperPhone.h"
#include "devtools/tools/GMCreative.h"
#include "devtools/tools/GMLocalization.h"
#include "devtools/tools/GMProduct.h"
#include "engine/app/App.h"
#include "gameplay/tiles/TileBase.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "standin/testing/StandInForTests.h"

namespace devtools {
namespace {

using config::ConfigManager;
using testing::HasSubstr;

// The destructor's body runs before the members go, so the game is turned off while the servers
// and the log that it may still use exist.
struct DeveloperTools : testing::Test, DeveloperPhone {
    ~DeveloperTools() override { TurnOff(); }
    static auto Catalogue() { return ConfigManager::Instance()->configSongData(); }
    // Frames run even if the button was not found; the result tells only whether it was there.
    bool PressAndWait(const std::string& text) {
        const bool isThere = Press(text);
        app->RunSeconds(0.5);
        return isThere;
    }
    // The first sheet of a kind.
    Ref<GMProduct> PickSheet(const char* kind, std::optional<standin::Fault> fault = {}) {
        // Without a kind, the tool stays on the one it shows when it opens. The reset and the half
        // second after it bring in the list of sheets.
        EXPECT_TRUE(Press("Screens", "Product sheets") && (!kind || Press(kind)) && PressAndWait("Reset"));
        const auto tool = Scenes::FindFirst<GMProduct>();
        // Entry 0 is not a sheet, so a list with one sheet has two options and the sheet is number
        // 1.
        EXPECT_EQ(tool->uiDrop->Options().size(), 2u);
        // Set only now, when the list has arrived, so that the fault strikes the sheet and not the
        // list. Heal takes it back before the next pick.
        if (fault) servers.Fault("sheets", *fault);
        tool->uiDrop->Set(1);
        app->RunSeconds(0.5);
        servers.Heal();
        return tool;
    }

    standin::StandInForTests servers;
    LogLines log;
};

// Picking must only check a sheet, and pressing the button must install it. Damaged sheets come
// first, so that the untouched catalogue can be compared with the one from the start.
TEST_F(DeveloperTools, ASheetReplacesSongsAlbumsOrTextsUnlessItIsDamaged) {
    ASSERT_TRUE(StartAtHome());
    const auto songs = Catalogue();
    const auto albums = ConfigManager::Instance()->configSongPack;
    for (const auto kind : {static_cast<const char*>(nullptr), "Texts"}) {
        // Two kinds of damage, an answer cut short and one that is garbage, are each tried on both
        // kinds of sheet.
        for (const auto fault : {standin::Fault{.cut = 900}, standin::Fault{.garbage = true}}) {
            const auto tool = PickSheet(kind, fault);
            EXPECT_THAT(tool->itemSongGM->Text(), testing::StartsWith("<color=#FF1717>"));
            // A failure must also end the waiting: the status no longer asks for patience and the
            // list can be used again. The page is closed so that the next round opens it anew.
            EXPECT_THAT(tool->itemSongGM->Text(), testing::Not(HasSubstr("Wait")));
            EXPECT_TRUE(tool->uiDrop->interactable && Press("close"));
        }
    }
    EXPECT_EQ(Catalogue(), songs);

    const std::string inUse = "https://media.invalid/songs.txt";
    // Names the address that the song list is taken from, since the tool files its local copy
    // under the name made of this address and the version.
    Settings::SetText("GM_SONG_CONFIG", inUse);
    EXPECT_EQ(PickSheet("Songs and albums")->uiDrop->Chosen(), "lake_songdata+lake_songpack");
    Look("sheets");
    // A valid sheet has been picked, yet the catalogue is still the old one until the button is
    // pressed.
    EXPECT_EQ(Catalogue(), songs);
    const auto home = Scenes::Root("MergeSceneUI_3");
    ASSERT_TRUE(home && PressAndWait("Append to Song list"));
    EXPECT_NE(Catalogue(), songs);
    EXPECT_NE(ConfigManager::Instance()->configSongPack, albums);
    // The new catalogue is another object with the same first song, so only the comparison of the
    // objects shows that it was replaced.
    EXPECT_EQ(Catalogue()->GetSongDataItemById(1)->songName, songs->GetSongDataItemById(1)->songName);
    using Loader = config::LazyConfigLoader;
    const auto copy = Loader::GetLocalFileName(inUse, ConfigManager::Instance()->versionsData->ConfigSongData_Version);
    // The copy on the device must be the sheet's text unchanged, so it is compared with what the
    // server gives when asked directly.
    EXPECT_EQ(Loader::GetLocalData(copy, "unused"), servers.Ask("GET", "sheets/exec?s=lake_songdata").body);
    // The reference turns false when its object is destroyed: the old home screen has gone, and
    // three seconds later another stands in its place.
    EXPECT_FALSE(home);
    app->RunSeconds(3);
    EXPECT_TRUE(Scenes::Root("MergeSceneUI_3")) << "built anew";

    PickSheet("Texts");
    // Leaves a table with the single key "other". The sheet must then bring "139" and drop
    // "other", which shows that the button replaces the table and does not merge into it.
    Localization::Load("KEY,English\nother,text\n");
    ASSERT_TRUE(Press("Add to main Localize"));
    EXPECT_TRUE(Localization::Has("139") && !Localization::Has("other"));

    // "rock_songdata" has no pack that begins alike and is left out, so one pair remains. With two
    // packs for "pop" the choice would be unclear, and the call throws.
    EXPECT_EQ(GMProduct::GetDataLink({"pop_songdata", "rock_songdata", "pop_songpack"}).Count(), 1u);
    EXPECT_ANY_THROW(GMProduct::GetDataLink({"pop_songdata", "pop_songpack", "pop_songpack_2"}));
}

// Overrides are applied in one run, checked in the next, and then taken back there.
TEST_F(DeveloperTools, OverridesOfSongListThemeAndBundlesActAndAreTakenBack) {
    ASSERT_TRUE(StartAtHome() && Press("Screens", "Asset bundles"));
    auto screen = Scenes::FindFirst<TestAssetBundle>();
    const auto production = screen->assetBundleUrl->Text();
    // The first address stored is kept, so a later override cannot take the place of the
    // production address.
    for (const auto url : {"first", "second"}) TestAssetBundle::StoreProductionSonglistUrl(url);
    EXPECT_EQ(Settings::GetText(TestAssetBundle::PREF_PRODUCTION_SONGLIST_URL), "first");
    auto songs = Catalogue();
    // Damages a single answer, so the first try fails and leaves the catalogue alone, while the
    // tries below get a good list.
    servers.Fault("sheets", {.garbage = true, .times = 1});
    ASSERT_TRUE(Press("Test list") && PressAndWait("Apply list"));
    EXPECT_EQ(screen->message->Text(), "Parsed songlist fail");
    EXPECT_EQ(Catalogue(), songs);
    // The default test address turns the override on and a blank one turns it off; both must load
    // a list.
    for (const auto url : {TestAssetBundle::DEFAULT_TEST_SONGLIST_URL, " "}) {
        screen->songlist->SetText(url);
        ASSERT_TRUE(Press("Apply list") && app->RunUntil([&] { return bool(Find("Load songlist done")); }));
        // Compares the catalogue with that of the round before and remembers the new one for the
        // next round.
        EXPECT_NE(Catalogue(), std::exchange(songs, Catalogue()));
        EXPECT_EQ(TestAssetBundle::GetTestSonglistUrl().ends_with("/songs/export?format=tsv"), url[0] != ' ');
    }
    // The leading space and the small letters are deliberate: the next run must see "HALLOWEEN".
    screen->theme->SetText(" halloween");
    ASSERT_TRUE(Press("Apply theme") && Press("QC"));
    Look("overrides");
    ASSERT_TRUE(Press("Apply and quit") && App::HasQuit());

    ASSERT_TRUE(StartAtHome() && Press("Screens", "Asset bundles"));
    const auto session = player::GlobalService::Instance();
    // Choosing a song is what fills in the session's theme, so the override can be seen without
    // playing.
    session->SetSongToPlay(Catalogue()->GetSongDataItemById(1), "DEFAULT", player::GAME_PLAY_MODE::NORMAL, "home");
    EXPECT_EQ(session->actionPhaseThemes, "HALLOWEEN");
    screen = Scenes::FindFirst<TestAssetBundle>();
    EXPECT_THAT(screen->assetBundleUrl->Text(), HasSubstr("/Assetbundle/QC_Android"));
    // A theme of blanks removes the setting altogether instead of storing an empty choice.
    screen->theme->SetText("  ");
    ASSERT_TRUE(Press("Apply theme") && Press("Production"));
    EXPECT_FALSE(Settings::Has(TestAssetBundle::PREF_OVERRIDE_THEME));
    EXPECT_THAT(production, testing::StartsWith(screen->assetBundleUrl->Text()));
}

TEST_F(DeveloperTools, ACreativeThemeDressesTheLampsAlsoOfLaterSongs) {
    ASSERT_TRUE(StartAtHome());
    // The mode is saved and the game started again, so that the second start finds it set.
    Settings::SetInt(config::GameConst::GM_TOOL_DEV_MODE, 1);
    Settings::Flush();
    ASSERT_TRUE(StartAtHome());
    servers.Fault("media/creative", {.garbage = true, .times = 1});
    // Hides the fixture's log and counts only the lines from here on.
    const LogLines log;
    ASSERT_TRUE(RunEntry("Tools/Creative themes"));
    app->RunSeconds(0.5);
    EXPECT_EQ(log.Count("Creative themes: Data invalid"), 1);
    const auto tool = Scenes::FindFirst<GMCreative>();
    // After the damaged answer the list holds one entry and no theme; Reload then gets a good
    // table.
    EXPECT_EQ(tool->_creativeOptionDropdown->Options().size(), 1u);
    ASSERT_TRUE(PressAndWait("Reload"));
    tool->_creativeOptionDropdown->Set(2);
    EXPECT_EQ(tool->_creativeOptionDropdown->Chosen(), "2 - Plum");
    // A reference into the tool's data, still read after Back, so the tool has to outlive its
    // page.
    const auto& drawings = tool->creativeData->creativeThemeChangeEventData;
    ASSERT_TRUE(Press("Apply"));
    // Apply returns before the pictures are there, so frames run until a tile's sprite and a
    // background have arrived.
    ASSERT_TRUE(app->RunUntil([&] { return drawings.tileShortSprite && drawings.background_4; }));
    Look("creative");
    GMTool::Instance()->Back();

    ASSERT_TRUE(OpenSong());
    EXPECT_FALSE(Find("Reload"));
    TapStartTile();
    PlayFor(2);
    Look("creative-play");
    // Counts tiles that carry the very sprite of the theme. The song was opened after Apply, so
    // this proves that the theme reaches later songs.
    int dressed = 0;
    for (const auto& tile : Scenes::FindAll<gameplay::TileBase>(false))
        dressed += tile->sprite && tile->sprite->sprite == drawings.tileShortSprite;
    EXPECT_GT(dressed, 0);
}

TEST(CreativeTable, IsReadInStepsAndShortRowsAreFilled) {
    TestApp app;
    // The table mixes line ends: CR LF after the header, an empty line, and a lone CR after each
    // of the 200 rows.
    std::string text = "header\r\n\r\n";
    for (int i = 0; i < 200; ++i) text += Format("{0}\tname\t\t\t\t\t\t2\tx\tshort.png\r", i);
    GMCreativeData table;
    const auto reading = SharedRunner().RunRoutine(table.ManualParseDataSequence(text, {}));
    // Starting the routine reads the first portion at once, 65 rows of the 200. The others follow
    // in later frames, so a large table does not hold up one of them.
    EXPECT_EQ(table.Count(), 65);
    ASSERT_TRUE(app.RunUntil([&] { return !reading.Running(); }, 0.1));
    const auto& row = *table.records.at(199);
    EXPECT_TRUE(row.themeid == 199 && row.enableMoodChangeTransitionFX && !row.enableChorusMoodChange);
    // Empty or missing fields become "N/A". Here only the middle one of the three was given, which
    // makes "N/A", "short.png", "N/A".
    EXPECT_EQ(row.background_0 + row.tileDefault + row.sliderTilecolor, "N/Ashort.pngN/A");
}

TEST_F(DeveloperTools, SwitchedEffectsStayOffWhenThePageHasGone) {
    ASSERT_TRUE(StartAtHome() && Press("Screens", "Gameplay effects") && Press("Moods and background"));
    Look("effects");
    GMTool::Instance()->Back();
    ASSERT_TRUE(OpenSong());
    using enum app::VfxId;
    // The switches live in the core and not in the page, so they hold in a song opened later. The
    // effect that was not touched stays on.
    EXPECT_FALSE(core->GetVFXState(MoodEffect) || core->GetVFXState(BGEffect));
    EXPECT_TRUE(core->GetVFXState(TapEffect));

    // Counts renderers before and after two more effects are switched off in the middle of the
    // song, to show that they vanish at once.
    const auto shown = [] { return Scenes::FindAll<SpriteRenderer>(false).size(); };
    const auto before = shown();
    ASSERT_TRUE(Press("Screens", "Gameplay effects") && Press("Bursts of taps") && Press("Glow of the line"));
    EXPECT_FALSE(core->GetVFXState(TapEffect));
    EXPECT_LT(shown(), before);
}

TEST_F(DeveloperTools, TheLanguageIsChosenAndABlankLinkIsNotSaved) {
    ASSERT_TRUE(StartAtHome() && RunEntry("Tools/Language"));
    const auto screen = Scenes::FindFirst<GMLocalization>();
    const auto saved = [] { return Settings::GetText(GMLocalization::PREF_DEBUG_LOCALIZATION_URL); };
    ASSERT_TRUE(Press("Test table") && Press("Change Link"));
    Look("language");
    screen->urlLink->SetText(" ");
    ASSERT_TRUE(Press("OK"));
    // A blank link is refused, so the default stays saved. A real one is stored and the field is
    // locked again.
    EXPECT_EQ(saved(), GMLocalization::DEFAULT_URL);
    screen->urlLink->SetText("mine");
    ASSERT_TRUE(Press("OK"));
    EXPECT_EQ(saved(), "mine");
    EXPECT_FALSE(screen->urlLink->interactable);

    std::vector<std::string> told;
    const auto hear = [&](const app::Message& message) { told.push_back(*message.data.Get<std::string>()); };
    app::MessageBus::Subscribe(app::MessageBusType::LanguageChanged, {screen, hear});
    const auto languages = Localization::Languages();
    // One valid index, the last, then one past the end and one below zero. Only the first may
    // change the language, so exactly one message is expected.
    for (const int index : {int(languages.size()) - 1, int(languages.size()), -1}) screen->OnSelectLanguage(index);
    app->RunSeconds(0.1);
    EXPECT_THAT(told, testing::ElementsAre(languages.back()));
    EXPECT_EQ(Localization::Language(), languages.back());
}

}  // namespace
}  // namespace devtools
