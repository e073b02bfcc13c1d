/*
 * Finds assets by key among the packaged ones and in packs, loads them and holds them until they
 * are released. Load puts an order into a Running that it shares with Finish and Operate: Operate
 * locates and loads, Finish reports success or failure, and Load meanwhile reports progress each
 * frame. What has arrived is held as a handle in one of two lists, and the list for gameplay is
 * emptied when that scene is left. Pack locations depend on the catalog check, which Initialize
 * starts once and lookups wait for.
 */
#include "assets/loading/AddressablesLoader.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "assets/packs/PackCatalog.h"
#include "engine/task/TaskGroups.h"
#include "ui/navigation/Scenes.h"
#include "ui/navigation/viewstack/SVView.h"

namespace assets {

namespace {

// The view stack uses its templates in every scene.
bool IsBlacklistedObject(const Asset<AssetObject>& result) {
    const auto tree = result.As<Template>();
    return tree && tree->Root()->GetComponent<navigation::SVView>();
}

}  // namespace

// Shared by the tasks of one load. The locations are empty until Operate has found them. The flag
// lets onFailed run at most once, since both Load and Finish may report a failure.
struct AddressablesLoader::Running {
    Order order;
    PackCatalog::Locations locations;
    bool hasFailed = false;

    void Fail() {
        if (!std::exchange(hasFailed, true)) Guarded([&] { order.onFailed(); });
    }
};

REGISTER_COMPONENT(AddressablesLoader);

void AddressablesLoader::Describe(TypeBuilder<AddressablesLoader>& t) {
    t.Base<Component>();
    t.Fields<&AddressablesLoader::_labelsDictionary, &AddressablesLoader::_packagedAddresses>();
}

void Describe(EnumBuilder<AddressablesLabel>& e) {
    using enum AddressablesLabel;
    e.Values<Default, Avatars, ThemeIcons, CountryFlags, DiscoveryGenreBanners, AvatarsDozuvEdo, AvatarsZOD,
             LanguageFlags, AvatarsRoblox, MoodchangeSound, AvatarsZODChibi>();
}

AddressablesLoader::AddressablesLoader() : catalog(std::make_shared<PackCatalog>()) {}

void AddressablesLoader::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::OnSceneLoaded,
                               {this, &AddressablesLoader::MessageBus_OnSceneLoaded});
}

void AddressablesLoader::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::OnSceneLoaded,
                                 {this, &AddressablesLoader::MessageBus_OnSceneLoaded});
}

// The database goes first, so that later questions to it fail instead of asking a loader that is
// being destroyed.
void AddressablesLoader::OnDestroy() {
    AddressableAssetsDatabase::Dispose();
    ReleaseAllHandles();
}

// ---- the start

void AddressablesLoader::Initialize() {
    if (!checking) checking = CheckForCatalogUpdates();
}

Task<> AddressablesLoader::CheckForCatalogUpdates() {
    // The task also ends when the catalog cannot be opened, so those who wait for it go on, but
    // _isInitialized stays false.
    if (!catalog->Open()) co_return;
    co_await catalog->Update();
    _isInitialized = true;
    // Not awaited, so cleaning the cache does not hold up those who wait for the check.
    CleanUnusedBundleCaches();
}

Task<> AddressablesLoader::CleanUnusedBundleCaches() {
    co_await NextFrame();
    co_await catalog->CleanCache();
}

// A scene that is opened without the game's start does not wait for ever.
Task<> AddressablesLoader::AsyncWaitForInitialization() {
    Initialize();
    return *checking;
}

// ---- where things are

Task<PackCatalog::Locations> AddressablesLoader::Locate(std::string key, bool isOneEnough) {
    // A key without an entry in the table is taken as the address itself. If one location is
    // enough and it is packaged, the answer comes without waiting for the catalog.
    auto found = PackCatalog::LocatePackaged(_packagedAddresses.Get(key, key));
    if (isOneEnough && !found.empty()) co_return found;
    if (checking) co_await *checking;
    for (const auto& location : catalog->LocateInPacks(key)) found.push_back(location);
    co_return found;
}

