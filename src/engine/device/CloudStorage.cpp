/*
 * Keeps stored objects as files: Put and Get both go through Reach, which waits, checks the path
 * and gives the file to use or throws.
 */
#include "engine/device/CloudStorage.h"

#include <openssl/evp.h>

#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"

namespace engine {

std::shared_ptr<CloudStorage> CloudStorage::MakeStandIn() { return std::make_shared<CloudStorageStandIn>(); }

Task<bool> CloudStorageStandIn::SignInAnonymously() {
    const auto keep = shared_from_this();
    Note("SignInAnonymously");
    co_await Delay();
    co_return !failing;
}

Task<std::string> CloudStorageStandIn::Reach(std::string path) {
    // Holds the object across the wait, even if the caller lets go of it. This needs an owner in a
    // shared_ptr, as MakeStandIn gives.
    const auto keep = shared_from_this();
    co_await Delay();
    const auto file = Files::Inside(Files::Persistent("platform/storage"), path);
    if (failing || file.empty()) throw std::runtime_error("The storage refuses " + path);
    co_return file;
}

Task<std::string> CloudStorageStandIn::Put(std::string path, std::string bytes) {
    const auto file = co_await Reach(path);
    if (const auto written = Files::Write(file, bytes); !written) throw std::runtime_error(written.message);
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), sum, &length, EVP_md5(), nullptr);
    // The sum is raw bytes that may contain zeros, so its length goes along: 16 bytes become 24
    // characters.
    co_return ToBase64({reinterpret_cast<const char*>(sum), length});
}

Task<std::string> CloudStorageStandIn::Get(std::string path, std::int64_t mostBytes) {
    const auto file = co_await Reach(path);
    // Checked before reading, so that too large an object is never loaded; exactly `mostBytes` is
    // allowed.
    if (Files::Info(file).size > mostBytes) throw std::runtime_error(path + " is larger than was allowed");
    const auto content = Files::Read(file);
    if (!content) throw std::runtime_error(content.message);
    co_return content.bytes;
}

}  // namespace engine
