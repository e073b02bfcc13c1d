// Whatever a bundle server sends does no harm, and what was packed comes back.
#include "engine/data/Lzma.h"
#include "engine/data/Zip.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    engine::ReadZip(bytes, 1 << 20);
    engine::UnpackLzma(bytes);
    if (engine::UnpackLzma(engine::PackLzma(bytes)) != bytes) __builtin_trap();
    return 0;
}
