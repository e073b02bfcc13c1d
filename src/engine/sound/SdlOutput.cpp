#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/sound/DeviceOutput.h"

namespace engine {
namespace {

class SdlOutput final : public DeviceOutput {
public:
    SdlOutput() : hasSound(SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {}
    ~SdlOutput() override {
        if (device) SDL_CloseAudioDevice(device);
        if (hasSound) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    bool Open() {
        const char* driver = hasSound ? SDL_GetCurrentAudioDriver() : nullptr;
        // These two only pretend, and run too fast.
        if (!driver || !std::strcmp(driver, "dummy") || !std::strcmp(driver, "disk")) return false;

        SDL_AudioSpec wanted{}, got{};
        wanted.freq = 48000;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = bufferFrames;
        wanted.userdata = this;
        wanted.callback = [](void* self, Uint8* bytes, int length) {
            static_cast<SdlOutput*>(self)->Fill(reinterpret_cast<float*>(bytes), length / int(2 * sizeof(float)));
        };
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, &got, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
        if (!device) {
            Log::Info(std::string("No sound: ") + SDL_GetError());
            return false;
        }
        Begin(got.freq, got.samples);
        SDL_PauseAudioDevice(device, 0);
        return true;
    }

private:
    const bool hasSound;
    SDL_AudioDeviceID device = 0;
};

}  // namespace

std::unique_ptr<SoundOutput> SoundOutput::OpenDevice() {
    auto output = std::make_unique<SdlOutput>();
    if (!output->Open()) return nullptr;
    return output;
}

}  // namespace engine
