/*
 * Each step hands over to the next through a member callback: Start picks a source, Read passes
 * the bytes to LoadFromBytes, and a download is first written to disk and then read back through
 * the same Read. So shipped, cached and downloaded packs are all decrypted and opened in one
 * place. Writing, unpacking and opening are awaited as tasks, and the routine ends either in
 * OnOpened or in Fail. The address and the cache file are fixed in the constructor, while the
 * flags of _mode are read again later, so the mode must not change while a routine is under way.
 */
#include "assets/packs/R2_AssetBundle.h"

#include "analytics/AnalyticsHelper.h"
#include "app/Deployment.h"
#include "assets/loading/Resources2.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

// For a worker that is their last reader: giving 20 MB back would cost the main thread milliseconds.
std::string TakeBytes(const SharedBytes& bytes) { return std::move(const_cast<std::string&>(*bytes)); }

}  // namespace

// ---- names

std::string R2_AssetBundle::BASE_BUNDLE_URL() { return app::ServiceAddress("bundles", "/Assetbundle/"); }

// The low three bits choose the folder and the two flags the extension. The default mode 25 is 1 +
// 8 + 16, which gives "unc" and ".z": basePath + "unc/<platform>/<id>.z" + suffix. No separator is
// put after basePath, so it has to end with "/".
std::string R2_AssetBundle::GetBundleURL(std::string_view basePath, std::string_view id, std::string_view suffix) {
    static constexpr const char* folders[] = {"m", "unc", "lz4", "lzma"};
    int compression = int(*_mode) & 7;
    // Only 1 to 3 name a folder. Mode 24 has both flags but 0 in its low bits, so it is warned
    // about and uses "m", still with ".z".
    if (compression < 1 || compression > 3) {
        Log::Warning(Format("Invalid mode : {0}", int(*_mode)));
        compression = 0;
    }
    const char* extension = requireCrypt() ? (requirePress() ? ".z" : ".c") : (requirePress() ? ".r" : "");
    return Format("{0}{1}/{2}/{3}{4}{5}", basePath, folders[compression], R2_Engine::PlatformName(), id, extension,
                  suffix);
}

std::string R2_AssetBundle::CachePath() { return Files::Persistent() + "/"; }

// The answer holds for the current mode: with encryption the name ends in ".c", so a file cached
// without it does not count.
bool R2_AssetBundle::HasCache(const std::string& hash) { return Files::Exists(GetBundleCachePath(hash)); }

// Unpacking takes as much memory as the header states, and may be the last thing that the game does.
static void NoteLengthForCrashReports(std::string_view packed) {
    // The length lies in bytes 5 to 8, lowest byte first, hence the loop downwards. Bytes 00 00 10
    // 00 give 0x00100000, which is 1048576. Anything shorter than 9 bytes does not reach that far.
    if (packed.size() < 9) return;
    uint32_t length = 0;
    for (int i = 8; i >= 5; --i) length = length << 8 | uint8_t(packed[i]);
    using analytics::AnalyticsHelper;
    AnalyticsHelper::SetCrashlyticsKey(AnalyticsHelper::CRASHLYTICS_DECOMPRESS_FILE_LENGTH, ToText(length));
}

Task<bool> R2_AssetBundle::WriteCache(SharedBytes download, std::string path) {
    // This must come before the write, which moves the content out of the shared buffer.
    if (requirePress()) NoteLengthForCrashReports(*download);
    // Packed bytes go to a ".temp" beside the target, so that the packed form never stands under
    // the name that HasCache looks for.
    const auto arrived = requirePress() ? path + ".temp" : path;
    if (!co_await OnWorker([=] { return bool(Files::Write(arrived, TakeBytes(download))); })) co_return false;
    if (arrived == path) co_return true;

    // An empty optional means that the unpacking has not been taken on yet, so it is asked for
    // again in the next frame.
    std::optional<Task<bool>> unpacking;
    while (!(unpacking = Resources2::DeCompress(arrived, path))) co_await NextFrame();
    if (*Resources2::LOG_ENABLE) Log::Info(Format("{0} Decompress : {1}", int64_t(Time::Real() * 1000), path));
    const bool worked = co_await *unpacking;
    // The packed file goes whether or not unpacking worked; the outcome was stored before and is
    // returned after.
    co_await OnWorker([=] { Files::Delete(arrived); });
    co_return worked;
}

