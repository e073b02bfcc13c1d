/*
 * Pairs the note-on and note-off events of a track into notes with lengths, and turns tempo events
 * into a table that converts ticks to seconds. ReadNotes keeps a stack of open notes per note
 * number, so nested notes of one number close from the inside out. TempoMap adds up the elapsed
 * seconds once, when it is built, and At then needs one binary search.
 */
#include "songs/charts/ChartEvents.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace songs {

namespace {

constexpr std::uint64_t LastTick = 1 << 30;
constexpr std::size_t MostNotes = 20'000;

}  // namespace

std::vector<WrittenNote> ReadNotes(const std::vector<MidiEvent>& events) {
    // Looks at the last event alone, so it relies on ascending ticks. The limit of 2^30 lets the
    // ticks be narrowed to int below.
    if (!events.empty() && events.back().tick > LastTick) throw std::length_error("the chart is too long");
    std::vector<WrittenNote> notes;
    std::vector<WrittenNote> open[128];
    for (const auto& event : events) {
        auto& same = open[event.Note() & 127];
        if (event.IsNoteOn()) {
            same.push_back({event.Note(), event.Velocity(), int(event.tick), 0});
        } else if (event.IsNoteOff()) {
            if (same.empty()) throw std::invalid_argument(Format("note {0} ends without a beginning", event.Note()));
            if (notes.size() == MostNotes) throw std::length_error("the chart has too many notes");
            auto& note = notes.emplace_back(same.back());
            note.length = int(event.tick) - note.begin;
            same.pop_back();
        }
    }
    for (const auto& same : open)
        if (!same.empty())
            Log::Warning(Format("note {0} at tick {1} never ends: left out", same[0].number, same[0].begin));
    return notes;
}

TempoMap::TempoMap(const std::vector<MidiEvent>& events, int ticksPerQuarter) {
    for (const auto& event : events)
        if (event.Is(MidiMeta::Tempo))
            changes.push_back(
                {std::int64_t(event.tick), float(event.MicrosecondsPerQuarter()) / 1'000'000 / float(ticksPerQuarter)});
    if (changes.empty()) throw std::invalid_argument("the chart has no tempo");
    // Stable, so of several tempos at one tick the last one read wins: At takes the last change
    // that is not after its tick, and equal ticks add 0 seconds.
    std::ranges::stable_sort(changes, {}, &Change::tick);
    for (std::size_t i = 0; i < changes.size(); ++i) {
        auto& change = changes[i];
        if (change.secondsPerTick <= 0) throw std::invalid_argument("the tempo of the chart is 0");
        if (i == 0) continue;
        const auto& before = changes[i - 1];
        // With 96 ticks to the quarter and 500000 microseconds from tick 0 on, a change at tick
        // 192 lies at 1.0 s.
        change.seconds = before.seconds + double(before.secondsPerTick) * double(change.tick - before.tick);
    }
}

TempoMap::Moment TempoMap::At(std::int64_t tick) const {
    const auto next = std::ranges::upper_bound(changes, tick, {}, &Change::tick);
    if (next == changes.begin()) return {};
    const auto& change = *std::prev(next);
    return {float(change.seconds) + change.secondsPerTick * float(tick - change.tick), change.secondsPerTick};
}

}  // namespace songs