Task<PackCatalog::Locations> AddressablesLoader::Locate(Query query) {
    // Locations are merged without duplicates. If key A gives x, y and key B gives y, z,
    // Intersection leaves y, UseFirst stops with x, y, and otherwise the result is x, y, z. For
    // Intersection the first key must fill the list, hence the test for i > 0.
    PackCatalog::Locations merged;
    for (size_t i = 0; i < query.keys.size(); ++i) {
        const auto found = co_await Locate(query.keys[i], query.isSingle);
        if (query.mergeMode == MergeMode::Intersection && i > 0) {
            std::erase_if(merged, [&](const auto& location) { return std::ranges::count(found, location) == 0; });
            continue;
        }
        for (const auto& location : found)
            if (std::ranges::count(merged, location) == 0) merged.push_back(location);
        if (query.mergeMode == MergeMode::UseFirst && !merged.empty()) break;
    }
    co_return merged;
}

// ---- loading

Task<LoadedData> AddressablesLoader::LoadFrom(ResourceLocation location, const AssetKind* kind) {
    if (location.pack.empty()) co_return co_await kind->LoadPackaged(location.object);
    const auto pack = co_await catalog->Fetch(location.pack);
    // A runtime_error is what Operate catches, so this makes the load fail in the ordinary way.
    if (!pack) throw std::runtime_error("no pack");
    co_return co_await pack->LoadAsset(kind, location.object);
}

// Nothing when it has failed. What is of another kind is passed over; a pack that cannot be had fails the whole.
Task<AddressablesLoader::Results> AddressablesLoader::Operate(Shared<Running> load) {
    const auto& query = load->order.query;
    load->locations = co_await Locate(query);
    // For several assets all loads are started before the first is awaited, and the results keep
    // the order of the locations. A single query starts them one by one in the loop and stops at
    // its first result, so later packs are not fetched in vain.
    std::vector<Task<LoadedData>> loads;
    if (!query.isSingle)
        for (const auto& location : load->locations) loads.push_back(LoadFrom(location, query.kind));

    Results results;
    bool isWhole = true;
    for (size_t i = 0; i < load->locations.size() && !(query.isSingle && !results.empty()); ++i) {
        try {
            const auto next = query.isSingle ? LoadFrom(load->locations[i], query.kind) : loads[i];
            const auto data = co_await next;
            if (!data) continue;
            results.push_back(data.object);
            if (load->order.onEach) Guarded([&] { load->order.onEach(data.object); });
        } catch (const std::runtime_error&) {
            // One failure empties the whole result at the end, although onEach may already have
            // been called for other assets.
            isWhole = false;
        }
    }
    co_return isWhole ? results : Results();
}

Task<> AddressablesLoader::Finish(Shared<Running> load) {
    const auto results = co_await Operate(load);
    // No result counts as failure too, for instance when nothing under the key is of the wanted
    // kind. OnAssetLoaded may therefore rely on results[0].
    results.empty() ? load->Fail() : OnAssetLoaded(*load, results);
}

Task<> AddressablesLoader::Load(Order order) {
    const auto load = MakeShared<Running>(Running{.order = std::move(order)});
    const auto finished = Finish(load);
    try {
        while (!finished.Done()) {
            // The average over all locations, where a packaged one counts as done: with one
            // packaged asset and one pack at 0.5 it is 0.75. While the locations are still unknown
            // it stays 0.
            float progress = 0;
            for (const auto& location : load->locations)
                progress +=
                    (location.pack.empty() ? 1 : catalog->Progress(location.pack)) / float(load->locations.size());
            load->order.onProgress(progress);
            co_await FrameEnd(load->order.token);
        }
    } catch (...) {
        // Reached when onProgress or the wait for the frame's end throws. A load that finished in
        // the meantime is not reported as failed.
        if (!finished.Done()) load->Fail();
    }
}

