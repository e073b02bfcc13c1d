// Fetches the small files that remote config names, each a JSON object, and keeps it for good under its file name: a
// changed file needs a new name. What is no such object is not kept, and a copy that is damaged is fetched anew.
#pragma once
#include "engine/base/Event.h"
#include "events/Room.h"

namespace events {

class CSConfigDownloader {
public:
    // Calls back with each text that can be had; with those that are kept, inside the call.
    static void DownloadConfig(const std::vector<std::string>& configUrls, const Callback<std::string>& callback);
    static bool IsCached(const std::string& fileName);
    static std::string LoadFileFromCache(const std::string& fileName);
    static void SaveFileToCache(const std::string& fileName, const std::string& data);
};

}  // namespace events
