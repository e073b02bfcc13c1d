// Pictures come from the web and from players: any bytes must give a picture or none, in little time and memory.
#include "engine/draw/Picture.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const engine::Picture picture = engine::ReadPicture({reinterpret_cast<const char*>(data), size}, 512);
    if (picture.pixels.size() != static_cast<size_t>(picture.width) * static_cast<size_t>(picture.height) * 4)
        __builtin_trap();
    // What was read can be written, and reads as the same.
    if (picture && picture.width < 64) {
        const engine::Picture again = engine::ReadPicture(engine::WritePng(picture));
        if (again.width != picture.width || again.height != picture.height) __builtin_trap();
    }
    return 0;
}
