/*
 * One shared manifest per group acts both as a routine that loads itself and as the register of
 * the group's packs. The usual path is Start, OnDownloaded, OnCacheWritten, Read, Use, OnOpened; a
 * failed download or a failed write turns off to ReadPackaged, which joins again at Read. Once Use
 * has the bytes there is no second source, and a failure is final. Packs can be asked for only
 * after OnOpened has set dataT. The two maps are used here without a lock, so lookups and loads
 * belong on one thread.
 */
#include "assets/packs/R2_AssetBundleManifest.h"

#include "assets/loading/Resources2.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"

namespace assets {

using Manifest = R2_AssetBundleManifest;

std::shared_ptr<Manifest> Manifest::Get(const std::string& basePath, const std::string& bundleGroup, bool autoNew) {
    // The group becomes part of a path in the save folder and of an address, so a name such as
    // "../x" would lead out of that folder.
    if (bundleGroup.find_first_of("/\\") != std::string::npos || bundleGroup.find("..") != std::string::npos)
        return nullptr;
    const auto key = bundleGroup.empty() ? "$r3_ab_ng" : bundleGroup;
    // The group alone is the key: a later call with another base path gets the manifest of the
    // first one, and a failed manifest is handed out again rather than retried.
    if (const auto known = manifestDict->find(key); known != manifestDict->end()) return known->second;
    if (!autoNew) return nullptr;
    // Entered before it starts, so that a request arriving during the download joins it instead of
    // starting a second one.
    const auto manifest = (*manifestDict)[key] = std::make_shared<Manifest>();
    manifest->basePath = basePath;
    manifest->bundleGroup = bundleGroup;
    manifest->StartRoutine();
    return manifest;
}

// ---- getting it

void Manifest::Start() {
    R2_LoaderT::Start();
    // The manifest keeps its name when its content changes, so a random number in the query keeps
    // web caches from answering with an old one. Packs have their hash there instead.
    url = R2_AssetBundle::GetBundleURL(basePath, manifestName(), Format("?rnd={0}", Random::Int(0, 100'000)));
    if (!Resources2::IsAbsoluteURL(url)) return ReadPackaged(manifestName());
    // As text, which has turns of its own: five stalled packs must not keep it waiting.
    const auto download = R2_WWW<std::string>::Make(url, false);
    // The time limit and both handlers are in place before StartRoutine at the end of the chain.
    download->timeout = Resources2::Api()->config.manifestTimeOut;
    download->SetOnComplete({this, [this](std::string bytes) { OnDownloaded(std::make_shared<std::string>(bytes)); }})
        .SetOnError({this, [this](std::string) { ReadPackaged(manifestName()); }})
        .StartRoutine();
}

// The manifest is cached under its name, not under a hash, so each successful download overwrites
// the last.
void Manifest::OnDownloaded(SharedBytes bytes) {
    R2_AsyncOperation<bool>::Make(R2_AssetBundle::WriteCache(bytes, R2_AssetBundle::GetBundleCachePath(manifestName())),
                                  {this, &Manifest::OnCacheWritten});
}

void Manifest::OnCacheWritten(bool worked) {
    if (worked) return Read(R2_AssetBundle::GetBundleCachePath(manifestName()));
    Log::Warning("Fallback to embed Manifest file!");
    ReadPackaged(manifestName());
}

void Manifest::ReadPackaged(const std::string& name) {
    // The packaged copy goes through Read and Use like a downloaded one, so it has to be encrypted
    // in the same way as the mode says.
    const auto file = Files::Packaged("ab/" + name);
    if (file.empty()) return FailForGood("Resource <ab/" + name + "> does not exist or not of requested type <string>");
    Read(file);
}

void Manifest::Read(const std::string& file) {
    R2_ReadAllBytesAsync::Make(file, {this, &Manifest::Use})->SetOnError({this, &Manifest::FailForGood});
}

void Manifest::Use(SharedBytes bytes) {
    if (bytes->empty()) return FailForGood("manifestBA should not be null!");
    const auto open = [bytes, key = R2_AssetBundle::requireCrypt() ? manifestName() : ""] {
        // A copy, unlike for packs: bytes->size() below is read on the calling side while the
        // worker may already run, and moving the content out would spoil the length for the error
        // text.
        auto plain = *bytes;
        Resources2::Crypt(plain, key);
        auto manifest = AssetBundleManifest::FromPack(plain);
        return manifest ? MakeShared<AssetBundleManifest>(std::move(*manifest)) : nullptr;
    };
    R2_AsyncOperation<Shared<AssetBundleManifest>, size_t>::Make(OnWorker(open), bytes->size(),
                                                                 {this, &Manifest::OnOpened});
}

void Manifest::OnOpened(Shared<AssetBundleManifest> manifest, size_t length) {
    if (!manifest) return FailForGood(Format("AssetBundle Manifest should not be null! - {0} bytes: {1}", url, length));
    // The order counts: dataT has to be there when waiting requests see the routine done, and the
    // cleaning reads it too. A manifest that failed never gets here, so it deletes nothing.
    dataT = manifest;
    EndRoutine();
    CleanOldCacheFiles();
}

void Manifest::FailForGood(std::string message) {
    Log::Warning("ManifestError : " + message + "\n" + url);
    Fail(std::move(message));
}

void Manifest::CleanOldCacheFiles() const {
    // Nobody waits for this. The worker gets copies and a shared hold on the manifest, so it does
    // not depend on this object.
    OnWorker([folder = R2_AssetBundle::CachePath(), extension = R2_AssetBundle::CacheExtension(), manifest = dataT,
              isLogged = *Resources2::LOG_ENABLE] { DeleteUnlistedPacks(folder, extension, *manifest, isLogged); });
}

void DeleteUnlistedPacks(const std::string& folder, const std::string& extension, const AssetBundleManifest& manifest,
                         bool isLogged) {
    std::set<std::string> listed;
    // Hashes are collected, not names, because cached files are named by hash: a pack that has
    // changed has a new hash, and its old file is then unlisted.
    for (const auto& name : manifest.GetAllAssetBundles()) listed.insert(manifest.GetAssetBundleHash(name));
    for (const auto& file : Files::List(folder)) {
        if (!file.ends_with(extension)) continue;
        const auto hash = file.substr(0, file.size() - extension.size());
        // The folder is the general save folder, so a name that is no pack hash is left alone.
        // With the extension ".c", "settings.c" is tested as "settings" and stays.
        if (!IsPackHash(hash) || listed.contains(hash)) continue;
        if (isLogged) Log::Info("Deleting invalid cache : " + folder + file);
        if (const auto deleted = Files::Delete(folder + file); !deleted) Log::Warning(deleted.message);
    }
}

// ---- its packs

std::optional<std::string> Manifest::GetHash128(std::string_view bundleName) const {
    if (!dataT) return std::nullopt;
    return dataT->GetAssetBundleHash(bundleName);
}

Manifest::Bundle Manifest::GetBundle(const std::string& bundleName) const {
    if (bundleName.empty()) return Log::Warning("Something wrong, bundleName should not be null or empty!"), nullptr;
    if (!dataT) return Log::Warning("Manifest error - Can not load <" + bundleName + ">"), nullptr;
    const auto known = bundleDict.find(bundleName);
    // A pack that ended without a result counts as unknown, which lets LoadBundle try it again;
    // one that is still loading is returned as it is.
    return known == bundleDict.end() || known->second->HasFailed() ? nullptr : known->second;
}

Manifest::Bundle Manifest::LoadBundle(const std::string& bundleName) {
    if (!dataT) return Log::Warning("Manifest error, can not load <" + bundleName + ">"), nullptr;
    if (const auto known = GetBundle(bundleName)) return known;
    // Takes the place of a failed routine in the map. Those who still hold the old one keep it
    // through their own pointer.
    const auto bundle = bundleDict[bundleName] =
        std::make_shared<R2_AssetBundle>(bundleName, dataT->GetAssetBundleHash(bundleName), basePath);
    bundle->SetOnError({this, [=](std::string why) { Log::Error("Bundle error:: " + bundleName + ":" + why); }});
    bundle->StartRoutine();
    return bundle;
}

std::vector<Manifest::Bundle> Manifest::LoadDependencies(const std::string& bundleName) {
    std::vector<Bundle> needed;
    if (!dataT)
        return Log::Warning(Format("Manifest is null : End load manifest ={0}", isDone() ? "True" : "False")), needed;
    // All are started at once, and a pack needed by several others is loaded once, through
    // bundleDict. An empty result can also mean that the manifest is not loaded, so callers check
    // that first.
    for (const auto& name : dataT->GetAllDependencies(bundleName)) needed.push_back(LoadBundle(name));
    return needed;
}

}  // namespace assets
