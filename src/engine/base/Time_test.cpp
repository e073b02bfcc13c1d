/*
 * Checks how a FrameClock turns measured frame lengths into the time that the game moves by, and
 * how Time scales and sums it. Two tests feed it lengths by hand. Three more let a simulated sound
 * card report to a DeviceClock and compare the frames with what the card has played; there host
 * time is a plain number and the delays come from a seeded RandomSource. The last one steps Time
 * itself.
 */
#include "engine/base/Time.h"

#include "engine/base/Random.h"

namespace engine {
namespace {

constexpr double Ms = 0.001;

TEST(FrameClock, MissedPicturesAreMadeUpAtOnce) {
    FrameClock clock;
    for (int i = 0; i < 40; ++i) {
        clock.Advance(16 * Ms);
        EXPECT_NEAR(clock.smoothDelta, 16 * Ms, 1e-9);
    }
    clock.Advance(124 * Ms);
    // The frame moves 3.5 ms further than was measured. Later ones may fall short of 16 ms by 0.5
    // at most, so giving that back takes seven frames or more; 40 leave room.
    EXPECT_NEAR(clock.smoothDelta, 127.5 * Ms, 1e-9);
    for (int i = 0; i < 40; ++i) {
        clock.Advance(16 * Ms);
        EXPECT_GE(clock.smoothDelta, 15.5 * Ms);
    }
    EXPECT_LT(std::abs(clock.lead), 0.1 * Ms);
    EXPECT_NEAR(clock.cut, 0, 1e-12);
}

TEST(FrameClock, LongStops) {
    FrameClock clock;
    clock.Advance(0.016);
    clock.Advance(1);
    // The two parts add up to the second that passed: 0.25 moves the game, 0.75 is reported as
    // cut. After Skip(false) the rest is dropped unreported, after Skip(true) it is reported.
    EXPECT_EQ(clock.delta, 0.25);
    EXPECT_EQ(clock.cut, 0.75);
    clock.Skip(false);
    clock.Advance(100);
    EXPECT_EQ(clock.delta, 1.0 / 60);
    EXPECT_EQ(clock.cut, 0);
    clock.Skip(true);
    clock.Advance(2);
    EXPECT_NEAR(clock.cut, 2 - 1.0 / 60, 1e-9);
    clock.Advance(0);
    EXPECT_GE(clock.smoothDelta, 0);
}

// A card with a pace of its own that asks for its buffers up to 10 ms late.
struct Card {
    double pace = 1;         // its seconds in one of the host's
    double punctuality = 1;  // 1: any delay is as likely as any other; above, most are small
    int blocks = 1;          // that it asks for at once, now and then twice as many; each takes a millisecond to fill
    double stoodStill = 0;
    int64_t given = 0;
    double next = 0;
    RandomSource chance{1};

    void RunUntil(double host, DeviceClock& clock) {
        while (next < host) {
            clock.Report(given, 48000, next);
            given += 512;
            next += 0.001;
            // A new wait begins after a full group of blocks. With 8 blocks it is left out
            // whenever 160 buffers are complete, so two groups follow each other without a pause.
            if (given / 512 % blocks == 0 && (blocks == 1 || given / 512 % (20 * blocks) != 0))
                next = std::max(next, Start() + 0.010 * std::pow(chance.Float01(), punctuality));
        }
    }
    // The host time at which all samples given so far have been played. A change of stoodStill
    // moves every later start, as a dropout does.
    double Start() const { return given / 48000.0 / pace + stoodStill; }
};

TEST(FrameClock, KeepsThePaceOfTheSoundDevice) {
    const struct {
        double pace, punctuality, limit;
        int blocks = 1;
    } cases[] = {{1.0001, 3, 0.1}, {0.9999, 3, 0.1}, {1.0001, 1, 0.5}, {0.9999, 1, 0.5}, {1.0001, 3, 10, 8}};
    for (const auto& c : cases) {
        FrameClock clock;
        DeviceClock device;
        Card card{.pace = c.pace, .punctuality = c.punctuality, .blocks = c.blocks};
        double ahead = 0, least = 1, most = -1;  // of the board before the music
        for (double host = 0; host < 250; host += 1.0 / 60) {
            card.RunUntil(host, device);
            clock.Advance(1.0 / 60, &device);
            EXPECT_EQ(clock.cut, 0);
            // In one frame the music moves by pace / 60. With frames of a plain 1/60 s, a pace of
            // 1.0001 would drift by 24 ms in the 240 s that are measured, beyond every limit here.
            ahead += clock.delta - c.pace / 60;
            if (host < 10) continue;
            least = std::min(least, ahead);
            most = std::max(most, ahead);
        }
        EXPECT_LT(most - least, c.limit * Ms) << c.pace << " " << c.punctuality << " " << c.blocks;
    }
}

TEST(FrameClock, TellsOnceThatTheDeviceStoodStill) {
    FrameClock clock;
    DeviceClock device;
    Card card;
    double host = 0, cut = 0;
    int cuts = 0;
    for (int frame = 0; frame < 600; ++frame) {
        if (frame == 300) card.stoodStill = 0.3;
        host += 1.0 / 60;
        card.RunUntil(host, device);
        clock.Advance(1.0 / 60, &device);
        cuts += clock.cut != 0;
        cut += clock.cut;
    }
    EXPECT_EQ(cuts, 1);
    // Negative, since the music fell behind the frames. The tolerance is just above the 10 ms by
    // which the card may ask late.
    EXPECT_NEAR(cut, -0.3, 0.011);
}

// Short ones need no cut: the frames go a little slower until the music is with them.
TEST(FrameClock, IsWithTheMusicAgainSoonAfterADropout) {
    for (const double dropout : {0.010, 0.025, 0.045}) {
        FrameClock clock;
        DeviceClock device;
        Card card;
        double host = 0, ahead = 0;
        const auto run = [&](double until) {
            for (; host < until; host += 1.0 / 60) {
                card.RunUntil(host, device);
                clock.Advance(1.0 / 60, &device);
                // The cut is counted too, so the sum is right whichever way the clock makes up for
                // the dropout.
                ahead += clock.delta + clock.cut - 1.0 / 60;
            }
            return ahead;
        };
        const double before = run(20);
        card.stoodStill = dropout;
        EXPECT_NEAR(run(23.5), before - dropout, 3 * Ms) << dropout;
    }
}

TEST(Time, ScaledAndReal) {
    StaticBase::ResetAll();
    Time::StepReal();
    Time::Advance(0.5, 100);
    Time::scale = 5;
    Time::Advance(0.1, 100.1);
    Time::Spend(1);
    EXPECT_FLOAT_EQ(Time::Delta(), 0.5f);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 0.1f);
    // The first frame counts 0.25 of its 0.5 s, the second 0.1 * 5, together 0.75. Real takes the
    // frames uncut and unscaled and adds what was spent: 0.5 + 0.1 + 1.
    EXPECT_DOUBLE_EQ(Time::Game(), 0.75);
    EXPECT_DOUBLE_EQ(Time::Real(), 1.6);
    EXPECT_EQ(Time::Frame(), 2);
    StaticBase::ResetAll();
    EXPECT_EQ(*Time::scale, 1);
}

}  // namespace
}  // namespace engine
