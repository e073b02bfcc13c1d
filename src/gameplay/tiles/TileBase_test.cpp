/*
 * Plays short songs on a test board with real tiles and checks what presses, refusals, pauses,
 * fever and new theme pictures do to them. A test sets up a song, starts it, runs to a note's time
 * and touches the tile there. Where the order of events matters, Listen writes them into one
 * string, which Heard returns and empties. Listen only reaches tiles that are active when it is
 * called, so it comes after the song is set up.
 */
#include "gameplay/tiles/TileBase.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "config/GameSettingInitial.h"
#include "devtools/GMTool.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/WorldText.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/ICheckHitTile.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/long/AlphaGradient.h"
#include "gameplay/tiles/long/TileLong.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {
namespace {

// Refuses each touch. It lives on the stack of the test that uses it, so the tile's own rule has
// to be put back before that test ends.
struct Refusal : Tracked, ICheckHitTile {
    bool ShoudBeCountAsHit(const Ref<TileBase>&, Vector3) override { return false; }
};

class TilePress : public testing::Test, protected TestBoard {
protected:
    TilePress() { UseRealTiles(); }

    // Each event adds a word with the number of the note, so one comparison checks which events
    // came, how often and in what order. The number is captured by value, for the local is gone
    // when the events are raised.
    void Listen() {
        for (const auto& tile : core->activeTiles) {
            const auto name = std::to_string(tile->noteData->noteOrder);
            tile->OnTileHit_PointerDown.Add(app.Owner(), [=, this](auto&, Vector3) { heard += "down" + name + " "; });
            tile->OnTileHit_PointerUp.Add(app.Owner(), [=, this](auto&, Vector3) { heard += "up" + name + " "; });
            tile->OnTileHit_Completed.Add(app.Owner(), [=, this](auto&) { heard += "done" + name + " "; });
        }
    }
    std::string Heard() { return std::exchange(heard, ""); }

