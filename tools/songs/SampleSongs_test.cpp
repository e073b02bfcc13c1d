// All songs as the build has made them: whoever edits a score learns here what a player would stumble over.
#include <gmock/gmock.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <optional>
#include <sstream>

#include "../sounds/Recording.h"
#include "Chart.h"

namespace songs {
namespace {

struct Music {
    std::vector<float> samples;  // both channels together
    double rate = 0;
    double Seconds() const { return double(samples.size()) / rate; }
};

Music ReadMusic(const std::string& path) {
    SF_INFO info{};
    SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) return {};
    std::vector<float> block(size_t(info.channels) * 4096);
    Music music;
    music.rate = info.samplerate;
    for (sf_count_t frames; (frames = sf_readf_float(file, block.data(), 4096)) > 0;)
        for (sf_count_t i = 0; i < frames; ++i)
            music.samples.push_back(block[size_t(i * info.channels)] + block[size_t(i * info.channels + 1)]);
    sf_close(file);
    return music;
}

// Without decoding, which takes long.
double SecondsOf(const std::string& path) {
    SF_INFO info{};
    SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) return 0;
    sf_close(file);
    return double(info.frames) / info.samplerate;
}

// Above 4 kHz an attack stands out from all that still rings. Energy of each millisecond.
std::vector<double> Attacks(const Music& music) {
    const double w = 2 * M_PI * 4000 / music.rate, alpha = std::sin(w) / (2 * 0.7071), a0 = 1 + alpha;
    const double b0 = (1 + std::cos(w)) / 2 / a0, a1 = -2 * std::cos(w) / a0, a2 = (1 - alpha) / a0;
    std::vector<double> energy(size_t(music.Seconds() * 1000) + 1);
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    for (size_t i = 0; i < music.samples.size(); ++i) {
        const double x = music.samples[i], y = b0 * (x - 2 * x1 + x2) - a1 * y1 - a2 * y2;
        x2 = std::exchange(x1, x);
        y2 = std::exchange(y1, y);
        energy[size_t(double(i) / music.rate * 1000)] += y * y;
    }
    return energy;
}

// How far the steepest rise near a moment is from it, in ms; none where a soft note drowns in what rings.
std::optional<int> DistanceToAttack(const std::vector<double>& energy, double time) {
    const auto mean = [&](int from, int to) {
        double all = 1e-9;
        for (int i = std::max(from, 0); i < std::min(to, int(energy.size())); ++i) all += energy[size_t(i)];
        return all / (to - from);
    };
    const int at = int(std::lround(time * 1000));
    std::optional<int> found;
    double steepest = 5;
    for (int i = at - 30; i <= at + 30; ++i) {
        const double rise = mean(i, i + 2) / mean(i - 8, i);
        if (rise > steepest) found = i - at;
        steepest = std::max(steepest, rise);
    }
    return found;
}

// Where the songs of the package lie, and those that only the stand-in has.
struct Shelf {
    std::string scores, covers, table;  // in data/
    std::string music;                  // in build/data/
};
const Shelf Packaged{"/songs/", "/art/covers/", "/text/song-metadata.tsv", "/cached_songs/"};
const Shelf Served{"/standin/songs/", "/standin/covers/", "/standin/more-songs.tsv", "/standin/songs/"};

class SampleSongs : public testing::TestWithParam<std::string> {
protected:
    const std::string name = GetParam();
    const Shelf shelf = std::filesystem::exists(DATA + Packaged.scores + name + ".score") ? Packaged : Served;
    const Piece piece = ReadScore(name, sounds::ReadFile(DATA + shelf.scores + name + ".score"));
    const std::vector<Tile> tiles = PlacedTiles(piece);
    const std::string musicFile = BUILT + shelf.music + name + ".ogg";
};

TEST_P(SampleSongs, TilesFallWithTheirNotes) {
    const auto energy = Attacks(ReadMusic(musicFile));
    int clear = 0, late = 0;
    for (const Tile& tile : tiles)
        if (const auto distance = DistanceToAttack(energy, tile.start)) {
            ++clear;
            late += std::abs(*distance) > 7;  // which a soft low string needs
        }
    EXPECT_GE(clear, 25);
    EXPECT_LE(late, 2) << "of " << clear;
}

