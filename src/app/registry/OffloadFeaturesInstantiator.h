// Brings an optional effect into its scene, beside its own object, when the build contains it and its flag is on:
//
//     { "is": "OffloadFeaturesInstantiator", "_featureType": "ActionPhaseVFX", "_prefabReference": "gameplay/show",
//       "_instantiateOnStartup": true, "_dependenciesTable": { "_progressBar": "@bar" } }
//
// The effect gets its dependencies after its OnCreate and OnEnable, and before its OnStart.
#pragma once
#include "app/OffloadFeatureType.h"
#include "app/registry/DependencyInjector.h"
#include "engine/scene/Scenes.h"

namespace app {

class OffloadFeaturesInstantiator : public Component {
public:
    OffloadFeatureType _featureType = OffloadFeatureType::None;
    std::string _prefabReference;  // the path of its template
    bool _instantiateOnStartup = false;
    bool _persistAcrossScenes = false;  // the template stays loaded until the game ends
    DependencyInjector::Table _dependenciesTable;

    void OnStart() override;
    void OnQuitApp() override { persistent->clear(); }
    static void Describe(TypeBuilder<OffloadFeaturesInstantiator>& t);

private:
    Task<> Bring();

    Asset<Template> loaded;
    static inline Static<std::unordered_set<Asset<Template>>> persistent;
};

}  // namespace app
