#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/sound/SoundOutput.h"

namespace engine {
namespace {

class DeviceOutput final : public SoundOutput {
public:
    ~DeviceOutput() override {
        if (device) SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    // Nothing plays before the first callback, and its time is 0.
    bool Open() {
        SDL_AudioSpec wanted{}, got{};
        wanted.freq = 48000;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = bufferFrames;
        wanted.userdata = this;
        wanted.callback = [](void* self, Uint8* bytes, int length) {
            static_cast<DeviceOutput*>(self)->Fill(reinterpret_cast<float*>(bytes), length / int(2 * sizeof(float)));
        };
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, &got, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
        if (!device) return false;
        buffer = got.samples;
        mixer = std::make_unique<Mixer>(got.freq);
        SDL_PauseAudioDevice(device, 0);
        return true;
    }

    Mixer& GetMixer() override { return *mixer; }
    int Rate() const override { return mixer->Rate(); }
    int Buffer() const override { return buffer; }
    double FrameTime() const override { return timed ? std::max(Time::Device(), resumedAt) : 0; }
    double Now() const override { return timed ? HostTime() + clock.Offset() : 0; }
    void BeginFrame() override { timed = given.load(std::memory_order_relaxed) > 0 && clock.Update(); }
    // What the game asks for between the pause and the next frame belongs to this moment, not to the old frame.
    void Resume() override { resumedAt = Now(); }

private:
    void Fill(float* stereo, int frames) {
        const int64_t before = given.load(std::memory_order_relaxed);
        clock.Report(before, mixer->Rate(), HostTime());
        mixer->Mix(stereo, frames);
        given.store(before + frames, std::memory_order_relaxed);
    }

    SDL_AudioDeviceID device = 0;
    std::unique_ptr<Mixer> mixer;
    int buffer = bufferFrames;
    DeviceClock& clock = Time::SoundDevice();
    std::atomic<int64_t> given = 0;
    bool timed = false;
    double resumedAt = 0;
};

}  // namespace

std::unique_ptr<SoundOutput> SoundOutput::OpenDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
    auto output = std::make_unique<DeviceOutput>();  // from here on it ends the subsystem
    const char* driver = SDL_GetCurrentAudioDriver();
    // These only pretend, and run too fast.
    if (!driver || !std::strcmp(driver, "dummy") || !std::strcmp(driver, "disk")) return nullptr;
    if (!output->Open()) {
        Log::Info(std::string("No sound: ") + SDL_GetError());
        return nullptr;
    }
    return output;
}

}  // namespace engine
