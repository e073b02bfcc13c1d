/*
 * Carries out a request from a file, from the package or from the web. Init ties the loader to its
 * asset and settles the url, so it has to run before Load; the routine then ends in
 * TriggerComplete or TriggerError, which close the log record and call the handler. Web loaders
 * pick or make their download in Init, through a cache that all of them share, and Load waits for
 * it. Reading, decoding and writing of files happen on a worker, the handlers run in the routine.
 */
#include "assets/loading/R2_Loader.h"

#include "app/Deployment.h"
#include "assets/download/WWW.h"
#include "assets/loading/Resources2.h"
#include "assets/packs/AssetBundle.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

constexpr std::string_view fileUrlScheme = "file://";

// The path that an id names by itself; "" unless it lies in the save folder, for ids also come from servers.
std::string OwnFileOf(std::string_view id) {
    if (id.starts_with(fileUrlScheme)) id.remove_prefix(fileUrlScheme.size());
    // The slash at the end keeps a neighbour out: with the folder "/save", the path "/save2/x"
    // does not match.
    const auto folder = Files::Persistent() + "/";
    return id.starts_with(folder) ? Files::Inside(folder, id.substr(folder.size())) : "";
}

// "a/b.png" gives "a/b". Without a dot rfind returns npos, and substr then keeps the whole path.
std::string_view WithoutLastExtension(std::string_view path) { return path.substr(0, path.rfind('.')); }

// Downloads that arrive in a burst are spread over frames, ten in each.
Static<std::pair<int64_t, int>> deliveredInFrame;

bool MayDeliver() {
    auto& [frame, count] = *deliveredInFrame;
    // The exchange stores the current frame and yields the one of the last call, so the first call
    // in a new frame starts the count again. The eleventh call in a frame gets false, and its
    // caller tries again in the next.
    if (std::exchange(frame, Time::Frame()) != Time::Frame()) count = 0;
    return ++count <= 10;
}

// Any thread. Empty when the bytes are no such thing.
LoadedData Decode(const AssetKind& kind, std::string bytes) {
    if (kind.Is<Texture>()) return {.object = Texture::Read(bytes)};
    if (kind.Is<AudioClip>()) return {.object = AudioClip::FromFile(bytes)};
    if (kind.Is<AssetBundle>()) return {.object = AssetBundle::Open(bytes)};
    return {.bytes = std::make_shared<std::string>(std::move(bytes))};
}

}  // namespace

bool ComesFromFiles(const AssetKind& kind) {
    return !kind.type || kind.Is<Texture>() || kind.Is<AudioClip>() || kind.Is<AssetBundle>();
}

std::shared_ptr<WWW> DownloadAs(const AssetKind& kind, const std::string& url) {
    return std::make_shared<WWW>(url, kind.type ? WWW::GetRequestType(kind.type) : WWWType::Bytes);
}

LoadedData ResultOf(const std::shared_ptr<WWW>& www) {
    switch (www->Type()) {
        case WWWType::Texture:
            return {.object = www->texture()};
        case WWWType::AudioClip:
            return {.object = www->GetAudioClip()};
        case WWWType::Assetbundle:
            return {.object = www->assetBundle()};
        default:
            return {.bytes = SharedBytes(www, &www->bytes())};
    }
}

// ---- what all have in common

void R2_Loader::Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath) {
    asset = request;
    asset->basePath = basePath;
    // An absolute id stands as it is. Others are appended without a separator, so the base path
    // must bring its own slash: "web/" and "a/b.png" give "web/a/b.png".
    SetUrl(Resources2::IsAbsoluteURL(asset->assetId) ? asset->assetId : basePath + asset->assetId);
    if (const auto& log = asset->log) {
        log->loader = LoaderName();
        log->startTime = float(Time::Real());
        log->status = R2_LogStatus::START;
        log->progress = 0;
    }
}

void R2_Loader::SetUrl(std::string url) {
    if (asset->log) asset->log->url = url;
    asset->url = std::move(url);
}

