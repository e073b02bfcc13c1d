#include <SDL.h>

#include <future>

#include "engine/base/Log.h"
#include "engine/sound/DeviceOutput.h"

namespace engine {
namespace {

// Cards are opened and closed beside the running game, for either may take long. Whenever there is none, or the one
// there was has gone, the game looks for another every two seconds.
class SdlOutput final : public DeviceOutput {
public:
    SdlOutput() { Begin(&SdlOutput::Open); }
    ~SdlOutput() override {
        work.wait();
        CloseCard();
        CloseDriver();
    }

    void BeginFrame() override {
        if (work.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
            if (card && SDL_GetAudioDeviceStatus(card) == SDL_AUDIO_STOPPED) {
                Log::Info("The sound card has gone");
                Begin(&SdlOutput::CloseCard);
            } else if (!card && Host() > lookAt) {
                Begin(&SdlOutput::Open);
            }
        }
        DeviceOutput::BeginFrame();
    }

private:
    void Begin(void (SdlOutput::*step)()) {
        lookAt = Host() + 2;
        work = std::async(std::launch::async, step, this);
    }

    void Open() {
        const bool isFirst = !std::exchange(hasLooked, true);
        if (!isOpen) isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
        const std::string driver = isOpen ? SDL_GetCurrentAudioDriver() : "";
        const int listed = isOpen ? SDL_GetNumAudioDevices(false) : 0;
        // These two only pretend, and run too fast. To ask for a card where none is listed makes some drivers chatter.
        if (isOpen && driver != "dummy" && driver != "disk" && (isFirst || listed > 0)) OpenCard();
        if (card && !isFirst) Log::Info("A sound card is there");
        if (!card && isFirst) Log::Info(std::string("No sound: ") + SDL_GetError());
        // A sound server that was started anew is found by a new driver only; but that one crashes where no card is.
        if (!card && (listed > 0 || driver != "pulseaudio")) CloseDriver();
    }

    void OpenCard() {
        SDL_AudioSpec wanted{};
        wanted.freq = Rate();
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = bufferFrames;
        wanted.userdata = this;
        wanted.callback = [](void* self, Uint8* bytes, int length) {
            static_cast<SdlOutput*>(self)->Fill(reinterpret_cast<float*>(bytes), length / int(2 * sizeof(float)));
        };
        card = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (card) SDL_PauseAudioDevice(card, 0);
    }

    void CloseCard() {
        if (card) SDL_CloseAudioDevice(std::exchange(card, 0));
    }
    void CloseDriver() {
        if (std::exchange(isOpen, false)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    std::future<void> work;  // reading and writing the rest is its own until it has ended
    double lookAt = 0;
    SDL_AudioDeviceID card = 0;
    bool isOpen = false;
    bool hasLooked = false;
};

}  // namespace

std::unique_ptr<SoundOutput> SoundOutput::OpenDevice() { return std::make_unique<SdlOutput>(); }

}  // namespace engine
