// Loads one thing by name or address, in the frames after the call, and hands it to whoever chained a callback:
//
//     Resources2::Load_WebCache<Texture>(link).Set_OnComplete({this, &Card::ShowCover}).Set_OnError({this,
//     &Card::Keep});
//
// T is a kind of asset, or std::string for text and bytes. Stub: only what is packaged is found, each request alone
// and in its turn; of a picture's link that is "covers/" and the name of its file.
#pragma once
#include "assets/Room.h"
#include "engine/data/Files.h"
#include "engine/scene/Assets.h"

namespace assets {

namespace detail {
template <class T>
struct Result {
    using Type = Asset<T>;
};
template <>
struct Result<std::string> {
    using Type = std::string;
};
}  // namespace detail

// A request. Copies are the same one.
template <class T>
class R2_AssetT {
public:
    using Loaded = typename detail::Result<T>::Type;

    R2_AssetT& Set_OnComplete(Callback<Loaded> onComplete) { return state->onComplete = onComplete, *this; }
    R2_AssetT& Set_OnError(Callback<std::string> onError) { return state->onError = onError, *this; }
    R2_AssetT& Set_OnProgress(Callback<float> onProgress) { return state->onProgress = onProgress, *this; }
    R2_AssetT& Set_Priority(int priority) { return state->priority = priority, *this; }
    R2_AssetT& PreferWebContent() { return *this; }
    // Requests with the same id share what they load, until ClearGlobalList.
    R2_AssetT& Set_GlobalId(std::string id) { return state->globalId = std::move(id), *this; }

    bool isDone() const { return state->isDone; }
    const std::string& error() const { return state->error; }
    const Loaded& loadedData() const { return state->data; }

private:
    friend class Resources2;
    struct State {
        Callback<Loaded> onComplete;
        Callback<std::string> onError;
        Callback<float> onProgress;
        std::string globalId;
        int priority = 0;
        bool isDone = false;
        std::string error;
        Loaded data{};
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

class Resources2 {
public:
    template <class T>
    static R2_AssetT<T> Load_Resources(std::string path) {
        return Load<T>(std::move(path));
    }
    template <class T>
    static R2_AssetT<T> Load_StreamingAssets(std::string path) {
        return Load<T>(std::move(path));
    }
    template <class T>
    static R2_AssetT<T> Load_AssetBundle(std::string path) {
        return Load<T>(std::move(path));
    }
    template <class T>
    static R2_AssetT<T> Load_Local(std::string) {
        return Load<T>("");
    }
    template <class T>
    static R2_AssetT<T> Load_Web(std::string) {
        return Load<T>("");
    }
    template <class T>
    static R2_AssetT<T> Load_WebCache(std::string_view address) {
        return Load<T>(PackagedCover(address));
    }

    static void ClearGlobalList() {}

private:
    static std::string PackagedCover(std::string_view address);
    static std::string Text(const std::string& path);

    template <class T>
    static R2_AssetT<T> Load(std::string path) {
        R2_AssetT<T> request;
        Finish(request, std::move(path));
        return request;
    }
    template <class T>
    static Task<> Finish(R2_AssetT<T> request, std::string path) {
        co_await NextFrame();
        auto& state = *request.state;
        if constexpr (std::is_same_v<T, std::string>) {
            state.data = Text(path);
        } else if (!path.empty()) {
            state.data = co_await Assets::LoadAsync<T>(path);
        }
        state.isDone = true;
        if (state.data == typename R2_AssetT<T>::Loaded()) {
            state.error = "not packaged: " + path;
            state.onError(state.error);
        } else {
            state.onProgress(1);
            state.onComplete(state.data);
        }
    }
};

}  // namespace assets
