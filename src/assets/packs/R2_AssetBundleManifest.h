// The manifest of one group of packs, and the packs that have been asked for through it. It is downloaded once in a
// run, at the first request for a pack; when that fails or takes too long, the packaged one serves. Cached packs that
// it does not list are deleted.
#pragma once
#include "assets/packs/PackFormat.h"
#include "assets/packs/R2_AssetBundle.h"

namespace assets {

class R2_AssetBundleManifest : public R2_LoaderT<Shared<AssetBundleManifest>, R2_AssetBundleManifest> {
public:
    using Bundle = std::shared_ptr<R2_AssetBundle>;

    // With autoNew a missing one is made and started. None for a group that cannot be the name of a file.
    static std::shared_ptr<R2_AssetBundleManifest> Get(const std::string& basePath, const std::string& bundleGroup,
                                                       bool autoNew);

    std::string manifestName() const { return bundleGroup.empty() ? R2_Engine::PlatformName() : bundleGroup; }
    std::optional<std::string> GetHash128(std::string_view bundleName) const;  // none until it is loaded

    Bundle GetBundle(const std::string& bundleName) const;
    // The routine that is loading it or has loaded it, else a new one.
    Bundle LoadBundle(const std::string& bundleName);
    // The same for all that it needs.
    std::vector<Bundle> LoadDependencies(const std::string& bundleName);

    std::string url, basePath, bundleGroup;

private:
    bool canStartRoutine() const override { return true; }
    void Start() override;
    void OnDownloaded(SharedBytes bytes);
    void OnCacheWritten(bool worked);
    void ReadPackaged(const std::string& name);
    void Read(const std::string& file);
    void Use(SharedBytes bytes);
    void OnOpened(Shared<AssetBundleManifest> manifest, size_t length);
    void FailForGood(std::string message);
    void CleanOldCacheFiles() const;

    static inline Static<std::map<std::string, std::shared_ptr<R2_AssetBundleManifest>>> manifestDict;
    std::map<std::string, Bundle> bundleDict;
};

// Deletes the files of a folder that are named like cached packs and are none of this manifest. Any thread.
void DeleteUnlistedPacks(const std::string& folder, const std::string& extension, const AssetBundleManifest& manifest,
                         bool isLogged);

}  // namespace assets
