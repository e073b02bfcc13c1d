// One request of Resources2. Callers hold it as an R2_AssetT<T>, chain their settings onto that at once, and may drop
// it. Its settings are frozen from the frame in which it is started. It completes or fails once, in a later frame.
#pragma once
#include "assets/loading/R2_Config.h"
#include "assets/loading/R2_Log.h"
#include "assets/loading/R2_Process.h"
#include "engine/base/DateTime.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

namespace assets {

class WWW;

class R2_Asset : public R2_Process {
public:
    static constexpr uint64_t defaultWeight = 10240;
    static inline Static<int> INSTANCE_COUNT;

    R2_Asset(std::string assetId, R2_AssetLocation location, const AssetKind& typeT);

    bool check_Resources() const { return Has(R2_AssetLocation::Resources); }
    bool check_StreamingAssets() const { return Has(R2_AssetLocation::StreamingAssets); }
    bool check_Web() const { return Has(R2_AssetLocation::Web); }
    bool check_AssetBundle() const { return Has(R2_AssetLocation::AssetBundle); }
    bool check_Local() const { return Has(R2_AssetLocation::Local); }

    // Whether its pack is on the device: such requests go first.
    bool IsCached() const;
    int priority() const { return _priority + (IsCached() ? 1000 : 0); }

    // False, with a warning, once it has been started.
    bool MayChange() const;
    void SetHash128(std::string hash);
    void SetCustomURL(R2_CustomURL custom);
    // The texture that a file of this device is loaded into, in place of a new one.
    Asset<Texture> CreateTargetTexture(bool transparent, int width, int height);
    Asset<Texture> SetTargetTexture(const Asset<Texture>& texture);
    void CreateLog(int updaterId);

    // For its loader: at most one report in 0.02 s.
    void ReportProgress(uint64_t loaded, uint64_t total);
    // Ends it as another one has ended, without a load of its own.
    void BridgeLoad(const R2_Asset& source);
    void TriggerOnStart() override;
    void TriggerOnError(const std::string& message) override;
    void TriggerOnComplete(const LoadedData& loaded) override;

    bool validated = false;  // it has been started
    std::string globalId, localId;
    int _priority = 0;
    bool preferLocalContent = true;
    const R2_AssetLocation location;
    const AssetKind& typeT;
    const std::string assetId;
    std::optional<R2_CustomURL> customURL;
    std::string hash128;  // the version of a pack from the web
    Shared<R2_Log> log;   // none once its first loader has ended
    const int instanceIndex;
    std::shared_ptr<WWW> www;  // while this is held, the same address is not downloaded again
    std::string basePath, url;
    double createTime = 0, stLoadTime = 0;
    DateTime lastModification;  // of the file that served it
    Asset<Texture> tempTex;

protected:
    virtual void TakeTyped(const LoadedData&) {}
    virtual void RaiseTyped() {}

private:
    bool Has(R2_AssetLocation bit) const { return (int(location) & int(bit)) != 0; }
    std::string_view ClassName() const override { return "R2_Asset"; }
};

template <class T>
class R2_TypedAsset final : public R2_Asset {
public:
    R2_TypedAsset(std::string assetId, R2_AssetLocation location)
        : R2_Asset(std::move(assetId), location, AssetKind::Of<T>()) {}

    Listeners<Loaded<T>> _onCompleteT;
    Loaded<T> dataT{};
    Shared<Dictionary<std::string, Loaded<T>>> cacheT;

private:
    void TakeTyped(const LoadedData& loaded) override {
        dataT = loaded.As<T>();
        if (cacheT && !cacheT->Has(localId)) cacheT->Set(localId, dataT);
    }
    void RaiseTyped() override { std::exchange(_onCompleteT, {}).Raise(dataT); }
};

// Copies are the same request. That of an empty id is none: its setters do nothing, and it counts as done.
template <class T>
class R2_AssetT {
public:
    R2_AssetT() = default;
    explicit R2_AssetT(std::shared_ptr<R2_TypedAsset<T>> request) : request(std::move(request)) {}

    R2_AssetT& Set_OnComplete(Callback<Loaded<T>> onComplete) {
        if (MayChange()) request->_onCompleteT.Add(onComplete);
        return *this;
    }
    R2_AssetT& Set_OnError(Callback<std::string> onError) {
        if (MayChange()) request->_onError.Add(onError);
        return *this;
    }
    R2_AssetT& Set_OnProgress(Callback<float> onProgress) {
        if (MayChange()) request->_onProgress.Add(onProgress);
        return *this;
    }
    // Higher ones begin earlier.
    R2_AssetT& Set_Priority(int priority) {
        if (MayChange()) request->_priority = priority;
        return *this;
    }
    // Requests with the same id share one load, and its result until ClearGlobalList.
    R2_AssetT& Set_GlobalId(std::string id) {
        if (MayChange()) request->globalId = std::move(id);
        return *this;
    }
    // The server is asked first, and the copy on the device serves when that fails.
    R2_AssetT& PreferWebContent() {
        if (request) request->preferLocalContent = false;
        return *this;
    }
    R2_AssetT& Set_Hash128(std::string hash) {
        if (MayChange()) request->SetHash128(std::move(hash));
        return *this;
    }
    R2_AssetT& Set_CustomURL(R2_CustomURL custom) {
        if (MayChange()) request->SetCustomURL(std::move(custom));
        return *this;
    }
    // The result is put there, unless the key is taken.
    R2_AssetT& Set_Cache(Shared<Dictionary<std::string, Loaded<T>>> map, std::string localId) {
        if (!MayChange()) return *this;
        if (request->cacheT) return Log::Warning("CacheT already set!"), *this;
        request->cacheT = std::move(map);
        request->localId = std::move(localId);
        return *this;
    }
    R2_AssetT& Set_TargetTexture(const Asset<Texture>& texture) {
        if (!MayChange()) return *this;
        if (!std::is_same_v<T, Texture>) {
            Log::Warning(Format("Set_TargetTexture() is only valid when load Texture2D, currently loading <{0}>",
                                request->typeT.name));
        } else if (request->tempTex) {
            Log::Warning("Temp Texture has already created! Can not set!");
        } else {
            request->tempTex = texture;
        }
        return *this;
    }

    bool isDone() const { return !request || request->isDone(); }
    bool isComplete() const { return request && request->isComplete(); }
    bool isError() const { return request && request->isError(); }
    std::string error() const { return request ? request->error : ""; }
    Loaded<T> dataT() const { return request ? request->dataT : Loaded<T>(); }

    explicit operator bool() const { return request != nullptr; }
    R2_Asset* operator->() const { return request.get(); }

private:
    bool MayChange() const { return request && request->MayChange(); }

    std::shared_ptr<R2_TypedAsset<T>> request;
};

}  // namespace assets