// ---- from where it is to an opened pack

R2_AssetBundle::R2_AssetBundle(std::string name, std::string hash, std::string_view basePath,
                               const std::string& cacheFolder)
    : bundleName(std::move(name)),
      bundleCacheFileName(std::move(hash)),
      bundleURL(GetBundleURL(basePath, bundleName, "?h=" + bundleCacheFileName)),
      cacheFile(cacheFolder + bundleCacheFileName + CacheExtension()) {}

// The shipped copy is not asked for through the queue: requests for packs may hold all its slots, and wait for this.
void R2_AssetBundle::Start() {
    R2_LoaderT::Start();
    if (const auto shipped = Files::Packaged("ab/" + bundleCacheFileName); !shipped.empty()) return Read(shipped);
    Files::Exists(cacheFile) ? Read(cacheFile) : Download();
}

void R2_AssetBundle::Read(const std::string& file) {
    R2_ReadAllBytesAsync::Make(file, {this, &R2_AssetBundle::LoadFromBytes})
        ->SetOnProgress({this, &R2_AssetBundle::OnProgress})
        .SetOnError({this, &R2_AssetBundle::Fail});
}

void R2_AssetBundle::Download() {
    // Reached when the pack is neither shipped nor cached; a base path that is no web address then
    // has nowhere else to look.
    if (!Resources2::IsAbsoluteURL(bundleURL)) return Fail("Not an address on the web: " + bundleURL);
    R2_WWW<SharedBytes>::Make(bundleURL)
        ->SetOnProgress({this, &R2_AssetBundle::OnProgress})
        .SetOnError({this, &R2_AssetBundle::Fail})
        .SetOnComplete({this, &R2_AssetBundle::OnDownloaded});
}

void R2_AssetBundle::OnDownloaded(SharedBytes bytes) {
    *downloadedBytes += std::ssize(*bytes);
    // The size is added above first, since WriteCache empties the buffer. For the same reason
    // OnCacheWritten reads the file instead of using these bytes.
    R2_AsyncOperation<bool>::Make(WriteCache(bytes, cacheFile), {this, &R2_AssetBundle::OnCacheWritten});
}

void R2_AssetBundle::OnCacheWritten(bool worked) {
    if (worked) return Read(cacheFile);
    analytics::AnalyticsHelper::LogDevError("ab_decompress_error:" + Replace(bundleURL, BASE_BUNDLE_URL(), ""));
    Fail("Can not decompress: " + bundleURL);
}

void R2_AssetBundle::LoadFromBytes(SharedBytes bytes) {
    if (bytes->empty()) {
        Files::Delete(cacheFile);
        Log::Warning("LoadFromBytes error - bytes is null or empty!");
        return Fail("LoadFromBytes error - bytes is null or empty!");
    }
    // Everything is captured by value, because the lambda runs on a worker and must not reach into
    // the routine. With encryption the key is the pack's own name.
    const auto open = [bytes, key = requireCrypt() ? bundleName : "", hash = bundleCacheFileName, cached = cacheFile] {
        auto plain = TakeBytes(bytes);
        Resources2::Crypt(plain, key);
        auto pack = AssetBundle::Open(plain, hash);
        if (!pack) Files::Delete(cached);
        return pack;
    };
    R2_AsyncOperation<Asset<AssetBundle>>::Make(OnWorker(open), {this, &R2_AssetBundle::OnOpened});
}

void R2_AssetBundle::OnOpened(Asset<AssetBundle> pack) {
    progress = 1;
    // Set before the routine ends, so that whoever sees it done also finds the pack. A null pack
    // ends without an error text; HasFailed covers that case, isError alone does not.
    dataT = std::move(pack);
    EndRoutine();
}

}  // namespace assets
