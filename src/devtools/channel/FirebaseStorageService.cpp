/*
 * Signs in to cloud storage and moves bytes by path, reporting the result of a transfer through a
 * callback instead of an exception. Initialize must have worked first, or the transfer ends like a
 * failed one. Compression is a separate step: the caller packs a text before uploading it.
 */
#include "devtools/channel/FirebaseStorageService.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Lzma.h"
#include "engine/device/CloudStorage.h"

namespace devtools {

namespace {

CloudStorage& SignedInStorage() {
    // Thrown inside the try blocks of Upload and Download, so a call made too early still reaches
    // its callback.
    if (!*FirebaseStorageService::isInit) throw std::runtime_error("The storage has not been initialized");
    return CloudStorage::Current();
}

}  // namespace

Task<> FirebaseStorageService::Initialize() {
    if (co_await CloudStorage::Current().SignInAnonymously()) isInit = true;
}

// The path and the bytes are taken by value, because the task can outlast the call that started
// it.
Task<> FirebaseStorageService::Upload(std::string path, std::string contentBytes, Callback<bool> callback) {
    bool hasWorked = false;
    try {
        const auto hash = co_await SignedInStorage().Put(path, std::move(contentBytes));
        Log::Info("UploadByteArrayToStorage - Finished uploading...");
        Log::Info("UploadByteArrayToStorage - md5 hash = " + hash);
        hasWorked = true;
    } catch (const std::exception& failure) {
        Log::Info(failure.what());
    }
    // Outside the try, so an exception from the callback is not taken for a failed transfer.
    callback(hasWorked);
}

Task<> FirebaseStorageService::Download(std::string path, Callback<std::string> callback) {
    std::string text;
    try {
        text = RepairUtf8(co_await SignedInStorage().Get(path, 1 << 20));
        Log::Info("Finished downloading! - fileContents: " + text);
    } catch (const std::exception&) {
        Log::Exception(std::current_exception());
    }
    callback(text);
}

void FirebaseStorageService::UploadRemoteLogs(const std::string& path, std::string contentBytes,
                                              Callback<bool> callback) {
    // The device id "a" gives the path remoteGmtool/a.json.
    Upload(REMOTE_GMTOOL_PATH + path + ".json", std::move(contentBytes), callback);
}

void FirebaseStorageService::DownloadRemoteLogs(const std::string& path, Callback<std::string> callback) {
    Download(REMOTE_GMTOOL_PATH + path + ".json", callback);
}

std::string FirebaseStorageService::Compress(std::string_view text) {
    auto packed = PackLzma(text);
    // An empty result stands for failure here, and must not go on to be uploaded as a log.
    if (packed.empty()) throw std::runtime_error("The text cannot be compressed");
    return packed;
}

std::string FirebaseStorageService::Decompress(std::string_view bytes) {
    const auto text = UnpackLzma(bytes);
    if (!text) throw std::runtime_error("The compressed text is damaged");
    return RepairUtf8(*text);
}

}  // namespace devtools