TEST_P(SampleSongs, TwoThumbsCanPlayThem) {
    // Three stars lie six tiles apart or more.
    EXPECT_GE(tiles.size(), 40u);
    for (size_t i = 1; i < tiles.size(); ++i) {
        const double gap = tiles[i].start - tiles[i - 1].start;
        EXPECT_GE(gap, 0.17) << "at " << tiles[i].start << " s";
        EXPECT_GE(tiles[i].start - tiles[i - 1].end, 0.05) << "at " << tiles[i].start << " s";
        if (tiles[i].IsWide() || tiles[i - 1].IsWide()) continue;
        if (gap < 0.4) EXPECT_NE(tiles[i].lane, tiles[i - 1].toLane) << "at " << tiles[i].start;
        if (gap >= 0.21) continue;
        EXPECT_NE(tiles[i].kind, TileKind::Pair) << "at " << tiles[i].start;
        EXPECT_NE(tiles[i].lane <= 2, tiles[i - 1].toLane <= 2) << "at " << tiles[i].start;
    }
}

TEST_P(SampleSongs, NobodyWaits) {
    const double seconds = SecondsOf(musicFile);
    EXPECT_GT(seconds, name == "first-light" ? 24 : 45);
    EXPECT_LT(seconds, 90);
    EXPECT_GE(tiles.front().start, 0.5);
    EXPECT_LE(tiles.front().start, 1.2);
    const double rest = seconds - tiles.back().end;
    const double forCoins = name == "first-light" ? 0 : 8 * piece.unit;
    EXPECT_GT(rest, std::max(1.0, forCoins - 0.01));
    EXPECT_LT(rest, std::max(2.3, forCoins + 0.1));
}

// The music ends soon after the last tile, so the last note needs one.
TEST_P(SampleSongs, TheLastNoteSoundsBeforeTheMusicFades) {
    EXPECT_GT(SecondsOf(musicFile) - 1.5 - piece.notes.back().start, 0.75);
}

TEST_P(SampleSongs, MoodsComeEarlyAndTheChorusIsRare) {
    const auto hasMood = [](const Tile& tile) { return tile.mood >= 0; };
    EXPECT_LE(std::ranges::find_if(tiles, hasMood) - tiles.begin(), 20);
    double chorus = 0;
    int mood = 0;
    for (size_t i = 0; i < tiles.size(); ++i) {
        if (hasMood(tiles[i])) mood = tiles[i].mood;
        if (mood == 4) chorus += (i + 1 < tiles.size() ? tiles[i + 1].start : tiles[i].end) - tiles[i].start;
    }
    EXPECT_GT(chorus, 0);
    EXPECT_LE(chorus, SecondsOf(musicFile) / 4);
    if (name != "first-light") EXPECT_GE(std::ranges::count(tiles, true, &Tile::isStrong), 2);
}

// The list of songs tells how quickly tiles fall before the chart is read.
TEST_P(SampleSongs, StandInTheListAsTheyAre) {
    std::istringstream table(sounds::ReadFile(DATA + shelf.table));
    std::string header, row;
    std::getline(table, header);
    while (std::getline(table, row) && row.find("/" + name + ".mid") == row.npos) continue;
    const auto cell = [&](const std::string& column) {
        std::istringstream names(header), cells(row);
        std::string one, value;
        while (std::getline(names, one, '\t') && std::getline(cells, value, '\t'))
            if (one == column) return std::atof(value.c_str());
        return 0.0;
    };
    EXPECT_EQ(cell("NoteTimeUnit"), std::round(piece.unit * 1000));
    EXPECT_EQ(cell("beginDistanceBySecond"), std::round(475 / piece.unit));
    EXPECT_TRUE(std::filesystem::exists(DATA + shelf.covers + name + ".svg"));
}

TEST(SlowSongs, LeaveOnePointerTheTimeToMove) {
    for (const std::string name : {"lullaby", "morning-mood", "new-world-largo", "air"}) {
        const Piece piece = ReadScore(name, sounds::ReadFile(DATA + Packaged.scores + name + ".score"));
        const auto tiles = PlacedTiles(piece);
        EXPECT_TRUE(piece.secondVoice.empty()) << name;
        EXPECT_EQ(std::ranges::count(tiles, TileKind::Pair, &Tile::kind), 0) << name;
        for (size_t i = 1; i < tiles.size(); ++i)
            EXPECT_GT(tiles[i].start - tiles[i - 1].start, 0.399) << name << " at " << tiles[i].start << " s";
    }
}

// All that players can choose; the warm-up of a tutorial is only two lines long.
std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const Shelf& shelf : {Packaged, Served})
        for (const auto& entry : std::filesystem::directory_iterator(DATA + shelf.scores))
            if (entry.path().extension() == ".score" && entry.path().stem() != "warm-up")
                names.push_back(entry.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}

INSTANTIATE_TEST_SUITE_P(All, SampleSongs, testing::ValuesIn(Names()), [](const auto& name) {
    std::string word = name.param;
    std::replace(word.begin(), word.end(), '-', '_');
    return word;
});

}  // namespace
}  // namespace songs
