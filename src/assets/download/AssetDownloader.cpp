/*
 * Downloads over the network and reports through callbacks, with one routine, Watch, behind every
 * kind of download. A cached file is described by an entry in a database that is read at first use
 * and written whole by Store. DownloadAndCacheAsset checks entry, version and file, then either
 * reads the local file through Watch or clears the old one and downloads. Packs have no entry
 * here: WWW keeps them, by address and version.
 */
#include "assets/download/AssetDownloader.h"

#include "app/Deployment.h"
#include "app/Singletons.h"
#include "assets/files/FileUtilities.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"

namespace assets {

namespace {

std::string DatabasePassword() { return app::PackagedKey("downloadCache"); }

// The same in every run, and nobody can make an address that has the file of another.
std::string DecimalHash(std::string_view text) {
    uint64_t number = 0;
    // The first eight bytes become one number, highest first: six zeros followed by 1 and 2 give 1
    // * 256 + 2 = 258. Without the cast a negative char would fill the upper bits with ones.
    for (const char byte : Sha256(text).substr(0, 8)) number = number << 8 | uint8_t(byte);
    return std::to_string(number);
}

}  // namespace

void DownloadedAssetItem::Describe(TypeBuilder<DownloadedAssetItem>& t) {
    using I = DownloadedAssetItem;
    t.Fields<&I::url, &I::localPath, &I::version, &I::dateCreated>();
}

void DownloadedAssetDatabase::Describe(TypeBuilder<DownloadedAssetDatabase>& t) {
    t.Field<&DownloadedAssetDatabase::assets>();
}

REGISTER_COMPONENT(AssetDownloader);

void AssetDownloader::Describe(TypeBuilder<AssetDownloader>& t) { t.Base<Component>(); }

Ref<AssetDownloader> AssetDownloader::Instance() {
    if (!instance && Playing()) instance = app::detail::FindOrMake<AssetDownloader>(app::detail::Lasting::Kept, "", "");
    return instance;
}

Routine AssetDownloader::Watch(WWW request, Progress progress, Fail fail, Finished finished, float timeout) {
    double startTime = Time::Real();
    float lastProgress = 0;
    while (!request.isDone()) {
        const float now = request.progress();
        Guarded([&] { progress(now); });
        // A rise starts the wait afresh: with a timeout of 15, progress that last rose at second
        // 10 is given up at second 25. A fall or a repeat does not count.
        if (now > lastProgress) startTime = Time::Real(), lastProgress = now;
        if (Time::Real() - startTime >= timeout) break;
        co_await FrameEnd();
    }
    // The loop also ends by its break, so isDone is asked again to tell the two ends apart.
    const auto error = request.isDone() ? request.error() : "Request timed out";
    Guarded([&] { error.empty() ? finished(request) : fail(error); });
    request.Dispose();
}

void AssetDownloader::DownloadAssetWebRequest(const std::string& url, Progress progress, Fail fail,
                                              Callback<WebRequest> finished, float timeout) {
    const auto request = WebRequest::Get(url);
    RunRoutine(Watch(WWW(request, WWWType::Normal), progress, fail, {this, [=](WWW) { finished(request); }}, timeout));
}

// ---- packs

void AssetDownloader::DownloadAndCacheAssetBundle(const std::string& url, int version, Progress progress, Fail fail,
                                                  Finished finished, float timeout) {
    const auto request = WWW::LoadFromCacheOrDownload(Replace(url, " ", "%20"), version);
    RunRoutine(Watch(request, progress, fail, finished, timeout));
}

void AssetDownloader::DeleteCachedAsset(const std::string& url, int version) {
    // The address is escaped just as in DownloadAndCacheAssetBundle, or this would name a
    // different pack.
    const auto deleted = Files::Delete(WWW::CachedPack(Replace(url, " ", "%20"), std::to_string(version)));
    Log::Info(deleted ? "Deleted : " + url : "Error in delete file : " + url + "\t Error: " + deleted.message);
}

// ---- files

DownloadedAssetDatabase& AssetDownloader::Database() {
    if (!db) db = FileUtilities::DeserializeObjectFromFile<DownloadedAssetDatabase>(DB_FILE, DatabasePassword());
    // When nothing could be read, an empty database takes its place and the file is not tried
    // again.
    return db ? *db : db.emplace();
}

void AssetDownloader::DownloadAndCacheAsset(const std::string& url, int version, Progress progress, Fail fail,
                                            Finished finished, float timeout, bool) {
    const auto* item = Database().assets.Find(url);
    if (item && item->version == version && FileUtilities::IsFileExist(item->localPath, true)) {
        RunRoutine(Watch(WWW("file://" + item->localPath, WWWType::Bytes), progress, fail, finished, timeout));
        return;
    }
    // The old file and its entry go before the download begins, so a failed download leaves
    // neither.
    RemoveAsset(url);
    const auto keep = [=, this](WWW request) {
        if (finished) Store(url, version, request.bytes());
        finished(request);
    };
    RunRoutine(Watch(WWW(url, WWWType::Bytes), progress, fail, {this, keep}, timeout));
}

void AssetDownloader::Store(const std::string& url, int version, std::string_view bytes) {
    // The name leaves out the version, so a new version is saved under the same name. When saving
    // fails no entry is made, but the caller still gets the bytes.
    const auto path = FileUtilities::SaveFile(bytes, DecimalHash(url) + DecimalHash(ExtractFileNameFromURL(url)));
    if (path.empty()) return;
    Database().assets.Set(url, {url, path, version, DateTime::UtcNow()});
    FileUtilities::SerializeObjectToFile(Database(), DB_FILE, DatabasePassword());
}

void AssetDownloader::RemoveAsset(const std::string& url) {
    const auto* item = Database().assets.Find(url);
    if (!item) return;
    // The file goes first, as item points into the dictionary that Remove changes. DB_FILE keeps
    // the old entry until the next Store; if it is read again, it fails the file check in
    // DownloadAndCacheAsset.
    FileUtilities::DeleteFile(item->localPath, true);
    Database().assets.Remove(url);
}

std::string AssetDownloader::ExtractFileNameFromURL(std::string_view url) {
    const auto slash = url.rfind('/');
    return std::string(slash == url.npos ? url : url.substr(slash));
}

}  // namespace assets
