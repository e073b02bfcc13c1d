// The notes of a chart on their way to becoming tiles, in the order of their ticks. A parser walks over them once, and
// each note may take in some of those behind it: repeats of itself, the path of a slide, the chord of a wide tile.
// What both styles of charts do alike is here.
//
// Notes are called by their places in the list. What a note has taken in is gone, what needs no further look is done;
// both stay in their places until the end.
#pragma once
#include "songs/charts/ChartRules.h"
#include "songs/charts/IMidiParser.h"

namespace songs {

class NoteShaping {
public:
    using Note = Cantivo::NoteData;
    using Kind = Cantivo::NoteDataType;
    using Run = std::vector<int>;

    NoteShaping(const NoteList& notes, const ChartRules& rules);

    int Count() const { return int(places.size()); }
    Note& operator[](int at) { return *places[at].note; }
    bool IsGone(int at) const { return places[at].state == State::Gone; }
    void Drop(int at) { places[at].state = State::Gone; }

    // Whether there is nothing to do: it is gone or done, or repeats the note before.
    bool Skip(int at);
    // The note before is the last one that was looked at, not that in the place before.
    void Leave(int at) { before = places[at].note.Get(); }

    // The chord in these four places becomes one tile over all lanes, in the first place.
    bool TryMergeAllLaneStrongNote(int at);
    void MergeAllLanes(int at, Kind kind);

    // Short notes of one pitch, each beginning where the one before ends. `last` is the place behind which they are
    // looked for and moves on to the last of them. False when there are none.
    bool MergeRepeats(int at, int& last);

    // The notes behind `last` into which a long note leads: near in pitch, each begun before the one before ends.
    // `end` moves on to the end of the last.
    Run FindRun(int at, int last, int& end, int leastVelocity);
    // They become the path of one tile. Either a part of the path lasts until the next note begins, or, `early`, until
    // its own note begins.
    void CombineSegmentNote(int at, const Run& run, Kind kind, bool early);
    // Where there are no slides they become a row of plain tiles instead.
    void SplitRun(int at, const Run& run);

    // A note of the accompanying hand meets those that the main hand plays until `end`. True when it gives way to them.
    bool MeetCompanions(int at, int end);
    // An accent gets a twin in the opposite lane, which stands before it.
    void GenerateDoubleTile(int at);

    NoteList Finish() const;

    const ChartRules& rules;
    const float unit;  // ticks of one tile

    static int End(const Note& note) { return note.midiTimeOn + note.midiDuration; }
    static float EndTime(const Note& note) { return note.timeAppear + note.realDuration; }

private:
    enum class State : char { Waiting, Done, Gone };
    struct Place {
        Shared<Note> note;
        Shared<Note> twin;
        State state = State::Waiting;
    };

    // Held until there; a tap when that is too short.
    void Hold(Note& note, int end, float endTime) const;

    std::vector<Place> places;
    const Note* before = nullptr;
    const float shortest;  // up to this many ticks a note can be repeated
};

}  // namespace songs
