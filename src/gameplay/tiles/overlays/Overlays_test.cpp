/*
 * Checks the marks that overlays put on tiles: which note gets which, what type the tile shows
 * meanwhile, and that they go when the tile is hit, let go or set up again. Marked builds a song
 * with one of several kinds, and ExpectRightMarks works out from a note's order what its tile has
 * to carry. The tests of beats use PressHeld instead, which starts a dissolving held tile with the
 * finger already on it. Messages caught by Hear show what was announced, and how often.
 */
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/GameplayTapEffectController.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/overlays/IntervalMarker.h"

namespace gameplay {
namespace {

class Marks : public testing::Test, protected TestBoard {
protected:
    Marks() {
        UseRealTiles();
        app::MessageBus::Instance()->Initialize();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
        core->OnTileHit_Completed.Add(app.Owner(), [this](const Ref<TileBase>&) { ++completed; });
    }
    // A strong note, one to collect, and a chorus from the sixth to the tenth.
    static NoteList Marked(int count) {
        // Needs a count of at least 11, as the note at index 10 gets the code that ends the
        // chorus.
        auto notes = Taps(count);
        notes[1]->velocity = 20;
        notes[3]->canCollect = true;
        notes[5]->dataDic.Set("moodChangeCode", 4);
        notes[10]->dataDic.Set("moodChangeCode", 0);
        return notes;
    }
    void ExpectRightMarks() const {
        for (const auto& tile : core->activeTiles) {
            const int order = tile->noteData->noteOrder;
            const bool isChorus = order >= 5 && order < 10;
            // Orders count from 0. The note at 5 has two marks, one for the change of mood and one
            // for the chorus; the one at 10 has only the change, since the chorus is over by then.
            const int marks = (order == 1) + (order == 3) + (order == 5 || order == 10) + isChorus;
            const auto shown = order == 1 ? NoteDataType::Strong
                               : isChorus ? NoteDataType::Fever
                                          : NoteDataType::Single;
            EXPECT_EQ(tile->Object()->GetAllInChildren<TileOverlay>(true).size(), tile->isHit ? 0 : marks) << order;
            EXPECT_EQ(tile->shownType, tile->isHit ? NoteDataType::Single : shown) << order;
            // A mark changes only what the tile shows. The note keeps its own type, so a replay
            // starts from the same data.
            EXPECT_EQ(tile->noteData->type, NoteDataType::Single);
        }
    }
    std::size_t Made() const { return core->Object()->GetAllInChildren<TileOverlay>(true).size(); }
    void Hear(app::MessageBusType type) {
        app::MessageBus::Subscribe(
            type, {app.Owner(), [this](const app::Message& message) { heard.push_back(message.data); }});
    }
    void PressHeld(float duration) {
        app::Singleton::FeatureConfig()->NewUIXLongNote.Set(true);
        // Flag and unit are set before the song, because the marks are counted from the unit while
        // the tiles are set up.
        song->noteTimeUnit = 500;
        SetUpSong({Hold(1, duration), Tap(6)});
        held = TileOf(0).As<TileLongDefault>();
        Start();
        RunTo(1);
        app.Press(Pixels({held->startX, core->syncLine->Position().y}));
        app.Step();
    }

