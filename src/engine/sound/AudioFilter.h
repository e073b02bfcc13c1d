// Changes what an AudioSource plays, after its pitch and before its volume. It runs on the sound thread, while the
// source plays its clip: it must neither wait nor allocate.
#pragma once
#include <span>

namespace engine {

class AudioFilter {
public:
    static constexpr int frames = 512, channels = 2;  // of every call, at the rate of the output

    virtual ~AudioFilter() = default;
    virtual void OnAudioFilterRead(std::span<float> data) = 0;
};

}  // namespace engine
