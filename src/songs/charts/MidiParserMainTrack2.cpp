/*
 * Shapes a chart in which the velocity of a note says what tile it may become. One walk first
 * tries the chords over all lanes, then repeats, then slides, wavy tiles and traces, and last
 * companions and twins. A step that succeeds changes the type of the note, and the later steps
 * test the type, so their order decides which tile wins. Flicks on single notes are not part of
 * the walk: GenerateNGENote changes the types in a finished list.
 */
#include "songs/charts/MidiParserMainTrack2.h"

#include "engine/base/Number.h"
#include "player/session/GlobalService.h"
#include "songs/charts/NoteShaping.h"

namespace songs {

using enum Cantivo::NoteDataType;

namespace {

constexpr int SLIDE_OFFSET = 5;  // ticks by which the parts of a chain may miss each other

bool IsFlick(const Cantivo::NoteData& note) { return note.velocity >= 96 && note.velocity <= 99; }
// Begins a wavy tile or a trace.
bool IsChain(const Cantivo::NoteData& note) {
    return note.type == Multi && (note.velocity == 89 || note.velocity == 90);
}

// Whether the three notes behind this one belong to its chord.
template <class Test>
bool AreFour(NoteShaping& notes, int at, Test belongs) {
    // All three places behind must exist: a chord that begins at place 5 needs a count of at least
    // 9.
    if (at + 3 >= notes.Count()) return false;
    for (int i = at + 1; i < at + 4; ++i)
        if (notes.IsGone(i) || notes[i].type != notes[at].type || !Near(notes[i].duration, notes[at].duration) ||
            !belongs(notes[i]))
            return false;
    return true;
}

}  // namespace

void MidiParserMainTrack2::GenerateGameModeME(NoteList& list) {
    NoteShaping notes(list, rules);
    for (int at = 0, last = 0; at < notes.Count(); at = last + 1) {
        last = at;
        if (notes.Skip(at)) continue;
        // The first merge that succeeds keeps the others from being tried, so the three places it
        // took in are stepped over just once.
        if (TryMergeAllLaneStrongNote(notes, at) || TryMergeAllLaneFlickNote(notes, at) || TryMergeSpamNote(notes, at))
            last += 3;
        // A merged chord passes through here too, but it is no longer Multi, so it cannot become a
        // slide, a wavy tile or a trace.
        if (!notes.MergeRepeats(at, last)) GenerateNotSpecialNote(notes, at, last);
    }
    list = notes.Finish();
}

// Strong and spam chords both go by velocity 70; the type tells them apart, Single here and Multi
// there.
bool MidiParserMainTrack2::TryMergeAllLaneStrongNote(NoteShaping& notes, int at) const {
    return notes[at].type == Single && notes.TryMergeAllLaneStrongNote(at);
}

bool MidiParserMainTrack2::TryMergeAllLaneFlickNote(NoteShaping& notes, int at) const {
    const auto& first = notes[at];
    if (!rules.allLaneFlickNote || first.type != Single || !IsFlick(first)) return false;
    // The velocities must be equal, not just within the range of flicks: 97 four times is a chord,
    // 97 97 98 97 is not.
    if (!AreFour(notes, at, [&](const auto& note) { return note.velocity == first.velocity; })) return false;
    notes.MergeAllLanes(at, All_Lane_Flick);
    return true;
}

bool MidiParserMainTrack2::TryMergeSpamNote(NoteShaping& notes, int at) const {
    if (!rules.spamNote || notes[at].type != Multi) return false;
    if (!AreFour(notes, at, [](const auto& note) { return note.velocity == 70; })) return false;
    notes.MergeAllLanes(at, Spam);
    return true;
}

void MidiParserMainTrack2::GenerateNotSpecialNote(NoteShaping& notes, int at, int last) const {
    const auto& note = notes[at];
    int end = NoteShaping::End(note);
    if (note.type == Multi && note.velocity == 127) {
        // The least velocity of 127 holds for the parts as well, so a softer note nearby is passed
        // over and does not join the slide.
        const auto run = notes.FindRun(at, last, end, 127);
        if (!run.empty() && !rules.sliderTile) return notes.SplitRun(at, run);
        if (!run.empty()) notes.CombineSegmentNote(at, run, Slide, true);
    }
    // The wavy tile has to come first. Once it has changed the type, IsChain fails and
    // GenerateTraceNote leaves the note alone; without any part found, the note is still free to
    // become a trace.
    if (rules.wavyAndFlickNote) GenerateWavyNote(notes, at, last);
    if (rules.traceNote) GenerateTraceNote(notes, at, last);
    if (notes.MeetCompanions(at, end)) return;
    notes.GenerateDoubleTile(at);
    notes.Leave(at);
}

// Each part begins where the one before ends, one lane beside it.
void MidiParserMainTrack2::GenerateWavyNote(NoteShaping& notes, int at, int last) const {
    if (!IsChain(notes[at])) return;
    NoteShaping::Run run;
    int end = at;
    for (int i = last + 1; i < notes.Count(); ++i) {
        // Positive when the note begins before the chain ends. With an end at 480, a note at 470
        // is passed over, one at 483 may follow, and one at 486 stops the search, as those behind
        // it begin no earlier.
        const int overlap = NoteShaping::End(notes[end]) - notes[i].midiTimeOn;
        if (overlap < -SLIDE_OFFSET) break;
        if (notes.IsGone(i) || overlap > SLIDE_OFFSET || std::abs(notes[i].nodeID - notes[at].nodeID) > 3 ||
            std::abs(notes[i].laneIndex - notes[end].laneIndex) != 1)
            continue;
        if (overlap > 0) break;
        // The next part is measured against the end and the lane of this one, but in pitch still
        // against the head, so a chain cannot wander off.
        if (notes[i].velocity == notes[at].velocity) run.push_back(end = i);
    }
    if (!run.empty()) notes.CombineSegmentNote(at, run, Wavy, true);
}

// Each part begins before the one before has ended.
void MidiParserMainTrack2::GenerateTraceNote(NoteShaping& notes, int at, int last) const {
    if (!IsChain(notes[at])) return;
    NoteShaping::Run run;
    int end = at;
    for (int i = last + 1; i < notes.Count(); ++i) {
        // With an end at 480, a note at 474 still overlaps by 6 and may join, while one at 475
        // stops the search. Lanes play no part here.
        if (NoteShaping::End(notes[end]) - notes[i].midiTimeOn <= SLIDE_OFFSET) break;
        if (!notes.IsGone(i) && notes[i].velocity == notes[at].velocity &&
            std::abs(notes[i].nodeID - notes[at].nodeID) <= 3)
            run.push_back(end = i);
    }
    if (!run.empty()) notes.CombineSegmentNote(at, run, Trace_Tile, true);
}

void MidiParserMainTrack2::GenerateNGENote(NoteList& notes) {
    if (!rules.wavyAndFlickNote) return;
    for (const auto& note : notes) {
        // Held notes may have such a velocity too, but keep their type, as only taps are changed
        // below.
        if (!IsFlick(*note)) continue;
        if (note->type == Single) note->type = Single_Flick;
        if (note->type == Dual_Single) note->type = Dual_Single_Flick;
    }
}

void MidiParserMainTrack2::CheckTutorials(NoteList& notes) {
    QueueTutorials(notes, {{4, {Single_Flick, Dual_Single_Flick}},
                           {5, {Wavy}},
                           {1, {Slide}},
                           {6, {Trace_Tile}},
                           {7, {Spam}},
                           {9, {All_Lane_Flick}},
                           {2, {Companion_Tile}},
                           {3, {Big_Tile}}});
    const auto session = player::GlobalService::Instance();
    // Only a big tile at the end of the list is chosen here; with another number there, music_tut
    // stays as it is.
    if (!session->music_tut_list.empty() && session->music_tut_list.back() == 3) session->music_tut = 3;
}

}  // namespace songs
