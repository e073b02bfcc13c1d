// For files that are fetched once and then kept in the save folder under a name of the caller's. Reached as
// Singleton::Downloader.
#pragma once
#include "assets/Room.h"
#include "engine/data/WebRequest.h"
#include "engine/scene/Component.h"

namespace assets {

class Downloader : public Component {
public:
    // A file that is there answers inside the call, with no bytes when it cannot be read. A second download of an
    // address begins when the first has ended.
    void DownloadFile(std::string url, std::string fileName, Callback<std::string> onComplete,
                      Callback<std::string> onError = {}, Callback<float> onProgress = {});
    bool IsDownloading(const std::string& url) const { return _activeRequests.contains(url); }
    // Its caller hears of an error.
    void CancelDownload(const std::string& url);

    static void Describe(TypeBuilder<Downloader>& t);

private:
    Routine Download(std::string url, std::string fileName, Callback<std::string> onComplete,
                     Callback<std::string> onError, Callback<float> onProgress);

    std::map<std::string, WebRequest> _activeRequests;
};

}  // namespace assets
