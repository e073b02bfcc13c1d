/*
 * Drives the console as a developer would, by keys, taps and drags on a started app, and checks
 * what is then on the screen. The fixture opens it through the panel's entry and waits for the
 * slide to end; its helpers let frames pass after each input, because the console reads input and
 * rebuilds its widgets in OnFrame. A separate test covers the layout scopes without the console.
 */
#include "devtools/console/ConsoleWindow.h"

#include "devtools/DeveloperEntry.h"
#include "devtools/console/Layout.h"
#include "devtools/testing/DeveloperPhone.h"
#include "engine/ui/Touches.h"

namespace devtools {
namespace {

using Mode = ConsoleWindow::ShowMode;

struct Console : testing::Test, DeveloperPhone {
    void SetUp() override {
        ASSERT_TRUE(StartAtHome());
        ASSERT_TRUE(RunEntry("Tools/Console window"));
        console = ConsoleWindow::Instance();
        // Must have no effect, which the first test confirms by finding the mode still Full.
        console->Show(Mode::Compact);  // while it slides
        app->RunSeconds(0.5);
        // The field exists only once the first showing has built the widgets.
        input = console->Object()->GetInChildren<InputField>();
    }
    void Type(const std::string& line) {
        input->Focus();
        input->SetText(line);
        InputField::Feed(EditKey::Enter);
        app->RunSeconds(0.05);
    }
    std::string Arrow(bool isUp) {
        // Pressed and released in separate frames, as the console reacts to the release.
        for (const bool isDown : {true, false}) {
            Touches::FeedKey(Key(isUp ? 0x40000052 : 0x40000051), isDown);
            app->Step();
        }
        return input->Text();
    }
    void Touch(const std::string& text) {
        // A failed ASSERT leaves only this helper, and the test goes on.
        ASSERT_TRUE(Find(text)) << text;
        Tap(Find(text)->Object());
        app->RunSeconds(0.05);
    }

    LogLines log;
    Ref<ConsoleWindow> console;
    Ref<InputField> input;
};

TEST_F(Console, RunsLinesAndRemembersTwenty) {
    EXPECT_EQ(console->Mode(), Mode::Full);
    EXPECT_TRUE(Find("> Welcome to Debug Console."));
    const int coins = player::PlayerDataService::Instance()->GetCoin();
    for (int i = 1; i <= 21; ++i) Type(Format("coin {0}", i));
    // 1 + 2 + ... + 21 = 231.
    EXPECT_EQ(player::PlayerDataService::Instance()->GetCoin(), coins + 231);
    // More steps than there are lines, to show that it stops at the oldest. "coin 1" fell out when
    // the 21st line came.
    for (int i = 0; i < 25; ++i) Arrow(true);
    EXPECT_EQ(input->Text(), "coin 2");
    EXPECT_EQ(Arrow(false), "coin 3");
    // Entered with the cursor on "coin 3", so just "coin 2" and "nothing" remain in the history.
    Type("nothing");
    Look("console");
    EXPECT_EQ(Arrow(false), "nothing");
    EXPECT_EQ(Arrow(true), "coin 2");

    // Would be lost if "clear" reached the command of that name.
    Settings::SetInt("kept", 1);
    Type("clear");
    EXPECT_EQ(Settings::GetInt("kept"), 1);
    EXPECT_FALSE(Find("> Welcome to Debug Console."));
    Type("close");
    app->RunSeconds(0.5);
    EXPECT_EQ(console->Mode(), Mode::Hide);
    EXPECT_FALSE(Find("Groups") || InputField::Focused());
}

TEST_F(Console, ShowsGroupsTaggedLinesAndWatchedValues) {
    for (int i = 0; i < 25; ++i) console->LogMessage(Format("line {0}\nand more", i), "Tiles");
    // The empty group name puts it into Default, where the tagged lines are checked below.
    console->LogMessage("tinted", "", 1, 0.5f, 0, 1);
    Type("?");
    Touch("Groups");
    Touch("O");
    Look("console-groups");
    EXPECT_TRUE(Find("System"));
    Touch("Tiles");
    EXPECT_FALSE(Find("> line 4\nand more") || Find("System"));
    EXPECT_GT(PlaceOf(Find("> line 5\nand more")->Object()).y, height) << "the newest are in sight";
    Look("console-scrolled");

    Touch("Groups");
    Touch("Default");
    Touch("Log");
    EXPECT_TRUE(
        Find(">> [system]Welcome to Debug Console.[/system]\n>> [customColor(RGBA(1.000, 0.500, 0.000, 1.000))]"
             "tinted[/customColor(RGBA(1.000, 0.500, 0.000, 1.000))]"));
    {
        WatchInt lamps("lamps");
        // The failed second variable must not remove the entry of the first, whose value is read
        // next.
        EXPECT_THROW(WatchBool("lamps"), std::invalid_argument);
        Touch("Watch");
        lamps.Value = 4711;
        app->Step();
        EXPECT_TRUE(Find("lamps: ") && Find("4711"));
        Look("console-watch");
    }
    app->Step();
    EXPECT_FALSE(Find("lamps: "));
    {
        const WatchFloat speed("speed");
        // One variable under two names: removing one leaves the other, still shown as "speed".
        ConsoleWindow::RegisterWatchVar("again", speed);
        ConsoleWindow::UnRegisterWatchVar("speed");
        app->Step();
        EXPECT_TRUE(Find("speed: "));
    }
    Touch("Comd");
    Touch("Clear");
    EXPECT_FALSE(Find("> Welcome to Debug Console."));

    // The 540 upwards amount to 411 canvas units, which leaves 34 of the height 445, a little
    // above the minimum.
    Drag(PlaceOf(input->Object()), {0, 540});
    EXPECT_NEAR(console->WindowRect().height, 445 - 411, 2);
    // The first toggle turns Full into Compact; the second finds Compact already there and hides.
    for (const auto mode : {Mode::Compact, Mode::Hide}) {
        console->ToogleShow(true);
        app->RunSeconds(0.5);
        EXPECT_EQ(console->Mode(), mode);
    }
}

TEST(ConsoleLayout, ScopesPutBackWhatTheyChangedOnce) {
    using Gui = Framework::Layout;
    TestApp app;
    const Gui::Into root(app.Owner());
    const Gui::Area area({10, 20, 100, 50});
    Gui::Horizontal row;
    {
        const Gui::AlignToCenter middle;
        const Gui::GUIEnabled off(false);
        EXPECT_FALSE(Gui::Key("off", {}, {20, 20})->interactable);
    }
    Gui::SetColor red(Color::Red);
    red.Dispose();
    const Gui::SetColor green(Color::Green);
    // A second Dispose must do nothing, or it would undo the green set in between.
    red.Dispose();
    row.Dispose();
    EXPECT_EQ(Gui::Text("green")->color, Color::Green);
    EXPECT_TRUE(Gui::Key("on", {})->interactable);
    EXPECT_EQ(row.object->ChildCount(), 3);
    // The row, the text and the key "on": the last two land here because the row was disposed
    // before them.
    EXPECT_EQ(area.object->ChildCount(), 3);
}

}  // namespace
}  // namespace devtools
