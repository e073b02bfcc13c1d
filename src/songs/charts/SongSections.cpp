/*
 * Finds the section in which a time of the song falls, and gives notes their times, speeds and
 * marks from it. The constructor checks the row's tables once, and the lookups then rely on them.
 * Both lookups walk back from the last section and end at the first, which also takes times before
 * its begin. GenerateNoteEvent reads the section numbers that Place has written, so it comes after
 * Place, on notes in order of time.
 */
#include "songs/charts/SongSections.h"

#include <stdexcept>

namespace songs {

using enum Cantivo::NoteDataType;

SongSections::SongSections(ConfigSongDataItem& song)
    : begins(song.SongTrackClip()), speeds(song.SongTrackSpeed()), scaled(song.SongTrackClipScaled()) {
    constexpr std::size_t Most = 1000;
    if (begins.empty() || speeds.empty()) throw std::invalid_argument("the song has no sections");
    if (begins.size() > Most) throw std::length_error("the song has too many sections");
    // Speeds are divisors later on. Zero, negative numbers and NaN fail the comparison, and
    // infinity fails the second test.
    const auto isSpeed = [](float speed) { return speed > 0 && std::isfinite(speed); };
    if (!std::ranges::all_of(speeds, isSpeed)) throw std::invalid_argument("a section of the song has no speed");
}

// A time exactly on a border counts to the section before it, unlike in Place. With begins 0 and
// 10, speeds 1 and 2 and scaled begins 0 and 10, the time 14 gives (14 - 10) / 2 + 10 = 12.
float SongSections::Scaled(float time) const {
    auto section = begins.size() - 1;
    while (section > 0 && !(begins[section] < time)) --section;
    if (section >= scaled.size()) return time;
    return (time - begins[section]) / speeds[section] + scaled[section];
}

void SongSections::Place(Cantivo::NoteData& note, float time) const {
    auto section = begins.size() - 1;
    while (section > 0 && !(begins[section] <= time)) --section;
    note.timeAppear = time;
    note.timeAppearScaleApplied = Scaled(time);
    // Counted from 1, as GenerateNoteEvent needs it: section n begins with the mark 2n - 1 and
    // ends with 2n.
    note.indexTrack = int(section) + 1;
    // There may be fewer speeds than sections; the last speed then holds for the rest.
    note.speedBegin = speeds[std::min(section, speeds.size() - 1)];
    note.durationScaleApplied = note.duration / note.speedBegin;
}

void GenerateNoteEvent(NoteList& notes, ConfigSongDataItem& song) {
    if (notes.empty()) return;
    const auto count = notes.size();
    const int end = 2 * int(song.SongTrackClip().size());
    const auto last = notes.back()->type;
    notes.front()->noteEvent = 1;
    // A lone note keeps this mark, not the 1 set before. With three sections the end is 6.
    notes.back()->noteEvent = end;
    if (count > 1 && (last == Dual_Single || last == Dual_Multi || last == Dual_Multi_Sfx))
        notes[count - 2]->noteEvent = end;

    int section = notes.front()->indexTrack;
    // Leaves out the first note and the last two, whose own marks are set above. A step from
    // section 1 to 2 puts 2 on the note before it and 3 on the one after.
    for (std::size_t i = 1; i + 2 < count; ++i) {
        auto& note = *notes[i];
        auto& next = *notes[i + 1];
        // A skipped note leaves the section as it was, so the change is marked at a later pair of
        // neighbours.
        if (note.type == Dual_Single || note.type == Dual_Multi || section >= next.indexTrack) continue;
        note.noteEvent = 2 * section;
        next.noteEvent = 2 * section + 1;
        section = next.indexTrack;
    }
}

}  // namespace songs
