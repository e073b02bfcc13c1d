// The settings of Resources2: how many loads run at once, and the folders and addresses that relative ids start from.
// The first scene hands them over with its Resource2Config.
#pragma once
#include "assets/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace assets {

// Bits; the last three are sums.
enum class R2_AssetLocation : int {
    Unknown = 0,
    Resources = 1,        // packaged
    StreamingAssets = 2,  // packaged, and read as a file
    Web = 4,              // downloaded and not stored
    AssetBundle = 8,      // in a pack
    Local = 32,           // a file of the web cache
    WebCache = 36,
    Updatable_Resources = 37,
    Updatable_StreamingAsset = 38,
};
void Describe(EnumBuilder<R2_AssetLocation>& e);

// Base paths; one that a request brings along counts where it is not empty.
struct R2_CustomURL {
    std::string localPath, webPath, assetBundleFullURL;
    std::string assetBundleGlobalPath;  // on the bundle server
    bool useCacheManifestAssetBundle = false;
    std::string streamingAssetPath;

    std::string GetBasePath(R2_AssetLocation location) const;
    static void Describe(TypeBuilder<R2_CustomURL>& t);
};

// Those of all requests. Its localPath is a folder in the save folder, of its own so that no download meets a save.
struct R2_URLConfig : R2_CustomURL {
    static inline Static<bool> loggedDefaultWebPath;
    bool validated = false;

    R2_URLConfig() { localPath = "web"; }
    std::string GetBasePath(R2_AssetLocation location);
    static std::string ValidateURL(std::string_view url);  // with "/" between its parts and at its end
    static void Describe(TypeBuilder<R2_URLConfig>& t);
};

struct R2_Config {
    int maxLoaders = 5;  // below 1: ten loads begin in each frame, however many are running
    // The queue carries these three, and neither repeats a request nor gives up on it.
    int maxRetry = 3;
    float retryDelay = 1, timeOut = 30;
    float manifestTimeOut = 3;  // seconds
    bool clearEditorCache = false, showGUI = false;
    R2_URLConfig urlConfig;

    static void Describe(TypeBuilder<R2_Config>& t);
};

struct R2_Engine {
    // The folder of this platform on the bundle server; "" when it has none.
    static std::string PlatformName();
};

class Resource2Config : public Component {
public:
    R2_Config Config;

    void OnCreate() override;
    static void Describe(TypeBuilder<Resource2Config>& t);

private:
    void ProcessTestAssetBundle();
};

}  // namespace assets
