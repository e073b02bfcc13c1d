#include "app/scopes/Installers.h"

namespace app {

namespace {
// A scene's installers end in the same moment as its container, when events no longer reach them: others call them.
void AddCallbacks(IKeshInstaller* installer, ContainerBuilder& builder) {
    static Tracked caller;
    const Ref<IKeshInstaller> called(installer);
    builder.OnBuilt.Add(&caller, [called](const Ref<Container>& container) {
        if (called) called->OnContainerBuilt(container);
    });
    builder.OnDispose.Add(&caller, [called](const Ref<Container>& container) {
        if (called) called->OnDisposeCallBack(container);
    });
}
}  // namespace

void SceneInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }
void MonoInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }
void ScriptableObjectInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }

void MonoInstaller::Describe(TypeBuilder<MonoInstaller>& t) { t.Base<Component>(); }
void ScriptableObjectInstaller::Describe(TypeBuilder<ScriptableObjectInstaller>& t) { t.Base<SettingsAsset>(); }

}  // namespace app
