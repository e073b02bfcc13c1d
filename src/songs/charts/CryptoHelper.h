// Some charts are packaged and served enciphered, as a whole; this opens them.
#pragma once
#include "songs/Room.h"

namespace songs {

class CryptoHelper {
public:
    // Both throw std::runtime_error when the key does not open the bytes.
    static std::string DeCryptMidiFile(std::string_view bytes);
    static std::string AES_Decrypt(std::string_view bytesToBeDecrypted, std::string_view passwordBytes);
};

}  // namespace songs
