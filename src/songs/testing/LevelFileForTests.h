// Level files for tests. flatc writes their tables from JSON, so none of our code has a part in that.
#pragma once
#include <filesystem>

#include "engine/data/Compression.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "songs/levelbot/LevelBotGenerator.h"

namespace songs {

// Needs flatc on the path, and finds the schema relative to this header. Each call overwrites the
// same temporary files, so the bytes are read back before returning.
inline std::string LevelTables(const std::string& json) {
    const auto schema = std::filesystem::path(__FILE__).parent_path() / "../levelbot/level.fbs";
    Files::Write(Files::Temporary("level.json"), json);
    const auto command =
        "cd '" + Files::Temporary() + "' && flatc --no-warnings -b '" + schema.string() + "' level.json";
    EXPECT_EQ(std::system(command.c_str()), 0) << json;
    return Files::Read(Files::Temporary("level.bin")).bytes;
}

// The key's first 16 bytes sign and the rest encrypt. The signature covers version, eight zero
// bytes, vector and ciphertext, so it is made last. The fixed vector gives equal tokens for equal
// input.
inline std::string LevelToken(const std::string& plain, char version = '\x80') {
    const auto key = *FromBase64(LevelBot::LevelBotGenerator::TOKEN());
    const std::string vector(16, 'v');
    const auto message = version + std::string(8, 0) + vector + *EncryptAes(plain, key.substr(16), vector);
    return ToBase64Url(message + HmacSha256(key.substr(0, 16), message));
}

inline std::string LevelContainer(const std::string& token) { return "%test\n" + token + std::string(83, 'f'); }
// Compression comes before encryption, as encrypted bytes would hardly shrink.
inline std::string LevelFileOf(const std::string& tables) { return LevelContainer(LevelToken(Gzip(tables))); }

}  // namespace songs
