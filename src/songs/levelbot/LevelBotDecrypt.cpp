/*
 * Turns the Base64 text of a signed token into its plain bytes. Token and key are decoded the same
 * way, and a failed decoding gives an empty string, which the length checks then turn down like
 * any other bad token.
 */
#include "songs/levelbot/LevelBotDecrypt.h"

#include "engine/data/Cryptography.h"
#include "songs/levelbot/LevelBotRecords.h"

namespace songs::LevelBot {

namespace {

constexpr char fernetVersion = '\x80';
constexpr size_t vectorAt = 9, cipherAt = 25, signatureSize = 32, halfKey = 16;

// Only the one way to write these bytes is taken, padded or not: no other text passes for a signed one.
std::string Base64UrlDecode(std::string_view text) {
    for (int pads = 0; pads < 2 && text.ends_with('='); ++pads) text.remove_suffix(1);
    const auto bytes = FromBase64(text);
    return bytes && ToBase64Url(*bytes) == text ? *bytes : "";
}

std::optional<std::string> OpenToken(std::string_view token, std::string_view key) {
    if (key.size() != 2 * halfKey || token.size() < cipherAt + signatureSize || token[0] != fernetVersion) return {};
    const auto message = token.substr(0, token.size() - signatureSize);
    // The signature covers all bytes before it and is compared before AES runs, so a changed token
    // is never deciphered.
    if (!SameSecret(HmacSha256(key.substr(0, halfKey), message), token.substr(message.size()))) return {};
    return DecryptAes(message.substr(cipherAt), key.substr(halfKey), message.substr(vectorAt, cipherAt - vectorAt));
}

}  // namespace

std::string LevelBotDecrypt::Decrypt(std::string_view file, size_t startIdx, size_t length, std::string_view key) {
    // The start is clamped because substr throws std::out_of_range beyond the end; a length that
    // is too long is cut by substr itself.
    auto plain = OpenToken(Base64UrlDecode(file.substr(std::min(startIdx, file.size()), length)), Base64UrlDecode(key));
    if (!plain) throw NoteDecryptionException("Unable to decrypt file");
    return std::move(*plain);
}

}  // namespace songs::LevelBot