void R2_Loader::CloseLog(R2_LogStatus status, const std::string& message) {
    // Taking the record off the asset is what keeps a later loader of the same request from
    // writing to it: Init and SetUrl then find none.
    const auto log = std::exchange(asset->log, nullptr);
    if (!log) return;
    log->finishTime = float(Time::Real());
    log->status = status;
    log->errorMessage = message;
    log->progress = status == R2_LogStatus::COMPLETE ? 1 : 0;
    R2_Log::needSort = true;
}

void R2_Loader::TriggerComplete(const LoadedData& data) {
    // Closed before the handler is called, so nothing that the handler sets off can change this
    // record.
    CloseLog(R2_LogStatus::COMPLETE, "");
    onComplete(data);
}

void R2_Loader::TriggerError(const std::string& message) {
    CloseLog(R2_LogStatus::ERROR, message);
    onError(message);
}

// ---- files of this device

std::string R2_FileIOLoader::CachePath(const std::string& basePath, std::string_view id) {
    if (id.starts_with(fileUrlScheme)) return {};
    const auto name = UnescapeUrl(Replace(id, "://", "/"));
    // Also within the cache: one server must not write the files of another.
    if (("/" + name + "/").find("/../") != std::string::npos) return {};
    return Files::Inside(basePath, name);
}

Routine R2_FileIOLoader::Load() {
    const auto* kind = &asset->typeT;
    const auto id = asset->assetId;
    const auto name = std::string(WithoutLastExtension(ShortName(id)));
    // Some web pictures are also packaged. With the short name "x.png", an id that contains
    // "/theme_icons/" is looked for as "theme_icons/x", and one at the address of the songs as
    // "covers/x". If the packaged picture does not load, the routine goes on to the file.
    const auto picture = id.find("/theme_icons/") != id.npos                 ? "theme_icons/" + name
                         : id.starts_with(app::ServiceAddress("songs", "/")) ? "covers/" + name
                                                                             : "";
    if (kind->Is<Texture>() && asset->check_Web() && !Files::Packaged(picture).empty())
        if (const auto packaged = co_await kind->LoadPackaged(picture)) co_return TriggerComplete(packaged);

    // Only an id with the file scheme is unescaped; in a plain path a percent sign is part of the
    // name. What is not a file of the save folder is looked up in the web cache.
    auto path = OwnFileOf(id.starts_with(fileUrlScheme) ? UnescapeUrl(id) : id);
    if (path.empty()) path = CachePath(asset->basePath, id);
    SetUrl(path.empty() ? id : path);
    // The worker gets copies of the path and of the pointer to the kind, which lies in the asset
    // that this loader holds. The file's info is fetched even for a kind that cannot be read, so
    // that the errors below can tell "unsupported" from "not found".
    const auto [info, data] = co_await OnWorker([=] {
        auto file = Files::Read(ComesFromFiles(*kind) ? path : "");
        return std::pair(Files::Info(path), file ? Decode(*kind, std::move(file.bytes)) : LoadedData());
    });

    const bool isThere = info.exists && !info.isFolder;
    const auto where = asset->url + "\n" + asset->ToString();
    // Has to precede the test for missing data, since such a kind never has any here.
    if (isThere && !ComesFromFiles(*kind))
        co_return TriggerError(Format("Unsupported load type <{0}> \n{1}", kind->name, where));
    if (isThere && !data && kind->Is<AssetBundle>())
        co_return TriggerError("File <" + path + "> exist but is not an AssetBundle!\n" + asset->ToString());
    // A damaged one is as good as none: a download takes its place.
    if (!data) co_return TriggerError(" File not found !\n" + where);

    asset->lastModification = DateTime::FromUnixMs(info.modified);
    // The picture is assigned into the texture that the request brought along, so whoever holds
    // that texture sees the new content in the same object.
    if (!asset->tempTex || !kind->Is<Texture>()) co_return TriggerComplete(data);
    *asset->tempTex = *data.As<Texture>();
    TriggerComplete({.object = asset->tempTex});
}

