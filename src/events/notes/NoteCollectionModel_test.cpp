/*
 * Checks the ladder's arithmetic through real saves and loads. The first test derives the spent
 * notes from an older kind of record, gains notes and takes what they reach; the second restarts
 * between takes and then swaps the ladder. Load reads the data back from the save, so changes to
 * the model's data must be saved before it.
 */
#include "events/notes/NoteCollectionModel.h"

#include "engine/testing/TestApp.h"

namespace events {
namespace {

TEST(NoteCollectionLadder, EachMilestoneAsksForItsOwnNotesAndTheLastRepeats) {
    TestApp game;
    // Progress starts at 50 towards 300. A gain of 249 ends one note short; 3000 makes 3050, which
    // pays for the 300 and five repeats of it, leaving 1250.
    const struct {
        int gained;
        bool onlyOne;
        std::size_t given;
        int progress, loops;
    } cases[] = {{249, false, 0, 299, 0},
                 {400, false, 1, 150, 0},
                 {700, false, 2, 150, 1},
                 {700, true, 1, 450, 0},
                 {3000, false, 6, 1250, 5}};
    NoteCollectionModel model;
    const auto start = [&] { model.Load({{300, {}}, {100, {}}, {200, {}}}); };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.gained);
        model.Data = {.NoteCount = 350};
        model.Save();
        start();
        EXPECT_EQ(model.GetCurrentProgressCount(), 50);
        EXPECT_EQ(model.GetCurrentMileStone().MileStone.NoteCount, 300);
        model.Data.NoteCount += c.gained;
        EXPECT_EQ(model.TakeReached(c.onlyOne).size(), c.given);
        EXPECT_EQ(model.GetCurrentProgressCount(), c.progress);
        EXPECT_EQ(model.Data.FinalLoopCount, c.loops);
    }
    // What is still due stays so over a restart.
    const auto saving = model.SaveAsync();
    ASSERT_TRUE(game.RunUntil([&] { return saving.Done(); }));
    start();
    // The 1250 notes left pay for four more repeats of 300. Three milestones and nine repeats make
    // the 12 below.
    EXPECT_EQ(model.TakeReached(false).size(), 4u);
    EXPECT_EQ(model.GetTotalMilestoneCompleted(), 12);
}

TEST(NoteCollectionLadder, OutlivesTheGameAndItsOwnChanges) {
    TestApp game;
    NoteCollectionModel model;
    const auto start = [&](std::vector<config::NoteCollectionMileStone> ladder) {
        model.Save();
        model.Load(std::move(ladder));
    };
    // This first start stores a spent count of 0. Without it, the 750 notes would be read as an
    // older record whose milestones had been given.
    start({{100, {}}, {200, {}}});
    model.Data.NoteCount = 750;
    for (const int given : {1, 2, 3}) {
        start({{100, {}}, {200, {}}});
        EXPECT_EQ(model.TakeReached(true).size(), 1u);
        EXPECT_EQ(model.GetTotalMilestoneCompleted(), given);
    }
    EXPECT_EQ(model.GetCurrentProgressCount(), 250);

    // 500 notes are spent by now: 100, 200 and one repeat of 200. They cover the first two
    // milestones but not the new 300, and progress stays 750 - 500.
    start({{100, {}}, {200, {}}, {300, {}}});
    EXPECT_EQ(model.GetCurrentProgressCount(), 250);
    EXPECT_EQ(model.GetCurrentMileStone().MileStone.NoteCount, 300);
    start({{100, {}}, {150, {}}, {200, {}}});
    EXPECT_EQ(model.GetCurrentProgressCount(), 250);
}

}  // namespace
}  // namespace events
