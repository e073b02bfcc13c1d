/*
 * Brings an optional effect in once its component starts: OnStart asks the manager for leave, then
 * Bring loads the template in a task tied to this component's life, makes the effect under the
 * parent of its own object and fills its fields from the table. The set of persistent templates is
 * shared by all instantiators, and OnQuitApp empties it.
 */
#include "app/registry/OffloadFeaturesInstantiator.h"

#include "app/LogV2.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"

namespace app {

void OffloadFeaturesInstantiator::OnStart() {
    // The manager is none until the registry's Init has found it. Then nothing is brought, and
    // OnStart does not ask a second time.
    const auto features = *Singleton::OffloadFeaturesManager;
    if (_instantiateOnStartup && features && features->IsIncludedAndEnabled(_featureType)) Bring();
}

Task<> OffloadFeaturesInstantiator::Bring() {
    loaded = co_await Assets::LoadAsync<Template>(_prefabReference).With(LifeToken());
    if (!loaded) {
        LogV2::LogError("<b><color=#DB3333>FAILED</color></b> to instantiate asset reference: " + _prefabReference +
                        ". Releasing handle...\nReason: there is no such template");
        co_return;
    }
    // The member holds the template for this component; the shared set holds it beyond that.
    if (_persistAcrossScenes) persistent->insert(loaded);
    const auto effect = Instantiate(loaded->Root(), Object()->Parent());
    LogV2::Log(Format("Prefab of {0} instantiated <b><color=#64AE20>successfully</color></b>.", _featureType));
    if (effect) DependencyInjector::InjectInto(effect, _dependenciesTable);
}

void OffloadFeaturesInstantiator::Describe(TypeBuilder<OffloadFeaturesInstantiator>& t) {
    using O = OffloadFeaturesInstantiator;
    t.Base<Component>();
    t.Fields<&O::_featureType, &O::_prefabReference, &O::_instantiateOnStartup, &O::_persistAcrossScenes,
             &O::_dependenciesTable>();
}
REGISTER_COMPONENT(OffloadFeaturesInstantiator);

}  // namespace app
