/*
 * Turns each address into a file name, answers from the kept copy if that is a JSON object, and
 * otherwise requests the file, keeps it and then answers. The callback can run several times, once
 * for each address that yields a text: kept ones during the call, fetched ones later in the order
 * in which they arrive.
 */
#include "events/news/CSConfigDownloader.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/WebRequest.h"

namespace events {

namespace {

// In a folder of their own, so that no address can name one of the game's files. "" for what is no file name.
std::string ConfigFilePath(const std::string& fileName) {
    // The leading dot rules out "..", among others. DownloadConfig takes the empty result as the
    // sign to skip an address.
    if (fileName.empty() || fileName[0] == '.' || fileName.find('\0') != fileName.npos) return "";
    return Files::Inside(Files::Persistent("configs"), fileName);
}

std::string ConfigFileName(const std::string& url) {
    // The query is cut off before unescaping, so an escaped question mark stays in the name, while
    // an escaped slash counts as a separator below. "/news/spring.json?v=2" gives "spring", so a
    // new query alone does not fetch a new file.
    const auto path = UnescapeUrl(url.substr(0, url.find_first_of("?#")));
    const auto name = path.substr(path.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

// Networks also answer with pages of their own, and a loss of power may leave half a file.
bool IsDefinition(const std::string& text) {
    const auto json = ReadJson(text);
    return json && json->IsObject();
}

}  // namespace

void CSConfigDownloader::DownloadConfig(const std::vector<std::string>& configUrls,
                                        const Callback<std::string>& callback) {
    for (const auto& url : configUrls) {
        const auto name = ConfigFileName(url);
        if (ConfigFilePath(name).empty()) continue;
        // The check on reading also catches a missing or damaged copy, which then falls through to
        // the request.
        if (const auto kept = LoadFileFromCache(name); IsDefinition(kept)) {
            callback(kept);
            continue;
        }
        auto request = WebRequest::Get(url);
        request.SetTimeLimit(10);
        // The lambda copies the name, address and callback, because the answer can come after this
        // loop has ended. A failure is only logged; the callback does not hear of it.
        request.OnDone(app::MessageBus::Instance(), [=](const WebRequest& done) {
            const bool hasCome = done.Failure() == WebFailure::None;
            if (!hasCome || !IsDefinition(done.Body()))
                return app::LogV2::Log("[CSConfigDownloader] DownloadConfig url: " + url +
                                       " - error: " + (hasCome ? "It is no JSON object" : done.Error()));
            // Saving comes first, so the callback already finds the file in the cache.
            SaveFileToCache(name, done.Body());
            callback(done.Body());
        });
        request.Send();
    }
}

bool CSConfigDownloader::IsCached(const std::string& fileName) { return Files::Exists(ConfigFilePath(fileName)); }

std::string CSConfigDownloader::LoadFileFromCache(const std::string& fileName) {
    return Files::Read(ConfigFilePath(fileName)).bytes;
}

void CSConfigDownloader::SaveFileToCache(const std::string& fileName, const std::string& data) {
    Files::Write(ConfigFilePath(fileName), data);
}

}  // namespace events
