/*
 * Drives the developers' panel by taps and the back key on a simulated phone. The fixture brings
 * the game to the screen an entry needs, opens the panel with presses in the corner, then scrolls
 * to a button and taps it. Three plain tests cover who may open the panel, the timing of the
 * presses and which screens count as home. A parametrised suite then takes its cases from the
 * registry, so a newly registered entry is tested without a change here.
 */
#include <filesystem>

#include "app/MessageBus.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "devtools/SandboxController.h"
#include "devtools/panel/PanelPages.h"
#include "devtools/testing/DeveloperPhone.h"
#include "engine/data/PackagedRoots.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace devtools {

// GoogleTest finds this by argument lookup, so it must stay in the namespace of DeveloperEntry.
// Without it a failure would show the raw bytes of the struct.
void PrintTo(const DeveloperEntry& entry, std::ostream* to) { *to << entry.title; }

namespace {

// The scene lies beside this source file, so its folder is added before the sandbox is opened, and
// the source tree must be there when the tests run.
DEVELOPER_ENTRY("Tests/Sandbox", From::Home, [] {
    AddPackagedRoot(std::filesystem::path(__FILE__).parent_path() / "cases", {"scenes/PlainSandbox.json"});
    OpenSandbox("PlainSandbox");
});
// Bound to the result screen so that a test at home has an entry that must be refused.
DEVELOPER_ENTRY("Tests/Page", From::Result, [] { ShowPage("parts/waiting"); });

class DeveloperPanel : public testing::Test, protected DeveloperPhone {
protected:
    // The route is cumulative: home, then a song, then a miss that leads to the result. A failed
    // ASSERT leaves just this method, which is why callers wrap it in ASSERT_NO_FATAL_FAILURE.
    void GoTo(From screen, bool isDeveloper = true) {
        ASSERT_TRUE(StartAtHome(isDeveloper));
        if (screen == From::Anywhere || screen == From::Home) return;
        ASSERT_TRUE(OpenSong());
        if (screen == From::Play) return;
        TapStartTile();
        PlayFor(3);
        ASSERT_TRUE(Miss());
        ASSERT_TRUE(WaitFor("ResultUI", 30));  // the offer runs out
        app->RunSeconds(5);
    }
    // Each number is the wait in seconds before a press, so {0, 0.1, 0.1} makes three presses. The
    // y axis points up, hence height - 20 for the upper corner.
    void PressCorner(std::initializer_list<double> pauses) {
        for (const double pause : pauses) {
            app->RunSeconds(pause);
            app->Tap({20, float(height) - 20});
        }
    }
    void PressBack() {
        app->Back();
        app->RunSeconds(1);
    }
    static Ref<SceneObject> ButtonOf(const std::string& title) {
        for (const auto& row : Pages()->list->Children())
            if (row->Name() == title) return row;
        return nullptr;
    }
    void TapEntry(const std::string& title) {
        const auto view = Pages()->more->GetComponent<ScrollView>();
        // Scrolls from the top (1) to the bottom (0) in steps of 0.02 until the button is at least
        // 30 above the lower edge. The limit of 1.01 lets the last position in despite rounding.
        // The step after each move lets the layout follow.
        for (float way = 0; way < 1.01f && PlaceOf(ButtonOf(title)).y < 30; way += 0.02f) {
            view->SetVerticalPosition(1 - way);
            app->Step();
        }
        Tap(ButtonOf(title));
    }
};

TEST_F(DeveloperPanel, APlayerHasNone) {
    ASSERT_NO_FATAL_FAILURE(GoTo(From::Home, false));
    PressCorner({0, 0.1, 0.1, 0.1});
    EXPECT_FALSE(ShowPage("parts/waiting"));
    EXPECT_FALSE(GMTool::Instance());
}

TEST_F(DeveloperPanel, ThreeQuickPressesOpenItAndEntriesOfOtherScreensAreGrey) {
    ASSERT_NO_FATAL_FAILURE(GoTo(From::Home));
    // The pause of 0.6 breaks the series: the count goes 0, 1, 0, 1. The single press below makes
    // it 2, which opens the panel.
    PressCorner({0, 0.3, 0.6, 0.3});
    EXPECT_FALSE(IsOpen());
    LogLines log;
    PressCorner({0.3});
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(log.Count("Two developer entries"), 0);
    app->Step();
    Look("panel");

    TapEntry("Tests/Page");
    // The refusal comes before RunEntry hides the panel, so the panel must still be open on the
    // same page.
    EXPECT_FALSE(RunEntry("Tests/Page"));
    EXPECT_TRUE(IsOpen() && Pages()->more->IsActiveInScene());
    PressBack();
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Scenes::FindFirst<navigation::SV_Root>()->HavePopup()) << "the key was the panel's alone";
}

TEST_F(DeveloperPanel, HintsOfTheHomeAreShownOnAnyTab) {
    ASSERT_NO_FATAL_FAILURE(GoTo(From::Home));
    app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::ONLINE});
    app->RunSeconds(1);
    EXPECT_TRUE(RunEntry("Hints/Four hints at home"));
}

class DeveloperEntries : public DeveloperPanel, public testing::WithParamInterface<DeveloperEntry> {};

std::string NameOfEntry(const testing::TestParamInfo<DeveloperEntry>& entry) {
    auto name = entry.param.title;
    // GoogleTest takes only letters, digits and underscores here: "Tests/Page" becomes
    // "Tests_Page". Titles that differ in punctuation alone would collide. The unsigned char keeps
    // isalnum defined for bytes above 127.
    std::ranges::replace_if(name, [](unsigned char c) { return !std::isalnum(c); }, '_');
    return name;
}

TEST_P(DeveloperEntries, LeadsToSomethingAndBack) {
    ASSERT_NO_FATAL_FAILURE(GoTo(GetParam().from));
    PressCorner({0, 0.1, 0.1});
    ASSERT_TRUE(IsOpen());
    app->Step();
    LogLines log;
    bool isTapped = false;
    // A listener of the test's own proves that the tap reached the button, whatever the entry
    // itself does.
    ButtonOf(GetParam().title)->GetComponent<Button>()->OnClick.Add(app->Owner(), [&] { isTapped = true; });
    TapEntry(GetParam().title);
    ASSERT_TRUE(isTapped);
    app->RunSeconds(2);
    Look(NameOfEntry({GetParam(), 0}));

    // An entry may open a page, from which back returns to the list, or a sandbox, which back
    // destroys so that the reference turns false. For other outcomes just the log is checked.
    if (IsOpen()) {
        PressBack();
        EXPECT_TRUE(IsOpen() && Pages()->more->IsActiveInScene());
    } else if (const auto sandbox = Scenes::FindFirst<SandboxController>()) {
        PressBack();
        EXPECT_FALSE(sandbox);
        EXPECT_TRUE(GetParam().IsAvailable()) << "back where it began";
    }
    EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty());
    EXPECT_THAT(log.Texts(LogKind::Error),
                testing::Each(testing::Not(testing::ContainsRegex("\\.json|no scene|no template"))));
}

// GoogleTest calls All() when it is initialised, after static initialisation, so entries from
// other source files are already registered.
INSTANTIATE_TEST_SUITE_P(Each, DeveloperEntries, testing::ValuesIn(DeveloperEntry::All()), NameOfEntry);

}  // namespace
}  // namespace devtools
