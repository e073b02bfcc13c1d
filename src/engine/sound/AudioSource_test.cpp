/*
 * Checks AudioSource by running time forward and inspecting the samples that came out, collected
 * in `heard`. The fixture gives each test a fresh speaker in the shared world and tears the world
 * down afterwards. Expected levels follow from tones that peak at 0.5, multiplied by the volumes
 * of source and shot.
 */
#include "engine/sound/AudioSource.h"

#include "engine/data/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/World.h"
#include "engine/testing/SoundTest.h"

namespace engine {
namespace {

using namespace test_sounds;

class AudioSourceTest : public SoundTest {
protected:
    AudioSourceTest() {
        World::Get().playing = true;
        source = SceneObject::Make("speaker")->AddComponent<AudioSource>();
    }
    ~AudioSourceTest() override { World::Get().TearDown(); }

    static Asset<AudioClip> Clip(const WaveformPointer& sound) { return Asset<AudioClip>(new AudioClip(sound)); }
    float Loudest(double seconds) {
        const size_t from = heard.size();
        Run(seconds);
        return *std::max_element(heard.begin() + from, heard.end());
    }

    Ref<AudioSource> source;
};

TEST_F(AudioSourceTest, PlaysPausesAndMoves) {
    source->Play();
    source->Unpause();
    EXPECT_FALSE(source->IsPlaying()) << "without a clip";

    source->SetClip(Clip(Ruler(10)));
    source->Play();
    Run(1);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    Run(0.2);
    // The 0.2 s spent in pause don't count, or this would be 1.2.
    EXPECT_NEAR(source->Time(), 1, 0.02);
    source->SetTime(5);
    EXPECT_EQ(source->Time(), 5);
    source->Unpause();
    EXPECT_TRUE(source->IsPlaying());
    Run(0.5);
    EXPECT_NEAR(PlaceOn(10, heard[size_t(HeardSample())]), 5.48, 0.02);
    source->Play();
    EXPECT_EQ(source->Time(), 0) << "anew";
    Run(0.5);
    source->Stop();
    // Nothing is paused after Stop, so this must start nothing.
    source->Unpause();
    Run(0.1);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Time(), 0);
}

TEST_F(AudioSourceTest, ShortOnesSoundTogetherAndFollowTheVolume) {
    source->SetVolume(0.5f);
    source->PlayOneShot(Clip(Tone(440, 0.3)), 0.5f);
    EXPECT_TRUE(source->IsPlaying());
    // The tone's 0.5, times 0.5 for the source and 0.5 for the shot.
    EXPECT_NEAR(Loudest(0.1), 0.125f, 0.001f);
    source->PlayOneShot(Clip(Tone(440, 0.3)), NAN);
    EXPECT_GT(Loudest(0.1), 0.2f);
    source->SetVolume(0);
    Run(0.05);
    EXPECT_EQ(Loudest(0.02), 0);
    Run(0.3);
    // The second shot began at 0.1 s and lasts until 0.4; 0.57 s have passed, since silent shots
    // run on too.
    EXPECT_FALSE(source->IsPlaying());

    source->SetVolume(1);
    source->PlayOneShot(Clip(Tone(440, 0.3)));
    source->Pause();
    Run(0.05);
    // Longer than the tone together with the run before: had it gone on unheard, nothing would be
    // left to resume.
    EXPECT_EQ(Loudest(0.3), 0);
    source->Unpause();
    EXPECT_GT(Loudest(0.2), 0.4f);
    source->Object()->SetActive(false);
    Run(0.05);
    EXPECT_EQ(Loudest(0.1), 0);
    source->PlayOneShot(Clip(Tone(440, 0.3)));
    EXPECT_FALSE(source->IsPlaying()) << "hidden";
}

TEST_F(AudioSourceTest, AGroupGivesThePitchBack) {
    auto group = SceneObject::Make("mixer")->AddComponent<AudioGroup>();
    source->SetClip(Clip(Tone(440, 10)));
    source->SetPitch(1.25f);
    source->Play();
    Run(1);
    // Without a group the pitch follows the speed: 440 × 1.25 = 550.
    EXPECT_NEAR(LevelAt(550, {heard.end() - 24000, heard.end()}), 0.5, 0.03);
    source->SetGroup(group);
    group->SetPitch(0.8f);
    Run(1);
    EXPECT_NEAR(LevelAt(440, {heard.end() - 24000, heard.end()}), 0.5, 0.03);
    // Both seconds ran at speed 1.25, which the group leaves alone: 2 × 1.25 = 2.5.
    EXPECT_NEAR(source->Time(), 2.5, 0.04);
}

TEST_F(AudioSourceTest, ComesOutOfAFile) {
    const std::string folder = Files::Temporary("audio_source_test");
    // The template asks for sounds/tap, so the search must get past the capital and the missing
    // ending.
    Files::Write(folder + "/sounds/Tap.wav", WavFile(*Tone(440, 0.5)));
    Files::Write(folder + "/templates/speaker.json", R"({ "components": [
        { "is": "AudioSource", "clip": "sounds/tap", "volume": 0.5, "loop": true, "playOnAwake": true } ] })");
    setenv("GAME_DATA", folder.c_str(), 1);
    Files::FindPackagedAgain();
    const auto speaker = Instantiate(std::string("speaker"));
    ASSERT_TRUE(speaker);
    const auto loaded = speaker->GetComponent<AudioSource>();
    EXPECT_EQ(loaded->Clip()->Length(), 0.5);
    EXPECT_NEAR(Loudest(1), 0.25f, 0.001f);
    // One second is twice the clip's length, so only the loop keeps it playing.
    EXPECT_TRUE(loaded->IsPlaying());
    EXPECT_FALSE(Assets::Load<AudioClip>("sounds/none"));
    unsetenv("GAME_DATA");
    Files::FindPackagedAgain();
    Assets::Clear();
}

}  // namespace
}  // namespace engine
