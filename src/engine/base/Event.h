// Something that happens, and those who want to hear of it.
//
//     Event<int> OnScoreChanged;
//     core->OnScoreChanged.Add(this, &ScoreView::OnScore);
//     OnScoreChanged.Raise(score);
//
// Handlers run in the order in which they subscribed. Those added or removed during a raise count from the
// next one on; one that throws is logged, and the others still run. A subscription lasts while its owner
// lives, active or not. Main thread only.
#pragma once
#include <vector>

#include "engine/base/Guard.h"
#include "engine/base/Handler.h"

namespace engine {

namespace detail {

// The handlers behind an event, whatever its signature.
class EventList {
public:
    using Handlers = std::vector<HandlerData>;

    void Add(HandlerData handler);
    void Remove(const HandlerData& handler);
    void Clear();
    // What a raise walks: a later change makes a new list.
    std::shared_ptr<const Handlers> Snapshot() const { return handlers; }

private:
    Handlers& Changeable(bool dropDead = true);

    std::shared_ptr<Handlers> handlers;
};

}  // namespace detail

// A lambda's place in an event. Dropping it ends nothing, End() does.
class Subscription {
public:
    Subscription() = default;
    Subscription(std::weak_ptr<detail::EventList> list, detail::HandlerData handler)
        : list(std::move(list)), handler(std::move(handler)) {}
    void End();

private:
    std::weak_ptr<detail::EventList> list;
    detail::HandlerData handler;
};

// Subscriptions that end together.
class Subscriptions {
public:
    void Add(Subscription subscription) { all.push_back(std::move(subscription)); }
    void End();

private:
    std::vector<Subscription> all;
};

template <class... Args>
class Event {
public:
    Event() = default;
    Event(const Event&) {}  // a copied record has its own listeners
    Event& operator=(const Event&) { return *this; }

    // The first form picks the right one of several methods of that name, the second takes methods whose
    // parameters only convert.
    template <class O, class C>
    void Add(const O& owner, void (C::*method)(Args...)) {
        List()->Add(Handler<void(Args...)>(owner, method).Data());
    }
    template <class O, class F>
    auto Add(const O& owner, F function) {
        Handler<void(Args...)> handler(owner, std::move(function));
        List()->Add(handler.Data());
        if constexpr (!std::is_member_function_pointer_v<F>) return Subscription(list, handler.Data());
    }
    void Add(const Handler<void(Args...)>& handler) { List()->Add(handler.Data()); }

    template <class O, class C>
    void Remove(const O& owner, void (C::*method)(Args...)) {
        if (list) list->Remove(Handler<void(Args...)>(owner, method).Data());
    }
    template <class O, class M>
    void Remove(const O& owner, M method) {
        if (list) list->Remove(Handler<void(Args...)>(owner, method).Data());
    }
    void Remove(const Handler<void(Args...)>& handler) {
        if (list) list->Remove(handler.Data());
    }

    template <class O, class C>
    void AddOnce(const O& owner, void (C::*method)(Args...)) {
        Remove(owner, method);
        Add(owner, method);
    }
    template <class O, class M>
    void AddOnce(const O& owner, M method) {
        Remove(owner, method);
        Add(owner, method);
    }

    // Drops all others.
    template <class O, class C>
    void Assign(const O& owner, void (C::*method)(Args...)) {
        Clear();
        Add(owner, method);
    }
    template <class O, class F>
    auto Assign(const O& owner, F function) {
        Clear();
        return Add(owner, std::move(function));
    }

    void Clear() {
        if (list) list->Clear();
    }

    void Raise(Args... args) const {
        if (!list) return;
        const auto handlers = list->Snapshot();
        if (!handlers) return;
        for (const auto& handler : *handlers) {
            if (!handler.owner.Hears()) continue;
            Guarded([&] {
                reinterpret_cast<void (*)(const detail::HandlerData&, Args...)>(handler.call)(handler, args...);
            });
        }
    }

private:
    const std::shared_ptr<detail::EventList>& List() {
        if (!list) list = std::make_shared<detail::EventList>();
        return list;
    }

    std::shared_ptr<detail::EventList> list;
};

// A single handler. It runs as a copy of itself, for it may replace itself while it runs.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class O, class C>
    Callback(const O& owner, void (C::*method)(Args...)) : handler(owner, method) {}
    template <class O, class F>
    Callback(const O& owner, F function) : handler(owner, std::move(function)) {}

    void operator()(Args... args) const {
        const auto copy = handler;
        copy(std::forward<Args>(args)...);
    }
    explicit operator bool() const { return handler.Hears(); }
    friend bool operator==(const Callback&, const Callback&) = default;

private:
    Handler<void(Args...)> handler;
};

}  // namespace engine
