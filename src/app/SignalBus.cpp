/*
 * Holds the parts of the bus that need no signal type: the search for a declaration up through the
 * parents, and the log lines.
 */
#include "app/SignalBus.h"

#include "engine/base/Log.h"

namespace app {

// The nearest declaration wins and hides those above. If there is none, each bus on the way logs
// its own error, the topmost first: a miss in a scene below a project gives two lines.
SignalBus::Declaration* SignalBus::Find(std::type_index declaration, std::string_view signal, std::string_view key) {
    const auto found = _declaredSignals.find(declaration);
    if (found != _declaredSignals.end()) return found->second.get();
    if (_parentSignalBus)
        if (auto* above = _parentSignalBus->Find(declaration, signal, key)) return above;
    // An empty key stands for a signal declared without keys.
    const auto* text = key.empty() ? "SignalBus: Signal of type '{0}' not declared in this container or any parent "
                                     "container."
                                   : "SignalBus: Keyed signal of type '{0}' with key type '{1}' not declared in this "
                                     "container or any parent container.";
    Log::Error(Format(text, signal, key));
    return nullptr;
}

// Only logs; the caller adds the second subscription all the same.
void SignalBus::WarnOfSecond(std::string_view signal) {
    Log::Warning(
        Format("SignalSubscriptionRegistry: Subscription with ID '{0}' already exists. This may indicate a "
               "duplicate subscription attempt.",
               signal));
}

void SignalBus::WarnOfNone(std::string_view signal) {
    Log::Warning(Format("SignalSubscriptionRegistry: No subscription found for {0}", signal));
}

}  // namespace app