    int completed = 0;
    std::vector<Value> heard;
    Ref<TileLongDefault> held;
};

TEST_F(Marks, StayWithTheirNotesThroughLossReplayAndAnotherLook) {
    SetUpSong(Marked(40));
    const auto made = Made();
    for (int run = 0; run < 3; ++run) {
        ExpectRightMarks();
        Start();
        // The three runs hit 0, 3 and 6 tiles before the song is lost. Only the last gets as far
        // as the note at 5 with its two marks.
        for (int i = 0; i < 3 * run; ++i) {
            RunTo(1 + 0.25f * static_cast<float>(i));
            Touch(TileOf(i));
            ExpectRightMarks();
        }
        ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
        core->ReplayGame();
        // The same number after each replay means that overlays are used again instead of being
        // made anew.
        EXPECT_EQ(Made(), made);
    }
    core->ReloadTileBase();
    app.RunSeconds(0.2);
    ExpectRightMarks();
    const auto tile = TileOf(5);
    core->SetupTile(tile, tile->noteData, tile->lane, tile->startY, nullptr, 7, 3);  // as for another window
    // The tile was set up without being given back first. It must still have two marks, not four.
    EXPECT_EQ(tile->Object()->GetAllInChildren<TileOverlay>(true).size(), 2);
}

TEST_F(Marks, ThatAreSwitchedOffStillCount) {
    app::Singleton::FeatureConfig()->StrongNote.Set(true, {.IsEnableOverlay = false});
    auto notes = Taps(3);
    for (const auto& note : notes) note->velocity = 20;
    SetUpSong(notes);
    for (const auto& tile : core->activeTiles) {
        EXPECT_FALSE(tile->Object()->GetInChildren<TileOverlay>());
        EXPECT_EQ(tile->shownType, NoteDataType::Strong);
        // With no overlay there to do it, the tile itself has to drop the shown type when hit.
        tile->Hit({});
        EXPECT_EQ(tile->shownType, NoteDataType::Single);
    }
}

TEST_F(Marks, HaveTapEffectsThatAllComeBackToTheirPools) {
    const auto effects = app.Instantiate<GameplayTapEffectController>("gameplay/tap_effects")->Object();
    SetUpSong(Marked(12));
    core->_isAutoPlay = true;
    Start();
    std::set<std::string> seen;
    // Effects are short-lived, so their kinds are gathered on each step. The last of the 12 taps
    // is due at 3.75 s, which leaves more than a second for its effects to end before the check at
    // 5 s.
    app.RunUntil([&] {
        for (const auto& effect : effects->GetAllInChildren<GamePlayTapEffect>())
            seen.emplace(effect->ComponentType().Name());
        return core->elapsedTime > 5;
    });
    for (const char* kind : {"StrongTapEffect", "FeverTapEffect", "CollectTapEffect", "MoodChangeTapEffect"})
        EXPECT_TRUE(seen.contains(kind)) << kind;
    EXPECT_FALSE(effects->GetInChildren<GamePlayTapEffect>());
}

TEST_F(Marks, ATileOfAMoodAnnouncesItItself) {
    const auto note = MakeNote(NoteDataType::Single_Mood_Change, 1, 0);
    note->dataDic.Set("moodChangeCode", 3);
    SetUpSong({note, Tap(3)});
    Start();
    RunTo(1);
    // Subscribed only now, so that nothing announced at the start is counted.
    Hear(app::MessageBusType::MoodChange);
    EXPECT_FALSE(TileOf(0)->Object()->GetInChildren<TileOverlay>(true));
    Touch(TileOf(0));
    app.Step();
    ASSERT_EQ(heard.size(), 1);
    EXPECT_EQ(heard[0].Get<int>(0), 3);
    EXPECT_EQ(completed, 1);
}

TEST_F(Marks, OfTheChorusEndWithAHoldThatIsLetGo) {
    auto fever = app::Singleton::FeatureConfig()->FeverMode.Config();
    fever.IsEnableLong = fever.IsEnableOverlay = true;
    app::Singleton::FeatureConfig()->FeverMode.Set(true, fever);
    auto notes = NoteList{Tap(1), Hold(1.5f, 2, 2), Tap(5)};
    // No later note ends this chorus, so the held one lies within it.
    notes[0]->dataDic.Set("moodChangeCode", 4);
    SetUpSong(notes);
    Start();
    RunTo(1);
    Touch(TileOf(0));
    const auto tile = TileOf(1).As<TileLongDefault>();
    // Taken while the mark is on and has raised the fill by one; that is why one less is expected
    // after the release.
    const int order = tile->spriteEffect->sortingOrder;
    EXPECT_EQ(tile->shownType, NoteDataType::Fever);
    RunTo(1.5f);
    app.Press(Pixels({tile->startX, core->syncLine->Position().y}));
    RunTo(2);
    // The press alone doesn't end the mark; the release does, well before the tile's end at 3.5 s.
    EXPECT_EQ(tile->shownType, NoteDataType::Fever);
    app.Release();
    app.Step();
    EXPECT_EQ(tile->shownType, NoteDataType::Multi);
    EXPECT_EQ(tile->spriteEffect->sortingOrder, order - 1);
    EXPECT_FALSE(tile->Object()->GetInChildren<TileOverlay>());
}

TEST_F(Marks, OfBeatsGoOneByOneWhileTheTileDissolvesAtTheFinger) {
    Hear(app::MessageBusType::EndTileLongOverlay);
    PressHeld(2.6f);
    const auto beats = [&] { return held->Object()->GetAllInChildren<IntervalMarker>().size(); };
    const auto aboveLine = [&] { return held->trans->Position().y - core->syncLine->Position().y; };
    const float length = held->ContentSize().y, place = aboveLine();
    // 2.6 s in units of 500 ms are 5 whole beats, and the one at the tile's end gets no mark.
    EXPECT_EQ(beats(), 4);
    app.RunSeconds(1);
    core->Pause();
    app.RunSeconds(3);
    core->Resume();
    app.RunSeconds(0.3);
    // 1.3 of the 2.6 s have been played; the 3 s of pause must not count. Of the marks at 1/5,
    // 2/5, 3/5 and 4/5 the first two are gone by now.
    EXPECT_NEAR(held->spriteLong->DrawnSize().y, length / 2, 0.7);
    // The tile is eaten up from below, so its foot stays near the line instead of sinking past it.
    EXPECT_NEAR(aboveLine(), place, 0.4);
    EXPECT_NEAR(held->GetCompletePercent(), 0.5, 0.02);
    EXPECT_EQ(beats(), 2);
    app.RunSeconds(1.3);
    EXPECT_EQ(completed, 2);  // as of every held tile
    app.Release();
    app.RunSeconds(0.1);
    EXPECT_EQ(completed, 2);
    ASSERT_EQ(heard.size(), 1);
    // The shake strength that belongs to 4 marks. It came once, though both the completion and the
    // release could have sent it.
    EXPECT_EQ(heard[0].Get<float>(0), 0.5f);
}

TEST_F(Marks, ADissolvingTileIsCompleteWhenLetGoButNotAfterARefusedPress) {
    PressHeld(2);
    app.Release();
    app.Step();
    // Let go right after the press, a dissolving tile still counts as complete; the counter is
    // cleared for the second half.
    EXPECT_EQ(std::exchange(completed, 0), 2);
    EXPECT_EQ(held->spriteLong->DrawnSize().y, 0);

    SetUpSong({Tap(1), Hold(1.3f, 2)});
    Start();
    RunTo(1);
    // This one isn't due yet and another tile comes before it. The press is refused, so the
    // release that follows must neither complete the tile nor shorten it.
    Touch(TileOf(1));
    EXPECT_EQ(completed, 0);
    EXPECT_GT(TileOf(1)->GetSizeRender().y, 30);
}

}  // namespace
}  // namespace gameplay
