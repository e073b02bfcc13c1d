/*
 * Starts one load and hands its progress, result or failure to stored callbacks, keeping a status
 * beside them. Each setter replaces the callback set before and returns the loader for chaining;
 * set them before StartLoad, as a load that ends early would miss them.
 */
#include "themes/core/ASLoader.h"

#include "app/LogV2.h"
#include "assets/loading/Resources2.h"

namespace themes {

using gameplay::LoadingStatus;

ASLoader& ASLoader::OnError(Callback<std::string> callback) {
    _onError = std::move(callback);
    return *this;
}

ASLoader& ASLoader::OnLoaded(Callback<Asset<Template>> callback) {
    _onLoaded = std::move(callback);
    return *this;
}

ASLoader& ASLoader::OnProgress(Callback<float> callback) {
    _onProgress = std::move(callback);
    return *this;
}

void ASLoader::StartLoad(const std::string& id) {
    _state = LoadingStatus::Loading;
    assets::Resources2::Load_AssetBundle<Template>(GenerateLink(id))
        .Set_OnProgress({this, &ASLoader::Report})
        .Set_OnError({this, &ASLoader::Fail})
        .Set_OnComplete({this, &ASLoader::Complete});
}

void ASLoader::Complete(const Asset<Template>& loaded) {
    // Set first, so that a listener asking State() already sees Loaded.
    _state = LoadingStatus::Loaded;
    _onLoaded(loaded);
}

void ASLoader::Fail(const std::string& message) {
    _state = LoadingStatus::Error;
    app::LogV2::LogError("AS Loader : laod error: " + message);
    _onError(message);
}

}  // namespace themes