    std::string heard;
};

TEST_F(TilePress, IsToldOnceAndTheReleaseAfterIt) {
    SetUpSong(Taps(4));
    Start();
    Listen();
    RunTo(1);
    const auto tile = TileOf(0);
    const Vector2 place = Pixels(tile->trans->Position().XY() + Vector2{0, 2});
    app.Press(place);
    app.Step();
    EXPECT_EQ(Heard(), "down0 done0 ");
    // Pressed and released while the first finger is still down. It must not end the hold, nor
    // leave a word in the log: the next one heard is the first finger's release.
    app.Tap(place, 1);  // another finger
    EXPECT_TRUE(tile->IsHold());
    app.Release();
    app.Step();
    EXPECT_EQ(Heard(), "up0 ");
    EXPECT_FALSE(tile->IsHold());
    // A tile that was hit and released reports neither a second press nor a second release.
    app.Tap(place);
    EXPECT_EQ(Heard(), "");
}

// Hit boxes reach over the next tile of a lane, so that early and late taps count.
TEST_F(TilePress, GoesToTheLowerOfTwoTilesUntilThatIsHit) {
    SetUpSong({Tap(1, 2), Tap(1.25f, 2)});
    // Puts both tiles into lane 2; only within one lane can their hit boxes overlap.
    for (int i = 0; i < 2; ++i) TileOf(i)->UpdateLanePos(2, core->GetXByLane(2));
    Start();
    Listen();
    RunTo(1);
    const auto upper = TileOf(1);
    const Vector2 both = upper->trans->Position().XY() + Vector2{0, 0.5f};
    // Makes sure that the point lies in both boxes. Otherwise the tap below would say nothing
    // about which tile goes first.
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(TileOf(i)->hit_box->Bounds().Contains(both));
    EXPECT_TRUE(upper->IsInsideBox(WithZ(both, 0)));
    // One lane's width to the side is outside, though the height is the same.
    EXPECT_FALSE(upper->IsInsideBox(WithZ(both + Vector2{core->tileSizeX, 0}, 0)));
    app.Tap(Pixels(both));
    EXPECT_EQ(Heard(), "down0 done0 up0 ");
    // The place is worked out anew, since the camera may have climbed after the first tap. The
    // upper tile gets this one because the lower is already hit.
    app.Tap(Pixels(upper->trans->Position().XY() + Vector2{0, 0.5f}));
    EXPECT_EQ(Heard(), "down1 done1 up1 ");
}

TEST_F(TilePress, ChangesNothingWhileItIsRefused) {
    Refusal refusal;
    SetUpSong(Taps(4));
    Start();
    Listen();
    RunTo(1);
    const auto tile = TileOf(0);
    // The old rule is kept aside, as the later touches need it again.
    const auto rule = std::exchange(tile->checkHitTileCustomLogic, Ref<ICheckHitTile>(&refusal));
    Touch(tile);
    tile->checkHitTileCustomLogic = rule;
    core->lockTap = true;
    Touch(tile);
    // Two touches were made by now but one was counted, so the tile's own rule and lockTap do not
    // refuse in the same way.
    EXPECT_EQ(Counter::touches, 1);
    core->lockTap = false;
    player::GlobalService::Instance()->isBlockOnFreeRevive = true;
    Touch(tile);
    // Set back at once, because the service is a shared instance and would go on blocking touches.
    player::GlobalService::Instance()->isBlockOnFreeRevive = false;
    EXPECT_EQ(Heard(), "");
    // After three refusals the picture is still fully opaque. Only the touch that counts lets it
    // fade, to 0.2 within a tenth of a second.
    EXPECT_EQ(tile->sprite->color.a, 1);
    Touch(tile);
    EXPECT_EQ(Heard(), "down0 done0 up0 ");
    app.RunSeconds(0.1);
    EXPECT_FLOAT_EQ(tile->sprite->color.a, 0.2f);
}

TEST_F(TilePress, LetsTheSongGoOnAfterAnInterruptionAlsoOnATileThatIsDone) {
    SetUpSong(Taps(8));
    Start();
    RunTo(1);
    Touch(TileOf(0));
    app.Step();
    core->OnPauseApp(true);
    core->OnPauseApp(false);
    // Coming back from the pause does not resume the song by itself; it waits for a touch. The
    // tile touched next was hit before, and must neither swallow that touch nor end the run.
    ASSERT_FALSE(core->isPlaying);
    Touch(TileOf(0));
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(core->isEnded);
}

TEST_F(TilePress, PairsAreLinkedUntilOneOfThemIsHit) {
    auto notes = Taps(8);
    notes[2]->type = notes[3]->type = NoteDataType::Dual_Single;
    // A pair needs the same time as well as the dual type, so note 3 takes over the time of note 2
    // in both of its fields.
    notes[3]->timeAppear = notes[3]->timeAppearScaleApplied = notes[2]->timeAppear;
    SetUpSong(notes);
    core->_isAutoPlay = true;
    const auto links = core->Object()->FindChild("PairLinks");
    const auto shown = [&] { return links->GetAllInChildren<SpriteRenderer>(); };
    // The second pass runs the same song again on the same board, to see that links come back
    // after a replay.
    for (int pass = 0; pass < 2; ++pass) {
        app.Step();
        ASSERT_EQ(shown().size(), 1u);
        // The link spans two lanes less 0.5: with lanes 2 wide it measures 3.5.
        EXPECT_NEAR(shown().front()->Bounds().width, 2 * core->tileSizeX - 0.5f, 0.001);
        Start();
        RunTo(1.6f);
        EXPECT_TRUE(shown().empty());
        SetUpSong(notes);
    }
    // The song was set up three times with one pair in it, yet there are two children, so links do
    // not pile up with each set-up.
    EXPECT_EQ(links->ChildCount(), 2);
}

TEST_F(TilePress, FeverShowsAnotherPictureUntilItTurnsWhite) {
    const auto turn = [&](Color color) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::FeverModeColor, color});
    };
    for (const char* kind : {"gameplay/tiles/TileShort", "gameplay/tiles/BigTile", "gameplay/tiles/TileFlick",
                             "gameplay/tiles/TileLongDefault", "themes/lamps/paw_held"}) {
        SCOPED_TRACE(kind);
        const auto object = Instantiate(kind);
        // The copy is made from an inactive object and switched on only when its fever picture is
        // in place, so that whatever the tile does on waking finds it.
        object->SetActive(false);
        const auto copy = Instantiate(object);
        const auto tile = copy->GetComponent<TileBase>();
        const auto fever = SceneObject::Make("Fever", copy);
        tile->feverSprite = fever->AddComponent<SpriteRenderer>();
        tile->feverSprite->sprite = Assets::Load<Sprite>("tiles/short");
        const auto gradient = fever->AddComponent<AlphaGradient>();
        copy->SetActive(true);
        tile->Setup(MakeNote(NoteDataType::Multi, 1, 0, 1), 0, 0, 2, 4.8f, 10, 1, core->syncLine, 7, 1);
        const auto held = tile.As<TileLong>();
        // A long tile shows its body in spriteLong, the other kinds in sprite; that is the picture
        // which fever has to replace.
        const auto& usual = held ? held->spriteLong : tile->sprite;
        EXPECT_TRUE(usual->IsEnabled());
        if (held) EXPECT_FLOAT_EQ(gradient->material->GetFloat("_Alpha"), 0.2f);
        turn(Color::Red);
        EXPECT_TRUE(fever->IsActive());
        EXPECT_FALSE(usual->IsEnabled());
        turn(Color::White);
        EXPECT_FALSE(fever->IsActive());
        EXPECT_TRUE(usual->IsEnabled());
    }
}

