// Messages of one type, from whoever publishes to whoever subscribed. Each container has its own channel of a type,
// made when somebody first asks for it, and one more for each key:
//
//     auto toasts = container->Resolve<Channel<ToastSignal>>();
//     toasts->Subscribe(this, &ToastView::OnToast);
//     toasts->Publish({.text = "Saved"});
//
// Receivers are called in the order in which they subscribed; one that subscribed twice is called twice. Others than
// with an Event, a receiver's failure reaches the publisher: all run, then the first failure is thrown.
#pragma once
#include "engine/base/Event.h"
#include "engine/task/Task.h"

namespace engine {

namespace detail {

class ChannelBase : public Tracked {
protected:
    // In a catch block: keeps the first failure and logs the others.
    static void Note(std::exception_ptr& first);
    static Subscription AddTo(const std::shared_ptr<EventList>& list, HandlerData handler);
    static bool Holds(const EventList& list, const HandlerData& handler);

    std::shared_ptr<EventList> receivers = std::make_shared<EventList>();
    std::shared_ptr<EventList> waitedFor = std::make_shared<EventList>();
};

}  // namespace detail

template <class T>
class Channel final : public detail::ChannelBase {
public:
    using Receiver = Handler<void(const T&)>;
    using AsyncReceiver = Handler<Task<>(T, CancelToken)>;

    Subscription Subscribe(const Receiver& receiver) { return AddTo(receivers, receiver.Data()); }
    template <class O, class F>
    Subscription Subscribe(const O& owner, F function) {
        return Subscribe(Receiver(owner, std::move(function)));
    }
    // Heard by PublishAsync alone, which waits for the task that the receiver gives back.
    Subscription SubscribeAsync(const AsyncReceiver& receiver) { return AddTo(waitedFor, receiver.Data()); }
    template <class O, class F>
    Subscription SubscribeAsync(const O& owner, F function) {
        return SubscribeAsync(AsyncReceiver(owner, std::move(function)));
    }

    bool Has(const Receiver& receiver) const { return Holds(*receivers, receiver.Data()); }
    bool Has(const AsyncReceiver& receiver) const { return Holds(*waitedFor, receiver.Data()); }
    // One that subscribed twice stays with its later subscription.
    void Unsubscribe(const Receiver& receiver) { receivers->Remove(receiver.Data()); }
    void Unsubscribe(const AsyncReceiver& receiver) { waitedFor->Remove(receiver.Data()); }

    void Publish(const T& message) {
        std::exception_ptr failure;
        const auto all = receivers->Snapshot();
        if (!all) return;
        for (const auto& receiver : *all) {
            if (!receiver.owner.Hears()) continue;
            try {
                reinterpret_cast<void (*)(const detail::HandlerData&, const T&)>(receiver.call)(receiver, message);
            } catch (...) {
                Note(failure);
            }
        }
        if (failure) std::rethrow_exception(failure);
    }

    // Starts all, then waits for all.
    Task<> PublishAsync(T message, CancelToken token = {}) {
        const auto failure = std::make_shared<std::exception_ptr>();
        std::vector<Task<>> started;
        if (const auto all = waitedFor->Snapshot())
            for (const auto& receiver : *all)
                if (receiver.owner.Hears()) started.push_back(Run(receiver, message, token, failure));
        for (const auto& task : started) co_await task;
        if (*failure) std::rethrow_exception(*failure);
    }

private:
    static Task<> Run(detail::HandlerData receiver, T message, CancelToken token,
                      std::shared_ptr<std::exception_ptr> failure) {
        try {
            co_await reinterpret_cast<Task<> (*)(const detail::HandlerData&, T, CancelToken)>(receiver.call)(
                receiver, std::move(message), token);
        } catch (...) {
            Note(*failure);
        }
    }
};

}  // namespace engine
