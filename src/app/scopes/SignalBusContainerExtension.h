// How a scope gets a signal bus of its own, and declares signals while it is configured:
//
//     RegisterSignalBus(builder);
//     DeclareSignal<ReviveSignal>(builder);
//
// A scope without a bus declares its signals on that of the scope above.
#pragma once
#include "app/SignalBus.h"
#include "engine/scene/ContainerBuilder.h"

namespace app {

void RegisterSignalBus(ContainerBuilder& builder, Lifetime lifetime = Lifetime::Singleton);
void RegisterSignalBus(ContainerBuilder& builder, const Ref<SignalBus>& parentSignalBus);

template <class... Signals>
void DeclareSignal(ContainerBuilder& builder) {
    static Tracked owner;
    builder.OnBuilt.Add(&owner, [](const Ref<Container>& container) {
        const auto bus = container->Resolve<SignalBus>();
        (bus->DeclareSignal<Signals>(), ...);
    });
}

}  // namespace app
