/*
 * Keeps the handlers of an event in a shared vector that is copied before a change while a raise
 * still holds it, so a raise walks the list it began with. The use count tells whether one does. A
 * Subscription reaches its list through a weak pointer and may outlive it.
 */
#include "engine/base/Event.h"

namespace engine {

namespace detail {

std::size_t HandlerData::Hash() const {
    std::size_t hash = owner.Number();
    const auto mix = [&](std::size_t value) { hash = hash * 0x9E3779B97F4A7C15u + value; };
    std::size_t words[2];
    static_assert(sizeof(words) == sizeof(method));
    std::memcpy(words, method.data(), sizeof(words));
    mix(words[0]);
    mix(words[1]);
    mix(reinterpret_cast<std::size_t>(closure.get()));
    return hash;
}

void EventList::Add(HandlerData handler) {
    if (!handler.call) return;
    Changeable().push_back(std::move(handler));
}

void EventList::Remove(const HandlerData& handler) {
    if (!handlers) return;
    const auto place = std::find(handlers->begin(), handlers->end(), handler);
    if (place == handlers->end()) return;
    const auto index = place - handlers->begin();
    // Dropping dead handlers here would shift the index just found.
    auto& changeable = Changeable(false);
    changeable.erase(changeable.begin() + index);
}

void EventList::Clear() {
    if (handlers.use_count() == 1) {
        handlers->clear();  // keeps its memory: tiles get new handlers at each hand-out
    } else {
        handlers.reset();
    }
}

EventList::Handlers& EventList::Changeable(bool dropDead) {
    if (!handlers) {
        handlers = std::make_shared<Handlers>();
    } else if (handlers.use_count() > 1) {
        handlers = std::make_shared<Handlers>(*handlers);
    }
    // Add sweeps out handlers whose owner no longer hears, or they would pile up in a list that is
    // never cleared.
    if (dropDead) std::erase_if(*handlers, [](const HandlerData& handler) { return !handler.owner.Hears(); });
    return *handlers;
}

}  // namespace detail

void Subscription::End() {
    if (const auto events = list.lock()) events->Remove(handler);
    list.reset();
}

void Subscriptions::End() {
    // Moved out first, so the walk is over a list of its own.
    auto ending = std::move(all);
    all.clear();
    for (auto& subscription : ending) subscription.End();
}

}  // namespace engine