// ---- what is packaged

Routine R2_ResourcesLoader::Load() {
    const std::string path(WithoutLastExtension(asset->url));
    // The whole name first, for it tells a chart from its music.
    auto data = co_await asset->typeT.LoadPackaged(asset->url);
    // "a/song.txt" is tried again as "a/song". A name without an extension is not tried twice.
    if (!data && path != asset->url) data = co_await asset->typeT.LoadPackaged(path);
    if (!data)
        co_return TriggerError(
            Format("Resource <{0}> does not exist or not of requested type <{1}>", path, asset->typeT.name));
    TriggerProgress(R2_Asset::defaultWeight, R2_Asset::defaultWeight);
    TriggerComplete(data);
}

// ---- the web

void R2_WebLoader::Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath) {
    R2_Loader::Init(request, basePath);
    // Replaces the url that the base class has just set, unless the request names its own folder
    // for streaming assets.
    if (isPackaged && !(asset->customURL && !asset->customURL->streamingAssetPath.empty()))
        SetUrl(std::string(fileUrlScheme) + Files::Packaged(asset->assetId));

    const auto& url = asset->url;
    const bool isFile = EqualIgnoringCase(url.substr(0, fileUrlScheme.size()), fileUrlScheme);
    // Leaving early keeps www null, which Load turns into an error. A file url passes only for a
    // streaming asset or a file in the save folder.
    if (!Resources2::IsAbsoluteURL(url) || (isFile && !isPackaged && OwnFileOf(url).empty())) return;
    if (!ComesFromFiles(asset->typeT)) return;

    // The type is part of the key because one address can be wanted as a texture and as bytes,
    // which need different downloads. With a hash, the hash alone decides.
    const auto key = asset->hash128.empty() ? Format("{0} {1}", asset->typeT.name, url) : asset->hash128;
    www = loading->Get(key);
    // A download is shared while it runs, or when it ended with a usable result. One that failed,
    // or whose answer cannot be turned into the wanted thing, is replaced, so that a retry really
    // asks again.
    if (!www || (www->isDone() && !(www->HasAnswer() && ResultOf(www)))) {
        www = asset->hash128.empty() ? DownloadAs(asset->typeT, url)
                                     : std::make_shared<WWW>(WWW::LoadFromCacheOrDownload(url, asset->hash128));
        loading->Add(key, www);
    }
    asset->www = www;
}

Routine R2_WebLoader::Load() {
    if (!ComesFromFiles(asset->typeT))
        co_return TriggerError(Format("Unsupported load type <{0}> \n{1}", asset->typeT.name, asset->url));
    if (!www) co_return TriggerError("Not an address on the web: " + asset->url);
    while (!www->isDone()) {
        const auto loaded = uint64_t(www->bytesDownloaded());
        const float progress = www->progress();
        // The total is worked out from the fraction: 50 bytes at 0.25 give 200. With no fraction
        // yet it is reported as 0, which also avoids a division by zero.
        TriggerProgress(loaded, progress > 0 ? uint64_t(double(loaded) / progress) : 0);
        co_await NextFrame();
    }
    if (const auto error = www->error(); !error.empty()) co_return TriggerError(error);
    while (!MayDeliver()) co_await NextFrame();
    // The write is awaited first, so when the handler hears of the result the file is already in
    // place, unless writing failed.
    if (!storeAt.empty()) co_await UpdateLocal();
    TriggerComplete(ResultOf(www));
}

// A full disk costs a download at the next start, and nothing now.
Task<> R2_WebLoader::UpdateLocal() {
    // The pointer to the bytes also holds the download, so they stay valid until the worker has
    // written them.
    const auto written = co_await OnWorker(
        [path = storeAt, bytes = SharedBytes(www, &www->bytes())] { return Files::Write(path, *bytes); });
    if (!written) Log::Warning("Not kept in the web cache: " + written.message);
}

}  // namespace assets
