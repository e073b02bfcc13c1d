/*
 * Plays generated songs on a test board and checks that what is heard agrees with what is seen.
 * Each note becomes a short stroke in a sound file; Performance steps the app frame by frame,
 * records when tiles meet the sync line, hits them and keeps the sound output. Both records count
 * seconds from the same start, so Worst can compare them pass by pass. SetUp has to come before
 * the first Frame, and a changed start time before SetUp. The last three tests need no strokes and
 * look at the clip, the volume and the clock of a plain TestBoard.
 */
#include "app/MessageBus.h"
#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/device/AudioDevices.h"
#include "engine/sound/Sound.h"
#include "engine/testing/TestSounds.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/testing/TestBoard.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace gameplay {
namespace {

constexpr int Rate = 48000;
constexpr int Buffer = 512;  // a frame's wish is heard so much after the frame's own moment

// Four in a second, but no two distances alike: music that is a whole note off must not fit the board again.
NoteList UnevenTaps(int count, float first) {
    NoteList notes;
    for (int i = 0; i < count; ++i) {
        const auto place = static_cast<float>(i);
        // The sine moves a note by at most 0.03, so neighbours stay between 0.19 and 0.31 seconds
        // apart and the list keeps its rising order.
        notes.push_back(TestBoard::Tap(first + 0.25f * place + 0.03f * std::sin(place * place), i % 4));
    }
    return notes;
}

// A short bright stroke for each note, over a soft chord that never ends; the notes may begin further into the file.
Asset<AudioClip> StruckSong(const NoteList& notes, float start) {
    // The clip ends two seconds after the last note, which is read with back(), so the list must
    // not be empty. With start 0 and a last note at 10 it holds 12 * 48000 = 576000 samples.
    std::vector<float> samples(static_cast<std::size_t>((start + notes.back()->timeAppear + 2) * Rate));
    for (std::size_t i = 0; i < samples.size(); ++i)
        for (const double hertz : {220.0, 277.2, 329.6})
            samples[i] +=
                0.03f * static_cast<float>(std::sin(2 * std::numbers::pi * hertz * static_cast<double>(i) / Rate));
    for (const auto& note : notes) {
        const auto begin = static_cast<std::size_t>(std::llround((start + note->timeAppear) * Rate));
        // A stroke lasts 4800 samples, a tenth of a second. By then exp(-6) has brought it down to
        // about 0.0025 of its strength, so cutting it there leaves no noticeable edge.
        for (std::size_t i = 0; i < Rate / 10 && begin + i < samples.size(); ++i) {
            const double time = static_cast<double>(i) / Rate;
            // Even the highest of the eleven partials, 11 * 913 = 10043 Hz in lane 3, stays below
            // half the sample rate.
            for (int partial = 1; partial < 12; ++partial)
                samples[begin + i] +=
                    static_cast<float>(0.08 * std::exp(-time * 60) *
                                       std::sin(2 * std::numbers::pi * (880 + 11 * note->laneIndex) * partial * time));
        }
    }
    return AudioClip::FromSamples("struck", std::move(samples), 1, Rate);
}

// Somebody who plays well, and notes down when each tile met the line and when its note was heard.
class Performance : public TestBoard {
public:
    explicit Performance(Music player) : TestBoard({}, player) {
        Settings::SetFloat("NORMAL_SYNC", 0);
        player::PlayerDataService::Instance()->SetTutorialDone(true);
        song->gameSpeedIncrease = 0.25f;
        core->Object()->AddComponent<GamePlayLoseLogic>();
        // Taken just before listening begins, so that heard[i] belongs to the moment i / Rate
        // seconds after begin. Left and right samples alternate, and only the left ones are kept.
        begin = Time::Device();
        Sound::Listen([this](std::span<const float> stereo) {
            for (std::size_t i = 0; i < stereo.size(); i += 2) heard.push_back(stereo[i]);
        });
    }

    void SetUp(const NoteList& notes) {
        music = StruckSong(notes, song->startTime);
        const auto file = Files::Temporary("struck.wav");
        Files::Write(file, engine::test_sounds::WavFile(*music->Wave()));
        songs::CantivoNativeAudio::Instance()->OpenAudio(file);
        SetUpSong(notes);
        Start();
    }

    void Frame(double seconds) {
        app.Step(seconds);
        const double now = Time::Device() - begin;
        const bool counts = Time::Cut() == 0 && core->isPlaying;
        // A crossing worked out over a cut in time or a standstill would get a wrong moment, so
        // the earlier heights are forgotten.
        if (!counts) last.clear();
        // Walks over a copy, since a hit may change activeTiles.
        for (const auto& tile : Tiles(core->activeTiles)) {
            // Zero when the tile's position is half a tile below the line, which is also where
            // SpawnTile puts a note that is due now, apart from modSizeY.
            const double above = tile->trans->Position().y + tile->tileSizeY / 2 - core->syncLine->Position().y;
            const auto before = last.find(tile->noteData);
            if (before != last.end() && before->second.second > 0 && above <= 0) {
                const auto [time, height] = before->second;
                // A straight line is drawn between two frames: from 0.3 above to 0.1 below, the
                // tile met the line after 0.3 / 0.4, three quarters of the frame. The divisor
                // cannot be zero, as height is positive and above is not.
                crossings.push_back({core->currentLoop, time + (now - time) * height / (height - above)});
            }
            if (counts) last[tile->noteData] = {now, above};
            if (plays && above <= 0 && !tile->isHit && core->isPlaying) tile->Hit(tile->trans->Position());
        }
    }

