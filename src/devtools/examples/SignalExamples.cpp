/*
 * Sends signals through two nested containers and logs who hears them. The scope registers a bus
 * and ExampleSignal, and once built it creates the sub-container, which registers its own bus with
 * a plain and a keyed signal. Subscribers below hear signals declared in their container or above
 * it. In each container the order is declare, build, resolve the bus, subscribe.
 * NonSignalBusExample does the same job with a bare channel.
 */
#include "devtools/examples/SignalExamples.h"

#include "app/scopes/SignalBusContainerExtension.h"
#include "devtools/DeveloperEntry.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touches.h"

namespace devtools::signals {

REGISTER_COMPONENT(ExampleSubContainer);
REGISTER_COMPONENT(ExampleSceneLifeTimeScope);
REGISTER_COMPONENT(ExampleMonoInstaller);
REGISTER_COMPONENT(ExampleSignalPubscriber);
REGISTER_COMPONENT(ExampleSignalSubscriber);
REGISTER_COMPONENT(SubContainerSignalSubscriberA);
REGISTER_COMPONENT(SubContainerSignalSubscriberB);
REGISTER_COMPONENT(NonSignalBusExample);
DEVELOPER_ENTRY("Sandboxes/Signal example", From::Home, [] { OpenSandbox("SignalExample"); });

namespace {

using SubSignal = ExampleSubcontainerSignal;
const std::string key1 = "Keyed Signal 1", key2 = "Keyed Signal 2";

// Generic, so one handler serves both signal types; it needs a Message and an IntValue in each.
const auto logReceived = [](const auto& signal) {
    Log::Info(Format("Received signal: {0}, IntValue: {1}", signal.Message, signal.IntValue));
};

// The caller's word opens the line: the sub-container passes "Received", the subscribers their
// name and "received". The test tells them apart by that capital.
void LogKeyed(std::string_view who, const std::string& key, const SubSignal& signal) {
    Log::Info(Format("{0} keyed signal for key '{1}', Message: {2}, IntValue: {3}", who, key, signal.Message,
                     signal.IntValue));
}

}  // namespace

// ---- the two scopes

void ExampleSceneLifeTimeScope::Describe(TypeBuilder<ExampleSceneLifeTimeScope>& t) {
    t.Base<SceneLifetimeScope>();
    t.Field<&ExampleSceneLifeTimeScope::_subContainerPrefab>();
}

void ExampleSceneLifeTimeScope::Configure(ContainerBuilder& builder) {
    SceneLifetimeScope::Configure(builder);
    app::RegisterSignalBus(builder);
    app::DeclareSignal<ExampleSignal>(builder);
    // The bus can be resolved only from a finished container, so subscribing waits for this
    // callback.
    builder.OnBuilt.Add(this, &ExampleSceneLifeTimeScope::OnBuilt);
}

void ExampleSceneLifeTimeScope::OnBuilt(Ref<Container> built) {
    const auto bus = built->Resolve<app::SignalBus>();
    bus->Subscribe<ExampleSignal>({this, logReceived});
    // Stays silent when the sub-container fires: FireSignal brings a single "Received signal"
    // line, and that is the sub-container's own.
    bus->Subscribe<SubSignal>({this, logReceived});
    // Has to be alive while the prefab is instantiated, so that the new container gets this scope
    // as its parent. Without that link ExampleSignal could not be found from below.
    const ParentOverride parent(this);
    Instantiate(_subContainerPrefab, Object());
}

void ExampleSubContainer::Describe(TypeBuilder<ExampleSubContainer>& t) {
    using E = ExampleSubContainer;
    t.Base<LifetimeScope>();
    t.Fields<&E::_fireEventButton, &E::_fireKeyedEventButton_1, &E::_fireKeyedEventButton_2, &E::IntValue>();
}

// The three buttons must be set in the prefab, as they are used without a check. IntValue is drawn
// anew, so a value stored in the prefab is lost.
void ExampleSubContainer::OnCreate() {
    LifetimeScope::OnCreate();
    _fireEventButton->OnClick.Add(this, &ExampleSubContainer::FireSignal);
    _fireKeyedEventButton_1->OnClick.Add(this, &ExampleSubContainer::FireKeyedSignal1);
    _fireKeyedEventButton_2->OnClick.Add(this, &ExampleSubContainer::FireKeyedSignal2);
    IntValue = Random::Int(0, 100);
}

void ExampleSubContainer::Configure(ContainerBuilder& builder) {
    LifetimeScope::Configure(builder);
    app::RegisterSignalBus(builder);
    app::DeclareSignal<SubSignal>(builder);
    builder.OnBuilt.Add(this, &ExampleSubContainer::OnBuilt);
}

// The order matters: SubscribeEvents uses the bus, and its keyed subscriptions need the keyed
// signal to be declared. The plain SubSignal was already declared in Configure.
void ExampleSubContainer::OnBuilt(Ref<Container> built) {
    bus = built->Resolve<app::SignalBus>();
    bus->DeclareSignal<std::string, SubSignal>();
    app::HandlerSubscribeEvents(this);
}

// Whatever goes into the bag ends together when the handler's subscriptions are disposed of; a
// subscription left out of it would go on.
void ExampleSubContainer::SubscribeEvents(engine::Subscriptions& bag) {
    bag.Add(bus->Subscribe<SubSignal>({this, logReceived}));
    // The lambda keeps a pointer to the key, which stays valid because both keys are constants of
    // this file that live as long as the program.
    for (const auto* key : {&key1, &key2})
        bag.Add(bus->Subscribe<std::string, SubSignal>(
            *key, {this, [key](const SubSignal& signal) { LogKeyed("Received", *key, signal); }}));
    // Declared in the scope above, not here; the bus finds it by looking upwards.
    bag.Add(bus->Subscribe<ExampleSignal>({this, logReceived}));
}

void ExampleSubContainer::FireSignal() {
    bus->Fire(SubSignal{"<color=green>Event signal fired from ExampleSubContainer</color>", IntValue});
}

// Only subscribers to this key hear it. ExampleSignalSubscriber, which subscribed to the same
// signal type without a key, does not.
void ExampleSubContainer::FireKeyedSignal1() {
    bus->Fire(key1, SubSignal{"<color=#FF00F8>Keyed event signal 1 fired from ExampleSubContainer</color>", 1});
}

void ExampleSubContainer::FireKeyedSignal2() {
    bus->Fire(key2, SubSignal{"<color=#FF7800>Keyed event signal 2 fired from ExampleSubContainer</color>", 2});
}

// ---- who fires

void ExampleSignalPubscriber::Describe(TypeBuilder<ExampleSignalPubscriber>& t) {
    using E = ExampleSignalPubscriber;
    t.Base<Component>();
    t.Fields<&E::_fireSignalButton, &E::IntValue>();
    t.Inject<&E::_signalBus>();
}

void ExampleSignalPubscriber::OnCreate() {
    // The button may be missing; the key A still fires then.
    if (_fireSignalButton) _fireSignalButton->OnClick.Add(this, &ExampleSignalPubscriber::Fire);
    IntValue = Random::Int(0, 100);
}

void ExampleSignalPubscriber::OnFrame() {
    if (Touches::WasKeyPressed(Key{'a'})) Fire();
}

void ExampleSignalPubscriber::Fire() {
    _signalBus->Fire(ExampleSignal{"<color=red>ExampleSignal event fired</color>", IntValue});
}

// ---- who hears

void ExampleSignalSubscriber::Describe(TypeBuilder<ExampleSignalSubscriber>& t) {
    t.Base<Component>();
    t.Inject<&ExampleSignalSubscriber::_signalBus>();
}

// Each subscription made here needs its counterpart in OnDestroy, with the same object and method,
// or the bus would keep a handler to a destroyed component.
void ExampleSignalSubscriber::SubscribeEvents() {
    _signalBus->Subscribe<ExampleSignal>({this, &ExampleSignalSubscriber::OnExampleSignalReceived});
    _signalBus->Subscribe<SubSignal>({this, &ExampleSignalSubscriber::OnExampleSubContainerSignalReceived});
}

void ExampleSignalSubscriber::OnDestroy() {
    if (!_signalBus) return;  // it has gone with its container
    _signalBus->Unsubscribe<ExampleSignal>({this, &ExampleSignalSubscriber::OnExampleSignalReceived});
    _signalBus->Unsubscribe<SubSignal>({this, &ExampleSignalSubscriber::OnExampleSubContainerSignalReceived});
}

void ExampleSignalSubscriber::OnExampleSignalReceived(const ExampleSignal& signal) {
    Log::Info(Format("ExampleSignalSubscriber Received Signal: {0}, IntValue: {1}", signal.Message, signal.IntValue));
}

// Both signals carry the same two fields, so this one is repacked and logged by the other handler,
// with the same wording.
void ExampleSignalSubscriber::OnExampleSubContainerSignalReceived(const SubSignal& signal) {
    OnExampleSignalReceived({signal.Message, signal.IntValue});
}

using SubscriberA = SubContainerSignalSubscriberA;

void SubscriberA::Describe(TypeBuilder<SubscriberA>& t) {
    t.Base<Component>();
    t.Inject<&SubscriberA::_signalBus>();
}

// SubContainerSignalSubscriberB inherits this, so both classes subscribe with the same methods and
// differ only in Name and HearsOnce.
void SubscriberA::OnStart() {
    _signalBus->Subscribe<ExampleSignal>({this, &SubscriberA::OnSignal});
    _signalBus->Subscribe<std::string, SubSignal>(key1, {this, &SubscriberA::OnKey1});
    _signalBus->Subscribe<std::string, SubSignal>(key2, {this, &SubscriberA::OnKey2});
}

// The handler to remove is named exactly as in OnStart, also when the object is a
// SubContainerSignalSubscriberB. On two presses of the key A that class logs the first only, while
// its base logs both.
void SubscriberA::OnSignal(const ExampleSignal& signal) {
    if (HearsOnce()) _signalBus->Unsubscribe<ExampleSignal>({this, &SubscriberA::OnSignal});
    Log::Info(Format("{0} received signal: {1} with IntValue: {2}", Name(), signal.Message, signal.IntValue));
}

// Gives up this key alone: after key 1 has been fired twice, a subscriber that hears once still
// answers the first signal on key 2.
void SubscriberA::OnKey1(const SubSignal& signal) {
    if (HearsOnce()) _signalBus->Unsubscribe<std::string, SubSignal>(key1, {this, &SubscriberA::OnKey1});
    LogKeyed(Format("{0} received", Name()), key1, signal);
}

void SubscriberA::OnKey2(const SubSignal& signal) {
    if (HearsOnce()) _signalBus->Unsubscribe<std::string, SubSignal>(key2, {this, &SubscriberA::OnKey2});
    LogKeyed(Format("{0} received", Name()), key2, signal);
}

// ---- without the bus

void NonSignalBusExample::Describe(TypeBuilder<NonSignalBusExample>& t) {
    t.Base<Component>();
    // The container calls Initializer with both ends of the channel, in place of filling fields;
    // it must do so before OnStart.
    t.Construct<&NonSignalBusExample::Initializer>();
}

void NonSignalBusExample::Initializer(const Pipe& subscriber, const Pipe& publisher) {
    _subscriber = subscriber;
    _publisher = publisher;
}

void NonSignalBusExample::OnStart() {
    // Subscribes before the first greeting, so that the object hears its own message. The
    // subscription is kept because OnDestroy ends it.
    subscriptions.Add(_subscriber->Subscribe(this, &NonSignalBusExample::OnSignalReceived));
    Greet();
}

void NonSignalBusExample::OnFrame() {
    if (Touches::WasKeyPressed(Key::Space)) Greet();
}

void NonSignalBusExample::Greet() const { _publisher->Publish({"Hello from NonSignalBusExample!"}); }

void NonSignalBusExample::OnSignalReceived(const NonSignalBusExampleSignal& signal) {
    Log::Info("Received signal: " + signal.Message);
}

}  // namespace devtools::signals
