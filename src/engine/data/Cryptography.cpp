/*
 * Puts OpenSSL's ciphers, hashes, key derivation and random bytes behind functions on strings, and
 * does Base64 and hex by itself. Both directions of AES run through RunAes, and both Base64
 * writers through one function that takes the alphabet. The Base64 reader needs no choice of
 * alphabet, because its table knows both. Bad input to the ciphers or the reader gives none,
 * whereas missing random bytes throw. Nothing that changes is kept between calls.
 */
#include "engine/data/Cryptography.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace engine {
namespace {

const unsigned char* Bytes(std::string_view data) { return reinterpret_cast<const unsigned char*>(data.data()); }
unsigned char* Bytes(std::string& data) { return reinterpret_cast<unsigned char*>(data.data()); }

std::optional<std::string> RunAes(std::string_view data, std::string_view key, std::string_view vector, bool encrypt) {
    const auto* cipher = key.size() == 16 ? EVP_aes_128_cbc() : key.size() == 32 ? EVP_aes_256_cbc() : nullptr;
    // OpenSSL counts in int, and the result may need a block more than the data.
    if (!cipher || vector.size() != 16 || data.size() > size_t(std::numeric_limits<int>::max() - 16)) return {};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes when encrypting: 20 bytes become 32, within the 36 reserved here.
    std::string result(data.size() + 16, '\0');
    int length = 0, last = 0;
    // The three steps must run in this order, and the first failure skips the rest. The final one
    // writes behind the bytes of the update and, when decrypting, checks the padding, where a
    // wrong key or a cut text usually shows.
    if (EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(vector), encrypt) != 1 ||
        EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(data), int(data.size())) != 1 ||
        EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &last) != 1)
        return {};
    result.resize(size_t(length + last));
    return result;
}

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view urlAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

std::string Base64(std::string_view data, std::string_view letters) {
    // This is data.size() * 4 / 3 rounded up: 1 byte needs 2 letters, 2 need 3, 3 need 4.
    std::string text((data.size() * 4 + 2) / 3, '\0');
    auto* to = text.data();
    for (; data.size() >= 3; data.remove_prefix(3)) {
        // Without the casts to uint8_t, a char above 127 could be negative and fill the higher
        // bits with ones. "foo" gives 0x666f6f, which splits into 25, 38, 61 and 47: "Zm9v".
        const uint32_t bits = uint32_t(uint8_t(data[0])) << 16 | uint32_t(uint8_t(data[1])) << 8 | uint8_t(data[2]);
        for (int shift = 18; shift >= 0; shift -= 6) *to++ = letters[bits >> shift & 63];
    }
    if (data.empty()) return text;
    const uint32_t bits = uint32_t(uint8_t(data[0])) << 16 | (data.size() > 1 ? uint32_t(uint8_t(data[1])) << 8 : 0);
    // The end of the text stops this loop, after 2 letters for one left byte or 3 for two. The
    // bits missing in the last letter are zeros.
    for (int shift = 18; to < text.data() + text.size(); shift -= 6) *to++ = letters[bits >> shift & 63];
    return text;
}

// What each character stands for: below 64 a value, else one of these.
constexpr uint8_t Blank = 64, Pad = 65, Wrong = 66;
constexpr auto base64Values = [] {
    std::array<uint8_t, 256> values{};
    values.fill(Wrong);
    // Only the last two letters of the alphabets differ, so '+' and '-' both mean 62, '/' and '_'
    // both 63.
    for (uint8_t i = 0; i < 64; ++i) values[uint8_t(alphabet[i])] = values[uint8_t(urlAlphabet[i])] = i;
    for (const char blank : {' ', '\t', '\r', '\n'}) values[uint8_t(blank)] = Blank;
    values['='] = Pad;
    return values;
}();

}  // namespace

std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view vector) {
    return RunAes(plain, key, vector, true);
}

std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view vector) {
    return RunAes(cipher, key, vector, false);
}

std::string Sha256(std::string_view data) {
    std::string hash(32, '\0');
    EVP_Digest(data.data(), data.size(), Bytes(hash), nullptr, EVP_sha256(), nullptr);
    return hash;
}

std::string HmacSha256(std::string_view key, std::string_view data) {
    std::string hash(32, '\0');
    // A null key would mean "the key of before".
    HMAC(EVP_sha256(), key.empty() ? "" : key.data(), int(key.size()), Bytes(data), data.size(), Bytes(hash), nullptr);
    return hash;
}

// The same password, salt, rounds and length give the same key again, so all of them must stay as
// they are for data to remain readable. Rounds below 1 count as 1.
std::string DeriveKey(std::string_view password, std::string_view salt, int rounds, size_t length) {
    std::string key(length, '\0');
    PKCS5_PBKDF2_HMAC_SHA1(password.empty() ? "" : password.data(), int(password.size()), Bytes(salt), int(salt.size()),
                           std::max(rounds, 1), int(length), Bytes(key));
    return key;
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    // An error must not pass unnoticed, since the caller would get a key or vector that isn't
    // random.
    if (RAND_bytes(Bytes(bytes), int(count)) != 1) throw std::runtime_error("no random bytes from the system");
    return bytes;
}

bool SameSecret(std::string_view a, std::string_view b) {
    // The lengths come first, because CRYPTO_memcmp reads a.size() bytes from both.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string ToBase64(std::string_view data) {
    auto text = Base64(data, alphabet);
    // The outer % 4 turns a gap of 4 into 0: lengths of 2, 3 and 4 get two, one and no '='.
    text.append((4 - text.size() % 4) % 4, '=');
    return text;
}

std::string ToBase64Url(std::string_view data) { return Base64(data, urlAlphabet); }

std::optional<std::string> FromBase64(std::string_view text) {
    // Room for 3 bytes from every 4 characters and from an unfinished group; blanks and '=' only
    // leave some of it unused.
    std::string data(text.size() / 4 * 3 + 3, '\0');
    auto* to = data.data();
    uint32_t bits = 0;
    size_t letters = 0, pads = 0;
    for (const char c : text) {
        const auto value = base64Values[uint8_t(c)];
        if (value == Blank) continue;
        if (value == Pad) {
            ++pads;
            continue;
        }
        // After the first '=' only blanks and more '=' may follow.
        if (value == Wrong || pads > 0) return {};
        bits = bits << 6 | value;
        // The first letter of a group completes no byte; the second, third and fourth do, with
        // shifts of 4, 2 and 0. For "Zg", 25 * 64 + 32 is 1632, and 1632 >> 4 is 102, an 'f'.
        // Older bits stay above and fall away in the cast.
        if (++letters % 4 != 1) *to++ = char(bits >> (6 - 2 * ((letters + 3) % 4)));
    }
    // One letter alone holds no byte, and '=' only fills up to four.
    if (letters % 4 == 1 || (pads > 0 && (letters + pads) % 4 != 0) || pads > 2) return {};
    data.resize(size_t(to - data.data()));
    return data;
}

std::string ToHex(std::string_view data) {
    std::string text;
    text.reserve(data.size() * 2);
    for (const char c : data) {
        // The cast keeps the index from being negative: 0xfb gives 15 and 11, hence "fb".
        text += "0123456789abcdef"[uint8_t(c) >> 4];
        text += "0123456789abcdef"[uint8_t(c) & 15];
    }
    return text;
}

}  // namespace engine
