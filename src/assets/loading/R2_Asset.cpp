/*
 * Takes one request from its settings through start and progress to a single end. TriggerOnStart
 * sets the weights that progress is measured by, ReportProgress updates them, and
 * TriggerOnComplete checks the result against the requested type, turning null or a mismatch into
 * an error. BridgeLoad sends another request's result through the same start and end, so that one
 * must have ended before.
 */
#include "assets/loading/R2_Asset.h"

#include "assets/packs/R2_AssetBundleLoader.h"

namespace assets {

R2_Asset::R2_Asset(std::string assetId, R2_AssetLocation location, const AssetKind& typeT)
    : location(location),
      typeT(typeT),
      assetId(std::move(assetId)),
      instanceIndex((*INSTANCE_COUNT)++),
      createTime(Time::Real()) {}

bool R2_Asset::IsCached() const { return check_AssetBundle() && R2_AssetBundleLoader::IsCached(assetId); }

void R2_Asset::CreateLog(int updaterId) {
    if (!*R2_Log::ENABLE_LOG) return;
    log = R2_Log::Make();
    log->id = assetId;
    log->typeT = typeT.name;
    log->createTime = float(createTime);
    log->globalId = globalId;
    log->localId = localId;
    log->updater = updaterId;
}

// ---- settings

bool R2_Asset::MayChange() const {
    if (validated) Log::Warning("Loader already started, can not change configuration!");
    return !validated;
}

void R2_Asset::SetHash128(std::string hash) {
    if (!typeT.Is<AssetBundle>())
        return Log::Warning("Something wrong, Set_Hash128 only valid for loading AssetBundles from the web!");
    if (!hash128.empty()) return Log::Warning("Something wrong, hash128 already set!");
    hash128 = std::move(hash);
    if (log) log->hash128 = hash128;
}

void R2_Asset::SetCustomURL(R2_CustomURL custom) {
    if (customURL) return Log::Warning("customURL already set!");
    customURL = std::move(custom);
}

Asset<Texture> R2_Asset::CreateTargetTexture(bool transparent, int width, int height) {
    // After the start, or when a texture is already set, the size is ignored and the present
    // texture returned, which may be null.
    if (!MayChange() || tempTex) return tempTex;
    Picture picture(width, height);
    // Alpha is the last of four bytes per pixel: for 2 by 1 pixels, bytes 3 and 7 become 255.
    for (size_t alpha = 3; !transparent && alpha < picture.pixels.size(); alpha += 4) picture.pixels[alpha] = 255;
    return tempTex = Texture::Make(picture);
}

Asset<Texture> R2_Asset::SetTargetTexture(const Asset<Texture>& texture) {
    if (!MayChange()) return nullptr;
    if (tempTex) return Log::Warning("Target Texture already created !"), tempTex;
    return tempTex = texture;
}

// ---- from start to end

void R2_Asset::TriggerOnStart() {
    R2_Process::TriggerOnStart();
    // A size known beforehand, as from BridgeLoad, is kept; otherwise 10240 stands in for it.
    if (_wSelfTotal == 0) _wSelfTotal = defaultWeight;
    _wLoaded = 0;
    _wTotal = _wSelfTotal;
    SetStatus(R2_ProcessStatus::Download);
    _onProgress.Raise(0);
}

void R2_Asset::ReportProgress(uint64_t loaded, uint64_t total) {
    // A report that comes too early is dropped with its byte counts, so they can lag until
    // TriggerOnComplete sets loaded equal to total.
    if (isDone() || ReportedWithin(0.02f)) return;
    _wSelfLoaded = loaded;
    _wSelfTotal = total;
    TriggerOnProgress(true);
}

void R2_Asset::TriggerOnError(const std::string& message) {
    // Only a request for Resources alone fails without this warning; one that has further
    // locations logs it.
    if (location != R2_AssetLocation::Resources) Log::Warning("Error loading " + url + "\n" + message);
    R2_Process::TriggerOnError(message);
}

void R2_Asset::TriggerOnComplete(const LoadedData& loaded) {
    if (!isProgress()) return R2_Process::TriggerOnComplete(loaded);  // refused with a warning
    if (!loaded) return TriggerOnError(Format("Loaded is null (might because type mismatched)! {0}", typeT.name));
    if (!typeT.Fits(loaded))
        return TriggerOnError(Format("Type missmatch! {0} is not of type {1}", loaded.ToString(), typeT.name));

    // The typed result and its cache are filled before the base class ends the request, so whoever
    // hears of the end finds them in place.
    TakeTyped(loaded);
    if (_wSelfTotal == 0) _wSelfTotal = defaultWeight;  // a download that ended before it told its length
    _wLoaded = _wTotal = _wSelfLoaded = _wSelfTotal;
    TriggerOnProgress(false);
    R2_Process::TriggerOnComplete(loaded);
    RaiseTyped();
}

void R2_Asset::BridgeLoad(const R2_Asset& source) {
    www = source.www;
    url = source.url;
    _wSelfLoaded = source._wSelfLoaded;
    _wSelfTotal = source._wSelfTotal;
    TriggerOnStart();
    if (source.isError()) {
        R2_Process::TriggerOnError(source.error);  // the source has logged it
    } else {
        // The type is checked again here, as the source may have been requested as another type.
        TriggerOnComplete(source.loadedData);
    }
}

}  // namespace assets
