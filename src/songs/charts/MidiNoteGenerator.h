// Turns a chart into the notes of the note mode. In such a chart each difficulty has a band of pitches of its own, and
// one tempo holds for all of it. Notes that come too close are thinned out, a chord becomes one dual note, and lanes
// are drawn by chance: never that of the note before, nor its opposite.
//
// One of the last two callbacks is called before the call returns. The sections are those of the current song.
#pragma once
#include <array>

#include "songs/charts/IMidiParser.h"

namespace songs::Cantivo {

class MidiNoteGenerator {
public:
    static constexpr int MicrosecondsPerSecond = 1'000'000;
    // By difficulty; both ends belong to the band.
    static constexpr std::array<std::uint8_t, 5> LowestNotes{60, 72, 84, 96, 120};
    static constexpr std::array<std::uint8_t, 5> HighestNotes{64, 76, 88, 102, 124};

    void GenerateNotes(std::string_view source, Difficulty difficulty, Callback<float, NoteList> OnProgress,
                       Callback<NoteList> OnComplete, Callback<std::string> OnError);

    static Difficulty GetSuitableDifficulty(int noteNumber);  // Easy outside all bands
    static float GetNoteTimeScaleApplied(float secondsPerTick, const MidiEvent& noteOnEvent,
                                         ConfigSongDataItem& songItem);
    static int GetIndexOfCouple(int lane);

private:
    bool GivesWay(float time, int songId);
    int DrawLane() const;
    void MarkSections(int sectionCount);

    NoteList notes;
    Shared<NoteData> previous;
};

}  // namespace songs::Cantivo
