// Typed signals within a scope: a screen's signals live and die with the screen, those of the whole game are heard in
// every screen, too.
//
//     bus->DeclareSignal<ReviveSignal>();                       // by the scope that owns it
//     bus->Subscribe<ReviveSignal>({this, &Board::OnRevive});
//     bus->Fire(ReviveSignal());
//
// A signal that this bus does not declare is looked up in the scope above, and so on. Handlers run in the order in
// which they subscribed and end with their owner; one that throws is logged, and the others still run. With a key, a
// signal reaches only those who subscribed for that key. FireAsync reaches handlers that take their time, and ends
// when all of them have. Where a bus is injected it may be none: without one there are no signals.
#pragma once
#include <typeindex>

#include "app/Room.h"
#include "engine/base/Event.h"
#include "engine/task/TaskGroups.h"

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
        Declare<Channel<Signal>>();
    }
    template <class Key, class Signal>
    void DeclareSignal() {
        Declare<KeyedChannel<Key, Signal>>();
    }

    template <class Signal>
    void Fire(const Signal& signal) {
        if (auto* channel = Find<Channel<Signal>>()) channel->plain.Raise(signal);
    }
    template <class Key, class Signal>
    void Fire(const Key& key, const Signal& signal) {
        if (auto* channels = Find<KeyedChannel<Key, Signal>>()) channels->byKey[key].plain.Raise(signal);
    }
    template <class Signal>
    Task<> FireAsync(Signal signal, CancelToken token = {}) {
        auto* channel = Find<Channel<Signal>>();
        return channel ? channel->RunSlow(signal, token) : ReadyTask();
    }
    template <class Key, class Signal>
    Task<> FireAsync(const Key& key, Signal signal, CancelToken token = {}) {
        auto* channels = Find<KeyedChannel<Key, Signal>>();
        return channels ? channels->byKey[key].RunSlow(signal, token) : ReadyTask();
    }

    template <class Signal>
    void Subscribe(const Plain<Signal>& handler) {
        if (auto* channel = Find<Channel<Signal>>()) channel->plain.Add(handler);
    }
    template <class Key, class Signal>
    void Subscribe(const Key& key, const Plain<Signal>& handler) {
        if (auto* channels = Find<KeyedChannel<Key, Signal>>()) channels->byKey[key].plain.Add(handler);
    }
    template <class Signal>
    void Unsubscribe(const Plain<Signal>& handler) {
        if (auto* channel = Find<Channel<Signal>>()) channel->plain.Remove(handler);
    }
    template <class Key, class Signal>
    void Unsubscribe(const Key& key, const Plain<Signal>& handler) {
        if (auto* channels = Find<KeyedChannel<Key, Signal>>()) channels->byKey[key].plain.Remove(handler);
    }
    template <class Signal>
    void SubscribeAsync(const Slow<Signal>& handler) {
        if (auto* channel = Find<Channel<Signal>>()) channel->slow.push_back(handler);
    }
    template <class Signal>
    void UnsubscribeAsync(const Slow<Signal>& handler) {
        if (auto* channel = Find<Channel<Signal>>()) std::erase(channel->slow, handler);
    }

private:
    struct AnyChannel {
        virtual ~AnyChannel() = default;
    };
    template <class Signal>
    struct Channel : AnyChannel {
        using Fired = Signal;
        Task<> RunSlow(const Signal& signal, const CancelToken& token) const {
            std::vector<Task<>> running;
            for (const auto& handler : std::vector(slow))
                if (handler.Hears()) running.push_back(handler(signal, token));
            return WhenAll(std::move(running));
        }
        Event<const Signal&> plain;
        std::vector<Slow<Signal>> slow;
    };
    template <class Key, class Signal>
    struct KeyedChannel : AnyChannel {
        using Fired = Signal;
        std::map<Key, Channel<Signal>> byKey;
    };

    template <class C>
    void Declare() {
        auto& channel = _declaredSignals[typeid(C)];
        if (!channel) channel = std::make_unique<C>();
    }
    template <class C>
    C* Find() {
        return static_cast<C*>(Find(typeid(C), TypeName<typename C::Fired>()));
    }
    AnyChannel* Find(std::type_index channel, std::string_view signal);

    Ref<SignalBus> _parentSignalBus;
    std::unordered_map<std::type_index, std::unique_ptr<AnyChannel>> _declaredSignals;
};

}  // namespace app
