// What stands in the file of a chart, as its readers want it: notes with their ends, and when a tick sounds.
#pragma once
#include "engine/data/Midi.h"
#include "songs/Room.h"

namespace songs {

// In ticks since the start of the track.
struct WrittenNote {
    int number = 0;
    int velocity = 0;
    int begin = 0;
    int length = 0;
    int End() const { return begin + length; }
};

// In the order in which they end. An end belongs to the latest note of its number that is still open; one that belongs
// to none throws, and so does a track that no song can be as long as.
std::vector<WrittenNote> ReadNotes(const std::vector<MidiEvent>& events);

class TempoMap {
public:
    struct Moment {
        float seconds = 0;
        float secondsPerTick = 0;
    };

    // Of all events of a file, in whatever order. Throws when they have no tempo.
    TempoMap(const std::vector<MidiEvent>& events, int ticksPerQuarter);

    // Time begins at the first tempo; what lies before it is at 0.
    Moment At(std::int64_t tick) const;

    struct Change {
        std::int64_t tick = 0;
        float secondsPerTick = 0;
        double seconds = 0;
    };
    const std::vector<Change>& Changes() const { return changes; }

private:
    std::vector<Change> changes;
};

}  // namespace songs
