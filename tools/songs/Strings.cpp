#include "Strings.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace songs {
namespace {

struct Way {
    int from = 0, to = 0;  // only slides and traces end on another string than they begin
};

std::vector<Way> WaysOf(const Tile& tile, const Tile* next) {
    if (tile.kind == TileKind::Big) return {{2, 2}};
    if (tile.IsWide()) return {{0, 0}};
    const int first = tile.lane > 0 ? tile.lane : tile.lowest;
    const int last = tile.lane > 0 ? tile.lane : tile.kind == TileKind::Pair ? 2 : tile.highest;
    const bool goesFurther =
        tile.kind == TileKind::Slide && tile.end - tile.start > 1 && tile.highest - tile.lowest > 1;
    const int aside = goesFurther ? 2 : 1;
    const int rise = next && next->key < tile.key ? -aside : aside;
    std::vector<Way> ways;
    for (int lane = first; lane <= last; ++lane) {
        Way way{lane, lane};
        if (tile.kind == TileKind::Slide || tile.kind == TileKind::Trace) {
            const bool fits = lane + rise >= tile.lowest && lane + rise <= tile.highest;
            way.to = tile.toLane > 0 ? tile.toLane : fits ? lane + rise : lane - rise;
        }
        ways.push_back(way);
    }
    return ways;
}

// The strings that a tile takes, a bit each: a pair's other lamp is two further, a big one hangs in the middle.
constexpr unsigned LeftHalf = 0b0011, RightHalf = 0b1100;
unsigned Taken(const Tile& tile, int lane) {
    if (tile.kind == TileKind::Big) return 0b0110;
    if (tile.IsWide()) return 0;  // whichever thumb is free plays it
    if (tile.kind == TileKind::Pair) return lane % 2 == 1 ? 0b0101 : 0b1010;
    return 1u << (lane - 1);
}
double Middle(const Tile& tile, int lane) {
    if (tile.kind == TileKind::Big || tile.IsWide()) return 2.5;
    return tile.kind == TileKind::Pair ? (lane % 2 == 1 ? 2 : 3) : lane;
}

// Where tiles would hang if only their pitch counted, among those that are played around the same time.
std::vector<double> Heights(const std::vector<Tile>& tiles) {
    constexpr double Around = 2;  // seconds
    constexpr int Narrow = 7;     // half tones: a tune that hardly moves stays in the middle
    std::vector<double> heights;
    for (const Tile& tile : tiles) {
        int low = tile.key, high = tile.key;
        for (const Tile& other : tiles) {
            if (std::abs(other.start - tile.start) > Around) continue;
            low = std::min(low, other.key);
            high = std::max(high, other.key);
        }
        heights.push_back(2.5 + 1.5 * (2 * tile.key - low - high) / std::max(high - low, Narrow));
    }
    return heights;
}

// The time in which a thumb that has played one tile has to be at the next.
double TimeBetween(const Tile& tile, const Tile& next) {
    const bool isHeld = tile.end - tile.start > 0.3;
    return next.start - (isHeld ? tile.end - 0.1 : tile.start);
}
bool IsOneThumb(unsigned taken, unsigned next) {
    return ((taken & LeftHalf) && (next & LeftHalf)) || ((taken & RightHalf) && (next & RightHalf));
}

// What a player has against going from one tile to the next: a thumb that has to hurry, then a tune that goes the
// other way.
double Discomfort(const Tile& tile, int lane, const Tile& next, int nextLane) {
    const unsigned taken = Taken(tile, lane), takenNext = Taken(next, nextLane);
    const double time = TimeBetween(tile, next);
    double cost = 0;
    if (IsOneThumb(taken, takenNext)) cost += time < 0.21 ? 20 : time < 0.34 ? 1.6 : time < 0.45 ? 0.6 : 0.1;
    if ((taken & takenNext) && time < 0.4) cost += 20;

    const int rise = next.key - tile.key;
    const double step = Middle(next, nextLane) - Middle(tile, lane);
    if (rise == 0) return cost + 0.6 * std::abs(step);
    if (step == 0) return cost + 1.6;
    if (rise > 0 != step > 0) return cost + 2;
    const int wanted = std::abs(rise) <= 2 ? 1 : std::abs(rise) <= 7 ? 2 : 3;
    return cost + 0.4 * std::abs(std::abs(step) - wanted);
}

// A trill goes to and fro between two strings, and no thumb plays three quick tiles in a row.
double DiscomfortOfThree(const Tile& first, int lane, const Tile& second, int secondLane, const Tile& third,
                         int thirdLane) {
    double cost = (first.key == third.key) != (lane == thirdLane) ? 0.5 : 0;
    const unsigned taken = Taken(second, secondLane);
    if (third.start - first.start < 0.7 && IsOneThumb(Taken(first, lane), taken) &&
        IsOneThumb(taken, Taken(third, thirdLane)))
        cost += 3;
    return cost;
}

}  // namespace

// Of all ways through the song the one with the least discomfort. A trill is known by three tiles, so each is weighed
// with the two before it.
void HangTiles(std::vector<Tile>& tiles) {
    if (tiles.empty()) return;
    const auto heights = Heights(tiles);
    std::vector<std::vector<Way>> ways;
    for (size_t i = 0; i < tiles.size(); ++i)
        ways.push_back(WaysOf(tiles[i], i + 1 < tiles.size() ? &tiles[i + 1] : nullptr));

    struct Best {
        double cost = 1e9;
        size_t before = 0;  // the way of the tile before the last one
    };
    std::vector<std::vector<std::vector<Best>>> best;  // of each tile, by the last one's way and its own
    for (size_t i = 0; i < tiles.size(); ++i) {
        best.emplace_back(i > 0 ? ways[i - 1].size() : 1, std::vector<Best>(ways[i].size()));
        for (size_t way = 0; way < ways[i].size(); ++way) {
            const int lane = ways[i][way].from;
            const double apart = 0.6 * std::abs(Middle(tiles[i], lane) - heights[i]);
            if (i == 0) best[0][0][way].cost = apart;
            for (size_t last = 0; i > 0 && last < ways[i - 1].size(); ++last) {
                const double cost = apart + Discomfort(tiles[i - 1], ways[i - 1][last].to, tiles[i], lane);
                for (size_t before = 0; before < best[i - 1].size(); ++before) {
                    double all = best[i - 1][before][last].cost + cost;
                    if (i > 1)
                        all += DiscomfortOfThree(tiles[i - 2], ways[i - 2][before].to, tiles[i - 1],
                                                 ways[i - 1][last].to, tiles[i], lane);
                    if (all < best[i][last][way].cost) best[i][last][way] = {all, before};
                }
            }
        }
    }

    size_t last = 0, way = 0;
    for (size_t a = 0; a < best.back().size(); ++a)
        for (size_t b = 0; b < best.back()[a].size(); ++b)
            if (best.back()[a][b].cost < best.back()[last][way].cost) last = a, way = b;
    for (size_t i = tiles.size(); i-- > 0;) {
        tiles[i].lane = ways[i][way].from;
        tiles[i].toLane = ways[i][way].to;
        way = std::exchange(last, best[i][last][way].before);
    }
}

}  // namespace songs
