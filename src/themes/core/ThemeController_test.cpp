/*
 * Puts the default theme on a test board and checks what the player would see of it: how it fills
 * the view, where its lines lie, which background a mood brings, and how the Lake follows. The
 * tests drive the theme by messages, by direct calls or by the board's own events, then let the
 * app step or run before they look, because much of the work is spread over frames.
 */
#include "themes/core/ThemeController.h"

#include "app/MessageBus.h"
#include "app/signals/GameplaySignals.h"
#include "engine/draw/Camera.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/core/Lake.h"

namespace themes {
namespace {

using ::app::Message;
using ::app::MessageBus;
using ::app::MessageBusType;

// The base has made the board by the time this constructor's body runs, so `core` can be searched
// for the camera's place for themes. The bus is initialized before the theme is instantiated, so
// what the theme subscribes comes after that.
struct ThemedBoard : gameplay::TestBoard {
    explicit ThemedBoard(const TestApp::Options& options = {}) : TestBoard(options) {
        MessageBus::Instance()->Initialize();
        theme =
            Instantiate("themes/default", core->Object()->FindChild("Camera/Themes"))->GetComponent<ThemeController>();
    }
    void Announce(MessageBusType type, const Value& data) {
        MessageBus::Announce({type, data});
        app.Step();
    }
    // A sprite that is not in the list gives the list's size. With five backgrounds a miss reads 5
    // and fails a check for less than 5.
    int Background() const {
        return static_cast<int>(std::ranges::find(theme->moodChangeBgs, theme->bgSprite->sprite) -
                                theme->moodChangeBgs.begin());
    }

    Ref<ThemeController> theme;
};

TEST(ThemeController, FillsAnyScreenAndLiesBetweenTheLanes) {
    for (const auto& [width, height] : {std::pair(540, 1170), std::pair(540, 960), std::pair(900, 1200)}) {
        ThemedBoard board({.width = width, .height = height});
        board.app.RunSeconds(0.1);
        const auto& core = *board.core;
        const auto view = core.cam->WorldBounds();
        const auto sky = board.theme->bgSprite->Bounds();
        EXPECT_TRUE(sky.Contains(view.Min()) && sky.Contains(view.Max())) << width;
        // Where the picture's water begins, lamps are hit.
        EXPECT_NEAR(sky.y + sky.height / 4, core.perfectLine->Position().y, 0.05f) << width;

        ASSERT_EQ(board.theme->normalLine.size(), 3u);
        for (int i = 0; i < 3; ++i) {
            const auto& line = board.theme->normalLine[static_cast<std::size_t>(i)];
            EXPECT_NEAR(line->Position().x, (core.GetXByLane(i) + core.GetXByLane(i + 1)) / 2, 0.001f) << width;
        }
    }
}

TEST(ThemeController, AMoodBringsItsBackgroundAndTellsWhoFollows) {
    ThemedBoard board;
    std::vector<int> pictures;
    int colors = 0;
    const auto& owner = board.app.Owner();
    MessageBus::Subscribe(MessageBusType::ChangeSprite,
                          {owner, [&](const Message& message) { pictures.push_back(message.data.Get<int>(-1)); }});
    MessageBus::Subscribe(MessageBusType::MoodColorChange, {owner, [&](const Message&) { ++colors; }});
    // The listeners are in place before this step, so the announcement of the first background is
    // heard too.
    board.app.Step();
    EXPECT_EQ(pictures, std::vector{0});

    board.Announce(MessageBusType::MoodChange, 2);
    // The change waits for timeChangeBg, 0.1 seconds unless the template says otherwise: one step
    // after the message the old picture still shows, 0.2 seconds later the new one.
    EXPECT_EQ(board.Background(), 0);
    board.app.RunSeconds(0.2);
    EXPECT_EQ(board.Background(), 2);
    EXPECT_EQ(pictures, (std::vector{0, 2}));
    EXPECT_EQ(colors, 2);

    // A mood or a background that the theme lacks is any of those it has.
    board.theme->mapIndexForBg[1] = 9;
    for (const int mood : {7, -1, 1}) {
        board.theme->ChangeBgMainSprite(mood);
        EXPECT_LT(board.Background(), 5) << mood;
    }
    board.theme->OnReplay({});
    EXPECT_EQ(board.Background(), 0);

    board.Announce(MessageBusType::FeverModeColor, Color::Yellow);
    EXPECT_EQ(board.theme->bgSprite->color, Color::Yellow);
}

TEST(Lake, CoversWhatHasBeenPlayedButNotTheLampThatBeginsASong) {
    ThemedBoard board;
    const auto lake = board.theme->GetComponent<Lake>();
    // The second run shows that setting up a song clears the water again after it has become
    // opaque.
    for (int run = 0; run < 2; ++run) {
        board.SetUpSong(board.Taps(40));
        EXPECT_EQ(lake->water->color.a, 0);
        board.Start();
        board.app.RunSeconds(0.6);
        EXPECT_EQ(lake->water->color.a, 1);
    }
    board.theme->ChangeBgMainSprite(1);
    board.app.RunSeconds(0.5);
    EXPECT_TRUE(lake->formerSky->IsEnabled());
    // The background just left, number 0, stays visible on its own renderer during the change. It
    // is still there after 0.5 seconds and gone after 1.5.
    EXPECT_EQ(lake->formerSky->sprite, board.theme->moodChangeBgs[0]);
    board.app.RunSeconds(1);
    EXPECT_FALSE(lake->formerSky->IsEnabled());
    EXPECT_EQ(lake->water->color.a, 1);
}

TEST(Lake, LetsEachPassBeginLaterInTheEvening) {
    ThemedBoard board;
    std::vector<int> begins;
    // The mood is 0 each time, so the pass alone makes the difference, and the last 0 shows that a
    // new game starts over.
    for (const int pass : {0, 1, 2, 0}) {
        board.core->OnGameStart.Raise(pass);
        board.theme->ChangeBgMainSprite(0);
        board.app.Step();
        begins.push_back(board.Background());
    }
    EXPECT_EQ(begins, (std::vector{0, 1, 3, 0}));
}

}  // namespace
}  // namespace themes
