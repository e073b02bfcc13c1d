// Ciphers, hashes and Base64 for saves, note files and signed requests. Bytes travel as std::string.
// Callable from any thread.
#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// AES in CBC mode with PKCS#7 padding; 16 bytes of key make it AES-128, 32 AES-256, and the vector has 16.
// Encrypting answers none for a key or vector of another length; decrypting also for data that the key doesn't open.
std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view vector);
std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view vector);

std::string Sha256(std::string_view data);                            // 32 bytes
std::string HmacSha256(std::string_view key, std::string_view data);  // 32 bytes
// PBKDF2 with HMAC-SHA1: makes a key of `length` bytes from a password.
std::string DeriveKey(std::string_view password, std::string_view salt, int rounds, size_t length);

std::string RandomBytes(size_t count);  // fit for keys and vectors

// Compares signatures in a time that tells nothing about where they differ.
bool SameSecret(std::string_view a, std::string_view b);

std::string ToBase64(std::string_view data);
std::string ToBase64Url(std::string_view data);  // '-' and '_', without '=' at the end
// Reads both alphabets, with or without '=', and skips blanks and line ends.
std::optional<std::string> FromBase64(std::string_view text);

std::string ToHex(std::string_view data);  // lower case

}  // namespace engine
