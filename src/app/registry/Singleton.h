// The services of the whole game that come from one template, "Singleton", made once the first scene has loaded.
//
//     if (Singleton::FeatureConfig()->HideHome.IsEnabled()) ...
//     if (Singleton::AdManager) Singleton::AdManager->Show();
//
// What the template lacks stays none and is tested before use.
// FeatureConfig and GameConfigManager are always there, also before the registry: with what the game is
// packaged with, else with the values that stand in the code. Tests that count on those begin with
//
//     const auto flags = Singleton::UseCodeDefaults();
//     flags->EndlessMode.Set(true);
#pragma once
#include "app/Singletons.h"
#include "engine/scene/Assets.h"

namespace config {
class FeatureConfig;
class GameConfigManager;
}  // namespace config
namespace ads {
class AdManager;
class AppOpenAdController;
}  // namespace ads
namespace assets {
class AddressablesLoader;
class Downloader;
}  // namespace assets
namespace social {
class FacebookSDKHelper;
}
namespace analytics {
class SDKLogger;
}

namespace app {

class OffloadFeaturesManager;

class Singleton : public kit::SingletonMono<Singleton> {
public:
    static Asset<config::GameConfigManager> GameConfigManager();
    static Asset<config::FeatureConfig> FeatureConfig();
    static void SetGameConfigManager(const Asset<config::GameConfigManager>& manager);
    static Asset<config::FeatureConfig> UseCodeDefaults();

    static inline Static<Ref<ads::AdManager>> AdManager;
    static inline Static<Ref<ads::AppOpenAdController>> AppOpenAdController;
    static inline Static<Ref<analytics::SDKLogger>> SDKLogger;
    static inline Static<Ref<assets::Downloader>> Downloader;
    static inline Static<Ref<social::FacebookSDKHelper>> FacebookSDKHelper;
    static inline Static<Ref<assets::AddressablesLoader>> AddressablesLoader;
    static inline Static<Ref<app::OffloadFeaturesManager>> OffloadFeaturesManager;

    // Happens by itself once the first scene has loaded.
    static void Instantiate();

    static void Describe(TypeBuilder<Singleton>& t);

protected:
    void Init() override;

private:
    Asset<config::GameConfigManager> _gameConfigManager;
};

}  // namespace app
