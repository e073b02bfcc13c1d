/*
 * Enciphers texts to Base64 and back, passing the key text through KeyOf both ways, so that the
 * two directions agree on key and vector.
 */
#include "assets/files/Encryption.h"

#include "engine/base/Log.h"
#include "engine/data/Cryptography.h"

namespace assets {

namespace {

// Key and vector are the same, as saves have always had it.
std::string KeyOf(std::string_view text) {
    // Longer texts are cut and shorter ones filled with zero bytes: "lamp" becomes its four
    // letters and twelve zeros.
    std::string key(text.substr(0, 16));
    key.resize(16, '\0');
    return key;
}

}  // namespace

std::string Encryption::Encrypt(std::string_view plainText, std::string_view key) {
    return ToBase64(EncryptAes(plainText, KeyOf(key), KeyOf(key)).value());
}

std::optional<std::string> Encryption::Decrypt(std::string_view encryptedText, std::string_view key) {
    const auto cipher = FromBase64(encryptedText);
    auto plain = cipher ? DecryptAes(*cipher, KeyOf(key), KeyOf(key)) : std::nullopt;
    if (!plain)
        Log::Warning(std::string("Decode Exception: ") + (cipher ? "the key does not fit" : "the text is not Base64"));
    return plain;
}

}  // namespace assets
