// Opens the token of a level file, a Fernet token: URL-safe Base64 of version, time, vector, AES-128 cipher text and
// its HMAC-SHA256. The key is 32 bytes in the same Base64: the first half signs, the second enciphers.
#pragma once
#include "songs/Room.h"

namespace songs::LevelBot {

class LevelBotDecrypt {
public:
    // Throws NoteDecryptionException, which never tells what was wrong.
    static std::string Decrypt(std::string_view file, size_t startIdx, size_t length, std::string_view key);
};

}  // namespace songs::LevelBot
