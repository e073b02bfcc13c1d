#include "engine/sound/DeviceOutput.h"

#include "engine/sound/MusicPlayer.h"
#include "engine/sound/SoundTest.h"

namespace engine {
namespace {

using namespace testing;

// A card that runs 100 ppm too fast and asks for its samples up to 8 ms late, as real ones do.
class Card final : public DeviceOutput {
public:
    Card() { Begin(rate, bufferFrames); }

    void RunUntil(double newHost) {
        std::array<float, 2 * bufferFrames> block;
        while (true) {
            const double due = double(heard.size()) / (rate * 1.0001);
            const double late = heard.size() / bufferFrames % 7 == 0 ? 0.0002 : 0.008 * Chance();
            if (due + late > newHost) break;
            host = std::max(host, due + late);
            Fill(block.data(), bufferFrames);
            for (int i = 0; i < bufferFrames; ++i) heard.push_back(block[2 * i]);
        }
        host = newHost;
    }
    double Chance() { return (seed = seed * 1664525 + 1013904223) / 4294967296.0; }
    // What leaves the card now; the bufferFrames that was mixed last comes after it.
    float Heard() const { return heard[size_t(Seconds() * rate) - bufferFrames]; }
    double Seconds() const { return host * 1.0001; }

    double host = 0;
    std::vector<float> heard;

protected:
    double Host() const override { return host; }

private:
    uint32_t seed = 5;
};

// The board never asks where the music is: it sums up its own frames, for four minutes, with pauses in between.
TEST(DeviceOutput, BoardAndMusicStayTogether) {
    auto owned = std::make_unique<Card>();
    Card& card = *owned;
    Sound::Open(std::move(owned));
    constexpr double length = 250, lag = 2. * buffer / rate;
    const auto song = Ruler(length);
    Playback music;
    music.SetSound(song);

    double board = 0, worst = 0, worstPosition = 0, last = 0;
    bool plays = false;
    for (int frame = 0; frame < 240 * 60; ++frame) {
        double step = 1 / 60. + 0.004 * (card.Chance() - 0.5);
        if (frame % 500 == 0) step = 3 / 60.;
        card.RunUntil(last + step);
        Time::Advance(card.host - last, card.host);
        last = card.host;
        Sound::BeginFrame();
        if (plays) board += Time::SmoothDelta();
        card.RunUntil(card.host + 0.004 * card.Chance());  // the game's own work

        if (frame % 1000 == 100) {
            music.Seek(board);
            music.Play();
            plays = true;
        }
        if (frame % 1000 == 90 && plays) {
            music.Pause();
            plays = false;
        }
        if (plays && frame % 1000 > 110) {
            const double heard = PlaceOn(length, card.Heard());
            worstPosition = std::max(worstPosition, std::abs(music.Position() - heard));
            const double sinceFrame = card.Seconds() - Time::Device();
            worst = std::max(worst, std::abs(board + sinceFrame - lag - heard));
        }
    }
    EXPECT_LT(worst, 0.002);
    EXPECT_LT(worstPosition, 0.002);
    Sound::Close();
}

}  // namespace
}  // namespace engine
