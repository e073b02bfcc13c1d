#include "app/scopes/Installers.h"

namespace app {

namespace {
template <class Installer>
void AddCallbacks(Installer* installer, ContainerBuilder& builder) {
    builder.OnBuilt.Add(installer, &IKeshInstaller::OnContainerBuilt);
    builder.OnDispose.Add(installer, &IKeshInstaller::OnDisposeCallBack);
}
}  // namespace

void SceneInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }
void MonoInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }
void ScriptableObjectInstaller::Install(ContainerBuilder& builder) { AddCallbacks(this, builder); }

void MonoInstaller::Describe(TypeBuilder<MonoInstaller>& t) { t.Base<Component>(); }
void ScriptableObjectInstaller::Describe(TypeBuilder<ScriptableObjectInstaller>& t) { t.Base<SettingsAsset>(); }

}  // namespace app
