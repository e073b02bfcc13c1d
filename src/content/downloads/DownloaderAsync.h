// Downloads one file, and writes it while it arrives: three tries on its link, then two on the backup link.
//
//     DownloaderAsync::Create(span)->OnDownloadSuccess(take).OnDownloadFailure(complain)
//         .DownloadFileAsyncWithRetryAndBackupLink(link, "moon.ogg", backupLink);
//
// It lives until it has reported once. A try ends after 15 s without a byte, and after 45 s in any case. The file gets
// its name only when it is whole; after a failure there is none of that name.
#pragma once
#include "content/client/LykConstant.h"
#include "content/downloads/DownloadInfo.h"
#include "content/tracing/Activity.h"
#include "engine/data/Files.h"

namespace content {

inline constexpr size_t largestDownload = 256u << 20;  // bytes

class DownloaderAsync : public std::enable_shared_from_this<DownloaderAsync> {
public:
    using Self = DownloaderAsync&;
    using Success = std::function<void(std::string localPath, std::string url, int retries)>;
    using Failure = std::function<void(ResultCode, std::string message)>;

    static std::shared_ptr<DownloaderAsync> Create(ActivityPtr parentActivity = {});

    Self OnProgress(DownloadProgress handler) { return handlers.onProgress = std::move(handler), *this; }
    Self OnDownloadSuccess(Success handler) { return handlers.onComplete = std::move(handler), *this; }
    Self OnDownloadFailure(Failure handler) { return handlers.onFailure = std::move(handler), *this; }
    Self OnRetryDownload(std::function<void()> handler) { return handlers.onRetryDownload = std::move(handler), *this; }
    Self OnFirstTimeDownload(std::function<void()> handler) {
        return handlers.onFirstTimeDownload = std::move(handler), *this;
    }
    Self SetRetry(int retries) { return retry = retries, *this; }
    Self SetHeader(std::string header, const std::vector<std::string>& values);

    // The file's name is one in the content folder, or a complete path. Every failure of the first link is retried.
    Task<> DownloadFileAsyncWithRetryAndBackupLink(std::string url, std::string fileName, std::string backupLink);
    // A full disk and a file that is in the way end it at once.
    Task<> DownloadFileAsyncWithRetry(std::string url, std::string fileName);
    void Dispose() { handlers = {}; }

    static bool IsFileLocked(const std::string& path);

private:
    struct Handlers {
        Success onComplete;
        Failure onFailure;
        DownloadProgress onProgress;
        std::function<void()> onFirstTimeDownload, onRetryDownload;
    };
    struct Outcome {
        bool isTimeOut = false;
        std::string error;  // "" for none
        FileFailure ofFile = FileFailure::None;

        bool Worked() const { return !isTimeOut && error.empty(); }
    };

    DownloaderAsync() = default;
    int retryToComplete() const { return LykConstant::MAX_RETRY - retry; }
    Task<Outcome> TryLink(std::string url, std::string savePath, bool isSingleLink);
    Task<Outcome> Transfer(std::string url, std::string savePath, bool isSingleLink);
    Task<bool> RunWithTimeout(WebRequest request, ActivityPtr span, bool isSingleLink);
    static ResultCode Classify(const Outcome& outcome);
    void End(const Outcome& outcome, const std::string& url, const std::string& savePath);

    Handlers handlers;
    std::vector<std::pair<std::string, std::string>> headers;
    int retry = LykConstant::MAX_RETRY;  // that are left
    int64_t _downloadedSize = 0;         // kept from one try to the next: a link that has delivered gets its 45 s
    ActivityPtr _parentActivity;
};

}  // namespace content
