/*
 * Reshapes the notes of a chart while a parser walks over their places from front to back. Merging
 * only marks a note, so indices stay valid, a note taken in can still be read, and the places keep
 * the order of their ticks, on which the early stops and the search in MeetCompanions rely.
 * Velocity and length decide what a note may become. MeetCompanions must run before
 * GenerateDoubleTile, because it lowers velocities so that no twin is made. Finish gathers what is
 * left, twins included.
 */
#include "songs/charts/NoteShaping.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "songs/ChartState.h"
#include "songs/charts/AMidiParser.h"

namespace songs {

using enum Cantivo::NoteDataType;

namespace {

constexpr int StrongVelocity = 70;
constexpr int PairVelocity = 100;  // from here on, up to
constexpr int BigVelocity = 127;   // which is not one
constexpr int Gap = 4;             // ticks that may lie between repeats
constexpr int Overlap = 6;         // ticks that a note must share with the next of its path
constexpr int Near = 3;            // steps of pitch within which paths lead

bool IsPair(const Cantivo::NoteData& note) { return note.velocity >= PairVelocity && note.velocity < BigVelocity; }
// Lanes 0 and 2 face each other, as do 1 and 3.
int Opposite(int lane) { return (lane + 2) % 4; }

// Keeps the two lengths in step: 1.5 s at speed 3 is 0.5 scaled. The speed must not be zero.
// realDuration is left alone, so EndTime still gives the note's own end, whereas End follows
// midiDuration.
void SetHeld(Cantivo::NoteData& note, float seconds) {
    note.duration = seconds;
    note.durationScaleApplied = seconds / note.speedBegin;
}

}  // namespace

// The tile length is read once, so tickPerTile must be set before. The rules are held by reference
// and must outlive this object.
NoteShaping::NoteShaping(const NoteList& notes, const ChartRules& rules)
    : rules(rules), unit(tickPerTile), shortest(0.8f * unit) {
    places.reserve(notes.size());
    for (const auto& note : notes) places.push_back({note, {}});
}

bool NoteShaping::Skip(int at) {
    if (places[at].state != State::Waiting) return true;
    const auto& note = *places[at].note;
    // Same tick and same pitch make a duplicate. There is no note before until the first call of
    // Leave.
    if (!before || before->midiTimeOn != note.midiTimeOn || before->nodeID != note.nodeID) return false;
    app::LogV2::LogError(Format("xxx duplicate note: {0}", note.midiTimeOn));
    Drop(at);
    return true;
}

bool NoteShaping::TryMergeAllLaneStrongNote(int at) {
    if (!rules.allLaneStrong || at + 3 >= Count()) return false;
    auto& note = (*this)[at];
    for (int i = at; i < at + 4; ++i) {
        const auto& other = (*this)[i];
        // With a tile of 120 ticks, the other three may begin up to 60 ticks after the first.
        if (other.velocity != StrongVelocity || float(other.midiTimeOn - note.midiTimeOn) > 0.5f * unit) return false;
    }
    MergeAllLanes(at, All_Lane_Strong);
    if (rules.replaceStrongNoteWithSingle) {
        std::vector<int> lanes{0, 1, 2, 3};
        // Leaves out the lane of the place before, so at least three lanes remain to pick from.
        if (at > 0) std::erase(lanes, (*this)[at - 1].laneIndex);
        note.type = Single;
        note.laneIndex = Random::Pick(lanes);
    }
    return true;
}

// The caller must have checked that three more places follow; there is no test here.
void NoteShaping::MergeAllLanes(int at, Kind kind) {
    auto& note = (*this)[at];
    note.type = kind;
    note.laneIndex = 1;
    note.forceLanePos = true;
    for (int i = at + 1; i < at + 4; ++i) Drop(i);
}

bool NoteShaping::MergeRepeats(int at, int& last) {
    auto& note = (*this)[at];
    const auto isRepeat = [&](int i) {
        return i < Count() && (*this)[i].nodeID == note.nodeID && float((*this)[i].midiDuration) <= shortest;
    };
    if (float(note.midiDuration) > shortest || last + 1 >= Count()) return false;
    const auto& next = (*this)[last + 1];
    // The next may begin a little early or late: behind an end at 540, from 536 to 544.
    if (next.nodeID != note.nodeID || std::abs(next.midiTimeOn - End(note)) > Gap) return false;

    // A soft note gives way to its repeat. Since last stays where it is, the walk judges that
    // repeat next, and of a soft row the final note remains.
    if (note.velocity < PairVelocity) {
        Drop(at);
        return true;
    }
    Leave(at);
    const int first = last;
    while (isRepeat(last + 1)) Drop(++last);
    // The next note adjoins but is too long to be a repeat itself, so this one gives way to it.
    if (last == first) {
        Drop(at);
        return true;
    }
    const auto& end = (*this)[last];
    note.midiDuration = End(end) - note.midiTimeOn;
    SetHeld(note, EndTime(end) - note.timeAppear);
    if (note.velocity == BigVelocity && rules.bigTile) {
        note.type = Big_Tile;
        note.laneIndex = 1;
        note.forceLanePos = true;
        // Counts the notes taken in, without the first: one with three repeats behind it gets 3.
        note.numberOfTap = last - first;
    } else {
        note.type = rules.longDotTile ? Multi_Sfx : Multi;
    }
    return true;
}

NoteShaping::Run NoteShaping::FindRun(int at, int last, int& end, int leastVelocity) {
    Run run;
    const auto& note = (*this)[at];
    for (int i = last + 1; i < Count(); ++i) {
        const auto& next = (*this)[i];
        // With an end at 480, a note at 474 shares 6 ticks and may join; one at 475 stops the
        // search.
        if (end - next.midiTimeOn < Overlap) break;  // and all behind it begin later still
        if (IsGone(i) || std::abs(next.nodeID - note.nodeID) > Near || next.velocity < leastVelocity) continue;
        // The search goes on from the end of this part, and the caller gets the end of the whole
        // path. Without a part, end keeps its value.
        end = End(next);
        run.push_back(i);
    }
    return run;
}

// The run must not be empty. For a head at tick 0, parts at 400 and 800 and an end at 1200, the
// segments are 800 and 400, or 400 and 800 when early. Either way they add up to the whole length.
void NoteShaping::CombineSegmentNote(int at, const Run& run, Kind kind, bool early) {
    auto& note = (*this)[at];
    const auto& last = (*this)[run.back()];
    // The speed of the head holds for the whole path, even where a later part has another.
    const float speed = note.speedBegin;
    note.segmentLane.clear();
    note.segmentMidi.clear();
    note.segmentDurationScaled.clear();
    note.segmentNoteDuration.clear();

    int tick = note.midiTimeOn;
    float time = note.timeAppear;
    for (std::size_t i = 0; i < run.size(); ++i) {
        const bool isLast = i + 1 == run.size();
        const auto& next = (*this)[isLast || early ? run[i] : run[i + 1]];
        const int endTick = isLast ? End(last) : next.midiTimeOn;
        const float endTime = isLast ? EndTime(last) : next.timeAppear;
        note.segmentLane.push_back((*this)[run[i]].laneIndex);
        note.segmentMidi.push_back(endTick - tick);
        note.segmentDurationScaled.push_back((endTime - time) / speed);
        tick = endTick;
        time = endTime;
    }
    // Here the times from each beginning to the next are kept too, then the length of the last
    // note, so there is one entry more than there are parts.
    if (early) {
        time = note.timeAppear;
        for (const int i : run) {
            note.segmentNoteDuration.push_back(((*this)[i].timeAppear - time) / speed);
            time = (*this)[i].timeAppear;
        }
        note.segmentNoteDuration.push_back(last.realDuration / speed);
    }
    note.type = kind;
    note.laneSlider = last.laneIndex;
    note.midiDuration = End(last) - note.midiTimeOn;
    SetHeld(note, EndTime(last) - note.timeAppear);
    for (const int i : run) Drop(i);
}

void NoteShaping::Hold(Note& note, int end, float endTime) const {
    note.midiDuration = end - note.midiTimeOn;
    // Exactly one tile is still a tap. A tap keeps its ticks but has a duration of zero.
    const bool isHeld = float(note.midiDuration) > unit;
    note.type = isHeld ? Multi : Single;
    SetHeld(note, isHeld ? endTime - note.timeAppear : 0);
}

void NoteShaping::SplitRun(int at, const Run& run) {
    std::vector<int> lanes;
    for (const int i : run) lanes.push_back((*this)[i].laneIndex);

    Run kept{at};
    for (const int i : run) {
        auto& note = (*this)[kept.back()];
        const auto& next = (*this)[i];
        const auto gap = float(next.midiTimeOn - note.midiTimeOn);
        const bool isLast = i == run.back();
        // Measured from the last tile kept, not from the note before. With a tile of 100 ticks, a
        // head at 0 and notes at 50, 100 and 150, the last ending at 300: 50 is dropped, 100 is
        // kept, and 150 is dropped, so the tile at 100 is held until 300.
        if (isLast ? gap >= unit && float(next.midiDuration) >= unit : gap >= shortest) {
            Hold(note, next.midiTimeOn, next.timeAppear);
            kept.push_back(i);
        } else {
            if (isLast) Hold(note, End(next), EndTime(next));
            Drop(i);
        }
    }
    // The tiles are finished, so the walk must not shape them again; Skip passes over them.
    for (const int i : kept) places[i].state = State::Done;
    Leave(kept.back());
    if (kept.size() == 1) return;

    // Tiles that follow each other shall not lie in one lane.
    auto& last = (*this)[kept.back()];
    // The row ends in the lane where the path ended, even when the last note itself was dropped.
    last.laneIndex = lanes.back();
    for (std::size_t i = 1; i + 1 < kept.size(); ++i) {
        const int beside = (*this)[kept[i - 1]].laneIndex;
        int lane = lanes[i - 1];
        // A step of 3 is one lane back, modulo 4. At most two lanes are ruled out, so the search
        // ends: from 1, with 1 beside it and 2 at the end, it comes to 3.
        const int step = lane < beside ? 3 : 1;
        while (lane == beside || lane == last.laneIndex) lane = (lane + step) % 4;
        (*this)[kept[i]].laneIndex = lane;
    }
    auto& note = (*this)[at];
    // Just two tiles in one lane have none between them to part them, so they are joined into one.
    if (kept.size() > 2 || note.laneIndex != last.laneIndex) return;
    note.midiDuration = End(last) - note.midiTimeOn;
    SetHeld(note, note.duration + last.duration);
    note.type = note.duration > 0 ? Multi : Single;
    Drop(kept.back());
}

bool NoteShaping::MeetCompanions(int at, int end) {
    auto& note = (*this)[at];
    if (note.nodeID < AMidiParser::NOTE_SUPPORT || note.nodeID >= AMidiParser::NOTE_SUPPORT + 4) return false;

    const auto begin = [](const Place& place) { return place.note->midiTimeOn; };
    // Begins at the first note of this tick, which may stand before the note itself in the list.
    auto place = std::ranges::lower_bound(places, note.midiTimeOn, {}, begin);
    const Note* last = nullptr;
    for (; place != places.end() && place->note->midiTimeOn < end; ++place) {
        for (const auto& found : {place->twin, place->note}) {
            if (!found || found->nodeID < AMidiParser::NOTE_MAIN) continue;
            last = found.Get();
            found->forceLanePos = true;
            if (rules.companionTile) {
                found->inCompanionPhase = true;
                // Just below the accents, so the walk makes no twin for this note when it comes to
                // it.
                found->velocity = std::min(found->velocity, PairVelocity - 1);
            } else if (place->state == State::Waiting) {
                // The main notes stay as they are and are not shaped any more. Only waiting ones
                // are marked, or a dropped note would come back.
                place->state = State::Done;
            }
        }
    }
    if (!last) return false;
    if (!rules.companionTile) {
        Drop(at);
        before = last;
        return true;
    }
    note.inCompanionPhase = note.forceLanePos = true;
    note.velocity = std::min(note.velocity, PairVelocity - 1);
    return false;
}

void NoteShaping::GenerateDoubleTile(int at) {
    auto& note = (*this)[at];
    if (!IsPair(note) || (!rules.intensity && note.type != Slide)) return;

    // Must be read before the type changes below.
    const bool isSlide = rules.intensity && note.type == Slide;
    if (!rules.intensity) {
        note.type = Dual_Multi;
    } else if (note.type == Single || note.type == Multi || note.type == Slide) {
        note.type = note.type == Single ? Dual_Single : note.type == Multi ? Dual_Multi : Dual_Slide;
    }
    // Copied only now, so that the twin has the new type as well.
    const auto twin = note.Clone();
    twin->laneIndex = Opposite(note.laneIndex);
    // A pitch of the main hand, by which MeetCompanions finds the twin too.
    twin->nodeID = AMidiParser::NOTE_MAIN + twin->laneIndex;
    if (isSlide) {
        // The path is mirrored along with the tile: lanes 0, 1, 2 become 2, 3, 0.
        for (auto& lane : twin->segmentLane) lane = Opposite(lane);
        twin->laneSlider = twin->segmentLane.back();
    }
    places[at].twin = twin;
}

NoteList NoteShaping::Finish() const {
    NoteList notes;
    notes.reserve(places.size());
    for (const auto& place : places) {
        // A note that is gone takes its twin with it.
        if (place.state == State::Gone) continue;
        if (place.twin) notes.push_back(place.twin);
        notes.push_back(place.note);
    }
    return notes;
}

}  // namespace songs
