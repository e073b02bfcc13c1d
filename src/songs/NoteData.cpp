/*
 * Copies and prints notes, answers questions about their types, and lists enum values and fields
 * for the engine's text and record handling. Clone is the way to use a note again, because it
 * leaves the marks of a run behind.
 */
#include "songs/NoteData.h"

#include "engine/base/Format.h"

namespace songs::Cantivo {

// Everything is copied first and the run's own data is then taken out, so a field added to
// NoteData comes along unless it is reset here. Lists such as segmentLane are vectors and become
// separate ones: a change to the copy's first lane does not reach the old note.
Shared<NoteData> NoteData::Clone() const {
    auto copy = Shared<NoteData>::Make(*this);
    copy->segmentNoteDuration.clear();
    copy->tutorial2_firstNote = false;
    copy->canCollect = false;
    copy->dataDic.Clear();
    return copy;
}

std::string NoteData::ToString() const {
    // laneIndex is printed under the label stringIndex. Placeholders go by position, so an added
    // argument must keep step with its number.
    return Format(
        "[NoteData] indexTrack: {0} noteOrder: {1} timeAppear: {2} timeAppearScaleApplied: {3} duration: {4}"
        " durationScaleApplied: {5} noteEvent: {6} speedBegin: {7} type: {8} nodeID: {9} stringIndex: {10}"
        " timeKeepSong: {11} isLastNote: {12}",
        indexTrack, noteOrder, timeAppear, timeAppearScaleApplied, duration, durationScaleApplied, noteEvent,
        speedBegin, type, nodeID, laneIndex, timeKeepSong, isLastNote);
}

void Describe(EnumBuilder<NoteDataType>& e) {
    using enum NoteDataType;
    e.Values<Single, Multi, Dual_Single, Dual_Multi, Hold, Slide, Dual_Slide, Multi_Sfx, Dual_Multi_Sfx, Companion_Tile,
             Big_Tile, Single_Mood_Change, Single_Flick, Dual_Single_Flick, Wavy, Trace_Tile, Strong, Fever,
             All_Lane_Strong, Spam, All_Lane_Flick, Red_Tile_Single, Red_Tile_Multi, Red_Tile_Dual_Single,
             Red_Tile_Dual_Multi>();
}

// The dual types are scattered over the numbers, 2, 3, 6, 8, 13, 23 and 24, so they are named one
// by one. A new one counts as not dual until it is added.
bool IsDual(NoteDataType type) {
    switch (type) {
        case NoteDataType::Dual_Single:
        case NoteDataType::Dual_Multi:
        case NoteDataType::Dual_Slide:
        case NoteDataType::Dual_Multi_Sfx:
        case NoteDataType::Dual_Single_Flick:
        case NoteDataType::Red_Tile_Dual_Single:
        case NoteDataType::Red_Tile_Dual_Multi:
            return true;
        default:
            return false;
    }
}

// Independent of IsDual: Red_Tile_Dual_Single and Red_Tile_Dual_Multi are both.
bool IsOptional(NoteDataType type) {
    switch (type) {
        case NoteDataType::Red_Tile_Single:
        case NoteDataType::Red_Tile_Multi:
        case NoteDataType::Red_Tile_Dual_Single:
        case NoteDataType::Red_Tile_Dual_Multi:
            return true;
        default:
            return false;
    }
}

void NoteData::Describe(TypeBuilder<NoteData>& t) {
    t.Fields<&NoteData::noteEvent, &NoteData::timeKeepSong, &NoteData::indexTrack, &NoteData::speedBegin,
             &NoteData::timeAppear, &NoteData::timeAppearScaleApplied, &NoteData::nodeID, &NoteData::realDuration,
             &NoteData::duration, &NoteData::durationScaleApplied, &NoteData::velocity, &NoteData::laneIndex,
             &NoteData::noteOrder, &NoteData::mood, &NoteData::laneSlider, &NoteData::segmentLane,
             &NoteData::segmentMidi, &NoteData::segmentDurationScaled, &NoteData::segmentNoteDuration, &NoteData::type,
             &NoteData::isLastNote, &NoteData::excludeFromRendering, &NoteData::midiDuration, &NoteData::midiTimeOn,
             &NoteData::inCompanionPhase, &NoteData::forceLanePos, &NoteData::numberOfTap,
             &NoteData::tutorial2_firstNote, &NoteData::canCollect, &NoteData::dataDic>();
}

void NoteSfx::Describe(TypeBuilder<NoteSfx>& t) {
    t.Fields<&NoteSfx::trackName, &NoteSfx::timeAppear, &NoteSfx::timeSyncMusic>();
}

}  // namespace songs::Cantivo
