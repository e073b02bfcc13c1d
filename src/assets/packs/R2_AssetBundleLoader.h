// Loads an object for Resources2::Load_AssetBundle: what is packaged under that name, else manifest, pack, the packs
// that it needs, and then the object. The pack is half of the request's progress, and what it needs the other half.
#pragma once
#include "assets/loading/R2_Loader.h"
#include "assets/packs/AssetBundle.h"

namespace assets {

// "[group:]pack[|asset[|sub-asset]]"
struct BundleId {
    std::string bundleGroup, bundleName, assetName, subAssetName;

    static BundleId Read(std::string_view id);
};

class R2_AssetBundleLoader : public R2_Loader {
public:
    // Whether a loaded manifest knows the pack of this id, and the cache has it.
    static bool IsCached(std::string_view assetId);

    std::string_view LoaderName() const override { return "AssetBundle"; }
    void Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath) override;
    Routine Load() override;

private:
    Routine LoadObject(Asset<AssetBundle> pack);
    void Report(float share);
    std::string Whose() const { return "\n\n" + asset->ToString(); }

    BundleId id;
};

}  // namespace assets
