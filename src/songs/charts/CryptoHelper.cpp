/*
 * Decrypts whole charts with AES, using a key and a vector that are both derived from a password
 * and a packaged salt.
 */
#include "songs/charts/CryptoHelper.h"

#include <stdexcept>

#include "app/Deployment.h"
#include "config/device/GlobalKey.h"
#include "engine/data/Cryptography.h"

namespace songs {

std::string CryptoHelper::DeCryptMidiFile(std::string_view bytes) {
    return AES_Decrypt(bytes, Sha256(config::GlobalKey::GetMidiKey()));
}

std::string CryptoHelper::AES_Decrypt(std::string_view bytesToBeDecrypted, std::string_view passwordBytes) {
    constexpr std::size_t KeyLength = 32, VectorLength = 16;
    // One derivation yields 48 bytes: the first 32 are the key, the other 16 the vector. A chart
    // has to be made with the same salt, count and split.
    const auto material = DeriveKey(passwordBytes, app::PackagedKey("chartSalt"), 1000, KeyLength + VectorLength);
    auto plain = DecryptAes(bytesToBeDecrypted, material.substr(0, KeyLength), material.substr(KeyLength));
    if (!plain) throw std::runtime_error("the key does not open it");
    return std::move(*plain);
}

}  // namespace songs
