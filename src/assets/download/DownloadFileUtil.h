// Downloads a file for whoever asks, and does not give up early: a transfer that fails or stands still is begun anew.
//
//     DownloadFileUtil::Instance()->OnDownloadFile2(song->urlNoteData, WWWType::Bytes, {this, &Loader::OnChart},
//                                                   {this, &Loader::ShowProgress}, 5, 2);
//
// The result comes exactly once: the finished request, or none when every attempt has failed. Files of this device come
// the same way ("file://" and the path). Downloads live as long as the game, and end without a word when the owner of
// the callback has gone.
#pragma once
#include "app/Singletons.h"
#include "assets/download/WWW.h"

namespace assets {

class DownloadFileUtil : public app::SingletonMono<DownloadFileUtil> {
public:
    using Progress = Callback<float>;            // 0 to 1
    using OnError = Callback<int, std::string>;  // which attempt, and why; only of the first
    using Result = Callback<WWW>;
    using ResultOfAttempt = Callback<WWW, int>;  // counted from 0

    // secondTimeout is how long a transfer may stand still, maxRetry how many attempts follow the first, wait the
    // seconds before it. The request is kept in memory, and whoever asks again gets it at once: for pictures and
    // tables. A new attempt begins without a pause.
    void OnDownloadFile(std::string url, WWWType type, Result resultCallback, Progress processCallback = {},
                        float secondTimeout = 10, int maxRetry = 3, float wait = 0, OnError onDownloadError = {});
    // Nothing is kept, and 2 s pass before each new attempt: for songs.
    void OnDownloadFile2(std::string url, WWWType type, ResultOfAttempt resultCallback, Progress processCallback = {},
                         float secondTimeout = 10, int maxRetry = 3, float wait = 0, OnError onDownloadError = {});

    void OnCreate() override;
    static void Describe(TypeBuilder<DownloadFileUtil>& t);

private:
    struct Order {
        std::string url;
        WWWType type;
        ResultOfAttempt onResult;
        Progress onProgress;
        float secondTimeout;
        int maxRetry;
        float wait;
        OnError onError;
        bool isKept;
    };
    void Begin(Order order);
    Routine Download(Order order);
};

}  // namespace assets
