#include "engine/sound/DeviceOutput.h"

namespace engine {

void DeviceOutput::Fill(float* stereo, int frames) {
    const int64_t before = given.load(std::memory_order_relaxed);
    clock.Report(before, Rate(), Host());
    mixer->Mix(stereo, frames);
    given.store(before + frames, std::memory_order_relaxed);
}

}  // namespace engine
