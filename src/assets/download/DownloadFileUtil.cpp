#include "assets/download/DownloadFileUtil.h"

namespace assets {

REGISTER_COMPONENT(DownloadFileUtil);

void DownloadFileUtil::Describe(TypeBuilder<DownloadFileUtil>& t) { t.Base<SingletonMono>(); }

void DownloadFileUtil::OnDownloadFile(std::string url, WWWType type, Result resultCallback, Progress, float, int,
                                      float wait, OnError onDownloadError) {
    Download(std::move(url), type, {this, [=](WWW request, int) { resultCallback(request); }}, wait, onDownloadError);
}

void DownloadFileUtil::OnDownloadFile2(std::string url, WWWType type, ResultOfAttempt resultCallback, Progress, float,
                                       int, float wait, OnError onDownloadError) {
    Download(std::move(url), type, resultCallback, wait, onDownloadError);
}

Task<> DownloadFileUtil::Download(std::string url, WWWType type, ResultOfAttempt resultCallback, float wait,
                                  OnError onDownloadError) {
    if (wait > 0) co_await Seconds(wait);
    WWW request(std::move(url), type);
    co_await request.Finished();
    if (const auto error = request.error(); !error.empty()) {
        if (onDownloadError) onDownloadError(0, error);
        request = {};
    }
    resultCallback(request, 0);
}

}  // namespace assets
