// Saved texts come back as they were, and a file that anybody has changed does no harm.
#include "assets/files/Encryption.h"

#include "engine/base/Log.h"
#include "engine/data/Cryptography.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using assets::Encryption;
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    const engine::LogLines quiet;
    if (Encryption::Decrypt(Encryption::Encrypt(text, "lamp"), "lamp") != text) __builtin_trap();
    Encryption::Decrypt(text, "lamp");
    Encryption::Decrypt(engine::ToBase64(text), text);
    return 0;
}
