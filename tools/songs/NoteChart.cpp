// note_chart SCORE CHART.mid   makes the chart that the note mode plays: one tempo, and only taps, pairs and holds.
// The game chooses the lanes itself.
#include <cmath>
#include <cstdio>

#include "Chart.h"
#include "Piano.h"

namespace {

constexpr int TicksPerQuarter = 480, MicrosecondsPerQuarter = 500'000;
constexpr double TicksPerSecond = TicksPerQuarter * 1e6 / MicrosecondsPerQuarter;
constexpr int Pitch = 96, TwinPitch = 98, Velocity = 100;  // in the band that the game reads
constexpr long TapTicks = 80;                              // the game holds what is longer than 86
constexpr double ShortestHold = 700 / 475.0;               // units; one is 475 high on the board

engine::MidiFile MakeNoteChart(const songs::Piece& piece) {
    const auto tiles = songs::PlacedTiles(piece);
    engine::MidiTrack track{"notes", {}};
    track.AddTempo(0, MicrosecondsPerQuarter);
    for (size_t i = 0; i < tiles.size(); ++i) {
        const auto& tile = tiles[i];
        // A note that lasts into the next one would swallow it.
        const double end = i + 1 < tiles.size() ? std::min(tile.end, tiles[i + 1].start) : tile.end;
        const long first = std::lround(tile.start * TicksPerSecond);
        const bool isHeld = end - tile.start >= ShortestHold * piece.unit;
        const long length = isHeld ? std::lround(end * TicksPerSecond) - first - 1 : TapTicks;
        track.AddNote(std::uint64_t(first), std::uint64_t(length), Pitch, Velocity);
        if (tile.kind == songs::TileKind::Pair)
            track.AddNote(std::uint64_t(first), std::uint64_t(length), TwinPitch, Velocity);
    }
    return {TicksPerQuarter, {track}};
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: note_chart SCORE CHART.mid\n");
        return 2;
    }
    try {
        const auto piece = songs::ReadScore(argv[1], sounds::ReadFile(argv[1]));
        sounds::WriteFile(argv[2], engine::WriteMidi(MakeNoteChart(piece)));
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
