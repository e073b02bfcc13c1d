/*
 * Opens a whole song scene with one test of the configuration switched on, taps the buttons of the
 * tile sets and looks at the result: the sprite of the next tile, the frame, the start tile and
 * whether the song starts. With LOOK set in the environment, the scene is drawn and pictures are
 * written to that folder.
 */
#include "gameplay/tiles/TileSetItem.h"

#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "gameplay/testing/SongScene.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {
namespace {

class TileSets : public testing::Test, protected SongScene {
protected:
    TileSets() : SongScene("ode-to-joy", {.drawing = std::getenv("LOOK") != nullptr}) { song->ActionPhase = "DEFAULT"; }
    // The device outlives the test, so the connection that OpenInTest switches on is taken back
    // for the next one.
    ~TileSets() override { Device().reachability = Reachability::None; }
    // The test and the connection must be in place before Open. A failed ASSERT only leaves this
    // function, which is why callers wrap it in ASSERT_NO_FATAL_FAILURE.
    void OpenInTest(const char* name, const char* option = "{}") {
        const auto test = MakeShared<config::AbTestModel>();
        test->abName = name;
        test->listData = {option};
        config::AbtestController::Instance()->listAllAbtestModel = {test};
        Device().reachability = Reachability::Local;  // offline no test runs
        ASSERT_TRUE(Open());
        app.RunSeconds(2.5);
    }
    Ref<TileSetItem> Item(const std::string& set) const {
        return play->MaincavasRoot()->FindChild("TileSets/Content/" + set)->GetComponent<TileSetItem>();
    }
    void Choose(const std::string& set) {
        const auto place = Item(set)->GetComponent<RectTransform>()->WorldCenter();
        app.Tap(Pixels(place));
        // Longer than the fade of 0.5, after which UnSelect switches the old frame off; IsFramed
        // goes by that.
        app.RunSeconds(0.7);
        if (const char* look = std::getenv("LOOK")) app.WritePicture(Format("{0}/set-{1}.png", look, set));
    }
    bool IsFramed(const std::string& set) const { return Item(set)->imgSelected->Object()->IsActive(); }
    std::string Lamp() const { return core->NextTile()->sprite->sprite->Name(); }
};

TEST_F(TileSets, AreOnlyOfferedInTheirTest) {
    ASSERT_TRUE(Open());
    app.RunSeconds(1);
    EXPECT_FALSE(Item("Round")->Object()->IsActiveInScene());
}

TEST_F(TileSets, WhichIsChosenIsPlayedWithUntilATappedThemeBringsItsOwn) {
    ASSERT_NO_FATAL_FAILURE(OpenInTest("AB_THEME_TILES_SELECTION"));
    const auto lamp = Lamp();
    Choose("Round");
    EXPECT_NE(Lamp(), lamp);
    EXPECT_TRUE(IsFramed("Round"));
    const auto start = play->startTile;
    Choose("Gourd");
    EXPECT_TRUE(IsFramed("Gourd") && !IsFramed("Round"));
    // The start tile of the set chosen before is put away when another takes its place.
    EXPECT_FALSE(start->Object()->IsActive());

    core->ReloadTileSet();
    app.RunSeconds(0.7);
    EXPECT_EQ(Lamp(), lamp);
    EXPECT_FALSE(IsFramed("Gourd"));
    Choose("Round");
    // Choosing a set again brings back the same start tile, the copy made in Setup, and not a new
    // one.
    EXPECT_EQ(play->startTile, start);
    TapStartTile();
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(Item("Round")->Object()->IsActiveInScene());
    PlayFor(6);
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(TileSets, OneMayAskForAVideoFirst) {
    ASSERT_NO_FATAL_FAILURE(OpenInTest("AB_THEME_SELECTION_V2", R"({ "levelX": 0, "songStartX": -1 })"));
    const auto sign = Item("Smiling")->Object()->FindChild("Video");
    EXPECT_TRUE(sign->IsActive());
    Item("Smiling")->OnClick_Item();
    app.RunSeconds(0.7);
    if (const char* look = std::getenv("LOOK")) app.WritePicture(Format("{0}/set-video.png", look));
    TapStartTile();
    // The set is chosen but still locked, so tapping the start tile does not begin the song.
    EXPECT_FALSE(core->isPlaying);
    // Takes the place of a watched video. The name leads to the button's OnUnlocked, which puts
    // the sign away, and the same tap then starts the song.
    app::MessageBus::Announce({app::MessageBusType::UnlockSelectionThemeV2, "Smiling"});
    app.RunSeconds(0.1);
    EXPECT_FALSE(sign->IsActive());
    TapStartTile();
    EXPECT_TRUE(core->isPlaying);
}

}  // namespace
}  // namespace gameplay
