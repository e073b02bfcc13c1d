// For components that gather their subscriptions in one bag, to end them all at once.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"

namespace app {

class ISubscriptionHandler {
public:
    virtual ~ISubscriptionHandler() = default;
    virtual void SubscribeEvents(engine::Subscriptions& disposableBagBuilder) = 0;

    engine::Subscriptions Subscriptions;
};

// Both do nothing without a handler.
inline void HandlerSubscribeEvents(ISubscriptionHandler* handler) {
    if (!handler) return;
    Subscriptions bag;
    handler->SubscribeEvents(bag);
    handler->Subscriptions = std::move(bag);
}

inline void DisposeSubscriptions(ISubscriptionHandler* handler) {
    if (handler) handler->Subscriptions.End();
}

}  // namespace app
