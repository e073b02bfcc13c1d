/*
 * Shared parts of the channels that do not depend on the message type.
 */
#include "engine/scene/Channel.h"

namespace engine::detail {

void ChannelBase::Note(std::exception_ptr& first) {
    if (first) {
        LogCaught();
    } else {
        first = std::current_exception();
    }
}

Subscription ChannelBase::AddTo(const std::shared_ptr<EventList>& list, HandlerData handler) {
    // Added before the move below, which leaves handler empty; the subscription shares ownership
    // of the list.
    list->Add(handler);
    return {list, std::move(handler)};
}

bool ChannelBase::Holds(const EventList& list, const HandlerData& handler) {
    const auto all = list.Snapshot();
    return all && std::ranges::count(*all, handler);
}

}  // namespace engine::detail
