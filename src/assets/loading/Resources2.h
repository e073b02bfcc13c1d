// Loads one thing by name or address, in the frames after the call, and hands it to whoever chained a callback:
//
//     Resources2::Load_WebCache<Texture>(link)
//         .Set_GlobalId(link)
//         .Set_OnComplete({this, &Card::ShowCover})
//         .Set_OnError({this, &Card::KeepDefault});
//
// T is a kind of asset, or std::string for text and bytes. Every request gets one answer, never inside the call; none
// is repeated, and none has a time limit. What is packaged under the asked name comes before any pack, and the packaged
// "covers/NAME" before a cached or downloaded picture of that file name of the service "songs" ("theme_icons/NAME" for
// a link into a folder of that name). Files are read and decoded on workers.
#pragma once
#include "assets/loading/R2_Asset.h"
#include "engine/base/Text.h"

namespace assets {

class R2_AssetUpdater;
class R2_Routine;

enum class R2_GlobalId : int { None, NotFound, Invalid, Valid };

class Resources2 : public Component {
public:
    static inline Static<bool> LOG_ENABLE;  // lines about the cache of packs

    // Made at the first use; none once the game has ended.
    static Ref<Resources2> Api();

    template <class T>
    using OnComplete = std::type_identity_t<Callback<Loaded<T>>>;
    using OnError = Callback<std::string>;

    template <class T>
    static R2_AssetT<T> Load(std::string_view id, R2_AssetLocation location, OnComplete<T> onComplete = {},
                             OnError onError = {}) {
        if (!Accepts(id)) return {};
        const auto request = std::make_shared<R2_TypedAsset<T>>(Replace(id, "\\", "/"), location);
        Api()->Add(request);
        return R2_AssetT<T>(request).Set_OnComplete(onComplete).Set_OnError(onError);
    }
    template <class T>
    static R2_AssetT<T> Load_Resources(std::string_view path, OnComplete<T> onComplete = {}, OnError onError = {}) {
        return Load<T>(path, R2_AssetLocation::Resources, onComplete, onError);
    }
    template <class T>
    static R2_AssetT<T> Load_StreamingAssets(std::string_view path, OnComplete<T> onComplete = {},
                                             OnError onError = {}) {
        return Load<T>(path, R2_AssetLocation::StreamingAssets, onComplete, onError);
    }
    // "[group:]pack[|asset[|sub-asset]]"
    template <class T>
    static R2_AssetT<T> Load_AssetBundle(std::string_view id, OnComplete<T> onComplete = {}, OnError onError = {}) {
        return Load<T>(id, R2_AssetLocation::AssetBundle, onComplete, onError);
    }
    // From the web, from a file and from the web cache come text, bytes, Texture, AudioClip and AssetBundle.
    template <class T>
    static R2_AssetT<T> Load_Web(std::string_view url, OnComplete<T> onComplete = {}, OnError onError = {}) {
        return Load<T>(url, R2_AssetLocation::Web, onComplete, onError);
    }
    // A file of the web cache, or the whole path of one in the save folder.
    template <class T>
    static R2_AssetT<T> Load_Local(std::string_view path) {
        return Load<T>(path, R2_AssetLocation::Local);
    }
    template <class T>
    static R2_AssetT<T> Load_WebCache(std::string_view url) {
        return Load<T>(url, R2_AssetLocation::WebCache);
    }
    // The cached copy; else the packaged one, while a download fills the cache for the next time.
    template <class T>
    static R2_AssetT<T> Load_UpdatableResources(std::string_view path) {
        return Load<T>(path, R2_AssetLocation::Updatable_Resources);
    }
    template <class T>
    static R2_AssetT<T> Load_UpdatableStreamingAssets(std::string_view path) {
        return Load<T>(path, R2_AssetLocation::Updatable_StreamingAsset);
    }

    // ---- what has been loaded under a global id

    static std::shared_ptr<R2_Asset> GetAsset(const std::string& globalId);
    template <class T>
    static Loaded<T> GetLoadedData(const std::string& globalId) {
        const auto stored = GetAsset(globalId);
        return stored ? stored->loadedData.As<T>() : Loaded<T>();
    }
    // Requests that are on their way go on.
    static void ClearGlobalList();

    // ---- packs as their server has them

    static bool IsAbsoluteURL(std::string_view url);
    static void Crypt(std::string& bytes, std::string_view key);
    // From one file into another, on a worker; the task tells whether it worked. Only one decompression may begin in a
    // frame: the others get no task.
    static std::optional<Task<bool>> DeCompress(std::string source, std::string target);
    static Task<bool> Compress(std::string source, std::string target);

    void SetConfig(const R2_Config& settings, bool applyAssetUpdater);
    R2_Config config;

    void OnCreate() override;
    void OnFrame() override;
    void OnQuitApp() override;
    static void Describe(TypeBuilder<Resources2>& t);

private:
    friend R2_Routine;
    using Request = std::shared_ptr<R2_Asset>;
    using Updater = std::shared_ptr<R2_AssetUpdater>;

    static bool Accepts(std::string_view id);
    void Add(const Request& request);

    void CheckUpdateList();
    void CheckLoadingList();
    void CheckQueue();
    void CheckStartLoad(int count);
    void RunChangedLoader(R2_AssetUpdater& updater);
    void UpdateRoutines();
    void ShareResult(const Request& request);
    R2_GlobalId ValidateGlobalId(const R2_Asset& request) const;

    static inline Static<Ref<Resources2>> _api;

    std::vector<Request> pending;      // made since the last admission
    std::vector<Request> queue;        // admitted; the last one is next
    std::vector<Updater> loadingList;  // started
    std::vector<Updater> updateList;   // answered, and still refreshing their file
    std::unordered_map<std::string, Request> map;
    std::unordered_map<std::string, std::vector<Request>> loadingGlobalIds;  // who waits for the one that loads an id
    std::vector<std::shared_ptr<R2_Routine>> routines;
    bool canDecompress = true;
};

}  // namespace assets
