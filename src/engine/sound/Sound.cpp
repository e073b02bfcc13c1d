/*
 * Keeps one stage for the whole game, which holds the output, the music player, the pause flag and
 * the list of playbacks. A Playback enters through Join, which gets it a voice from the output's
 * mixer, and goes through Leave, which gives that voice back. Out makes a silent output when there
 * is none, so calls before Open or after Close still find a mixer.
 */
#include "engine/sound/Sound.h"

#include "engine/base/Time.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/SoundOutput.h"

namespace engine {
namespace {

struct Stage {
    const DeviceClock& clock = Time::SoundDevice();  // made first, so that it goes after the output
    std::unique_ptr<SoundOutput> output;
    std::vector<Playback*> playing;  // all that have a voice
    bool paused = false;
    MusicPlayer music;
};

Stage& TheStage() {
    static Stage stage;
    return stage;
}

}  // namespace

void Sound::Open(Output output) { Open(output == Output::Device ? SoundOutput::OpenDevice() : nullptr); }

void Sound::Open(std::unique_ptr<SoundOutput> output) {
    Close();
    TheStage().output = output ? std::move(output) : SoundOutput::OpenSilent();
}

void Sound::Close() {
    auto& stage = TheStage();
    stage.music.Close();
    stage.music.SetVolume(1);
    stage.music.SetSpeed(1);
    stage.music.SetKeepPitch(false);
    // The voices came from this output's mixer, so the playbacks are told before the output goes.
    for (Playback* playback : stage.playing) playback->Forget();
    stage.playing.clear();
    stage.output = nullptr;
    stage.paused = false;
}

void Sound::BeginFrame() {
    auto& stage = TheStage();
    Out().BeginFrame();
    Out().GetMixer().Collect();
    stage.music.BeginFrame();
    for (Playback* playback : stage.playing) playback->TakeEnd();
}

void Sound::PauseApp(bool paused) {
    auto& stage = TheStage();
    // The exchange hands back the old state: a second call with the same value ends here, and the
    // loop below runs only on a change.
    if (std::exchange(stage.paused, paused) == paused) return;
    if (!paused) Out().Resume();
    for (Playback* playback : stage.playing) playback->Stand(paused);
}

bool Sound::IsPaused() { return TheStage().paused; }

MusicPlayer& Sound::Music() { return TheStage().music; }

int Sound::Rate() { return Out().Rate(); }

void Sound::Listen(std::function<void(std::span<const float>)> listener) { Out().Listen(std::move(listener)); }

SoundOutput& Sound::Out() {
    auto& stage = TheStage();
    if (!stage.output) stage.output = SoundOutput::OpenSilent();
    return *stage.output;
}

Voice* Sound::Join(Playback* playback, float volume) {
    TheStage().playing.push_back(playback);
    return Out().GetMixer().Add(volume);
}

void Sound::Leave(Playback* playback) {
    std::erase(TheStage().playing, playback);
    Out().GetMixer().Remove(playback->voice);
}

}  // namespace engine
