/*
 * Fills the static services from the components of one template, which a call after the first
 * scene makes and keeps across scenes. The config manager is held apart from them, so it can be
 * asked for earlier and is loaded on first use. Init settles the config before anything else,
 * since the ads read their provider from it, then looks up each service in the object and its
 * children.
 */
#include "app/registry/Singleton.h"

#include "ads/AdManager.h"
#include "analytics/diagnostics/SDKLogger.h"
#include "app/kit/GameInfo.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "assets/download/Downloader.h"
#include "assets/loading/AddressablesLoader.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "engine/app/App.h"
#include "social/FacebookSDKHelper.h"

namespace app {

namespace {

Static<Asset<config::GameConfigManager>> registered;

Tracked program;
// Added while the program's static objects are set up. The owner of the call stands above it
// because objects of one file are made in the order in which they are written.
const auto madeAfterFirstScene = App::AfterFirstScene.Add(&program, [] { Singleton::Instantiate(); });

}  // namespace

Asset<config::GameConfigManager> Singleton::GameConfigManager() {
    if (!*registered) SetGameConfigManager(config::GameConfigManager::LoadFromResource());
    return *registered;
}

// None is replaced by a newly made manager, so GameConfigManager has something to return and does
// not load again at each call when the load brought nothing.
void Singleton::SetGameConfigManager(const Asset<config::GameConfigManager>& manager) {
    registered = manager ? manager : Asset<config::GameConfigManager>(new config::GameConfigManager());
}

Asset<config::FeatureConfig> Singleton::UseCodeDefaults() {
    // The manager is registered for the whole program, so the flags returned here are the ones
    // that later calls of FeatureConfig see.
    SetGameConfigManager(config::GameConfigManager::WithCodeDefaults());
    return FeatureConfig();
}

Asset<config::FeatureConfig> Singleton::FeatureConfig() { return GameConfigManager()->FeatureConfig(); }

void Singleton::Instantiate() {
    if (const auto object = engine::Instantiate("Singleton")) Scenes::KeepAcrossScenes(object);
}

void Singleton::Init() {
    // A manager named by the template comes before the packaged one. Either takes the place of
    // what was registered earlier, also of one set by UseCodeDefaults.
    SetGameConfigManager(_gameConfigManager ? _gameConfigManager : config::GameConfigManager::LoadFromResource());
    const auto object = Object();
    AdManager = object->GetInChildren<ads::AdManager>();
    if (AdManager)
        if (const auto provider = GameConfigManager()->AdSdk()->PrefabName(); !provider.empty())
            AdManager->LoadAdProvider(provider);
    AppOpenAdController = object->GetInChildren<ads::AppOpenAdController>();
    SDKLogger = object->GetInChildren<analytics::SDKLogger>();
    FacebookSDKHelper = object->GetInChildren<social::FacebookSDKHelper>();
    Downloader = object->GetInChildren<assets::Downloader>();
    AddressablesLoader = object->GetInChildren<assets::AddressablesLoader>();
    OffloadFeaturesManager = object->GetInChildren<app::OffloadFeaturesManager>();
}

void Singleton::Describe(TypeBuilder<Singleton>& t) {
    t.Base<Component>();
    t.Field<&Singleton::_gameConfigManager>();
}
REGISTER_COMPONENT(Singleton);

}  // namespace app
