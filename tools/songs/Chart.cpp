#include "Chart.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Strings.h"

namespace songs {
namespace {

constexpr int TicksPerQuarter = 480;
constexpr double TicksPerSecond = 960;  // at 120 quarters a minute, with which every chart begins
constexpr int LowestLane = 96;

constexpr double TapLength = 0.6;     // in units, as everything below
constexpr double Breath = 0.4;        // between the end of a held tile and the next one
constexpr double ShortestHold = 2.2;  // what is shorter is tapped
constexpr double BigTapLength = 0.75;
constexpr double Closest = 0.93;     // music that breathes may hurry a little
constexpr double ThumbsMeet = 0.24;  // seconds: an accent that follows sooner is for one thumb, the other is still busy
constexpr int Overlap = 24;          // ticks by which the parts of a slide hang together

constexpr int Plain = 80, Twin = 110, Special = 127;

int FlickVelocity(char direction) {
    switch (direction) {
        case 'v':
            return 96;
        case '<':
            return 97;
        case '^':
            return 98;
        default:
            return 99;
    }
}

std::string Where(const Piece& piece, const Tile& tile) {
    return fmt::format("{}:{}, bar {}: ", piece.file, tile.place.line, tile.place.bar);
}

// Where nobody wrote tiles, the right hand may be too quick: the notes that carry the beat stay.
std::vector<Tile> Thinned(const Piece& piece) {
    std::vector<Tile> kept;
    for (int weight = 5; weight >= 0; --weight)
        for (const Tile& tile : piece.tiles) {
            if ((tile.followsMelody ? tile.weight : 5) != weight) continue;
            const bool crowded =
                tile.followsMelody && std::any_of(kept.begin(), kept.end(), [&](const Tile& other) {
                    if (!other.followsMelody && other.start < tile.start && other.end > tile.start + 0.001) return true;
                    return std::abs(other.start - tile.start) < Closest * piece.UnitAt(tile.start);
                });
            if (!crowded) kept.push_back(tile);
        }
    std::stable_sort(kept.begin(), kept.end(), [](const Tile& a, const Tile& b) { return a.start < b.start; });
    return kept;
}

}  // namespace

std::vector<Tile> PlacedTiles(const Piece& piece) {
    std::vector<Tile> tiles = Thinned(piece);
    std::string faults;
    const auto complain = [&](const Tile& tile, const std::string& text) {
        faults += (faults.empty() ? "" : "\n") + Where(piece, tile) + text;
    };

    for (size_t i = 0; i < tiles.size(); ++i) {
        Tile& tile = tiles[i];
        const Tile* next = i + 1 < tiles.size() ? &tiles[i + 1] : nullptr;
        const double room = next ? next->start - tile.start : 1e9;
        const double unit = piece.UnitAt(tile.start);
        if (room < Closest * unit)
            complain(tile, fmt::format("the next tile follows after {:.0f} ms, closer than a unit", room * 1000));

        const bool isHurried = i > 0 && tile.start - tiles[i - 1].start < ThumbsMeet;
        if (tile.kind == TileKind::Pair && tile.followsMelody && isHurried) tile.kind = TileKind::Tap;

        double length = (std::min(tile.end - tile.start, room) / unit - Breath) * unit;
        if (tile.kind == TileKind::Big) {
            // A tap more than asked for, each directly behind the other.
            length = std::min(length, (tile.taps + 1) * BigTapLength * unit);
            if (length < (tile.taps + 1) * 0.5 * unit) complain(tile, "a big tile needs more time for its taps");
        } else if (tile.kind == TileKind::Slide) {
            if (length < ShortestHold * unit) complain(tile, "a slide has to be held longer");
        } else if (tile.kind == TileKind::Flick || length < ShortestHold * unit) {
            length = TapLength * unit;
        }
        tile.end = tile.start + length;
    }
    if (!faults.empty()) throw Fault(faults);
    HangTiles(tiles);
    return tiles;
}

namespace {

// Ticks of a chart go with its tempo, which the board follows. It changes only where a tile begins.
class Clock {
public:
    Clock(const Piece& piece, const std::vector<Tile>& tiles, engine::MidiTrack& track) {
        double closest = 0;  // no tiles need the board to be quicker
        for (size_t i = 1; i < tiles.size() && !piece.paces.empty(); ++i) {
            const double gap = tiles[i].start - tiles[i - 1].start;
            closest = i == 1 ? gap : std::min(closest, gap);
        }
        Change(0, 1, track);
        for (const Tile& tile : tiles) {
            const double factor = piece.unit / std::max(piece.UnitAt(tile.start), closest);
            if (std::abs(factor / changes.back().factor - 1) > 0.02) Change(tile.start, factor, track);
        }
    }
    double Ticks(double time) const {
        size_t i = changes.size() - 1;
        while (i > 0 && changes[i].time > time) --i;
        return changes[i].tick + (time - changes[i].time) * TicksPerSecond * changes[i].factor;
    }

private:
    // What the file can't say exactly is taken as its reader will.
    void Change(double time, double factor, engine::MidiTrack& track) {
        const double tick = std::round(changes.empty() ? 0 : Ticks(time)), beat = std::round(500000 / factor);
        if (!changes.empty()) {
            const auto& last = changes.back();
            time = last.time + (tick - last.tick) / TicksPerSecond / last.factor;
        }
        track.AddTempo(std::uint64_t(tick), int(beat));
        changes.push_back({time, tick, 500000 / beat});
    }

    struct Tempo {
        double time, tick, factor;
    };
    std::vector<Tempo> changes;
};

}  // namespace

engine::MidiFile MakeChart(const Piece& piece) {
    const auto tiles = PlacedTiles(piece);
    engine::MidiTrack track;
    track.name = "main2";  // in which tiles keep their lanes
    const double milliseconds = piece.unit * 1000;
    const Clock clock(piece, tiles, track);
    track.AddMeta(0, engine::MidiMeta::Text,
                  fmt::format(R"({{"noteTimeUnit":{:g},"beginDistanceBySecond":{:g}}})", milliseconds,
                              std::round(475 / piece.unit)));

    const auto add = [&](double start, double end, int lane, int velocity, int longer = 0) {
        const auto from = std::llround(clock.Ticks(start)), to = std::llround(clock.Ticks(end)) + longer;
        track.AddNote(std::uint64_t(from), std::uint64_t(to - from), LowestLane + lane - 1, velocity);
    };
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Tile& tile = tiles[i];
        const double length = tile.end - tile.start;
        switch (tile.kind) {
            case TileKind::Tap:
                add(tile.start, tile.end, tile.lane, Plain);
                break;
            case TileKind::Pair:
                add(tile.start, tile.end, tile.lane, Twin);
                break;
            case TileKind::Flick:
                add(tile.start, tile.end, tile.lane, FlickVelocity(tile.flick));
                break;
            case TileKind::Slide: {
                const double middle = tile.start + 0.6 * length;
                add(tile.start, middle, tile.lane, Special, Overlap);
                add(middle, tile.end, tile.toLane, Special);
                break;
            }
            case TileKind::Big: {
                // On a pitch that the next tile hasn't got, else that one would count among the taps.
                const int lane = i + 1 < tiles.size() && tiles[i + 1].lane == 2 ? 3 : 2;
                for (int tap = 0; tap <= tile.taps; ++tap)
                    add(tile.start + length * tap / (tile.taps + 1), tile.start + length * (tap + 1) / (tile.taps + 1),
                        lane, Special);
                break;
            }
        }
    }
    return {TicksPerQuarter, {track}};
}

}  // namespace songs