void AddressablesLoader::OnAssetLoaded(Running& load, const Results& results) {
    const auto& query = load.order.query;
    // The scene at the end of the load decides, not the one at its start. Results of several
    // assets that arrive during GamePlay always belong to the song; the exception for view
    // templates holds for single queries only.
    const bool isForSong =
        _currentScene == navigation::Scenes::GamePlay && !(query.isSingle && IsBlacklistedObject(results[0]));
    auto& handles = isForSong ? _gameplayOnlyHandles : _inUsedHandles;
    // Loading the same query again replaces its handle in this list instead of adding a second.
    std::erase_if(handles, [&](const Handle& held) { return held.query == query; });
    handles.push_back({query, results});
    // Called after the handle is stored, so the callback can already release what it was given.
    Guarded([&] { load.order.onComplete(results); });
}

void AddressablesLoader::PreDownloadDependencies(std::string key, Callback<> onComplete, Callback<> onFailed) {
    PreDownload(std::move(key), onComplete, onFailed);
}

Task<> AddressablesLoader::PreDownload(std::string key, Callback<> onComplete, Callback<> onFailed) {
    const auto locations = co_await Locate(key, false);
    std::vector<Task<Asset<AssetBundle>>> downloads;
    for (const auto& location : locations)
        if (!location.pack.empty()) downloads.push_back(catalog->Fetch(location.pack));
    const auto packs = co_await WhenAll(std::move(downloads));
    // The test for locations is needed because all_of is true for an empty range, so an unknown
    // key would pass as downloaded. A key with packaged assets only has no downloads and succeeds.
    const bool isThere = !locations.empty() && std::ranges::all_of(packs, [](const auto& pack) { return bool(pack); });
    isThere ? onComplete() : onFailed();
}

void AddressablesLoader::CheckResourcesAvailability(std::string key, Callback<PackCatalog::Locations> onComplete,
                                                    Callback<> onFailed) {
    CheckAvailability(std::move(key), onComplete, onFailed);
}

// Only locates and fetches no pack, so a location that is found may still fail to load.
Task<> AddressablesLoader::CheckAvailability(std::string key, Callback<PackCatalog::Locations> onComplete,
                                             Callback<> onFailed) {
    const auto locations = co_await Locate(key, false);
    locations.empty() ? onFailed() : onComplete(locations);
}

// ---- letting go

void AddressablesLoader::ReleaseIf(const std::function<bool(const Asset<AssetObject>&)>& isMeant) {
    // Handles of queries for several assets are passed over; they go only with the scene or with
    // ReleaseAllHandles. Reading results[0] needs no size check because empty results are never
    // stored.
    for (auto* handles : {&_gameplayOnlyHandles, &_inUsedHandles})
        std::erase_if(*handles, [&](const Handle& held) {
            return held.query.isSingle && held.results[0] && isMeant(held.results[0]);
        });
}

void AddressablesLoader::Release(const Asset<AssetObject>& loadedObject) {
    ReleaseIf([&](const auto& held) { return held == loadedObject; });
}

// Matches the asset's short name or the name of a template's root, and drops every handle that
// fits, not just the first.
void AddressablesLoader::Release(std::string_view objectName) {
    ReleaseIf([&](const Asset<AssetObject>& held) {
        const auto tree = held.As<Template>();
        return ShortName(held->Name()) == objectName || (tree && tree->Root()->Name() == objectName);
    });
}

void AddressablesLoader::ReleaseAllHandles() {
    _gameplayOnlyHandles.clear();
    _inUsedHandles.clear();
}

void AddressablesLoader::MessageBus_OnSceneLoaded(const app::Message& message) {
    // A message that carries no scene yields the current one, so nothing changes and nothing is
    // released.
    const auto scene = message.data.Get<navigation::Scenes>(_currentScene);
    // The exchange stores the new scene and tests the old one. Going from GamePlay to GamePlay, as
    // in a replay, keeps the handles; only leaving it for another scene drops them.
    if (std::exchange(_currentScene, scene) != navigation::Scenes::GamePlay || scene == navigation::Scenes::GamePlay)
        return;
    app::LogV2::Log(
        Format("Switching from Gameplay scene to {0}. Releasing gameplay-only addressables handles.", scene));
    _gameplayOnlyHandles.clear();
}

}  // namespace assets
