/*
 * Checks the audio decorations with input whose answers can be worked out by hand: sines of known
 * bin and amplitude, hand-filled bins, chosen streaks and grades, and a chart of even beats.
 * Events are raised as the board would raise them, and the app is stepped so that the frame
 * methods run before values are read. Where a component would overwrite a prepared value in its
 * own frame, it is disabled first.
 */
#include <numbers>

#include "app/registry/Singleton.h"
#include "assets/files/FileUtilities.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Files.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "themes/audio/AudioReact.h"
#include "themes/audio/AudioVisualizer.h"
#include "themes/audio/Drivers.h"
#include "themes/audio/MidiEventInfo.h"
#include "themes/testing/ThemeBoard.h"

namespace themes {
namespace {

using gameplay::HitPrecision;

class MusicDecor : public testing::Test, protected ThemeBoard {
protected:
    static void Grade(HitPrecision grade, int streak = 0) {
        gameplay::Counter::current_perfect_streak = streak;
        gameplay::NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise({.Hit = grade});
    }
};

TEST_F(MusicDecor, ASineShowsInItsOwnBinAndOnlyInTheFirstChannel) {
    constexpr int Rate = 48000, Bin = 100;
    std::vector<float> samples;
    // With 512 bins up to half the rate, bin k is k * 48000 / 1024 Hz, so bin 100 is 4687.5 Hz.
    // The two channels alternate, and bin 300 sounds only in the second.
    for (int i = 0; i < Rate; ++i)
        for (const int bin : {Bin, 300})
            samples.push_back(0.5f * static_cast<float>(std::sin(std::numbers::pi * bin * i / 512)));
    const auto clip = AudioClip::FromSamples("sines", samples, 2, Rate);
    for (const auto& [window, gain] :
         {std::pair(SpectrumWindow::Rectangular, 1.0f), std::pair(SpectrumWindow::BlackmanHarris, 0.35875f)}) {
        Spectrum spectrum(512, window);
        spectrum.Take(*clip->Wave(), 0.5, 0.1f);
        // Amplitude 0.5 at volume 0.1 gives 0.05; the Blackman-Harris window scales that by its
        // mean, 0.35875, to about 0.0179.
        EXPECT_NEAR(spectrum.Bins()[Bin], 0.05f * gain, 0.0001f);
        EXPECT_LT(spectrum.Bins()[Bin + 5] + spectrum.Bins()[300], 0.00001f);
        spectrum.Take(*clip->Wave(), 5);
        EXPECT_EQ(spectrum.Bins()[Bin], 0);
    }
}

TEST_F(MusicDecor, LoudnessSpreadsTheBinsThatCount) {
    const auto manager = Build<AudioVisualizerManager>(R"({ "components": [{ "is": "AudioVisualizerManager" }] })");
    std::vector<float> bins(512);
    // The cutoffs 0.05 and 0.2 of 512 bins leave 25 to 408, so the loud bins just outside must not
    // show. A bin of 0.225 times 40 is 9, and log10(1 + 9) is 1; 0.025 gives log10(2).
    bins[24] = bins[409] = 9;
    bins[25] = 0.225f;
    bins[408] = 0.025f;
    manager->ComputeLoudness(bins);
    EXPECT_NEAR(manager->LoudnessValues[0], 1, 0.0001f);
    // 384 bins over 512 values make 0.75 of a bin a step, so value 2 has left bin 25 while value
    // 511 is still in bin 408.
    EXPECT_EQ(manager->LoudnessValues[2], 0);
    EXPECT_NEAR(manager->LoudnessValues[511], std::log10(2.0f), 0.0001f);
}

TEST_F(MusicDecor, TheFlagPlacesTheBarsAndTheStreakColoursThem) {
    auto& flag = ::app::Singleton::FeatureConfig()->AudioVisualizer;
    flag.Set(true, {.Mode = config::AudioVisualizerMode::SlideWay, .Threshold = std::vector{10, 20, 30}});
    const auto levels = PutOn<AudioVisualizerThreshold>("concert");
    const auto manager = levels->GetComponent<AudioVisualizerManager>();
    EXPECT_EQ(Active({manager->_bottom, manager->_slideWay}), "01");
    // The streak falls as well as rises between cases, so levels must be lost too. 25 has passed
    // 10 and 20, which is level 2; 30 reaches the last threshold.
    for (const auto& [streak, level] : {std::pair(25, 2u), {30, 3u}, {9, 0u}, {10, 1u}, {0, 0u}}) {
        gameplay::Counter::current_perfect_streak = streak;
        levels->OnTileHit({});
        EXPECT_EQ(levels->_visualizerInstances[1]->_colorGradient, levels->_colorGradients[level]) << streak;
        EXPECT_EQ(levels->_rainbow->IsActive(), level == 3) << streak;
    }
    // A running manager would write over the loudness values that are filled in by hand next.
    manager->SetEnabled(false);
    std::ranges::fill(manager->LoudnessValues, 1.0f);
    app.RunSeconds(0.2);
    EXPECT_NEAR(levels->_visualizerInstances[1]->Object()->Child(0)->LocalScale().y, 3, 0.01f);
    EXPECT_NEAR(levels->_visualizerInstances[1]->Object()->Child(9)->LocalScale().y, 3.9f, 0.01f);
    flag.Set(false);
    EXPECT_FALSE(PutOn<AudioVisualizerManager>("concert")->Object()->IsActive());
}

TEST_F(MusicDecor, DriversJumpAtTheirGradesAndComeToRest) {
    const auto scaled = Build<ScaleDriver>(R"({ "id": "it", "scale": 2, "components": [
        { "is": "SpectrumSource" }, { "is": "SpriteRenderer", "sprite": "ui/star" },
        { "is": "ScaleDriver", "spectrumSource": "@it" }, { "is": "SpriteRendererDriver", "spectrumSource": "@it" }] })");
    const auto sliced = scaled->GetComponent<SpriteRendererDriver>();
    const auto picture = scaled->GetComponent<SpriteRenderer>();
    app.Step();
    const float height = picture->size.y;
    Grade(HitPrecision::GOOD);
    app.Step();
    // The source hears nothing and adds 0, so the height is 2 * 2.5 = 5. The sprite keeps its
    // height, since its driver answers only grades that pass CheckIsPassStreak.
    EXPECT_EQ(scaled->Object()->LocalScale().y, 5);
    EXPECT_EQ(picture->size.y, height);
    Grade(HitPrecision::GREAT);
    app.Step();
    EXPECT_EQ(picture->size.y, 2.5f * height);
    app.RunSeconds(2);
    // The excess of 1.5 shrinks by about e^-5 a second and drops below 0.001 after some 1.5 s,
    // where it is set to exactly 1.
    EXPECT_EQ(sliced->CurrentMultiplier(), 1);
}

