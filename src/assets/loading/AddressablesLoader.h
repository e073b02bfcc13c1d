// Loads templates, pictures and settings by their address or label, wherever they lie. Reached as
// Singleton::AddressablesLoader.
//
//     loader->LoadAssetAsync<Template>("ThemeOTA/" + id, {this, &Themes::Show}, {this, &Themes::KeepDefault});
//
// An address is the name of a packaged asset, which may be answered inside the call and never waits for a server, or
// stands in the catalogue of packs. The loader holds what it has loaded until that is released; what was loaded during
// a song, but for popups, only until the board is left. Releasing destroys nothing that somebody still shows.
#pragma once
#include "assets/loading/AssetKind.h"
#include "engine/base/Dictionary.h"
#include "engine/scene/Component.h"

namespace app {
struct Message;
}
namespace navigation {
enum class Scenes : int;
}

namespace assets {

class PackCatalog;
struct ResourceLocation;

// Those of avatars have the numbers of their sets.
enum class AddressablesLabel : int {
    Default = 0,
    Avatars = 1,
    ThemeIcons = 2,
    CountryFlags = 3,
    DiscoveryGenreBanners = 4,
    AvatarsDozuvEdo = 5,
    AvatarsZOD = 6,
    LanguageFlags = 7,
    AvatarsRoblox = 8,
    MoodchangeSound = 9,
    AvatarsZODChibi = 60,
};
void Describe(EnumBuilder<AddressablesLabel>& e);

enum class MergeMode { UseFirst, Union, Intersection };

class AddressablesLoader : public Component {
public:
    template <class T>
    using OnAsset = std::type_identity_t<Callback<Asset<T>>>;
    template <class T>
    using OnAssets = std::type_identity_t<Callback<std::vector<Asset<T>>>>;

    AddressablesLoader();

    // Asks the server for a newer catalogue, once, and returns at once.
    void Initialize();
    bool IsInitialized() const { return _isInitialized; }
    // Also ends when there is no catalogue at all: what is packaged can still be loaded.
    Task<> AsyncWaitForInitialization();

    // The key is an address, the text of a label, or an AddressablesLabel; of a label comes the first asset. A load
    // that is cancelled calls onFailed and goes on, so that onComplete may still follow.
    template <class T, class Key>
    Task<> LoadAssetAsync(const Key& key, OnAsset<T> onComplete, Callback<> onFailed = {},
                          Callback<float> onProgress = {}, CancelToken token = {}) {
        const auto first = [onComplete](const Results& all) { onComplete(all.front().template As<T>()); };
        return Load(
            {{&AssetKind::Of<T>(), {TextOf(key)}, MergeMode::UseFirst, true}, {}, first, onFailed, onProgress, token});
    }
    // All assets of that kind under the key; it fails when there is none.
    template <class T, class Key>
    Task<> LoadAssetsAsync(const Key& key, OnAsset<T> onEachAssetLoaded, OnAssets<T> onComplete,
                           Callback<> onFailed = {}, Callback<float> onProgress = {}, CancelToken token = {}) {
        return LoadAssetsAsync<T>({TextOf(key)}, MergeMode::UseFirst, onEachAssetLoaded, onComplete, onFailed,
                                  onProgress, token);
    }
    template <class T>
    Task<> LoadAssetsAsync(std::vector<std::string> keys, MergeMode mergeMode, OnAsset<T> onEachAssetLoaded,
                           OnAssets<T> onComplete, Callback<> onFailed = {}, Callback<float> onProgress = {},
                           CancelToken token = {}) {
        const auto each = [onEachAssetLoaded](const Asset<AssetObject>& one) { onEachAssetLoaded(one.As<T>()); };
        const auto whole = [onComplete](const Results& all) {
            std::vector<Asset<T>> typed;
            for (const auto& one : all) typed.push_back(one.template As<T>());
            onComplete(typed);
        };
        return Load(
            {{&AssetKind::Of<T>(), std::move(keys), mergeMode, false}, each, whole, onFailed, onProgress, token});
    }

    void Release(const Asset<AssetObject>& loadedObject);
    void Release(std::string_view objectName);  // the last part of its path, or the name of a template's root
    void ReleaseAllHandles();

    // Gets the packs of a key onto the device.
    void PreDownloadDependencies(std::string key, Callback<> onComplete, Callback<> onFailed);
    // Fails for a key that means nothing. ResourceLocation is in packs/PackCatalog.h.
    void CheckResourcesAvailability(std::string key, Callback<std::vector<ResourceLocation>> onComplete,
                                    Callback<> onFailed);

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<AddressablesLoader>& t);

private:
    using Results = std::vector<Asset<AssetObject>>;
    using OnEach = std::function<void(const Asset<AssetObject>&)>;
    struct Query {
        const AssetKind* kind;
        std::vector<std::string> keys;
        MergeMode mergeMode;
        bool isSingle;
        bool operator==(const Query&) const = default;
    };
    struct Order {
        Query query;
        OnEach onEach;
        std::function<void(const Results&)> onComplete;
        Callback<> onFailed;
        Callback<float> onProgress;
        CancelToken token;
    };
    struct Handle {
        Query query;
        Results results;
    };
    struct Running;

    const std::string& TextOf(const std::string& address) const { return address; }
    std::string TextOf(AddressablesLabel label) const { return _labelsDictionary.Get(label); }

    Task<> CheckForCatalogUpdates();
    Task<> CleanUnusedBundleCaches();
    Task<std::vector<ResourceLocation>> Locate(std::string key, bool isOneEnough);
    Task<std::vector<ResourceLocation>> Locate(Query query);
    Task<LoadedData> LoadFrom(ResourceLocation location, const AssetKind* kind);
    Task<Results> Operate(Shared<Running> load);
    Task<> Load(Order order);
    Task<> Finish(Shared<Running> load);
    void OnAssetLoaded(Running& load, const Results& results);
    Task<> PreDownload(std::string key, Callback<> onComplete, Callback<> onFailed);
    Task<> CheckAvailability(std::string key, Callback<std::vector<ResourceLocation>> onComplete, Callback<> onFailed);
    void ReleaseIf(const std::function<bool(const Asset<AssetObject>&)>& isMeant);
    void MessageBus_OnSceneLoaded(const app::Message& message);

    Dictionary<AddressablesLabel, std::string> _labelsDictionary;  // the folder of each
    Dictionary<std::string, std::string> _packagedAddresses;       // further names of packaged assets
    std::vector<Handle> _inUsedHandles, _gameplayOnlyHandles;
    navigation::Scenes _currentScene{};
    bool _isInitialized = false;
    std::optional<Task<>> checking;  // the catalogue, from Initialize on
    std::shared_ptr<PackCatalog> catalog;
};

}  // namespace assets
