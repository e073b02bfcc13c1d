#include "app/SignalBus.h"

#include "engine/base/Log.h"

namespace app {

SignalBus::AnyChannel* SignalBus::Find(std::type_index channel, std::string_view signal) {
    const auto found = _declaredSignals.find(channel);
    if (found != _declaredSignals.end()) return found->second.get();
    if (_parentSignalBus)
        if (auto* above = _parentSignalBus->Find(channel, signal)) return above;
    Log::Error(
        Format("SignalBus: Signal of type '{0}' not declared in this container or any parent container.", signal));
    return nullptr;
}

}  // namespace app
