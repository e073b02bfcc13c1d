#include "Chart.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Strings.h"

namespace songs {
namespace {

constexpr int TicksPerQuarter = 480;
constexpr double TicksPerSecond = 960;              // at 120 quarters a minute, with which every chart begins
constexpr int LowestLane = 96, LowestSupport = 84;  // pitches

constexpr double TapLength = 0.6;     // in units, as everything below
constexpr double Breath = 0.4;        // between the end of a held tile and the next one
constexpr double ShortestHold = 2.2;  // what is shorter is tapped
constexpr double BigTapLength = 0.75;
constexpr double Closest = 0.93;     // music that breathes may hurry a little
constexpr double ThumbsMeet = 0.24;  // seconds: an accent that follows sooner is for one thumb, the other is still busy
constexpr int Overlap = 24;          // ticks by which the parts of a slide hang together

constexpr double ShortestSwing = 0.55;  // seconds in which a wavy tile goes from one string to the other
constexpr double ShortestWave = 3.2;    // to and fro once: three notes, and each has to be a long one
constexpr double ShortestRun = 2;       // of a trace, in one lane
constexpr double ShortestRapid = 1.5;   // seconds
constexpr double AfterRapid = 3;        // rest, for whoever taps on would lose the run

// Velocities.
constexpr int Strong = 20, Wide = 70, Plain = 80, Wave = 89, Trace = 90, Twin = 110, Special = 127;
constexpr int Moods[] = {20, 60, 85, 110, 127};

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

class Faults {
public:
    explicit Faults(const Piece& piece) : piece(piece) {}
    void At(const Tile& tile, const std::string& text) { Add(Where(piece, tile) + text); }
    void InBar(int bar, const std::string& text) {
        Add(fmt::format("{}, bar {} as played: {}", piece.file, bar, text));
    }
    void Throw() const {
        if (!all.empty()) throw Fault(all);
    }

private:
    void Add(const std::string& text) { all += (all.empty() ? "" : "\n") + text; }

    const Piece& piece;
    std::string all;
};

// In seconds; `room` is the time until the next tile.
double LengthOf(const Tile& tile, double room, double unit, Faults& faults) {
    double length = (std::min(tile.end - tile.start, room) / unit - Breath) * unit;
    switch (tile.kind) {
        case TileKind::Big:
            // A tap more than asked for, each directly behind the other.
            length = std::min(length, (tile.taps + 1) * BigTapLength * unit);
            if (length < (tile.taps + 1) * 0.5 * unit) faults.At(tile, "a big tile needs more time for its taps");
            return length;
        case TileKind::Slide:
            if (length < ShortestHold * unit) faults.At(tile, "a slide has to be held longer");
            return length;
        case TileKind::Wavy:
            if (length < ShortestWave * unit) faults.At(tile, "a wavy tile has to be held longer");
            return length;
        case TileKind::Trace:
            if (length < double(std::max<size_t>(tile.path.size(), 1) + 1) * ShortestRun * unit)
                faults.At(tile, "a trace needs two units in each lane");
            return length;
        case TileKind::Rapid:
            length = std::min(tile.end - tile.start, room - AfterRapid * unit);
            if (length < ShortestRapid) faults.At(tile, "rapid taps need 1.5 s, and then three units of rest");
            return length;
        case TileKind::Tap:
        case TileKind::Pair:
            if (length >= ShortestHold * unit) return length;
            [[fallthrough]];
        case TileKind::Flick:
        case TileKind::WideTap:
        case TileKind::WideFlick:
            break;
    }
    return TapLength * unit;
}

double EndOfSecondVoice(const Piece& piece, const Tile& held) { return held.end - Breath * piece.UnitAt(held.start); }

// One thumb holds the second voice, so the tune keeps to the other half.
void LeaveHalf(const Piece& piece, const Tile& held, std::vector<Tile>& tiles, Faults& faults) {
    const double unit = piece.UnitAt(held.start), end = EndOfSecondVoice(piece, held);
    if (end - held.start < ShortestHold * unit) faults.At(held, "a second voice has to be held longer");
    bool isMet = false;
    for (Tile& tile : tiles) {
        if (tile.end < held.start - 0.3 * unit || tile.start > end + 0.3 * unit) continue;
        isMet |= tile.start > held.start - 0.001 && tile.start < end;
        tile.lowest = held.lane == 1 ? 3 : 1;
        tile.highest = tile.lowest + 1;
        if (tile.kind == TileKind::Pair && tile.followsMelody) tile.kind = TileKind::Tap;
        const auto isTaken = [&](int lane) { return lane > 0 && (lane < tile.lowest || lane > tile.highest); };
        if (tile.kind == TileKind::Pair || tile.kind == TileKind::Big || tile.IsWide() || isTaken(tile.lane) ||
            isTaken(tile.toLane) || std::ranges::any_of(tile.path, isTaken))
            faults.At(tile, "this tile needs the thumb that holds the second voice");
    }
    if (!isMet) faults.At(held, "no tile begins beside this second voice");
}

// The game takes any four notes in a row that are flicked the same way for one wide tile.
void CheckFlicks(const std::vector<Tile>& tiles, Faults& faults) {
    int inRow = 0;
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Tile& tile = tiles[i];
        if (i > 0 && tile.flick != tiles[i - 1].flick) inRow = 0;
        if ((tile.kind == TileKind::WideFlick && inRow > 0) || (tile.kind == TileKind::Flick && inRow == 3))
            faults.At(tile, "flicked the same way as the tiles before, it would merge with them");
        inRow = tile.kind == TileKind::Flick ? inRow + 1 : 0;
    }
}

void MarkBars(const Piece& piece, std::vector<Tile>& tiles, Faults& faults) {
    for (const auto& [bar, mood] : piece.moods) {
        const auto tile = std::ranges::find(tiles, bar, &Tile::measure);
        if (tile == tiles.end() || tile == tiles.begin())
            faults.InBar(bar, "a mood begins with a tile, and not with the song's first");
        else
            tile->mood = mood;
    }
    for (const int bar : piece.strongBars) {
        const auto tile = std::ranges::find_if(
            tiles, [bar](const Tile& one) { return one.measure == bar && one.kind == TileKind::Tap; });
        if (tile == tiles.end())
            faults.InBar(bar, "there is no plain tile to be a strong one");
        else
            tile->isStrong = true;
    }
}

// A wave stays under one thumb, and ends where it began.
void LayPath(Tile& tile, double unit) {
    if (tile.kind == TileKind::Trace && tile.path.empty()) tile.path = {tile.toLane};
    if (tile.kind != TileKind::Wavy) return;
    const int waves = std::max(int((tile.end - tile.start) / std::max(ShortestSwing, 1.6 * unit) / 2), 1);
    const int beside = tile.lane % 2 == 1 ? tile.lane + 1 : tile.lane - 1;
    for (int i = 0; i < waves; ++i) tile.path.insert(tile.path.end(), {beside, tile.lane});
}

}  // namespace