    // The app goes to the background, and after its return somebody touches the screen.
    void Interrupt() {
        App::PauseApp(true);
        App::PauseApp(false);
        last.clear();
        // For a third of a second the game must keep waiting; the touch is what lets it go on.
        for (int i = 0; i < 20; ++i) Frame(1.0 / 60);
        EXPECT_FALSE(core->isPlaying);
        core->OnPointerDown_BackCollider({});
        EXPECT_TRUE(core->isPlaying);
    }

    // A tile is missed, the camera goes back to it, and a touch on it goes on.
    void LoseAndRevive() {
        // Frame stops hitting, so the loop ends once a tile has gone by. There must be a next
        // tile, which the caller checks first.
        plays = false;
        while (!core->isEnded) Frame(1.0 / 60);
        const Ref<TileBase> tile = core->NextTile();
        EXPECT_EQ(tile, core->lastDieTile);
        app.RunSeconds(1.2);
        core->Continue();
        app.RunSeconds(0.4);
        EXPECT_FALSE(core->isPlaying);
        Touch(tile);
        EXPECT_TRUE(core->isPlaying && tile->isHit);
        last.clear();
        plays = true;
    }

    // How far from its crossing each note was heard, at worst.
    double Worst(int pass) const {
        // Stays 0 for a pass without crossings, so a test has to count the crossings as well. A
        // stroke is expected 512 / 48000 = 0.0107 seconds after its crossing.
        double worst = 0;
        for (const auto& [loop, time] : crossings) {
            const double expected = time + static_cast<double>(Buffer) / Rate;
            if (loop == pass)
                worst = std::max(worst, std::abs(engine::test_sounds::StrokeNear(expected, heard) - expected));
        }
        return worst;
    }

