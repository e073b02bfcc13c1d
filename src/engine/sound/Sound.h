// The game's sound as a whole: opened by the app at start, stepped with its frames. Components play through an
// AudioSource, a song through Sound::Music().
#pragma once
#include <functional>
#include <memory>
#include <span>

namespace engine {

class Mixer;
class MusicPlayer;
class Playback;
class SoundOutput;
class Voice;

class Sound {
public:
    enum class Output { Device, Silent };

    // Without a sound card everything goes on as if it were heard. Opening again starts afresh.
    static void Open(Output output = Output::Device);
    static void Open(std::unique_ptr<SoundOutput> output);
    static void Close();
    // After Time::Advance.
    static void BeginFrame();
    // All sounds stand still while the app does, and go on with it; what the game paused itself stays paused.
    static void PauseApp(bool paused);
    static bool IsPaused();

    static MusicPlayer& Music();
    static int Rate();  // frames a second of the output

    // Hears all that is mixed, stereo at 48000 frames a second. Silent output only.
    static void Listen(std::function<void(std::span<const float> stereo)> listener);

private:
    friend Playback;
    static SoundOutput& Out();
    static Voice* Join(Playback* playback, float volume);
    static void Leave(Playback* playback);
};

}  // namespace engine
