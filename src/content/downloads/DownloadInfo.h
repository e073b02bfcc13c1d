// A file of the content service that is on the device now.
#pragma once
#include "content/SongData.h"

namespace content {

using DownloadProgress = std::function<void(float)>;  // 0 to 1; it may be empty

struct DownloadInfo {
    int downloadedTime = 0;  // milliseconds
    std::string url;         // the link that has delivered it, else "Embed File" or "LocalCache - NA"
    std::string localPath;
    bool loadFromCache = false;  // never set: see url
    Content content;
    Shared<std::string> bytes;

    int64_t Length() const { return bytes ? std::ssize(*bytes) : 0; }
    std::string ToString() const;  // without the bytes
    static void Describe(TypeBuilder<DownloadInfo>& t);
};

}  // namespace content