    using Tiles = GamePlayCore::Tiles;
    std::vector<std::pair<int, double>> crossings;  // pass, and seconds of the output
    std::vector<float> heard;

private:
    double begin = 0;
    bool plays = true;
    // Time and height of a note's tile when last seen. After a crossing the height is no longer
    // positive, so the tile is not counted twice.
    std::map<Shared<NoteData>, std::pair<double, double>> last;
};

TEST(BoardMusic, KeepsInStepThroughPausesRevivesAndPasses) {
    for (const auto player : {TestBoard::Player, TestBoard::Source}) {
        Performance play(player);
        auto& core = *play.core;
        std::string end;
        app::MessageBus::Instance()->Initialize();
        app::MessageBus::Subscribe(app::MessageBusType::EndGame, {play.app.Owner(), [&](const app::Message& message) {
                                                                      end = message.data.Get<std::string>("");
                                                                  }});
        const auto notes = UnevenTaps(280, 0.6f);
        if (player == TestBoard::Source) play.song->speedByTempo = {{0, 16}, {21, 24}, {34, 19.2f}, {49, 22}};
        play.SetUp(notes);

        int pauses = 0, revives = 0, frames = 0;
        double nextStop = 4;
        // The limit lets a song that never ends fail on the checks below.
        for (double time = 0; end.empty() && time < 400; ++frames) {
            // Frame 500 and each 997th after it take 0.6 seconds, frames 7, 68, 129 and so on
            // 0.05; the others waver around a sixtieth.
            const double frame = frames % 997 == 500 ? 0.6 : frames % 61 == 7 ? 0.05 : Random::Float(0.0158f, 0.0175f);
            play.Frame(frame);
            time += frame;
            if (time < nextStop || !core.isPlaying || !core.NextTile() || core.elapsedTime < 2) continue;
            // Counted from 0, stops 3, 8, 13 and so on are a loss with a revive, the others are
            // pauses.
            nextStop = time + 7;
            (pauses + revives) % 5 == 3 ? (play.LoseAndRevive(), ++revives) : (play.Interrupt(), ++pauses);
        }
        EXPECT_EQ(end, "user_quit");
        EXPECT_EQ(core.currentLoop, 2);
        EXPECT_FLOAT_EQ(core.CurrentScale(), 1.5f);
        EXPECT_GE(pauses, 18);
        EXPECT_GE(revives, 4);
        // At least 761 of 840 crossings; the margin is for those that fell where Frame had
        // forgotten the heights.
        EXPECT_GT(play.crossings.size(), 3 * notes.size() - 80);
        for (const int pass : {0, 1, 2}) EXPECT_LT(play.Worst(pass), 0.005) << "pass " << pass << ", player " << player;
    }
}

TEST(BoardMusic, FollowsHeadphonesThatComeAndGoWithinASong) {
    Performance play(TestBoard::Source);
    Settings::SetFloat("HEADSET_SYNC", 0.3f);
    play.SetUp(UnevenTaps(60, 0.6f));
    auto& devices = dynamic_cast<AudioDevicesStandIn&>(AudioDevices::Current());
    const std::string buds = "Buds;TYPE_BLUETOOTH_A2DP";
    const auto ahead = [&] {
        // Four seconds a call, so three calls take 12 and stay within the 15 seconds of the first
        // pass.
        for (int i = 0; i < 240; ++i) play.Frame(1.0 / 60);
        return play.core->GetAudioTime() - play.core->elapsedTime;
    };
    EXPECT_NEAR(ahead(), 0, 0.03);
    devices.PlugIn(buds);
    EXPECT_NEAR(ahead(), 0.3, 0.03);
    devices.Unplug(buds);
    EXPECT_NEAR(ahead(), 0, 0.03);
}

TEST(BoardMusic, KeepsInStepInAReplayAndInAnExcerpt) {
    for (const auto player : {TestBoard::Player, TestBoard::Source})
        for (const float start : {0.0f, 3.5f}) {
            Performance play(player);
            auto& core = *play.core;
            // Has to be set before SetUp, which shifts the strokes by it: a note at 0.5 then
            // sounds 4 seconds into the file.
            play.song->startTime = start;
            play.song->endTime = start > 0 ? start + 9 : 0;
            play.SetUp(UnevenTaps(32, 0.5f));
            while (core.currentLoop < 1 || core.elapsedTime < 3) play.Frame(1.0 / 60);

            core.ReplayGame();
            // The second call is made only if the first returned true, and must then be refused.
            EXPECT_FALSE(core.StartGame() && core.StartGame());
            EXPECT_FLOAT_EQ(core.CurrentScale(), 1);
            double time = 0;
            for (; core.isPlaying; time += 1.0 / 60) play.Frame(1.0 / 60);
            if (start > 0) EXPECT_NEAR(time, GamePlayCore::LeadIn - 0.5 + 9, 0.05);
            // A whole first pass, eight notes from the start of the second and the whole replay,
            // with two allowed to be missing.
            EXPECT_GT(play.crossings.size(), 32u + 8 + 32 - 2);
            for (const int pass : {0, 1}) EXPECT_LT(play.Worst(pass), 0.005) << start << " by player " << player;
        }
}

TEST(BoardMusic, ASourceThatHasLostItsSamplesGetsThemBack) {
    TestBoard board;
    const auto& core = board.core;
    board.SetUpSong(TestBoard::Taps(8));
    core->ReloadAudioClip();  // nothing was kept
    core->BackupClip(core->source->Clip());
    // Ten samples at 1000 Hz are a hundredth of a second, far shorter than the clip that was kept.
    core->source->SetClip(AudioClip::FromSamples("song", std::vector<float>(10), 1, 1000));
    EXPECT_TRUE(core->IsClipLostData());
    core->ReloadAudioClip();
    EXPECT_FALSE(core->IsClipLostData());
    EXPECT_NEAR(core->GetAudioLength(), 4.75f, 0.01f);
    board.app.RunSeconds(0.2);
    core->source->Pause();
    const double paused = core->GetAudioTime();
    core->TestUnpause();
    board.app.RunSeconds(0.2);
    EXPECT_GT(core->GetAudioTime(), paused + 0.1);
}

TEST(BoardMusic, ATrialEndsWithTheMusicFadingOut) {
    TestBoard board;
    const auto& core = board.core;
    board.song->id = 12;
    board.song->lykID = "trial";
    int ends = 0;
    core->OnEndTrialTheme.Add(board.app.Owner(), [&] { ++ends; });
    board.SetUpSong(TestBoard::Taps(80));
    core->_isAutoPlay = true;
    board.Start();
    board.RunTo(2);
    core->FadeOutMusicAndForcePause();
    EXPECT_TRUE(core->isEnded && !core->isPlaying);
    board.app.RunSeconds(5);
    EXPECT_GT(core->source->Volume(), 0);
    EXPECT_LT(core->source->Volume(), 0.8f);
    // The fade is still under way after 5 seconds and must have reached exactly 0 after 10.1.
    board.app.RunSeconds(5.1);
    EXPECT_EQ(core->source->Volume(), 0);
    core->EndTrialTheme();
    EXPECT_EQ(ends, 1);
}

TEST(BoardMusic, APassThatIsSkippedPlaysItselfFiveTimesAsFast) {
    TestBoard board;
    board.SetUpSong(TestBoard::Taps(8));
    EXPECT_TRUE(board.core->SkipOneLoop());
    board.app.RunSeconds(1.2);
    // The scale is global and would otherwise stay changed for whatever runs next.
    Time::scale = 1;
    EXPECT_GT(board.core->elapsedTime, 2);
    EXPECT_FALSE(board.core->isEnded);
}

}  // namespace
}  // namespace gameplay
