// Typed signals within a scope: a screen's signals live and die with the screen, those of the whole game are heard in
// every screen, too.
//
//     bus->DeclareSignal<ReviveSignal>();                       // by the scope that owns it
//     bus->Subscribe<ReviveSignal>({this, &Board::OnRevive});
//     bus->Fire(ReviveSignal());
//
// A signal that this bus does not declare is looked up in the scope above, and so on. Handlers run in the order in
// which they subscribed and end with their owner; one that throws is logged, and neither the others nor the sender
// notice. With a key, a signal reaches only those who subscribed for that key. FireAsync reaches handlers that take
// their time, and ends when all of them have. Where a bus is injected it may be none: without one there are no signals.
#pragma once
#include <typeindex>

#include "app/Room.h"
#include "engine/scene/Channel.h"

namespace app {

class SignalBus : public Tracked {
public:
    template <class Signal>
    using Plain = Handler<void(const Signal&)>;
    template <class Signal>
    using Slow = Handler<Task<>(Signal, CancelToken)>;

    explicit SignalBus(Ref<SignalBus> parentSignalBus = nullptr) : _parentSignalBus(std::move(parentSignalBus)) {}

    template <class Signal>
    void DeclareSignal() {
        Declare<Declared<Signal>>();
    }
    template <class Key, class Signal>
    void DeclareSignal() {
        Declare<DeclaredByKey<Key, Signal>>();
    }

    template <class Signal>
    void Fire(const Signal& signal) {
        Send(Find<Signal>(), signal);
    }
    template <class Key, class Signal>
    void Fire(const Key& key, const Signal& signal) {
        Send(Find<Signal>(key), signal);
    }
    template <class Signal>
    Task<> FireAsync(Signal signal, CancelToken token = {}) {
        auto* channel = Find<Signal>();
        return channel ? channel->PublishAsync(std::move(signal), token) : ReadyTask();
    }
    template <class Key, class Signal>
    Task<> FireAsync(const Key& key, Signal signal, CancelToken token = {}) {
        auto* channel = Find<Signal>(key);
        return channel ? channel->PublishAsync(std::move(signal), token) : ReadyTask();
    }

    // What they answer ends this subscription, as Unsubscribe does; dropping it ends nothing.
    template <class Signal>
    Subscription Subscribe(const Plain<Signal>& handler) {
        auto* channel = Find<Signal>();
        return CanAdd(channel, handler) ? channel->Subscribe(handler) : Subscription();
    }
    template <class Key, class Signal>
    Subscription Subscribe(const Key& key, const Plain<Signal>& handler) {
        auto* channel = Find<Signal>(key);
        return CanAdd(channel, handler) ? channel->Subscribe(handler) : Subscription();
    }
    template <class Signal>
    Subscription SubscribeAsync(const Slow<Signal>& handler) {
        auto* channel = Find<Signal>();
        return CanAdd(channel, handler) ? channel->SubscribeAsync(handler) : Subscription();
    }
    template <class Key, class Signal>
    Subscription SubscribeAsync(const Key& key, const Slow<Signal>& handler) {
        auto* channel = Find<Signal>(key);
        return CanAdd(channel, handler) ? channel->SubscribeAsync(handler) : Subscription();
    }

    template <class Signal>
    void Unsubscribe(const Plain<Signal>& handler) {
        End(Find<Signal>(), handler);
    }
    template <class Key, class Signal>
    void Unsubscribe(const Key& key, const Plain<Signal>& handler) {
        End(Find<Signal>(key), handler);
    }
    template <class Signal>
    void UnsubscribeAsync(const Slow<Signal>& handler) {
        End(Find<Signal>(), handler);
    }
    template <class Key, class Signal>
    void UnsubscribeAsync(const Key& key, const Slow<Signal>& handler) {
        End(Find<Signal>(key), handler);
    }

private:
    struct Declaration {
        virtual ~Declaration() = default;
    };
    template <class Signal>
    struct Declared : Declaration {
        Channel<Signal> channel;
    };
    template <class Key, class Signal>
    struct DeclaredByKey : Declaration {
        std::map<Key, Channel<Signal>> channels;
    };

    template <class D>
    void Declare() {
        auto& declaration = _declaredSignals[typeid(D)];
        if (!declaration) declaration = std::make_unique<D>();
    }
    template <class Signal>
    Channel<Signal>* Find() {
        auto* found = static_cast<Declared<Signal>*>(Find(typeid(Declared<Signal>), TypeName<Signal>(), {}));
        return found ? &found->channel : nullptr;
    }
    template <class Signal, class Key>
    Channel<Signal>* Find(const Key& key) {
        using D = DeclaredByKey<Key, Signal>;
        auto* found = static_cast<D*>(Find(typeid(D), TypeName<Signal>(), TypeName<Key>()));
        return found ? &found->channels[key] : nullptr;
    }
    Declaration* Find(std::type_index declaration, std::string_view signal, std::string_view key);

    template <class Signal>
    static void Send(Channel<Signal>* channel, const Signal& signal) {
        if (channel) Guarded([&] { channel->Publish(signal); });
    }
    template <class Signal, class H>
    static bool CanAdd(Channel<Signal>* channel, const H& handler) {
        if (channel && channel->Has(handler)) WarnOfSecond(TypeName<Signal>());
        return channel != nullptr;
    }
    template <class Signal, class H>
    static void End(Channel<Signal>* channel, const H& handler) {
        if (!channel) return;
        if (!channel->Has(handler)) WarnOfNone(TypeName<Signal>());
        channel->Unsubscribe(handler);
    }
    static void WarnOfSecond(std::string_view signal);
    static void WarnOfNone(std::string_view signal);

    Ref<SignalBus> _parentSignalBus;
    std::unordered_map<std::type_index, std::unique_ptr<Declaration>> _declaredSignals;
};

}  // namespace app
