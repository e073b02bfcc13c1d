/*
 * Load is one coroutine that polls shared routines once a frame, and every path through it and
 * LoadObject ends in a single TriggerComplete or TriggerError. It relies on Init having parsed the
 * id. The packs belong to the manifest's routines, so several requests can wait for the same one.
 * The order matters: the manifest must be done before packs can be asked for, and what a pack
 * needs is mounted before an object is taken out of it.
 */
#include "assets/packs/R2_AssetBundleLoader.h"

#include "assets/packs/R2_AssetBundleManifest.h"

namespace assets {

namespace {

constexpr float bundleWeight = 0.5f;
// The real size is not known here, so shares are reported against this nominal total: a share of
// 0.25 becomes 25600 of 102400.
constexpr uint64_t assumeSize = 102'400;

}  // namespace

// "ui:shop|icon|small" gives group "ui", pack "shop", asset "icon" and sub-asset "small"; "shop"
// alone leaves the other three empty. The first colon ends the group wherever it stands. Only the
// group is trimmed.
BundleId BundleId::Read(std::string_view text) {
    BundleId id;
    if (const auto colon = text.find(':'); colon != text.npos) {
        id.bundleGroup = Trim(text.substr(0, colon));
        text.remove_prefix(colon + 1);
    }
    auto parts = Split(text, '|');
    // Fills up missing parts with empty ones, so that the three reads below are in range, and
    // drops what follows a third part.
    parts.resize(3);
    id.bundleName = parts[0];
    id.assetName = parts[1];
    id.subAssetName = parts[2];
    return id;
}

bool R2_AssetBundleLoader::IsCached(std::string_view assetId) {
    const auto id = BundleId::Read(assetId);
    // With autoNew false this only looks, so asking never starts a download; the base path matters
    // only for a new manifest and is left empty.
    const auto manifest = R2_AssetBundleManifest::Get("", id.bundleGroup, false);
    const auto hash = manifest ? manifest->GetHash128(id.bundleName) : std::nullopt;
    return hash && R2_AssetBundle::HasCache(*hash);
}

void R2_AssetBundleLoader::Init(const std::shared_ptr<R2_Asset>& request, const std::string& basePath) {
    R2_Loader::Init(request, basePath);
    id = BundleId::Read(asset->assetId);
}

void R2_AssetBundleLoader::Report(float share) { TriggerProgress(uint64_t(share * assumeSize), assumeSize); }

Routine R2_AssetBundleLoader::Load() {
    if (const auto packaged = co_await asset->typeT.LoadPackaged(asset->assetId)) co_return TriggerComplete(packaged);

    const auto manifest =
        id.bundleName.empty() ? nullptr : R2_AssetBundleManifest::Get(asset->basePath, id.bundleGroup, true);
    // Null comes from an id without a pack name or from a group that Get refuses.
    if (!manifest)
        co_return TriggerError("Invalid AssetBundle id, should in format [group:]bundleName[|subAssetName] <" +
                               asset->url + ">");
    // Manifests are kept after a failure too. This check meets one that failed for an earlier
    // request, the check after the loop one that fails during this wait.
    if (manifest->isError()) co_return TriggerError("Manifest error ... " + asset->basePath + ":" + id.bundleGroup);
    while (!manifest->isDone()) co_await NextFrame();
    if (manifest->isError()) co_return TriggerError("Load Manifest error <" + manifest->error + ">" + Whose());

    asset->stLoadTime = Time::Real();
    const auto bundle = manifest->LoadBundle(id.bundleName);
    for (; !bundle->isDone(); co_await NextFrame()) Report(bundle->progress * bundleWeight);
    if (bundle->isError()) co_return TriggerError("Load Bundle error <" + bundle->error + ">" + Whose());
    // Done without an error but without a pack is how a routine ends whose bytes did not open.
    if (!bundle->dataT) {
        Log::Warning("Loaded AB is null : " + bundle->bundleURL);
        co_return TriggerError(
            Format("Loaded AssetBundle is not of type T: {0} : assetId={1}", asset->typeT.name, asset->assetId));
    }

    asset->SetStatus(R2_ProcessStatus::Dependency);
    const auto needed = manifest->LoadDependencies(id.bundleName);
    // Failures are looked for before counting, because a failed routine is done as well. With
    // nothing needed, 0 equals 0 and the loop ends before the division. One of four done reports
    // 0.5 + 0.5 * 0.25 = 0.625.
    for (;; co_await NextFrame()) {
        if (const auto failed = std::ranges::find_if(needed, &R2_AssetBundle::HasFailed); failed != needed.end()) {
            Log::Warning(asset->assetId + " Bundle Error !");
            co_return TriggerError((*failed)->isError() ? (*failed)->error
                                                        : "Loaded AB is null : " + (*failed)->bundleURL);
        }
        const auto done = std::ranges::count_if(needed, &R2_Routine::isDone);
        if (done == std::ssize(needed)) break;
        Report(bundleWeight + (1 - bundleWeight) * float(done) / float(needed.size()));
    }
    // No pack is null here: the loop above has left with an error for any that ended without one.
    for (const auto& other : needed) other->dataT->Mount();
    co_await LoadObject(bundle->dataT);
}

Routine R2_AssetBundleLoader::LoadObject(Asset<AssetBundle> pack) {
    const auto* kind = &asset->typeT;
    if (!id.assetName.empty()) {
        // A sub-asset name replaces the asset name in the search: for "shop|icon|small" only
        // "small" is looked up, and "icon" appears just in the error text.
        const auto data = co_await pack->LoadAsset(kind, id.subAssetName.empty() ? id.assetName : id.subAssetName);
        if (data) co_return TriggerComplete(data);
        co_return TriggerError(
            Format("Error loading asset <{0}> of type <{1}>\n(although AssetBundle <{2}> loaded successfully)",
                   id.assetName, kind->name, asset->url));
    }
    if (kind->Is<AssetBundle>()) co_return TriggerComplete({.object = pack});

    // Without an asset name, a lone object of the kind is taken whatever it is called. Among
    // several, the first whose lowered short name ends the pack's name wins: "Shop" fits the pack
    // "ui_shop". The pack's name is compared as it is, so capitals in it do not match.
    const auto all = co_await pack->LoadAllAssets(kind);
    for (const auto& [name, data] : all)
        if (all.size() == 1 || id.bundleName.ends_with(Lower(ShortName(name)))) co_return TriggerComplete(data);
    TriggerError(
        Format("Error loading assetBundle {0} : .mainAsset is null and there are {1} assets found with type {2}, "
               "not sure which one is the correct one !",
               asset->assetId, all.size(), kind->name));
}

}  // namespace assets
