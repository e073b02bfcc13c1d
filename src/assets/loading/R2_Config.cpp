/*
 * Works out the base address of each location and hands the scene's settings to Resources2.
 * R2_CustomURL maps a location to one of its fields, and R2_URLConfig puts its paths into a common
 * form at the first question. Resource2Config builds the address of the packs from the game info,
 * lets the test tool replace it, and only then passes the configuration on.
 */
#include "assets/loading/R2_Config.h"

#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/TestAssetBundle.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/device/Device.h"

namespace assets {

void Describe(EnumBuilder<R2_AssetLocation>& e) {
    using L = R2_AssetLocation;
    e.Values<L::Unknown, L::Resources, L::StreamingAssets, L::Web, L::AssetBundle, L::Local, L::WebCache,
             L::Updatable_Resources, L::Updatable_StreamingAsset>();
}

void R2_CustomURL::Describe(TypeBuilder<R2_CustomURL>& t) {
    using C = R2_CustomURL;
    t.Fields<&C::localPath, &C::webPath, &C::assetBundleFullURL, &C::assetBundleGlobalPath,
             &C::useCacheManifestAssetBundle, &C::streamingAssetPath>();
}

std::string R2_CustomURL::GetBasePath(R2_AssetLocation location) const {
    switch (location) {
        case R2_AssetLocation::Resources:
            return {};
        case R2_AssetLocation::StreamingAssets:
            return streamingAssetPath;
        case R2_AssetLocation::Web:
            return webPath;
        case R2_AssetLocation::AssetBundle:
            return assetBundleFullURL;
        case R2_AssetLocation::Local:
            return localPath;
        default:
            Log::Warning("Getting BasePath at unsupported location : " + ToText(location));
            return {};
    }
}

void R2_URLConfig::Describe(TypeBuilder<R2_URLConfig>& t) { t.Base<R2_CustomURL>(); }

std::string R2_URLConfig::ValidateURL(std::string_view url) {
    // " packs\v1 " becomes "packs/v1/", and an empty text becomes "/".
    const auto path = Replace(Trim(url), "\\", "/");
    return path.ends_with('/') ? path : path + "/";
}

std::string R2_URLConfig::GetBasePath(R2_AssetLocation location) {
    // This must happen once: a second pass would put the persistent folder in front of localPath
    // again. Paths changed after the first call are not brought into form.
    if (!std::exchange(validated, true)) {
        localPath = ValidateURL(Files::Persistent() + "/" + localPath);
        // Empty addresses stay empty, since "/" would hide from the checks below that nothing is
        // configured.
        if (!assetBundleFullURL.empty()) assetBundleFullURL = ValidateURL(assetBundleFullURL);
        if (!webPath.empty()) webPath = ValidateURL(webPath);
    }
    // The streamingAssetPath field is not used here; it counts only in a request's own
    // R2_CustomURL.
    if (location == R2_AssetLocation::StreamingAssets) return "file://" + PackagedRoots().at(0) + "/";
    // The flag is tested last, so it is set only when the warning is due. This one comes once,
    // that for packs at each call.
    if (location == R2_AssetLocation::Web && webPath.empty() && !std::exchange(*loggedDefaultWebPath, true))
        Log::Warning(
            "Default Web path not configured, you wont' be able to load resources from the web using relative links");
    if (location == R2_AssetLocation::AssetBundle && assetBundleFullURL.empty())
        Log::Warning("Default AssetBundle Path not configured, you wont' be able to load AssetBundle from the web");
    return R2_CustomURL::GetBasePath(location);
}

void R2_Config::Describe(TypeBuilder<R2_Config>& t) {
    using C = R2_Config;
    t.Fields<&C::maxLoaders, &C::maxRetry, &C::retryDelay, &C::timeOut, &C::manifestTimeOut, &C::clearEditorCache,
             &C::showGUI, &C::urlConfig>();
}

std::string R2_Engine::PlatformName() {
    static constexpr std::pair<std::string_view, std::string_view> folders[] = {{"Android", "Android"},
                                                                                {"IPhonePlayer", "iOS"},
                                                                                {"OSXPlayer", "OSX"},
                                                                                {"WindowsPlayer", "Windows"},
                                                                                {"WebGLPlayer", "WebGL"}};
    // Either name will do: "IPhonePlayer" and "iOS" both give "iOS". A platform that is not listed
    // gives an empty name.
    for (const auto& [platform, folder] : folders)
        if (Device().platform == platform || Device().platform == folder) return std::string(folder);
    return {};
}

REGISTER_COMPONENT(Resource2Config);

void Resource2Config::Describe(TypeBuilder<Resource2Config>& t) {
    t.Base<Component>();
    t.Field<&Resource2Config::Config>();
}

void Resource2Config::OnCreate() {
    const auto info = app::Singleton::GameConfigManager()->GameInfo();
    const auto& path = info->AssetBundleOverridePath();
    // A path from the game info wins over the configured global one. The closing slash is not
    // needed here, as GetBasePath adds it.
    Config.urlConfig.assetBundleFullURL = "https://" + info->AssetBundleDomainName() + "/" +
                                          (path.empty() ? Config.urlConfig.assetBundleGlobalPath : path);
    ProcessTestAssetBundle();
    Resources2::Api()->SetConfig(Config, true);
}

void Resource2Config::ProcessTestAssetBundle() {
    auto& address = Config.urlConfig.assetBundleFullURL;
    // The production address is stored before a chosen one can overwrite it.
    devtools::TestAssetBundle::StoreProductionAssetBundleURL(address);
    // A blank choice leaves the production address in force. The reference points into Config, so
    // the assignment changes what SetConfig is given afterwards.
    if (const auto chosen = devtools::TestAssetBundle::GetAppliedAssetBundleURL(); !IsBlank(chosen)) address = chosen;
}

}  // namespace assets
