// Loads templates and pictures by their address, wherever they lie, and lets go of them by object or name. Reached as
// Singleton::AddressablesLoader. Stub: an address is the name of a packaged asset, and nothing is let go of early.
#pragma once
#include "assets/Room.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"

namespace assets {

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

class AddressablesLoader : public Component {
public:
    bool IsInitialized() const { return true; }
    void Initialize() {}
    Task<> AsyncWaitForInitialization() { return ReadyTask(); }

    // Ends with one of the two; a cancelled load calls neither.
    template <class T>
    Task<> LoadAssetAsync(std::string address, Callback<Asset<T>> onComplete, Callback<> onFailed = {},
                          Callback<float> onProgress = {}, CancelToken token = {}) {
        const auto asset = co_await Assets::LoadAsync<T>(address);
        if (token.Cancelled()) co_return;
        if (!asset) {
            onFailed();
            co_return;
        }
        onProgress(1);
        onComplete(asset);
    }
    template <class T>
    void Release(const Asset<T>&) {}
    void Release(std::string_view) {}
    void ReleaseAllHandles() {}
    void PreDownloadDependencies(std::string_view, Callback<> onComplete, Callback<>) { onComplete(); }

    static void Describe(TypeBuilder<AddressablesLoader>& t);
};

}  // namespace assets
