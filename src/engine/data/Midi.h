// Standard MIDI files: the charts that tell where the tiles of a song lie. The game reads them, the
// songs tool writes them.
//
//     const auto chart = ReadMidi(bytes, &problem);
//     for (const auto& event : chart->tracks[0].events)
//         if (event.IsNoteOn()) ...
//
// Files come from the net, so reading bounds every length and never throws.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class MidiMeta : std::uint8_t {
    Text = 1,
    Copyright = 2,
    TrackName = 3,
    EndOfTrack = 0x2F,
    Tempo = 0x51,          // three bytes: microseconds per quarter note
    TimeSignature = 0x58,  // count of beats, power of two of their length, ...
    KeySignature = 0x59,   // sharps (flats are negative), 1 for minor
};

struct MidiEvent {
    std::uint64_t tick = 0;      // since the start of the track
    std::uint32_t delta = 0;     // since the event before; set by the reader and by merging
    std::uint8_t status = 0xFF;  // 0x80..0xEF with the channel, 0xF0 and 0xF7 system data, 0xFF meta events
    std::uint8_t first = 0;      // note or controller; of meta events their type
    std::uint8_t second = 0;     // velocity or value
    std::string data;            // what a meta event or system data carries, as it stands in the file

    bool IsChannelEvent() const { return status < 0xF0; }
    bool IsNoteOn() const { return (status & 0xF0) == 0x90 && second > 0; }
    bool IsNoteOff() const { return (status & 0xF0) == 0x80 || ((status & 0xF0) == 0x90 && second == 0); }
    bool IsMeta() const { return status == 0xFF; }
    bool Is(MidiMeta type) const { return IsMeta() && first == std::uint8_t(type); }

    int Note() const { return first; }
    int Velocity() const { return second; }
    // A byte of `data`; 0 beyond its end, for files state their lengths freely.
    std::uint8_t Parameter(std::size_t index) const { return index < data.size() ? std::uint8_t(data[index]) : 0; }
    int MicrosecondsPerQuarter() const { return Parameter(0) << 16 | Parameter(1) << 8 | Parameter(2); }
};

// Events stay in the order of their ticks. A track that the reader gives ends with its EndOfTrack, if the file has one.
struct MidiTrack {
    std::string name;
    std::vector<MidiEvent> events;

    // Behind what stands at the same tick, but a note ends before another begins.
    void AddNote(std::uint64_t tick, std::uint64_t length, int note, int velocity, int channel = 0);
    void AddMeta(std::uint64_t tick, MidiMeta type, std::string data);
    void AddTempo(std::uint64_t tick, int microsecondsPerQuarter);

private:
    void Add(MidiEvent event, bool beforeOthers);
};

struct MidiFile {
    int ticksPerQuarter = 480;
    std::vector<MidiTrack> tracks;
};

// None for damaged, cut-short and huge files and for those that count in frames; `problem` then tells why.
std::optional<MidiFile> ReadMidi(std::string_view bytes, std::string* problem = nullptr);

// Writes the name of a track as its first event and closes it, where its events don't do that already.
std::string WriteMidi(const MidiFile& file);

// All events by tick; at the same tick the earlier track comes first, and a track keeps its own order.
MidiTrack MergeTracks(std::span<const MidiTrack> tracks);

}  // namespace engine
