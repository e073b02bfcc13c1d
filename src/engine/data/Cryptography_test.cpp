/*
 * Holds the ciphers, hashes and key derivation against fixed results, and Base64 against pairs
 * that are read and written both ways. Wrong keys, cut data and malformed text must give none.
 * Keys and data are fixed, so each run has the same outcome.
 */
#include "engine/data/Cryptography.h"

namespace engine {
namespace {

// Takes two digits at a time; a single digit left at the end is ignored, and std::stoi throws if a
// pair doesn't start with a hex digit.
std::string FromHex(std::string_view text) {
    std::string data;
    for (size_t i = 0; i + 1 < text.size(); i += 2)
        data += char(std::stoi(std::string(text.substr(i, 2)), nullptr, 16));
    return data;
}

TEST(Cryptography, KnownVectors) {
    const auto key = FromHex("000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");
    // The 20 bytes are padded to two blocks, so 64 hex digits are expected.
    const auto cipher = EncryptAes("aaaaaaaaaabbbbbbbbbb", key, key.substr(0, 16));
    ASSERT_TRUE(cipher);
    EXPECT_EQ(ToHex(*cipher), "259fa53836a547a47b276fdf4ba8b088d7ea7d661ab6538d48421357d3cd0ee0");
    EXPECT_EQ(DecryptAes(*cipher, key, key.substr(0, 16)), "aaaaaaaaaabbbbbbbbbb");

    // AES-128: the first block of a published example.
    const auto published = EncryptAes(FromHex("6bc1bee22e409f96e93d7e117393172a"),
                                      FromHex("2b7e151628aed2a6abf7158809cf4f3c"), key.substr(0, 16));
    ASSERT_TRUE(published);
    // A full block of plain text gets a whole block of padding behind it, which the example
    // doesn't have, so only the first 16 bytes are compared.
    EXPECT_EQ(ToHex(published->substr(0, 16)), "7649abac8119b246cee98e9b12e9197d");

    EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(ToHex(HmacSha256("Jefe", "what do ya want for nothing?")),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_EQ(ToHex(DeriveKey("password", "salt", 4096, 20)), "4b26e5f19ecd8cad1b1bff6b7839d8b12183b633");
}

TEST(Cryptography, WrongKeysAndDamagedDataGiveNone) {
    const std::string key(16, 'k'), vector(16, 'v');
    const auto cipher = EncryptAes("save", key, vector);
    EXPECT_EQ(DecryptAes(*cipher, key, vector), "save");
    EXPECT_FALSE(DecryptAes(*cipher, std::string(16, 'x'), vector));
    // "save" makes one block of 16 bytes, and the 15 left here are no whole block.
    EXPECT_FALSE(DecryptAes(cipher->substr(1), key, vector));
    // Even an empty text encrypts to one block of padding, so no bytes at all can't be a cipher
    // text.
    EXPECT_FALSE(DecryptAes("", key, vector));
    EXPECT_FALSE(EncryptAes("save", "short", vector));
    EXPECT_FALSE(EncryptAes("save", key, "short"));
}

TEST(Cryptography, Base64BothWays) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xfb\xff\xfe", "+//+"},
    };
    for (const auto& [plain, text] : cases) {
        EXPECT_EQ(ToBase64(plain), text);
        EXPECT_EQ(FromBase64(text), plain);
        // The URL form has no '=', so this also covers reading without them.
        EXPECT_EQ(FromBase64(ToBase64Url(plain)), plain);
    }
    // The '!' alone in its group becomes two letters, "IQ", with nothing to fill up.
    EXPECT_EQ(ToBase64Url("\xfb\xff\xfe!"), "-__-IQ");
    EXPECT_EQ(FromBase64("Zm9v\r\n YmFy\n"), "foobar");
    // In order: a lone letter, three '=' counts that don't fill a group of four, letters after
    // '=', and a character of neither alphabet.
    for (const char* bad : {"Z", "Zg=", "Zg===", "Zm9v=", "Zg==Zg==", "Zm9*"}) EXPECT_FALSE(FromBase64(bad)) << bad;
}

}  // namespace
}  // namespace engine
