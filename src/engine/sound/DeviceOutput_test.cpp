#include "engine/sound/DeviceOutput.h"

#include "engine/sound/MusicPlayer.h"
#include "engine/testing/SoundTest.h"

namespace engine {
namespace {

using namespace test_sounds;

constexpr double Never = std::numeric_limits<double>::infinity();

// A card that runs 100 ppm too fast and asks for its samples up to 8 ms late, as real ones do.
class Card final : public DeviceOutput {
public:
    void RunUntil(double newHost) {
        std::array<float, 2 * bufferFrames> block;
        while (true) {
            const double due = pluggedAt + double(heard.size()) / (rate * 1.0001);
            const double late = heard.size() / bufferFrames % 7 == 0 ? 0.0002 : 0.008 * Chance();
            if (due + late > newHost) break;
            host = std::max(host, due + late);
            Fill(block.data(), bufferFrames);
            for (int i = 0; i < bufferFrames; ++i) heard.push_back(block[2 * i]);
        }
        host = newHost;
    }
    void Plug(double at) {
        pluggedAt = at;
        heard.clear();
    }
    double Chance() { return (seed = seed * 1664525 + 1013904223) / 4294967296.0; }
    // What leaves the card now; the bufferFrames that was mixed last comes after it.
    float Heard() const { return heard[size_t((host - pluggedAt) * 1.0001 * rate) - bufferFrames]; }

    double host = 0;
    double pluggedAt = 0;
    std::vector<float> heard;  // since then

protected:
    double Host() const override { return host; }

private:
    uint32_t seed = 5;
};

// A ruler that is folded every ten seconds, so that its marks stay fine: it tells by each sample how far it lies in the
// sound, if one knows about where that is.
constexpr double Fold = 10;

WaveformPointer FoldedRuler(double seconds) {
    std::vector<float> samples(size_t(seconds * rate));
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = float(0.9 * std::abs(std::remainder(double(i) / rate, 2 * Fold)) / Fold);
    return std::make_shared<Waveform>(rate, 1, samples);
}

double PlaceNear(double place, float sample) {
    const double fold = std::round(place / (2 * Fold)) * 2 * Fold, from = sample / 0.9 * Fold;
    return place < fold ? fold - from : fold + from;
}

// The board never asks where the music is: it sums up its own frames. Where the clock says that it was cut, the frame
// doesn't count and the music is placed anew.
class Board {
public:
    Board() {
        auto owned = std::make_unique<Card>();
        card = owned.get();
        Sound::Open(std::move(owned));
        music.SetSound(FoldedRuler(250));
    }
    ~Board() { Sound::Close(); }

    void Frame(double step) {
        const double last = frameBegan;
        card->RunUntil(last + step);
        frameBegan = card->host;
        Time::Advance(frameBegan - last, frameBegan);
        Sound::BeginFrame();
        if (music.IsPlaying()) {
            if (Time::Cut() == 0) {
                time += Time::SmoothDelta();
            } else {
                music.Seek(time);
                ++cuts;
            }
        }
        card->RunUntil(card->host + 0.004 * card->Chance());  // the game's own work
    }
    void Run(double seconds) {
        for (const double end = card->host + seconds; card->host < end;)
            Frame(1 / 60. + 0.004 * (card->Chance() - 0.5));
    }
    void Begin() {
        music.Seek(time);
        music.Play();
    }
    double Apart() const {
        constexpr double lag = 2. * buffer / rate;
        const double place = time + card->Now() - Time::Device() - lag;
        return std::abs(place - PlaceNear(place, card->Heard()));
    }

    Card* card;
    Playback music;
    double time = 0, frameBegan = 0;
    int cuts = 0;
};

TEST(DeviceOutput, BoardAndMusicStayTogether) {
    Board board;
    double worst = 0, worstPosition = 0;
    for (int frame = 0; frame < 240 * 60; ++frame) {
        board.Frame(frame % 500 == 0 ? 3 / 60. : 1 / 60. + 0.004 * (board.card->Chance() - 0.5));
        if (frame % 1000 == 90) board.music.Pause();
        if (frame % 1000 == 100) board.Begin();
        if (board.music.IsPlaying() && frame % 1000 > 110) {
            worst = std::max(worst, board.Apart());
            const double position = board.music.Position();
            worstPosition = std::max(worstPosition, std::abs(position - PlaceNear(position, board.card->Heard())));
        }
    }
    EXPECT_LT(worst, 0.002);
    EXPECT_LT(worstPosition, 0.002);
    EXPECT_EQ(board.cuts, 0);
}

// The player hears nothing for a while, and notices nothing else.
TEST(DeviceOutput, PlayGoesOnWhileTheCardIsPulledOut) {
    Board board;
    Card& card = *board.card;
    card.Plug(Never);
    board.Run(1);
    board.Begin();
    board.Run(5);
    EXPECT_NEAR(board.time, 5, 0.1) << "no card from the start";
    for (const double absence : {0.3, 4., 60.}) {
        card.Plug(card.host);
        board.Run(4);
        EXPECT_LT(board.Apart(), 0.002);
        card.Plug(Never);
        const double before = board.time - card.host;
        board.Run(absence);
        EXPECT_NEAR(board.time - card.host, before, 0.02);
        EXPECT_NEAR(board.music.Position(), board.time, 0.05);
    }
    EXPECT_EQ(board.cuts, 0);

    Playback shortOne;
    shortOne.SetSound(Ruler(0.2));
    shortOne.PlayAtOnce();
    board.Run(0.5);
    EXPECT_TRUE(shortOne.HasEnded());
}

// The program stood still, card and all: the board stays where it was, and the music comes back to it.
TEST(DeviceOutput, MusicIsBackAfterAnHourOfSleep) {
    for (const bool hasCard : {true, false}) {
        Board board;
        Card& card = *board.card;
        board.Run(1);
        board.Begin();
        board.Run(3);
        const double before = board.time;
        card.Plug(hasCard ? card.host + 3600.01 : Never);
        board.Frame(3600);
        board.Run(0.1);
        EXPECT_NEAR(board.time, before, 0.15);
        if (!hasCard) card.Plug(card.host);
        board.Run(5);
        EXPECT_LT(board.Apart(), 0.002) << hasCard;
    }
}

}  // namespace
}  // namespace engine
