// The scene "SignalExample" shows the signal bus: a scope with one signal, a container below it with signals of its
// own, plain and keyed, and all ways of subscribing. The key A and the buttons fire; everybody answers in the log.
#pragma once
#include "app/SignalBus.h"
#include "app/scopes/SceneScopes.h"
#include "app/scopes/SubscriptionHandler.h"
#include "devtools/Room.h"

namespace engine {
class Button;
}

namespace devtools::signals {

struct ExampleSignal {
    std::string Message;
    int IntValue = 0;
};

struct ExampleSubcontainerSignal {
    std::string Message;
    int IntValue = 0;
};

struct NonSignalBusExampleSignal {
    std::string Message;
};

class ExampleSubContainer : public LifetimeScope, public app::ISubscriptionHandler {
public:
    int IntValue = 0;

    void FireSignal();
    void FireKeyedSignal1();
    void FireKeyedSignal2();
    void SubscribeEvents(engine::Subscriptions& disposableBagBuilder) override;

    void OnCreate() override;
    static void Describe(TypeBuilder<ExampleSubContainer>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    void OnBuilt(Ref<Container> built);

    Ref<Button> _fireEventButton, _fireKeyedEventButton_1, _fireKeyedEventButton_2;
    Ref<app::SignalBus> bus;
};

// Also subscribes to a signal of the container below, to show the error: signals are looked for upwards only.
class ExampleSceneLifeTimeScope : public app::SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<ExampleSceneLifeTimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    void OnBuilt(Ref<Container> built);

    Ref<ExampleSubContainer> _subContainerPrefab;
};

class ExampleMonoInstaller : public app::MonoInstaller {
public:
    static void Describe(TypeBuilder<ExampleMonoInstaller>& t) { t.Base<MonoInstaller>(); }
};

class ExampleSignalPubscriber : public Component {
public:
    int IntValue = 0;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ExampleSignalPubscriber>& t);

private:
    void Fire();

    Ref<Button> _fireSignalButton;  // optional
    Ref<app::SignalBus> _signalBus;
};

// Unsubscribes with handlers made anew, which the bus knows for the same.
class ExampleSignalSubscriber : public Component {
public:
    void SubscribeEvents();
    void OnStart() override { SubscribeEvents(); }
    void OnDestroy() override;
    static void Describe(TypeBuilder<ExampleSignalSubscriber>& t);

private:
    void OnExampleSignalReceived(const ExampleSignal& signal);
    void OnExampleSubContainerSignalReceived(const ExampleSubcontainerSignal& signal);

    Ref<app::SignalBus> _signalBus;
};

// Hears the scope's signal and both keys, for good.
class SubContainerSignalSubscriberA : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<SubContainerSignalSubscriberA>& t);

protected:
    virtual const char* Name() const { return "SubContainerSignalSubscriberA"; }
    virtual bool HearsOnce() const { return false; }

private:
    void OnSignal(const ExampleSignal& signal);
    void OnKey1(const ExampleSubcontainerSignal& signal);
    void OnKey2(const ExampleSubcontainerSignal& signal);

    Ref<app::SignalBus> _signalBus;
};

// Hears each of them once: a handler may unsubscribe itself.
class SubContainerSignalSubscriberB : public SubContainerSignalSubscriberA {
public:
    static void Describe(TypeBuilder<SubContainerSignalSubscriberB>& t) { t.Base<SubContainerSignalSubscriberA>(); }

protected:
    const char* Name() const override { return "SubContainerSignalSubscriberB"; }
    bool HearsOnce() const override { return true; }
};

// Without the bus, on a channel of the container. The space key publishes.
class NonSignalBusExample : public Component {
public:
    using Pipe = Ref<Channel<NonSignalBusExampleSignal>>;

    void Initializer(const Pipe& subscriber, const Pipe& publisher);
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override { subscriptions.End(); }
    static void Describe(TypeBuilder<NonSignalBusExample>& t);

private:
    void OnSignalReceived(const NonSignalBusExampleSignal& signal);
    void Greet() const;

    Pipe _subscriber, _publisher;
    Subscriptions subscriptions;
};

}  // namespace devtools::signals