TEST_F(MusicDecor, TheQuietCopyKeepsInStepAndMoreThanAHundredParticlesMayReact) {
    assets::FileUtilities::SaveFile(Files::Read(Files::Packaged("sounds/idle", {".ogg", ".wav"})).bytes,
                                    song->GetAudioFileName());
    const auto effect =
        Build<VisualEffectGamePlay>(R"({ "components": [{ "is": "VisualEffectGamePlay", "frame2Visual": 9999 },
        { "is": "ParticleSystem", "lifetime": [99, 99], "startColor": "#FFFFFF00" },
        { "is": "AudioReact", "ScaleReact": true, "pMinScale": 1, "pMaxScale": 1 }] })");
    const auto copy = effect->GetComponent<AudioSource>();
    ASSERT_TRUE(app.RunUntil([&] { return static_cast<bool>(copy->Clip()); }));
    core->SetCurrentScale(1.5f);
    core->OnAudioStart.Raise(2);
    app.RunSeconds(1);
    core->OnAudioPause.Raise();
    app.RunSeconds(1);
    // From 2, one second at scale 1.5 leads to 3.5 and the paused second adds nothing; after the
    // seek to 1 the same pace leads to 2.5.
    EXPECT_NEAR(copy->Time(), 3.5, 0.1);
    core->OnAudioSeek.Raise(1);
    core->OnAudioResume.Raise();
    app.RunSeconds(1);
    EXPECT_NEAR(copy->Time(), 2.5, 0.1);

    const auto particles = effect->GetComponent<ParticleSystem>();
    particles->Emit(150);
    effect->GetComponent<AudioReact>()->UpdatePower(0.25f);
    EXPECT_EQ(particles->ColorOf(149).a, 0.5f);
    EXPECT_EQ(particles->SizeOf(149), 1.5f);
    EXPECT_EQ(particles->simulationSpeed, 6);
}

TEST_F(MusicDecor, ThePanelTellsHowFarAChartIs) {
    const auto info = app.Instantiate<MidiEventInfo>("developer/midi_info");
    EXPECT_GT(info->sequencer->Length(), 10);
    MidiFile file{.ticksPerQuarter = 240, .tracks = {{}}};
    file.tracks[0].AddTempo(0, 500000);
    for (int beat = 0; beat < 200; ++beat) file.tracks[0].AddNote(240u * static_cast<unsigned>(beat), 240, 60, 90);
    // Enabled, it would follow the board's clock in the next step and lose the time set below.
    info->sequencer->SetEnabled(false);
    info->sequencer->Load(file);
    // At 0.5 s a beat, notes 0 to 150 have begun by 75.25 s, which makes 151. The last one ends at
    // 100 s, hence 75%.
    info->sequencer->MoveTo(75.25);
    app.Step();
    std::string texts;
    for (const auto& label :
         {info->timeText, info->progressText, info->noteCountText, info->tempoText, info->divisionsText})
        texts += label->Text() + " ";
    EXPECT_EQ(texts, "01:15.25 75% 151 120 240 ");
}

}  // namespace
}  // namespace themes
