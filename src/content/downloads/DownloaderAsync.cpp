/*
 * Brings one file from a link to its place on disk. Both public downloads go through TryLink,
 * which repeats Transfer while retries are left; Transfer writes under a temporary name and moves
 * the file once it is whole. End then reports the result, clears up after a failure and drops the
 * handlers. The retry count and the received size belong to the object and carry over from try to
 * try, so one object serves one download. For a backup link a second object takes over the
 * handlers.
 */
#include "content/downloads/DownloaderAsync.h"

#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/stores/FileService.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/FileLock.h"
#include "engine/data/WebRequest.h"

namespace content {

std::shared_ptr<DownloaderAsync> DownloaderAsync::Create(ActivityPtr parentActivity) {
    // The constructor is private, so std::make_shared can't be used here.
    std::shared_ptr<DownloaderAsync> downloader(new DownloaderAsync());
    downloader->_parentActivity = std::move(parentActivity);
    downloader->SetHeader(APIHeader::COOKIE, {Utils::Cookie()});
    return downloader;
}

DownloaderAsync& DownloaderAsync::SetHeader(std::string header, const std::vector<std::string>& values) {
    // Several values become one: {"a", "b"} is sent as "a,b". A second call with the same name
    // adds an entry and leaves the first in the list.
    headers.emplace_back(std::move(header), Join(values, ","));
    return *this;
}

bool DownloaderAsync::IsFileLocked(const std::string& path) {
    // Finds out by trying to take the lock, which the temporary gives back at the end of the
    // statement. A missing file, or a failure other than InUse, counts as not locked.
    return Files::Exists(path) && FileLock(path).Take().failure == FileFailure::InUse;
}

Task<> DownloaderAsync::DownloadFileAsyncWithRetryAndBackupLink(std::string url, std::string fileName,
                                                                std::string backupLink) {
    LykDebug::Log("Start downloading, url: " + url + ", filename: " + fileName);
    Utils::InvokeCallback(handlers.onFirstTimeDownload);
    const auto savePath = Utils::ToSavablePath(fileName);
    const auto outcome = co_await TryLink(url, savePath, false);
    if (outcome.Worked() || backupLink.empty()) co_return End(outcome, url, savePath);

    LykDebug::Log(Format("Retry download on backup link {0} , reason : {1}", backupLink,
                         outcome.isTimeOut ? "TIMEOUT" : outcome.error));
    const auto backup = Create(_parentActivity);
    // The handlers move to the backup, so this object must not call End: the one report comes from
    // there.
    backup->handlers = std::exchange(handlers, {});
    // One retry left means two tries. As retryToComplete() counts from MAX_RETRY, the backup's
    // first try already reports one retry less than the maximum as used up.
    backup->SetRetry(1).DownloadFileAsyncWithRetry(backupLink, fileName);
}

Task<> DownloaderAsync::DownloadFileAsyncWithRetry(std::string url, std::string fileName) {
    LykDebug::Log("Start retry downloading, url: " + url + ", filename: " + fileName);
    const auto savePath = Utils::ToSavablePath(fileName);
    End(co_await TryLink(url, savePath, true), url, savePath);
}

Task<DownloaderAsync::Outcome> DownloaderAsync::TryLink(std::string url, std::string savePath, bool isSingleLink) {
    for (;;) {
        const auto outcome = co_await Transfer(url, savePath, isSingleLink);
        // The count is tested before it goes down, so two retries allow three transfers and two
        // calls of onRetryDownload. Success leaves it untouched, which lets End tell how many
        // retries were needed.
        if (outcome.Worked() || retry < 1) co_return outcome;
        // On a single link, time-outs and DownloadFailure are repeated; a full disk or a file in
        // use would meet the next try as well.
        if (isSingleLink && !outcome.isTimeOut && Classify(outcome) != ResultCode::DownloadFailure) co_return outcome;
        const auto timeOut = isSingleLink ? "of Timeout reached" : "Timeout reached";
        LykDebug::Log(Format("{0}Retrying download {1} because {2}", isSingleLink ? "A- " : "", url,
                             outcome.isTimeOut ? timeOut : "of error : " + outcome.error));
        --retry;
        Utils::InvokeCallback(handlers.onRetryDownload);
    }
}

Task<DownloaderAsync::Outcome> DownloaderAsync::Transfer(std::string url, std::string savePath, bool isSingleLink) {
    const auto name =
        isSingleLink ? HoneycombEvents::LYK_WEBCLIENT_DOWNLOAD_BACKUP : HoneycombEvents::LYK_WEBCLIENT_DOWNLOAD;
    const auto span = _parentActivity ? _parentActivity->CreateChild(name) : Activity::Start(name);
    const auto host = Utils::GetCDNInformation(url);
    span->SetDownloadCDN(host).SetDownloadRetryTime(retryToComplete());

    const double start = Time::Real();
    // Eight random bytes give a name of 16 hex digits, so that two downloads of the same file
    // don't write into each other.
    const auto unfinished = Utils::UnfinishedDownloadsPath() + "/" + ToHex(RandomBytes(8));
    auto request = WebRequest::Get(url);
    for (const auto& [header, value] : headers) request.SetHeader(header, value);
    request.SetSizeLimit(largestDownload);
    request.SaveTo(unfinished);
    // The wait must be over before the error and the file's state are read below.
    Outcome outcome{.isTimeOut = !co_await RunWithTimeout(request, span, isSingleLink)};
    outcome.error = request.Error();
    outcome.ofFile = request.Saved().failure;
    if (outcome.Worked()) {
        const auto moved = Files::Move(unfinished, savePath, true);
        // The result of the move replaces that of the transfer: a file that arrived whole but
        // can't take its place counts as failed, and may be retried.
        outcome = {.error = moved.message, .ofFile = moved.failure};
    }
    // Removes what a failed transfer or move has left; after a successful move nothing lies under
    // this name.
    Files::Delete(unfinished);

    const std::string tag = isSingleLink ? "A- " : "";
    const auto facts =
        Format(", retryTime: {0}, elapsedTime: {1:0.00}, host: {2}", retryToComplete(), Time::Real() - start, host);
    // Tested first, because a cancelled request can carry an error too.
    if (outcome.isTimeOut) {
        const auto line = tag + "Download was cancel by TimeOut" + facts;
        isSingleLink ? LykDebug::Log(line) : LykDebug::Warning(line);
    } else if (outcome.Worked()) {
        LykDebug::Log(tag + "Download succeed" + facts);
        LykDebug::Log(tag + "Download file successfully " + (isSingleLink ? "at " : "to path : ") + savePath);
    } else {
        LykDebug::Log(tag + "Download error" + facts);
        LykDebug::Warning(tag + Format("Download at {0} has encountered an error : {1}", url, outcome.error));
    }
    span->FinishSpan(outcome.isTimeOut ? "Download cancel by timeout" : outcome.error);
    co_return outcome;
}

// False when it had to be cancelled.
Task<bool> DownloaderAsync::RunWithTimeout(WebRequest request, ActivityPtr span, bool isSingleLink) {
    const double start = Time::Real();
    request.Send();
    // Counts the bytes of this try and starts at 0, unlike _downloadedSize. Progress is thus told
    // when bytes have come in, not in each frame.
    for (int64_t told = 0;;) {
        co_await NextFrame();
        const double elapsed = Time::Real() - start;
        if (const auto received = request.ReceivedBytes(); received > told) {
            if (told == 0) {
                span->SetTimeToFirstByte_Milisec(ToInt(elapsed * 1000));
                LykDebug::LogIf(isSingleLink, "Time to first byte: " + ToText(ToInt(elapsed * 1000)));
            }
            _downloadedSize = told = received;
            Utils::InvokeCallback(handlers.onProgress, request.Progress());
        }
        if (request.IsDone()) co_return true;
        // Both limits run from the start of the try, not from the last byte. If the first try gets
        // 100 bytes and stalls, it ends at 45 s, and a silent second try gets 45 s too. IsDone()
        // is asked before, so a file that completes in the very frame of the limit is still taken.
        if (elapsed >= (_downloadedSize < 1 ? 15 : 45)) break;
    }
    request.Abort();
    co_await request.Finished();  // only then is its file left alone
    // The transfer may have completed before the abort took hold; then the file is whole and
    // counts as delivered.
    co_return request.Failure() == WebFailure::None;
}

// Meant for failed outcomes: one that worked would come out as DownloadFailure too.
ResultCode DownloaderAsync::Classify(const Outcome& outcome) {
    if (outcome.isTimeOut) return ResultCode::DownloadTimeOut;
    switch (outcome.ofFile) {
        case FileFailure::Exists:
            LykDebug::Log("The file already exists.");
            return ResultCode::DownloadFileAlreadyExist;
        case FileFailure::Full:
            LykDebug::Log("Device full disk");
            return ResultCode::DownloadFullDisk;
        case FileFailure::InUse:
            LykDebug::Log("There is a sharing violation.");
            return ResultCode::DownloadSharingViolation;
        // The disk is not to blame, so the error came from the request, such as a status of 503.
        case FileFailure::None:
            LykDebug::Log("OtherException");
            return ResultCode::DownloadFailure;
        default:
            LykDebug::Log(
                Format("An exception occurred:\nError code: {0}\nMessage: {1}", int(outcome.ofFile), outcome.error));
            return ResultCode::DownloadFailure;
    }
}

void DownloaderAsync::End(const Outcome& outcome, const std::string& url, const std::string& savePath) {
    if (outcome.Worked()) {
        Utils::InvokeCallback(handlers.onComplete, savePath, url, retryToComplete());
    } else {
        LykDebug::LogIf(outcome.isTimeOut, "A- Download file failed, invoke callback");
        Utils::InvokeCallback(handlers.onFailure, Classify(outcome),
                              outcome.isTimeOut ? "Download request is timeout" : outcome.error);
        // This also removes a file of that name from an earlier download, unless someone holds its
        // lock.
        if (FileService::FileExist(savePath) && !IsFileLocked(savePath)) Files::Delete(savePath);
    }
    // Comes last, as the reports above need the handlers. It is reached even when one of them
    // throws a std::exception, since InvokeCallback catches it.
    Dispose();
}

}  // namespace content