std::vector<Tile> PlacedTiles(const Piece& piece) {
    std::vector<Tile> tiles = Thinned(piece);
    Faults faults(piece);
    for (size_t i = 0; i < tiles.size(); ++i) {
        Tile& tile = tiles[i];
        const double room = i + 1 < tiles.size() ? tiles[i + 1].start - tile.start : 1e9;
        const double unit = piece.UnitAt(tile.start);
        if (room < Closest * unit)
            faults.At(tile, fmt::format("the next tile follows after {:.0f} ms, closer than a unit", room * 1000));

        const bool isHurried = i > 0 && tile.start - tiles[i - 1].start < ThumbsMeet;
        if (tile.kind == TileKind::Pair && tile.followsMelody && isHurried) tile.kind = TileKind::Tap;
        tile.end = tile.start + LengthOf(tile, room, unit, faults);
    }
    for (const Tile& held : piece.secondVoice) LeaveHalf(piece, held, tiles, faults);
    CheckFlicks(tiles, faults);
    MarkBars(piece, tiles, faults);
    faults.Throw();
    HangTiles(tiles);
    for (Tile& tile : tiles) LayPath(tile, piece.UnitAt(tile.start));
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
                  fmt::format(R"({{"noteTimeUnit":{:g},"beginDistanceBySecond":{:g},"canMovePerfectLine":true}})",
                              milliseconds, std::round(475 / piece.unit)));

    const auto write = [&](engine::MidiTrack& to, double start, double end, int pitch, int velocity, int longer = 0) {
        const auto first = std::llround(clock.Ticks(start)), last = std::llround(clock.Ticks(end)) + longer;
        to.AddNote(std::uint64_t(first), std::uint64_t(last - first), pitch, velocity);
    };
    const auto add = [&](double start, double end, int lane, int velocity, int longer = 0) {
        write(track, start, end, LowestLane + lane - 1, velocity, longer);
    };
    engine::MidiTrack support{"support", {}}, relation{"relation", {}};
    for (const Tile& held : piece.secondVoice)
        write(support, held.start, EndOfSecondVoice(piece, held), LowestSupport + held.lane - 1, Plain);
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Tile& tile = tiles[i];
        const double length = tile.end - tile.start;
        if (tile.mood >= 0) write(relation, tile.start, tile.end, 0, Moods[tile.mood]);
        switch (tile.kind) {
            case TileKind::Tap:
                add(tile.start, tile.end, tile.lane, tile.isStrong ? Strong : Plain);
                break;
            case TileKind::Pair:
                add(tile.start, tile.end, tile.lane, Twin);
                break;
            case TileKind::Flick:
                add(tile.start, tile.end, tile.lane, FlickVelocity(tile.flick));
                break;
            case TileKind::WideTap:
            case TileKind::WideFlick:
            case TileKind::Rapid:
                for (int lane = 1; lane <= 4; ++lane)
                    add(tile.start, tile.end, lane,
                        tile.kind == TileKind::WideFlick ? FlickVelocity(tile.flick) : Wide);
                break;
            case TileKind::Wavy:
            case TileKind::Trace: {
                // The parts of a wave touch, those of a trace overlap.
                const size_t parts = tile.path.size() + 1;
                const auto begin = [&](size_t part) { return tile.start + length * double(part) / double(parts); };
                const bool isTrace = tile.kind == TileKind::Trace;
                for (size_t part = 0; part < parts; ++part)
                    add(begin(part), begin(part + 1), part == 0 ? tile.lane : tile.path[part - 1],
                        isTrace ? Trace : Wave, isTrace && part + 1 < parts ? Overlap : 0);
                break;
            }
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
    engine::MidiFile chart{TicksPerQuarter, {track}};
    for (const auto& more : {support, relation})
        if (!more.events.empty()) chart.tracks.push_back(more);
    return chart;
}

}  // namespace songs
