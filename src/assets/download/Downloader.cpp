/*
 * Fetches an address into memory, writes the bytes to a file on a worker and then hands them over.
 * The map of active requests also works as a lock: while an address is in it, further downloads of
 * that address wait frame by frame. CancelDownload takes the entry out and aborts, and the routine
 * that watches the request then reports the failure.
 */
#include "assets/download/Downloader.h"

#include "assets/files/FileUtilities.h"
#include "engine/task/Worker.h"

namespace assets {

REGISTER_COMPONENT(Downloader);

void Downloader::Describe(TypeBuilder<Downloader>& t) { t.Base<Component>(); }

void Downloader::DownloadFile(std::string url, std::string fileName, Callback<std::string> onComplete,
                              Callback<std::string> onError, Callback<float> onProgress) {
    if (FileUtilities::IsFileExist(fileName)) return onComplete(FileUtilities::LoadFile(fileName).value_or(""));
    RunRoutine(Download(std::move(url), std::move(fileName), onComplete, onError, onProgress));
}

Routine Downloader::Download(std::string url, std::string fileName, Callback<std::string> onComplete,
                             Callback<std::string> onError, Callback<float> onProgress) {
    while (IsDownloading(url)) co_await NextFrame();
    Log::Info("[Downloader] Downloading: " + url);
    // No co_await lies between the check above and this entry, so two waiting routines cannot both
    // begin.
    auto request = _activeRequests[url] = WebRequest::Get(url);
    request.SetSizeLimit(64 << 20);
    request.Send();
    for (; !request.IsDone(); co_await NextFrame()) Guarded([&] { onProgress(request.Progress()); });

    const bool hasArrived = request.Failure() == WebFailure::None;
    // body points into the request, and held keeps that request alive while the worker writes.
    if (hasArrived)
        co_await OnWorker([=, body = &request.Body(), held = request] { FileUtilities::SaveFile(*body, fileName); });
    // After a cancellation the address may be somebody else's already.
    if (const auto active = _activeRequests.find(url); active != _activeRequests.end() && active->second == request)
        _activeRequests.erase(active);

    // The address is free by now, so a callback may order it again.
    if (hasArrived) {
        onComplete(request.Body());
        Log::Info("[Downloader] Downloaded: " + url);
    } else {
        Log::Error("[Downloader] Error: " + request.Error());
        onError(request.Error());
    }
}

void Downloader::CancelDownload(const std::string& url) {
    const auto active = _activeRequests.extract(url);
    if (!active) return;
    active.mapped().Abort();
    Log::Info("[Downloader] Download canceled: " + url);
}

}  // namespace assets
