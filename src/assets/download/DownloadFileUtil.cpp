/*
 * Turns an order into a series of attempts, until one succeeds or maxRetry is used up. Both public
 * calls fill an Order and pass it to Begin, which settles address and timeout and starts Download
 * as a routine. ResourceLoaderManager is asked before each attempt for both kinds of order, but is
 * given the finished requests of OnDownloadFile alone.
 */
#include "assets/download/DownloadFileUtil.h"

#include "assets/download/ResourceLoaderManager.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Scenes.h"

namespace assets {

REGISTER_COMPONENT(DownloadFileUtil);

void DownloadFileUtil::Describe(TypeBuilder<DownloadFileUtil>& t) { t.Base<SingletonMono>(); }

void DownloadFileUtil::OnCreate() { Scenes::KeepAcrossScenes(Object()); }

void DownloadFileUtil::OnDownloadFile(std::string url, WWWType type, Result resultCallback, Progress processCallback,
                                      float secondTimeout, int maxRetry, float wait, OnError onDownloadError) {
    const ResultOfAttempt onResult(this, [=](WWW request, int) { resultCallback(request); });
    Begin({std::move(url), type, onResult, processCallback, secondTimeout, maxRetry, wait, onDownloadError, true});
}

void DownloadFileUtil::OnDownloadFile2(std::string url, WWWType type, ResultOfAttempt resultCallback,
                                       Progress processCallback, float secondTimeout, int maxRetry, float wait,
                                       OnError onDownloadError) {
    Begin(
        {std::move(url), type, resultCallback, processCallback, secondTimeout, maxRetry, wait, onDownloadError, false});
}

void DownloadFileUtil::Begin(Order order) {
    // Without an address the result comes inside this call, with attempt 0 and without onError.
    if (order.url.empty()) return order.onResult({}, 0);
    order.url = WWW::Secure(order.url);
    if (order.secondTimeout < 0) order.secondTimeout = 1;
    RunRoutine(Download(std::move(order)));
}

Routine DownloadFileUtil::Download(Order order) {
    if (order.wait > 0) co_await RealSeconds(order.wait);
    const auto keeper = ResourceLoaderManager::Instance();
    for (int attempt = 0;; ++attempt) {
        // Asked anew in each round, since another order may have brought the same address
        // meanwhile.
        if (const auto kept = keeper->GetWWW(order.url, order.type)) {
            order.onResult(kept, attempt);
            order.onProgress(1);
            co_return;
        }

        WWW request(order.url, order.type);
        float progress = 0, standsStill = 0;
        while (!request.isDone() && standsStill <= order.secondTimeout) {
            const float now = request.progress();
            // What has arrived whole is only being read.
            standsStill = now != progress || now == 1 ? 0 : standsStill + Time::UnscaledDelta();
            order.onProgress(progress = now);
            co_await NextFrame();
        }
        const auto error = request.isDone() ? request.error() : "timeout";
        if (error.empty()) {
            // Kept before the callback runs, so that a callback which asks for the address again
            // can find it.
            if (order.isKept) keeper->AddWWW(order.url, request);
            order.onResult(request, attempt);
            co_return;
        }

        request.Dispose();
        // Attempts count from 0: a maxRetry of 2 gives 0, 1 and 2, so three requests.
        const bool isLast = attempt >= order.maxRetry;
        // What follows a question mark stays out of the log. Without one, find gives npos and the
        // address is logged whole.
        if (isLast) Log::Warning("Not downloaded: " + order.url.substr(0, order.url.find('?')) + ", " + error);
        if (isLast) order.onResult({}, attempt);
        // With a maxRetry of 0 this comes after the empty result.
        if (attempt == 0) order.onError(0, error);
        if (isLast) co_return;
        if (!order.isKept) co_await RealSeconds(2);
    }
}

}  // namespace assets
