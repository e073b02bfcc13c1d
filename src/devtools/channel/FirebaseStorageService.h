// Packs texts, and moves bytes to and from cloud storage: the developers' channel uploads a device's log through it.
// Transfers before Initialize has worked fail as any other. Main thread only.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/task/Task.h"

namespace devtools {

class FirebaseStorageService {
public:
    static constexpr const char* REMOTE_GMTOOL_PATH = "remoteGmtool/";
    static inline Static<bool> isInit{false};

    static Task<> Initialize();  // may be called again after a sign-in that has failed

    static Task<> Upload(std::string path, std::string contentBytes, Callback<bool> callback = {});
    // At most 1 MiB; "" after a failure.
    static Task<> Download(std::string path, Callback<std::string> callback);
    // `path` is the id of a device. What comes down is still packed.
    static void UploadRemoteLogs(const std::string& path, std::string contentBytes, Callback<bool> callback = {});
    static void DownloadRemoteLogs(const std::string& path, Callback<std::string> callback);

    // The container of Lzma.h. Both throw std::runtime_error.
    static std::string Compress(std::string_view text);
    static std::string Decompress(std::string_view bytes);
};

}  // namespace devtools
