/*
 * Turns a signal on the bus into calls on SV_Root. The installer declares the signal for the
 * container, and the component subscribes to it when it is created.
 */
#include "ui/navigation/viewstack/SV_Root_EventMediator.h"

#include "app/scopes/SignalBusContainerExtension.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

REGISTER_COMPONENT(SV_Root_EventMediator);
REGISTER_TYPE(StateViewSignalInstaller);

void SV_Root_EventMediator::Describe(TypeBuilder<SV_Root_EventMediator>& t) {
    t.Base<Component>();
    t.ConstructOptional<&SV_Root_EventMediator::Construct>();
}

void SV_Root_EventMediator::OnCreate() {
    // The bus is optional: without one nothing is subscribed.
    if (bus) bus->Subscribe<CloseAllPopupSignal>({this, &SV_Root_EventMediator::CloseAll});
}

void SV_Root_EventMediator::CloseAll(const CloseAllPopupSignal&) {
    const auto views = SV_Root::Instance();
    views->CloseAllPopup();
    // Overlays go as well; screens stay open.
    views->CloseAllView(TypeView::OVERLAY);
}

void StateViewSignalInstaller::Describe(TypeBuilder<StateViewSignalInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
}

void StateViewSignalInstaller::Install(ContainerBuilder& builder) {
    app::DeclareSignal<CloseAllPopupSignal>(builder);
    ScriptableObjectInstaller::Install(builder);
}

}  // namespace navigation
