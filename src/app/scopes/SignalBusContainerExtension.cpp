/*
 * Registers a factory that makes a scope's signal bus with a parent bus, either looked up in the
 * container above when the bus is made, or handed in by the caller.
 */
#include "app/scopes/SignalBusContainerExtension.h"

namespace app {

void RegisterSignalBus(ContainerBuilder& builder, Lifetime lifetime) {
    builder.RegisterFactory<SignalBus>(lifetime, [](const Ref<Container>& container) {
        // A container without a parent gives its bus a null parent.
        const auto above = container->Parent() ? container->Parent()->TryResolve<SignalBus>() : nullptr;
        return container->Make<SignalBus>(above);
    });
}

void RegisterSignalBus(ContainerBuilder& builder, const Ref<SignalBus>& parentSignalBus) {
    builder.RegisterFactory<SignalBus>(Lifetime::Singleton, [parentSignalBus](const Ref<Container>& container) {
        return container->Make<SignalBus>(parentSignalBus);
    });
}

}  // namespace app
