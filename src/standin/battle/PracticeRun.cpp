/*
 * Works out a practice player's whole run when it is constructed, and afterwards only looks it up.
 * The constructor takes the song's tile times, draws the tile he misses, and adds up points for
 * the tiles before it. ScoreAt then searches those hits, so asking twice for one moment gives the
 * same score.
 */
#include "standin/battle/PracticeRun.h"

#include <map>

#include "engine/data/Midi.h"
#include "standin/Songs.h"

namespace standin {
namespace {

// When the tiles of a chart begin. Notes that begin together are one tile.
std::vector<double> TileTimes(const std::string& link) {
    std::vector<double> times;
    const auto chart = ReadMidi(Songs::File(link.substr(link.rfind('/') + 1)).body);
    if (!chart || chart->tracks.empty()) return times;
    double time = 0, quarter = 0.5;
    for (const auto& event : chart->tracks[0].events) {
        // A delta counts in the tempo that held before its event, hence the tempo is changed after
        // this line. With 480 ticks to a quarter of 0.5 seconds, a delta of 240 adds 0.25.
        time += event.delta * quarter / chart->ticksPerQuarter;
        if (event.Is(MidiMeta::Tempo)) quarter = event.MicrosecondsPerQuarter() / 1e6;
        if (event.IsNoteOn() && (times.empty() || time > times.back())) times.push_back(time);
    }
    return times;
}

const std::vector<double>& TileTimesOfSong(int id) {
    static std::map<const Song*, std::vector<double>> known;
    const auto* song = Songs::Find(id);
    // Unknown ids share the entry of the null song. A song without a usable chart gets 90 even
    // tiles, so the result is not empty and front() and back() may be used.
    auto& times = known[song];
    if (times.empty() && song) times = TileTimes((*song)["Midi"]);
    if (times.empty())
        for (int tile = 1; tile <= 90; ++tile) times.push_back(tile * 0.5);
    return times;
}

}  // namespace

PracticeRun::PracticeRun(int songId, int skill, RandomSource& random) {
    struct Skill {
        float perfect;   // the share of his hits
        float from, to;  // where he falls, in passes
    };
    constexpr Skill skills[] = {{0.4f, 0.25f, 0.5f}, {0.6f, 0.5f, 1}, {0.8f, 1, 2}};
    constexpr double secondPassSpeed = 1.25, rest = 3;
    constexpr double leadIn = 2.5;  // from the end of the countdown until a board's first tile is due

    const auto& own = skills[skill];
    const auto& times = TileTimesOfSong(songId);
    // Indices from times.size() on mean the second pass. With the 90 even tiles, tile 90 is due at
    // 45 + 3 + 0.5 / 1.25 = 48.4, and 50.4 once the lead-in is added and the first tile's 0.5
    // taken off.
    const auto timeOf = [&](std::size_t tile) {
        const double time =
            tile < times.size() ? times[tile] : times.back() + rest + times[tile - times.size()] / secondPassSpeed;
        return leadIn + time - times.front();
    };
    // Capped at the last tile of the second pass, the highest index that timeOf can take.
    const auto missed =
        std::min(std::size_t(random.Float(own.from, own.to) * float(times.size())), 2 * times.size() - 1);
    int total = 0;
    for (std::size_t tile = 0; tile < missed; ++tile) {
        total += random.Chance(own.perfect) ? 5 : random.Chance(0.5f) ? 3 : 2;
        hits.push_back({timeOf(tile), total});
    }
    fallsAt = timeOf(missed);
}

int PracticeRun::ScoreAt(double seconds) const {
    // Finds the first hit after the moment; the one before it holds the running total. A hit at
    // exactly that moment counts.
    const auto next = std::ranges::upper_bound(hits, std::min(seconds, fallsAt), {}, &Hit::time);
    return next == hits.begin() ? 0 : std::prev(next)->total;
}

}  // namespace standin
