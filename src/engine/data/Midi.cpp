/*
 * Reads MIDI files into tracks of events, writes them back, and edits and merges tracks. Reading
 * goes through Bytes, whose methods throw Damaged when the data does not suffice; ReadMidi catches
 * that and turns it into an empty result. An event's absolute tick is what counts: the reader sums
 * it up from the deltas, editing and merging sort by it, and the writer computes fresh deltas from
 * it.
 */
#include "engine/data/Midi.h"

namespace engine {
namespace {

// Far beyond the longest song. A chart is read within one frame, which must stay a frame.
constexpr std::size_t largestChart = 2 << 20, mostEvents = 100'000;

// Thrown and caught in this file alone.
struct Damaged : std::runtime_error {
    using runtime_error::runtime_error;
};

// A reading position in bytes that it does not own. A copy moves on independently, so a chunk
// handed over as its own Bytes cannot be read beyond its end.
class Bytes {
public:
    explicit Bytes(std::string_view bytes) : rest(bytes) {}

    bool IsEmpty() const { return rest.empty(); }
    std::uint8_t Peek() const {
        if (rest.empty()) throw Damaged("the file is cut short");
        return std::uint8_t(rest[0]);
    }
    std::uint8_t Byte() {
        const auto byte = Peek();
        rest.remove_prefix(1);
        return byte;
    }
    // In MIDI the top bit marks a command, so values end at 0x7F.
    std::uint8_t DataByte() {
        const auto byte = Byte();
        if (byte > 0x7F) throw Damaged("a command stands where a value belongs");
        return byte;
    }
    std::uint32_t Number(int bytes) {
        // The high byte comes first: 01 E0 gives 480.
        std::uint32_t number = 0;
        while (bytes-- > 0) number = number << 8 | Byte();
        return number;
    }
    // Seven bits a byte, four bytes at most.
    std::uint32_t ShortNumber() {
        std::uint32_t number = 0;
        for (int i = 0; i < 4; ++i) {
            const auto byte = Byte();
            // The top bit says that another byte follows: 81 48 gives 1 * 128 + 72 = 200. A fourth
            // byte that still has it set is refused.
            number = number << 7 | (byte & 0x7F);
            if (byte < 0x80) return number;
        }
        throw Damaged("a number never ends");
    }
    std::string_view Take(std::size_t length) {
        if (length > rest.size()) throw Damaged("the file is cut short");
        const auto taken = rest.substr(0, length);
        rest.remove_prefix(length);
        return taken;
    }

private:
    std::string_view rest;
};

// Program changes (0xC0) and channel pressure (0xD0) carry a single value, other channel events
// two.
bool HasSecondByte(std::uint8_t status) { return (status & 0xF0) != 0xC0 && (status & 0xF0) != 0xD0; }

// `events` is counted across the tracks of a file, so splitting events over many tracks does not
// get round the limit.
MidiTrack ReadTrack(Bytes bytes, std::size_t& events) {
    MidiTrack track;
    std::uint64_t tick = 0;
    std::uint8_t running = 0;
    while (!bytes.IsEmpty()) {
        if (++events > mostEvents) throw Damaged("it has too many events");
        MidiEvent event;
        event.delta = bytes.ShortNumber();
        event.tick = tick += event.delta;
        // A command may be left out when it repeats the last channel event. The byte seen here is
        // then already the first value, so it is only peeked at. Without an earlier command the
        // status is 0, which is refused below.
        event.status = bytes.Peek() & 0x80 ? bytes.Byte() : running;
        if (event.status == 0xFF || event.status == 0xF0 || event.status == 0xF7) {
            if (event.IsMeta()) event.first = bytes.DataByte();
            event.data = bytes.Take(bytes.ShortNumber());
        } else if (event.IsChannelEvent() && event.status) {
            running = event.status;
            event.first = bytes.DataByte();
            if (HasSecondByte(event.status)) event.second = bytes.DataByte();
        } else {
            throw Damaged("an unknown command");
        }
        if (event.Is(MidiMeta::TrackName)) track.name = event.data;
        track.events.push_back(std::move(event));
        // Checked after the event was added, so the end stays in the track; bytes behind it are
        // ignored.
        if (track.events.back().Is(MidiMeta::EndOfTrack)) break;
    }
    return track;
}

MidiFile ReadFile(Bytes bytes) {
    if (bytes.Take(4) != "MThd") throw Damaged("this is no MIDI file");
    // Takes as many bytes as the header states, so a longer header is skipped to its end.
    Bytes header(bytes.Take(bytes.Number(4)));
    header.Number(2);  // whether the tracks sound together: all charts do
    const auto count = header.Number(2);
    const auto division = header.Number(2);
    // The top bit marks time counted in frames of a second.
    if (division == 0 || division & 0x8000) throw Damaged("it does not count in parts of a quarter note");

    MidiFile file{.ticksPerQuarter = int(division), .tracks = {}};
    std::size_t events = 0;
    // Chunks of another kind are passed over without being counted. If fewer tracks come than
    // stated, Take runs out of bytes and throws.
    while (file.tracks.size() < count) {
        const auto kind = bytes.Take(4);
        const Bytes chunk(bytes.Take(bytes.Number(4)));
        if (kind == "MTrk") file.tracks.push_back(ReadTrack(chunk, events));
    }
    return file;
}

// Puts the lowest `bytes` bytes of the number, high one first: 500000 in three bytes gives 07 A1
// 20.
void Put(std::string& to, std::uint64_t number, int bytes) {
    while (bytes-- > 0) to += char(number >> (8 * bytes));
}

void PutShortNumber(std::string& to, std::uint64_t number) {
    constexpr std::uint64_t Largest = 0x0FFFFFFF;
    // Four bytes of seven bits hold no more than this; a longer pause is shortened to it.
    number = std::min(number, Largest);
    // Skips leading groups that are zero, but not those in the middle, since the shifted number is
    // tested before masking: 200 gives 81 48, and 0x4000 gives 81 80 00.
    for (int shift = 21; shift > 0; shift -= 7)
        if (number >> shift) to += char(0x80 | (number >> shift & 0x7F));
    to += char(number & 0x7F);
}

// The command is written each time, even if it repeats the last one.
void PutEvent(std::string& to, const MidiEvent& event, std::uint64_t delta) {
    PutShortNumber(to, delta);
    to += char(event.status);
    if (event.IsChannelEvent() || event.IsMeta()) to += char(event.first & 0x7F);
    if (!event.IsChannelEvent()) {
        PutShortNumber(to, event.data.size());
        to += event.data;
    } else if (HasSecondByte(event.status)) {
        to += char(event.second & 0x7F);
    }
}

std::string WriteTrack(const MidiTrack& track) {
    std::string bytes;
    std::uint64_t tick = 0;
    const auto put = [&](const MidiEvent& event) {
        // The difference is unsigned; an event before the last tick gets 0 instead of wrapping
        // round to a huge number.
        PutEvent(bytes, event, event.tick - std::min(tick, event.tick));
        tick = event.tick;
    };
    const auto isName = [](const MidiEvent& event) { return event.Is(MidiMeta::TrackName); };
    if (!track.name.empty() && std::ranges::none_of(track.events, isName))
        put({.first = std::uint8_t(MidiMeta::TrackName), .data = track.name});
    // Merged tracks have an end of each in their midst, and readers stop at the first.
    for (const auto& event : track.events)
        if (!event.Is(MidiMeta::EndOfTrack)) put(event);
    // Takes the tick of the last event, even if that was an end left out above, so silence after
    // the last note is kept.
    put({.tick = track.events.empty() ? 0 : track.events.back().tick,
         .first = std::uint8_t(MidiMeta::EndOfTrack),
         .data = {}});
    return bytes;
}

// Needs events sorted by tick, or the difference would wrap round.
void CountDeltas(MidiTrack& track) {
    std::uint64_t tick = 0;
    for (auto& event : track.events) {
        event.delta = std::uint32_t(event.tick - tick);
        tick = event.tick;
    }
}

}  // namespace

void MidiTrack::Add(MidiEvent event, bool beforeOthers) {
    // Both searches need sorted events. The lower bound is before the events of the same tick, the
    // upper bound behind them.
    const auto place = beforeOthers ? std::ranges::lower_bound(events, event.tick, {}, &MidiEvent::tick)
                                    : std::ranges::upper_bound(events, event.tick, {}, &MidiEvent::tick);
    events.insert(place, std::move(event));
}

void MidiTrack::AddNote(std::uint64_t tick, std::uint64_t length, int note, int velocity, int channel) {
    const auto first = std::uint8_t(std::clamp(note, 0, 127));
    // At least 1, because a note-on with velocity 0 counts as the end of a note.
    const auto strength = std::uint8_t(std::clamp(velocity, 1, 127));
    const auto on = std::uint8_t(0x90 | (channel & 15)), off = std::uint8_t(0x80 | (channel & 15));
    Add({.tick = tick, .status = on, .first = first, .second = strength, .data = {}}, false);
    // With a note at 0 of length 480 and the same note again at 480, the first end goes before the
    // second start, whichever was added first. A length of 0 becomes 1, or the end would land
    // before its own start.
    Add({.tick = tick + std::max<std::uint64_t>(length, 1), .status = off, .first = first, .data = {}}, true);
}

void MidiTrack::AddMeta(std::uint64_t tick, MidiMeta type, std::string data) {
    // The status keeps its default of 0xFF, which makes this a meta event.
    Add({.tick = tick, .first = std::uint8_t(type), .data = std::move(data)}, false);
}

void MidiTrack::AddTempo(std::uint64_t tick, int microsecondsPerQuarter) {
    std::string data;
    Put(data, std::uint64_t(microsecondsPerQuarter), 3);
    AddMeta(tick, MidiMeta::Tempo, std::move(data));
}

std::optional<MidiFile> ReadMidi(std::string_view bytes, std::string* problem) {
    try {
        if (bytes.size() > largestChart) throw Damaged("the file is too large");
        return ReadFile(Bytes(bytes));
    } catch (const Damaged& damage) {
        if (problem) *problem = damage.what();
        return std::nullopt;
    }
}

std::string WriteMidi(const MidiFile& file) {
    std::string bytes = "MThd";
    // The header holds three numbers of two bytes, hence 6. The first is 0 for a single track and
    // 1 for tracks that sound together.
    Put(bytes, 6, 4);
    Put(bytes, file.tracks.size() == 1 ? 0 : 1, 2);
    Put(bytes, file.tracks.size(), 2);
    Put(bytes, std::uint64_t(file.ticksPerQuarter), 2);
    for (const auto& track : file.tracks) {
        // Written apart first, since its length goes before it.
        const auto events = WriteTrack(track);
        bytes += "MTrk";
        Put(bytes, events.size(), 4);
        bytes += events;
    }
    return bytes;
}

MidiTrack MergeTracks(std::span<const MidiTrack> tracks) {
    MidiTrack merged;
    for (const auto& track : tracks)
        merged.events.insert(merged.events.end(), track.events.begin(), track.events.end());
    // The tracks were appended one behind the other, so a stable sort keeps their order within a
    // tick; a plain sort could mix it up.
    std::ranges::stable_sort(merged.events, {}, &MidiEvent::tick);
    // The deltas copied along still refer to the event before in the old track.
    CountDeltas(merged);
    return merged;
}

}  // namespace engine
