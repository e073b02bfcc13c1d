/*
 * Instantiates a template, keeps the last ad provider found among its components, and answers with
 * one that has no network until then.
 */
#include "ads/AdManager.h"

#include "ads/front/AdsNetworkBase.h"
#include "engine/scene/Scenes.h"

namespace ads {

Ref<AdsNetworkBase> NoOpAdProvider::AdsNetwork() { return nullptr; }

IAdProvider& AdManager::AdProvider() {
    // The cast also gives null while nothing is loaded, so callers always get a provider to talk
    // to.
    auto* provider = dynamic_cast<IAdProvider*>(loaded.Get());
    return provider ? *provider : noProvider;
}

void AdManager::LoadAdProvider(const std::string& templateName) {
    const auto object = Instantiate(templateName);
    if (!object) return;
    Scenes::KeepAcrossScenes(object);
    for (const auto& component : object->GetComponents<Component>())
        if (dynamic_cast<IAdProvider*>(component.Get())) loaded = component;
}

void AdManager::Describe(TypeBuilder<AdManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AdManager);

void AppOpenAdController::Describe(TypeBuilder<AppOpenAdController>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AppOpenAdController);

}  // namespace ads
