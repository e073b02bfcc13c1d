// Whatever reads as a chart has to survive being written and read again.
#include "engine/data/Midi.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace engine;
    const auto file = ReadMidi({reinterpret_cast<const char*>(data), size});
    if (!file) return 0;
    const auto bytes = WriteMidi(*file);
    const auto again = ReadMidi(bytes);
    if (!again || WriteMidi(*again) != bytes) __builtin_trap();
    MergeTracks(file->tracks);
    return 0;
}
