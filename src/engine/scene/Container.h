// Gives everyone the services that they need, so that nobody has to know where those come from.
//
// A LifetimeScope in the scene builds a container, with what its Configure registers (ContainerBuilder.h), and the
// components around it get what their descriptions ask for before their OnCreate:
//
//     void ReviveView::Describe(TypeBuilder<ReviveView>& t) {
//         t.Base<Component>();
//         t.Inject<&ReviveView::signals>();                 // Ref<SignalBus>
//         t.InjectOptional<&ReviveView::currency>();        // may stay none
//         t.Construct<&ReviveView::Construct>();            // called with its arguments, after the members are set
//     }
//
// What a container has not registered itself, it asks of its parent. Objects that it made belong to it and end with
// it; all others hold a Ref. Members can be a Ref, an Asset, a list of Refs (all services of that kind), a Channel, or
// any other type that somebody registered, such as a function that makes things.
#pragma once
#include <functional>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

#include "engine/scene/Channel.h"
#include "engine/scene/Scenes.h"

namespace engine {

class LifetimeScope;

struct NotRegistered : std::runtime_error {
    using runtime_error::runtime_error;
};

// What a container made is told of its end while everything else it made still stands, the newest first.
class Disposable {
public:
    virtual void Dispose() = 0;

protected:
    ~Disposable() = default;
};

namespace detail {
struct Service;
}

class Container final : public Tracked {
public:
    // T is a class or interface as it was registered; of several the last one. Throws NotRegistered without one.
    template <class T>
    Ref<T> Resolve(const ServiceKey& key = {}) {
        return Get(ValueTypeOf<Ref<T>>(), key).template Get<Ref<T>>();
    }
    // None without a registration.
    template <class T>
    Ref<T> TryResolve(const ServiceKey& key = {}) {
        return Find(ValueTypeOf<Ref<T>>(), key).template Get<Ref<T>>();
    }
    // In the order of registration, this container's before its parents'.
    template <class T>
    std::vector<Ref<T>> ResolveAll(const ServiceKey& key = {}) {
        std::vector<Ref<T>> all;
        for (const auto& service : FindAll(ValueTypeOf<Ref<T>>(), key)) all.push_back(service.template Get<Ref<T>>());
        return all;
    }

    // A new object that ends with this container, made from the given arguments and then injected. For functions
    // that create services.
    template <class T, class... Args>
    Ref<T> Make(Args&&... args) {
        auto* made = new T(std::forward<Args>(args)...);
        Adopt(TypeOf<T>(), *made);
        return made;
    }

    // The described members and Construct of a component, or of all components of an object and below it. What lies
    // under a scope of its own is left to that one.
    void Inject(const Ref<Component>& component);
    void Inject(const Ref<SceneObject>& object);

    // Like the functions of that name in Scenes.h; the copy is injected before its OnCreate.
    Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent = nullptr);
    Ref<SceneObject> Instantiate(const std::string& path, const Ref<SceneObject>& parent = nullptr);
    template <class T>
    Ref<T> Instantiate(const Ref<T>& original, const Ref<SceneObject>& parent = nullptr) {
        return Instantiate(original->Object(), parent)->template GetComponent<T>();
    }

    const Ref<Container>& Parent() const { return parent; }

    // The end of the container and of all that it made; a scope calls it when it is destroyed.
    void Dispose();

    ~Container() override;

private:
    friend class ContainerBuilder;
    friend class LifetimeScope;
    class Arguments;

    explicit Container(const Ref<Container>& parent);

    Value Get(const ValueType& wanted, const ServiceKey& key);
    Value Find(const ValueType& wanted, const ServiceKey& key);
    std::vector<Value> FindAll(const ValueType& wanted, const ServiceKey& key);
    detail::Service* FindOwn(const std::type_info& id, const ServiceKey& key);
    Value Provide(detail::Service& service, Container& owner);
    Value Create(detail::Service& service);
    void Register(std::unique_ptr<detail::Service> service);

    bool Fill(const Dependency& dependency, void* place, const detail::Service* service);
    void InjectInto(const Type& type, void* object, const detail::Service* service = nullptr);
    void Adopt(const Type& type, Tracked& made, const detail::Service* service = nullptr);
    void InjectTree(SceneObject& object, bool isOwnScope);

    Ref<Container> parent;
    std::vector<std::unique_ptr<detail::Service>> services;
    std::unordered_map<std::type_index, std::vector<detail::Service*>> byType;
    std::unordered_map<const detail::Service*, Value> single;  // also of scoped ones that a parent registered
    std::vector<Tracked*> made;
    Event<Ref<Container>> onBuilt;
    Event<Ref<Container>> onDispose;
    bool isDisposing = false;

    // A copy that is beginning right now and has got its services already.
    static inline const SceneObject* injected = nullptr;
};

}  // namespace engine
