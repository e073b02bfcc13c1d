/*
 * Answers what a key means and gets the packs that the answer names. Open picks the saved or the
 * packaged catalogue, Update may put a newer one in its place, and the two Locate methods turn
 * keys into locations. Fetch then takes hashes and needs from the manifest, which is the "packs"
 * part of the same catalogue, so Open must have succeeded before it is called. Requested packs are
 * shared through one map by name.
 */
#include "assets/packs/PackCatalog.h"

#include "app/Deployment.h"
#include "assets/packs/R2_AssetBundleManifest.h"
#include "engine/data/Files.h"
#include "engine/draw/AtlasFiles.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

constexpr double catalogSeconds = 3;
constexpr size_t longestCatalog = 4u << 20;
// Where the engine looks for an asset of a name.
constexpr const char* assetPlaces[] = {"", "settings/", "templates/"};

std::string CatalogFolder() { return Files::Persistent("addressables/"); }

}  // namespace

// ---- which catalogue

bool PackCatalog::Use(std::string_view text) {
    // Text and manifest are both read before a member changes, so a bad catalogue leaves the one
    // in use as it was.
    auto read = text.size() <= longestCatalog ? ReadJson(text) : std::nullopt;
    auto packs = read ? AssetBundleManifest::FromJson((*read)["packs"]) : std::nullopt;
    if (!packs) return false;
    catalog = std::move(*read);
    manifest = std::move(packs);
    return true;
}

bool PackCatalog::Open() {
    // Marked as opened before reading: a failure is not tried again, and later calls tell whether
    // there is a manifest by then, which Update may have brought.
    if (std::exchange(isOpened, true)) return manifest.has_value();
    const auto packaged = Files::Read(Files::Packaged("aa/catalog.json")).bytes;
    // Named after the packaged one, so that a new version of the game does not go by what an old one was told.
    savedFile = "catalog_" + PackHash(packaged) + ".json";
    return Use(Files::Read(CatalogFolder() + savedFile).bytes) || Use(packaged);
}

Task<> PackCatalog::Update() {
    Open();
    auto request = WebRequest::Get(app::ServiceAddress("bundles", "/aa/catalog.json"));
    request.SetTimeLimit(catalogSeconds);
    co_await request;
    const auto before = catalog;
    // Use runs only after an answer without failure, and its result counts at once. The comparison
    // comes last and merely spares writing a catalogue that has not changed.
    if (request.Failure() != WebFailure::None || !Use(request.Body()) || catalog == before) co_return;
    OnWorker([file = CatalogFolder() + savedFile, text = request.Body()] { Files::Write(file, text); });
}

Task<> PackCatalog::CleanCache() {
    if (!manifest) return ReadyTask();
    // The worker gets copies, because an Update may replace the manifest while it is still
    // deleting.
    return OnWorker([folder = CatalogFolder(), extension = R2_AssetBundle::CacheExtension(), packs = *manifest,
                     current = savedFile] {
        DeleteUnlistedPacks(folder, extension, packs, false);
        for (const auto& file : Files::List(folder))
            if (file.starts_with("catalog_") && file != current) Files::Delete(folder + file);
    });
}

// ---- what a key means

PackCatalog::Locations PackCatalog::LocatePackaged(const std::string& key) {
    if (key.empty()) return {};
    const auto names = AtlasFiles::NamesIn(key);
    std::set<std::string> objects(names.begin(), names.end());
    for (const std::string place : assetPlaces) {
        if (!Files::Packaged(place + key).empty()) objects.insert(key);  // sorts before what lies in its folder
        // Keeps what lies directly in the folder. For "settings/" and the key "rain", the search
        // in "settings/rain/drop.json" starts at 9 + 4 + 1 = 14, finds no further slash, and
        // "rain/drop" is inserted.
        for (const auto& file : Files::PackagedBelow(place + key))
            if (file.find('/', place.size() + key.size() + 1) == std::string::npos)
                objects.insert(file.substr(0, file.rfind('.')).substr(place.size()));
    }
    // Only when nothing else was found can the key be a single sprite: the part before its last
    // slash is then tried as the atlas.
    if (const auto slash = key.rfind('/'); objects.empty() && slash != std::string::npos)
        for (const auto& sprite : AtlasFiles::NamesIn(key.substr(0, slash)))
            if (EqualIgnoringCase(sprite, key)) objects.insert(key);

    Locations found;
    for (const auto& object : objects) found.push_back({"", object});
    return found;
}

PackCatalog::Locations PackCatalog::LocateInPacks(const std::string& key) {
    Open();
    Locations found;
    const auto add = [&](const Json& place) {
        if (!place["pack"].Text().empty()) found.push_back({place["pack"].Text(), place["object"].Text()});
    };
    add(catalog["addresses"][key]);
    for (const auto& place : catalog["labels"][key].Items()) add(place);
    return found;
}

// ---- packs

std::shared_ptr<R2_AssetBundle> PackCatalog::Request(const std::string& pack) {
    auto& bundle = bundles[pack];
    // A pack that is loading or loaded is shared; a failed one is replaced, so the next request
    // tries again.
    if (bundle && !bundle->HasFailed()) return bundle;
    bundle =
        std::make_shared<R2_AssetBundle>(pack, manifest->GetAssetBundleHash(pack),
                                         R2_AssetBundle::BASE_BUNDLE_URL() + "Production_Android/", CatalogFolder());
    bundle->StartRoutine();
    return bundle;
}

Task<Asset<AssetBundle>> PackCatalog::Fetch(std::string pack) {
    // All are requested before the first wait, so that they load side by side. The list also keeps
    // them alive if a failed one is replaced in the map meanwhile.
    std::vector all{Request(pack)};
    for (const auto& needed : manifest->GetAllDependencies(pack)) all.push_back(Request(needed));
    for (const auto& bundle : all) {
        while (!bundle->isDone()) co_await NextFrame();
        if (!bundle->HasFailed()) continue;
        Log::Warning("The pack " + bundle->bundleName +
                     " cannot be had: " + (bundle->isError() ? bundle->error : "it does not open"));
        co_return nullptr;
    }
    for (const auto& bundle : all) bundle->dataT->Mount();
    co_return all.front()->dataT;
}

float PackCatalog::Progress(const std::string& pack) const {
    const auto bundle = bundles.find(pack);
    return bundle == bundles.end() ? 0 : bundle->second->progress;
}

}  // namespace assets
