/*
 * Checks that a cloned note is independent of the old one, and that a note is the same after being
 * written and read as a record.
 */
#include "songs/NoteData.h"

#include "engine/data/Record.h"

namespace songs::Cantivo {
namespace {

TEST(NoteData, ACopyHasListsOfItsOwnAndNothingOfTheLastRun) {
    NoteData note;
    note.type = NoteDataType::Dual_Slide;
    note.laneIndex = 2;
    note.timeAppear = 1.5f;
    note.segmentLane = {1, 3};
    note.segmentNoteDuration = {0.5f};
    // What Clone drops has to be filled first: on a fresh note it is empty or false, and the
    // checks below would hold without any clearing.
    note.tutorial2_firstNote = note.canCollect = true;
    note.dataDic["moodChangeCode"] = 4;

    const auto copy = note.Clone();
    copy->segmentLane[0] = 0;
    EXPECT_EQ(note.segmentLane, (std::vector{1, 3}));
    EXPECT_EQ(copy->timeAppear, 1.5f);
    EXPECT_TRUE(copy->segmentNoteDuration.empty());
    EXPECT_TRUE(copy->dataDic.IsEmpty());
    EXPECT_FALSE(copy->tutorial2_firstNote || copy->canCollect);
    EXPECT_EQ(copy->ToString(),
              "[NoteData] indexTrack: 0 noteOrder: 0 timeAppear: 1.5 timeAppearScaleApplied: 0 duration: 0"
              " durationScaleApplied: 0 noteEvent: -1 speedBegin: 1 type: Dual_Slide nodeID: 0 stringIndex: 2"
              " timeKeepSong: 0.2 isLastNote: False");
}

TEST(NoteData, GoesThroughJson) {
    NoteData note;
    note.segmentDurationScaled = {0.25f, 0.5f};
    note.type = NoteDataType::Trace_Tile;
    const auto back = ReadRecord<NoteData>(WriteRecord(note));
    ASSERT_TRUE(back);
    EXPECT_EQ(back->ToString(), note.ToString());
    // ToString leaves the segment lists out, so this one is compared by itself.
    EXPECT_EQ(back->segmentDurationScaled, note.segmentDurationScaled);
}

}  // namespace
}  // namespace songs::Cantivo
