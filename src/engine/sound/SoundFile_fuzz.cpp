/*
 * Feeds arbitrary bytes to both reading functions and ignores what they answer.
 */
#include "engine/sound/SoundFile.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    engine::ReadSoundLength(bytes);
    engine::ReadSound(bytes);
    return 0;
}
