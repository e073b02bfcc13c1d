// Lets whoever has the signal bus close all popups, as a tutorial does before it begins.
#pragma once
#include "app/SignalBus.h"
#include "app/scopes/Installers.h"
#include "ui/navigation/Room.h"

namespace navigation {

struct CloseAllPopupSignal {};

class SV_Root_EventMediator : public Component {
public:
    void Construct(Ref<app::SignalBus> signalBus) { bus = std::move(signalBus); }
    void OnCreate() override;
    static void Describe(TypeBuilder<SV_Root_EventMediator>& t);

private:
    void CloseAll(const CloseAllPopupSignal&);
    Ref<app::SignalBus> bus;
};

// Declares the signal, in the scope of the scenes' root.
class StateViewSignalInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<StateViewSignalInstaller>& t);
};

}  // namespace navigation