TEST(TileMarks, ShowDevelopersHitBoxesNumbersAndTouches) {
    // This test has a board of its own instead of the fixture's, because the debug switch is
    // handed over as the board is made.
    TestBoard board({}, TestBoard::Source,
                    {R"({ "name": "Nothing" })", [] { devtools::GMTool::isShowDebugLine = true; }});
    board.UseRealTiles();
    const auto flick = TestBoard::MakeNote(NoteDataType::Single_Flick, 1.5f, 1);
    flick->velocity = 98;
    board.SetUpSong({TestBoard::Tap(1), flick, TestBoard::Tap(3)});
    board.Start();
    const auto mark = [&](int order, const char* name) { return board.TileOf(order)->Object()->FindChild(name); };
    EXPECT_EQ(mark(1, "TileNumber")->GetComponent<WorldText>()->Text(), "1");
    EXPECT_EQ(mark(0, "DebugLine")->GetComponent<LineRenderer>()->points.size(), 4u);
    board.RunTo(1);
    // The dot is made by the first touch, unlike the number and the outline, which are there
    // before.
    EXPECT_FALSE(mark(0, "HitDot"));
    board.Touch(board.TileOf(0));
    EXPECT_TRUE(mark(0, "HitDot"));
    board.RunTo(1.5f);
    const auto place = board.Pixels(board.TileOf(1)->trans->Position().XY() + Vector2{0, 2.4f});
    board.app.Press(place);
    board.app.Step();
    board.app.Move(place + Vector2{0, 20});
    // The press and the move get a frame each, so the tile sees a finger that has moved since it
    // came down.
    board.app.Step();
    EXPECT_EQ(mark(1, "DebugUserDragLine")->GetComponent<LineRenderer>()->points.size(), 2u);
}

class TileOnTablet : public testing::Test, protected TestBoard {
protected:
    // At 3 to 4 this screen is much wider for its height than a phone's, which makes the lanes
    // wide beside the height of a tile.
    TileOnTablet() : TestBoard({.width = 768, .height = 1024}) { UseRealTiles(); }
};

TEST_F(TileOnTablet, KeepsItsShapeInAWideLaneAndHearsTheWholeLane) {
    SetUpSong({Tap(1), Hold(1.5f, 0.5f, 2), Tap(3)});
    const auto scale = TileOf(0)->sprite->Object()->Scale();
    EXPECT_NEAR(scale.x / scale.y, 0.9, 0.01);  // as it is on a phone
    // By PictureWidth a slot 5.85 high allows a picture 2.7 wide. In a lane 4 wide that is 0.675
    // of it, just under the limit here.
    EXPECT_LT(TileOf(1)->GetSizeRender().x, 0.7f * core->tileSizeX);
    Start();
    for (int i = 0; i < 2; ++i) {
        RunTo(i == 0 ? 1 : 1.5f);
        const auto tile = TileOf(i);
        // 0.48 of a lane from its middle is just inside the edge at 0.5. The held tile's picture
        // ends before 0.35, so this tap falls on the air beside it and must still count.
        app.Tap(Pixels({core->GetXByLane(tile->lane) + 0.48f * core->tileSizeX, core->syncLine->Position().y}));
        EXPECT_TRUE(tile->isHit) << i;
    }
}

TEST_F(TilePress, WhoDrawsAThemeSeesHisPicturesOnTheBoardAtOnce) {
    config::GameSettingInitial::Instance()->bDevMode = true;
    app::MessageBus::Instance()->Initialize();
    SetUpSong({Tap(1), Hold(1.5f, 1), MakeNote(NoteDataType::Big_Tile, 3, 1, 1)});
    const auto lamp = Assets::Load<Sprite>("tiles/waiting"), body = Assets::Load<Sprite>("tiles/missed");
    // The high priority message of the fever test is checked at once; this one gets a frame before
    // the pictures are looked at.
    app::MessageBus::Announce({app::MessageBusType::CreativeThemeChange,
                               app::CreativeThemeChangeEventData{.tileShortSprite = lamp, .tileLongSprite = body}});
    app.Step();
    EXPECT_EQ(TileOf(0)->sprite->sprite, lamp);
    EXPECT_EQ(TileOf(1).As<TileLong>()->spriteLong->sprite, body);
    EXPECT_EQ(TileOf(2)->sprite->sprite, lamp);
    // A picture of another size must not change the tile: it is still drawn as wide as its
    // content.
    EXPECT_NEAR(TileOf(2)->sprite->Bounds().width, TileOf(2)->ContentSize().x, 0.01);
}

}  // namespace
}  // namespace gameplay
