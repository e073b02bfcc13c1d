/*
 * Starts the services listed in a settings asset as soon as a scene exists, keeps those that came
 * up in _serviceMapping, and disposes of them when the asset is disabled. Find looks among them
 * through Instance.
 */
#include "app/KeshGDKServiceLoader.h"

#include "app/LogV2.h"
#include "engine/scene/Scenes.h"

namespace app {

void KeshGDKServiceSO::Describe(TypeBuilder<KeshGDKServiceSO>& t) { t.Base<SettingsAsset>(); }

void KeshGDKServiceLoader::Describe(TypeBuilder<KeshGDKServiceLoader>& t) {
    t.Base<SettingsAsset>();
    t.Field<&KeshGDKServiceLoader::_keshGDKServiceSO>();
}
REGISTER_TYPE(KeshGDKServiceLoader);

void KeshGDKServiceLoader::OnEnable() {
    if (!_keshGDKServiceSO.empty()) LogV2::Log("[KeshGDKServiceLoader] Initializing in play mode");
    Instance = Ref<KeshGDKServiceLoader>(this);
    if (!Scenes::Roots().empty()) {
        InitializeServices(nullptr);
    } else {
        Scenes::OnLoaded.AddOnce(this, &KeshGDKServiceLoader::InitializeServices);
    }
}

void KeshGDKServiceLoader::InitializeServices(Ref<SceneObject>) {
    Scenes::OnLoaded.Remove(this, &KeshGDKServiceLoader::InitializeServices);
    _serviceMapping.clear();
    for (const auto& asset : _keshGDKServiceSO) {
        // An asset that is missing or throws is left out, and the others still start.
        if (!asset || !Guarded([&] { asset->Initialize(); })) continue;
        if (const auto service = asset->Service()) _serviceMapping.push_back(service);
    }
}

void KeshGDKServiceLoader::OnDisable() {
    // Needed when no scene was loaded in the meantime.
    Scenes::OnLoaded.Remove(this, &KeshGDKServiceLoader::InitializeServices);
    for (const auto& service : _serviceMapping) Guarded([&] { service->Dispose(); });
    _serviceMapping.clear();
}

Shared<IKeshGDKService> KeshGDKServiceLoader::Find(const std::type_info& type) {
    if (!Instance) return nullptr;
    for (const auto& service : Instance->_serviceMapping) {
        const auto& one = *service;
        // The type must match exactly; asking for the base class of a service does not find it.
        if (typeid(one) == type) return service;
    }
    return nullptr;
}

}  // namespace app
