// Downloads files of songs and configuration, and gives up on transfers that stand still. A face: one attempt, without
// a watch over its progress.
#pragma once
#include "app/Singletons.h"
#include "assets/download/WWW.h"

namespace assets {

class DownloadFileUtil : public app::SingletonMono<DownloadFileUtil> {
public:
    using Progress = Callback<float>;            // 0 to 1
    using OnError = Callback<int, std::string>;  // which attempt, and why; only of the first
    using Result = Callback<WWW>;                // a request that is none, when every attempt has failed
    using ResultOfAttempt = Callback<WWW, int>;  // counted from 0

    // secondTimeout is how long a transfer may stand still, wait the seconds before the first attempt.
    void OnDownloadFile(std::string url, WWWType type, Result resultCallback, Progress processCallback = {},
                        float secondTimeout = 10, int maxRetry = 3, float wait = 0, OnError onDownloadError = {});
    void OnDownloadFile2(std::string url, WWWType type, ResultOfAttempt resultCallback, Progress processCallback = {},
                         float secondTimeout = 10, int maxRetry = 3, float wait = 0, OnError onDownloadError = {});

    static void Describe(TypeBuilder<DownloadFileUtil>& t);

private:
    Task<> Download(std::string url, WWWType type, ResultOfAttempt resultCallback, float wait, OnError onDownloadError);
};

}  // namespace assets
