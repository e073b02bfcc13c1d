// Says what a container offers. A LifetimeScope gets one in its Configure:
//
//     void BoardScope::Configure(ContainerBuilder& builder) {
//         builder.RegisterInstance(core).AsInterfaces();
//         builder.Register<ScoreBook>(Lifetime::Singleton).As<IScores>().AsSelf();
//         builder.Register<ReviveProcess>(Lifetime::Transient).As<LoseProcess>().With("priority", 10);
//         builder.RegisterFactory<Balloon>(Lifetime::Transient, [this](const Ref<Container>& container) {
//             return container->Instantiate(balloonTemplate);
//         });
//         builder.OnBuilt.Add(this, &BoardScope::Begin);
//     }
//
// A registration is found as its own class unless it says otherwise.
#pragma once
#include "engine/scene/Container.h"

namespace engine {

enum class Lifetime {
    Transient = 0,  // a new one for each request
    Singleton = 1,  // one for the container that registered it, and for all below
    Scoped = 2,     // one for each container that asks
};

namespace detail {

struct Service {
    using Make = std::function<Value(const Ref<Container>&)>;

    Lifetime lifetime = Lifetime::Singleton;
    const Type* type = nullptr;  // made by its description, else by `make`
    Make make;
    ServiceKey key;
    std::vector<const std::type_info*> offeredAs;
    bool isDefault = true;  // offered as its own class, since nothing else was said
    std::vector<std::pair<std::string, Make>> arguments;
    int depth = 0;  // of requests that are being answered: services that need each other to be made never end

    void OfferAs(const std::type_info& id);
    void CheckArgument(std::string_view name) const;
};

}  // namespace detail

// Chained behind a registration.
template <class T>
class ServiceOptions {
public:
    ServiceOptions(detail::Service& service, const std::type_info& own) : service(service), own(own) {}

    template <class I>
    ServiceOptions& As() {
        static_assert(std::is_base_of_v<I, T>);
        return service.OfferAs(typeid(I)), *this;
    }
    // As the class that it really is.
    ServiceOptions& AsSelf() { return service.OfferAs(own), *this; }
    ServiceOptions& AsInterfaces() {
        for (const auto* interface : TypeOf<T>().Interfaces()) service.OfferAs(*interface);
        return *this;
    }
    // Only found by those who name the key.
    ServiceOptions& Keyed(ServiceKey key) { return service.key = std::move(key), *this; }
    // In place of what the container would hand to the constructor, to Construct or to the member of this name: a
    // value, or a function of the container that gives one.
    template <class V>
    ServiceOptions& With(std::string name, V value) {
        service.CheckArgument(name);
        if constexpr (std::is_invocable_v<V, const Ref<Container>&>) {
            service.arguments.emplace_back(std::move(name), std::move(value));
        } else {
            service.arguments.emplace_back(std::move(name), [made = Value(std::move(value))](auto&) { return made; });
        }
        return *this;
    }

private:
    detail::Service& service;
    const std::type_info& own;
};

class ContainerBuilder {
public:
    explicit ContainerBuilder(const Ref<Container>& parent = nullptr);
    ~ContainerBuilder();
    ContainerBuilder(const ContainerBuilder&) = delete;
    ContainerBuilder& operator=(const ContainerBuilder&) = delete;

    // Made when first asked for, by the constructor that its description names, and then injected.
    template <class T>
    ServiceOptions<T> Register(Lifetime lifetime) {
        static_assert(std::is_base_of_v<Tracked, T>, "what a container makes derives from Tracked");
        static_assert(!std::is_base_of_v<Component, T>, "a component needs an object: use a function that makes both");
        return {Add(lifetime, &TypeOf<T>(), {}, typeid(T)), typeid(T)};
    }
    // Given out as it is; it neither is injected by this nor ends with the container. None is logged and left out.
    template <class T>
    ServiceOptions<T> RegisterInstance(const Ref<T>& instance) {
        return Instance<T>(instance.Get(), instance);
    }
    template <class T>
    ServiceOptions<T> RegisterInstance(const Asset<T>& instance) {
        return Instance<T>(instance.Get(), instance);
    }
    // T is what is asked for, `make` gives a Ref to one. What it creates itself should come from Container::Make.
    // Other types, such as a Handler that makes things, are given as a value.
    template <class T, class F>
    ServiceOptions<T> RegisterFactory(Lifetime lifetime, F make) {
        return {Add(lifetime, nullptr, std::move(make), typeid(T)), typeid(T)};
    }

    // When everything can be resolved; before the components around a scope are injected.
    Event<Ref<Container>>& OnBuilt;
    // While everything can still be resolved.
    Event<Ref<Container>>& OnDispose;

    // Only for containers without a scope: it lives until its Dispose().
    Ref<Container> Build();

private:
    friend class LifetimeScope;

    ContainerBuilder(Container* container);
    template <class T, class Reference>
    ServiceOptions<T> Instance(T* instance, const Reference& reference) {
        const std::type_info* own = &typeid(T);
        if (instance) own = &typeid(*instance);
        return {AddInstance(Value(reference), instance != nullptr, typeid(T)), *own};
    }
    detail::Service& Add(Lifetime lifetime, const Type* type, detail::Service::Make make, const std::type_info& id);
    detail::Service& AddInstance(Value instance, bool isThere, const std::type_info& id);
    Ref<Container> Finish();

    Container* container;
    std::vector<std::unique_ptr<detail::Service>> services;
};

}  // namespace engine
