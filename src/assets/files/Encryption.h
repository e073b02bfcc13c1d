// The cipher of saved texts: AES with the first 16 bytes of a key text, as Base64. It keeps players from editing their
// saves; it is no place for secrets, for every installation has the same key. Callable from any thread.
#pragma once
#include "assets/Room.h"

namespace assets {

class Encryption {
public:
    static std::string Encrypt(std::string_view plainText, std::string_view key);
    // None for what was never enciphered, is damaged, or has another key; that costs a warning.
    static std::optional<std::string> Decrypt(std::string_view encryptedText, std::string_view key);
};

}  // namespace assets
