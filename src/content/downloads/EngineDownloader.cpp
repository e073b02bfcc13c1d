/*
 * Fetches one file with the engine's web request, as nested routines on a scene object made for
 * it. TryDownload goes through the links, TryLink repeats the tries on one link, and Download
 * carries out a single request. They work together through shared fields: Download sets
 * hasSucceeded or adds to _errors by way of NoteFailure, and the outer routines read these to go
 * on, stop or report. The backup link and the handlers belong before StartDownload, as the object
 * is destroyed after its report.
 */
#include "content/downloads/EngineDownloader.h"

#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/downloads/DownloaderAsync.h"
#include "content/stores/FileService.h"
#include "engine/base/Number.h"
#include "engine/data/WebRequest.h"
#include "engine/scene/Scenes.h"

namespace content {

REGISTER_COMPONENT(EngineDownloader);

void EngineDownloader::Describe(TypeBuilder<EngineDownloader>& t) { t.Base<Component>(); }

Ref<EngineDownloader> EngineDownloader::Create(std::string url, std::string filename, ActivityPtr parentActivity) {
    const auto code = Utils::RandomCode(2);
    const auto object = SceneObject::Make("EngineDownloader_" + code);
    Scenes::KeepAcrossScenes(object);  // else a change of scene would end it without a word
    const auto downloader = object->AddComponent<EngineDownloader>();
    downloader->_randCode = code;
    downloader->_url = std::move(url);
    downloader->savePath = Utils::ToSavablePath(filename);
    downloader->_parentActivity = std::move(parentActivity);
    return downloader;
}

void EngineDownloader::OnPauseApp(bool paused) { paused ? _stopwatch.Stop() : _stopwatch.Start(); }

Routine EngineDownloader::TryDownload() {
    _stopwatch.Start();
    // Follows the link in use, so that the report names the backup link when that was tried last.
    // An empty backup link leaves out the second round.
    auto url = _url;
    co_await TryLink(url, HoneycombEvents::LYK_ENGINEWEBREQUEST_DOWNLOAD);
    if (!hasSucceeded && !_backupLink.empty())
        co_await TryLink(url = _backupLink, HoneycombEvents::LYK_ENGINEWEBREQUEST_DOWNLOAD_BACKUP);
    _stopwatch.EndLife();

    const auto elapsed = float(_stopwatch.ElapsedTime());
    if (hasSucceeded) {
        LykDebug::Log(
            Format("Download succeed, retyTime: {0}, elapsedTime: {1:#0.00}s, url: {2}", attempts, elapsed, url));
        Utils::InvokeCallback(_onComplete, savePath, url, attempts, elapsed);
    } else {
        LykDebug::Warning(
            Format("Download failed, elapsedTime: {0:#0.00}s, error: {1}, url: {2}", elapsed, _errors.back(), url));
        Utils::InvokeCallback(_onFailure, ResultCode::DownloadFailure, _errors.back(), elapsed);
        if (FileService::FileExist(savePath)) Files::Delete(savePath);
    }
    Destroy(Object());
}

Routine EngineDownloader::TryLink(std::string url, const char* spanName) {
    // The counter is raised after a successful try too, so a file that comes at the first try is
    // reported with attempts 1. It starts again at 0 for the backup link.
    for (attempts = 0; attempts <= LykConstant::MAX_RETRY && !hasSucceeded; ++attempts) {
        const auto span = _parentActivity ? _parentActivity->CreateChild(spanName) : Activity::Start(spanName);
        span->SetDownloadCDN(Utils::GetCDNInformation(url)).SetDownloadRetryTime(attempts);
        const double start = Time::Real();
        co_await Download(url, span);
        LykDebug::Log(Format("[{0}] Download finish, retry: {1}, elapsedTime: {2:#0.00}s, url: {3}", _randCode,
                             attempts, Time::Real() - start, url));
    }
}

Routine EngineDownloader::Download(std::string url, ActivityPtr span) {
    const auto written = MakeShared<FileResult>();
    auto request = WebRequest::Get(url);
    request.SetHeader(APIHeader::COOKIE, Utils::Cookie());
    request.SetTimeLimit(45);
    request.SetSizeLimit(largestDownload);
    // The decoder holds a copy of the path and a share of the result, so it needs neither this
    // component nor the frame of this routine.
    request.DecodeWith([written, path = savePath](const std::string& body) {
        *written = body.empty() ? FileResult{FileFailure::Other, "The answer is empty"} : Files::Write(path, body);
        return bool(*written);
    });
    request.Send();

    const double start = Time::Real();
    bool hasFirstByte = false, isPastFirstByteLimit = false, isPastExtension = false;
    for (; !request.IsDone(); co_await NextFrame()) {
        const double elapsed = Time::Real() - start;
        const float progress = request.Progress();
        // Looked at once, in the first frame after 15 s: a request that has received anything by
        // then is left to its time limit.
        if (elapsed >= 15 && !std::exchange(isPastFirstByteLimit, true) && request.ReceivedBytes() == 0) {
            LykDebug::Warning("Timeout for download fist byte");
            request.Abort();
        }
        // Also a single look, 2 s before the limit of 45 s. At 60% the limit becomes 67.5 s; at
        // 40% it stays, even if the download passes one half in the remaining time, because the
        // flag is set before the progress is compared.
        if (elapsed >= 43 && !std::exchange(isPastExtension, true) && progress > 0.5f) {
            LykDebug::Log("Extend timeout: 67500");
            request.SetTimeLimit(67.5);
        }
        if (progress > 0 && !std::exchange(hasFirstByte, true)) {
            span->SetTimeToFirstByte_Milisec(ToInt(elapsed * 1000));
            LykDebug::Log("Time to first byte: " + ToText(ToInt(elapsed * 1000)));
        }
        Utils::InvokeCallback(_onProgress, progress);
    }

    // The result of the write comes first, so its message is the one reported if the request has
    // failed as well.
    if (!*written) co_return NoteFailure(*span, written->message, "Download exception: " + written->message);
    if (request.Failure() != WebFailure::None) {
        const auto error =
            (request.Failure() == WebFailure::Status ? "Http error: " : "Network error: ") + request.Error();
        co_return NoteFailure(*span, error, error + ", url: " + url);
    }
    Utils::InvokeCallback(_onProgress, 1.0f);
    span->FinishSpan();
    LykDebug::Log("File is saved, path: " + savePath);
    hasSucceeded = true;
}

void EngineDownloader::NoteFailure(Activity& span, const std::string& spanMessage, std::string error) {
    span.FinishSpan(spanMessage);
    LykDebug::Warning(error);
    _errors.push_back(std::move(error));
}

}  // namespace content
