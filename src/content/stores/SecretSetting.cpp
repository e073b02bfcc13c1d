/*
 * Keeps a secret in memory and its AES form in the settings. Construction deciphers the stored
 * text with the key from the key file; Set enciphers anew and makes that key when there is none.
 */
#include "content/stores/SecretSetting.h"

#include <filesystem>

#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"

namespace content {

namespace {

constexpr std::string_view encipheredMark = "aes:";
constexpr size_t secretKeySize = 32, secretVectorSize = 16;

std::string SecretKeyPath() { return Files::Persistent("keys/settings"); }

std::string KeptSecretKey() {
    auto key = Files::Read(SecretKeyPath()).bytes;
    // A file of the wrong size counts as no key, which makes Set create a new one.
    return key.size() == secretKeySize ? key : "";
}

// The folder is closed to others first, so the key is never open to them.
std::string MakeSecretKey() {
    namespace fs = std::filesystem;
    const auto folder = Files::Persistent("keys");
    auto key = RandomBytes(secretKeySize);
    std::error_code failure;
    Files::MakeFolder(folder);
    fs::permissions(folder, fs::perms::owner_all, failure);
    if (failure || !Files::Save(SecretKeyPath(), key)) return {};  // the settings that need it are as lasting
    fs::permissions(SecretKeyPath(), fs::perms::owner_read | fs::perms::owner_write, failure);
    return key;
}

}  // namespace

SecretSetting::SecretSetting(std::string settingName) : name(std::move(settingName)) {
    const auto stored = Settings::GetText(name);
    if (stored.empty()) return;
    if (!stored.starts_with(encipheredMark)) {  // from a version that kept it readable
        // Set stores the same text again in enciphered form, and the flush replaces the readable
        // one without delay.
        Set(stored);
        Settings::Flush();
        return;
    }
    const auto bytes = FromBase64(stored.substr(encipheredMark.size())).value_or("");
    // The vector comes first, so 16 bytes or fewer, including the "" of failed Base64, leave
    // nothing to decipher.
    if (bytes.size() <= secretVectorSize) return;
    value = DecryptAes(bytes.substr(secretVectorSize), KeptSecretKey(), bytes.substr(0, secretVectorSize)).value_or("");
}

void SecretSetting::Set(std::string secret) {
    value = std::move(secret);
    auto key = KeptSecretKey();
    if (key.empty()) key = MakeSecretKey();
    // A fresh vector makes equal secrets look different when stored. It is kept in front of the
    // cipher because deciphering needs it: 16 + 32 bytes become 64 Base64 characters after the
    // mark.
    const auto vector = RandomBytes(secretVectorSize);
    const auto cipher = EncryptAes(value, key, vector);
    // Deleting the entry keeps an older secret from coming back at the next start; value still
    // holds the new one for this run.
    if (!cipher) return Settings::Delete(name);
    Settings::SetText(name, std::string(encipheredMark) + ToBase64(vector + *cipher));
}

}  // namespace content
