/*
 * Answers requests for services: finds who offers a type under a key, makes the object unless one
 * is kept for reuse, and fills in its dependencies. A request goes from Find, which climbs from
 * this container through its parents, to Provide, which picks the container that keeps the object,
 * and on to Create. Create and InjectInto call Fill for each dependency, and Fill comes back to
 * Find, so one request can make a chain of objects. byType and single refer to registrations by
 * address. Adopt records finished objects in made, which Dispose empties from the back.
 */
#include "engine/scene/Assets.h"
#include "engine/scene/ContainerBuilder.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

namespace engine {

using detail::Service;

namespace {

// What is looked up: the class behind a reference, or the type itself of any other value.
const std::type_info& IdOf(const ValueType& wanted) {
    const bool isReference = wanted.kind == Kind::Ref || wanted.kind == Kind::Asset;
    return isReference ? wanted.type().Id() : *wanted.id;
}

std::string NameOf(const ValueType& wanted, const ServiceKey& key) {
    const bool isReference = wanted.kind == Kind::Ref || wanted.kind == Kind::Asset;
    std::string name(isReference ? wanted.type().Name() : wanted.name);
    return key.IsNone() ? name : name + " (" + key.Text() + ")";
}

// IdOf gives a Ref and an Asset of one class the same id, so either can turn up here for an Asset;
// the object behind the value is therefore taken out and pointed to anew. False when there is
// none, or when it is no AssetObject.
bool Put(const Value& service, const ValueType& wanted, void* place) {
    if (wanted.kind != Kind::Asset) return service.ConvertTo(wanted, place);
    const auto* given = service.ValueKind();
    if (!given || !given->holder || !given->holder->target) return false;
    auto* asset = dynamic_cast<AssetObject*>(given->holder->target(service.Data()));
    return asset && wanted.holder->pointAsset(place, Asset<AssetObject>::To(asset));
}

// Construct is looked for in each base because a description holds just its own, while Injected()
// already counts inherited members, as InjectInto relies on.
bool NeedsNothing(const Type& type) {
    for (const auto* one = &type; one; one = one->Base())
        if (one->construct) return false;
    return type.Injected().empty();
}

}  // namespace

// The first explicit offer drops the default one: a Clock registered with As Speaker is no longer
// found as Clock unless AsSelf is chained too.
void Service::OfferAs(const std::type_info& id) {
    if (std::exchange(isDefault, false)) offeredAs.clear();
    offeredAs.push_back(&id);
}

void Service::CheckArgument(std::string_view name) const {
    const auto has = [&](std::span<const Dependency> list) {
        return std::any_of(list.begin(), list.end(), [&](const Dependency& one) { return one.name == name; });
    };
    for (const auto* one = type; one; one = one->Base())
        if (has(one->ConstructArguments())) return;
    if (type && !has(type->ConstructorArguments()) && !has(type->Injected()))
        Log::Error(std::string(type->Name()) + " asks for nothing by the name " + std::string(name));
}

// --- arguments

// Room for what a constructor or Construct takes, filled from the container.
class Container::Arguments {
public:
    // Each place starts as a default value, so an optional argument that nobody offers can still
    // be passed on. The list must outlive this object, since the destructor reads the types from
    // it.
    explicit Arguments(std::span<const Dependency> list) : list(list) {
        for (const auto& one : list) {
            if (!one.type->construct) throw std::runtime_error("no default value for " + std::string(one.type->name));
            places.push_back(::operator new(one.type->size));
            one.type->construct(places.back());
        }
    }
    ~Arguments() {
        for (std::size_t i = 0; i < places.size(); ++i) {
            list[i].type->destroy(places[i]);
            ::operator delete(places[i]);
        }
    }
    Arguments(const Arguments&) = delete;
    Arguments& operator=(const Arguments&) = delete;

    void* const* Places() const { return places.data(); }

private:
    std::span<const Dependency> list;
    std::vector<void*> places;
};

// --- registrations

Container::Container(const Ref<Container>& parent) : parent(parent) { TrackedLife().Own(); }

Container::~Container() {
    for (auto* object : made) object->TrackedLife().Release();
}

void Container::Register(std::unique_ptr<Service> service) {
    for (const auto* id : service->offeredAs) {
        auto& others = byType[*id];
        // While one service is registered nothing else is added, so comparing with the last entry
        // is enough to list it once when As and AsSelf name the same class. Otherwise ResolveAll
        // would give it twice.
        if (others.empty() || others.back() != service.get()) others.push_back(service.get());
    }
    services.push_back(std::move(service));
}

Service* Container::FindOwn(const std::type_info& id, const ServiceKey& key) {
    const auto found = byType.find(id);
    if (found == byType.end()) return nullptr;
    const auto last = std::find_if(found->second.rbegin(), found->second.rend(),
                                   [&](const Service* service) { return service->key == key; });
    return last == found->second.rend() ? nullptr : *last;
}

// --- requests

Value Container::Get(const ValueType& wanted, const ServiceKey& key) {
    auto service = Find(wanted, key);
    if (service.IsNone()) throw NotRegistered("nothing is registered as " + NameOf(wanted, key));
    return service;
}

Value Container::Find(const ValueType& wanted, const ServiceKey& key) {
    const auto& id = IdOf(wanted);
    // The nearest container with a match wins, however many its parents have. Provide still runs
    // on the container that was asked, as transient and scoped objects are made there.
    for (auto* owner = this; owner; owner = owner->parent.Get())
        if (auto* service = owner->FindOwn(id, key)) return Provide(*service, *owner);
    if (wanted.kind != Kind::Ref || !wanted.type().Is(typeid(detail::ChannelBase))) return {};

    // A channel that nobody registered is made on demand, as a singleton of the container that was
    // asked. Children asking later find it, but a child that asked first keeps its own, apart from
    // the one its parent makes afterwards.
    auto channel = std::make_unique<Service>();
    channel->type = &wanted.type();
    channel->key = key;
    channel->offeredAs = {&id};
    auto& service = *channel;
    Register(std::move(channel));
    return Provide(service, *this);
}

std::vector<Value> Container::FindAll(const ValueType& wanted, const ServiceKey& key) {
    std::vector<Value> all;
    for (auto* owner = this; owner; owner = owner->parent.Get()) {
        const auto found = owner->byType.find(IdOf(wanted));
        if (found == owner->byType.end()) continue;
        // Walks a copy, since making a service may register a channel and so lengthen the very
        // list.
        for (auto* service : std::vector(found->second))
            if (service->key == key) all.push_back(Provide(*service, *owner));
    }
    return all;
}

Value Container::Provide(Service& service, Container& owner) {
    if (service.lifetime == Lifetime::Transient) return Create(service);
    // A singleton is made by its owner, so its dependencies come from there and not from a child
    // that happens to ask first, whose services could end before it.
    auto& home = service.lifetime == Lifetime::Singleton ? owner : *this;
    const auto known = home.single.find(&service);
    return known != home.single.end() ? known->second : home.Create(service);
}

Value Container::Create(Service& service) {
    // A new object may well ask for another one of its kind, but not for ever.
    if (service.depth >= (service.lifetime == Lifetime::Transient ? 50 : 1))
        throw std::runtime_error(
            "services need each other to be made: " +
            std::string(service.type ? service.type->Name() : "a function asks for its own result"));
    struct Deeper {
        explicit Deeper(int& depth) : depth(++depth) {}
        ~Deeper() { --depth; }
        int& depth;
    } deeper(service.depth);

    if (!service.type) {
        auto value = service.make(this);
        // Kept once the function has returned, so a singleton function that asks for its own
        // result meets the depth limit above. The result is not adopted here: what came from Make
        // already belongs to a container.
        if (service.lifetime != Lifetime::Transient) single[&service] = value;
        return value;
    }
    const auto& type = *service.type;
    if (!type.make) throw std::runtime_error("the description of " + std::string(type.Name()) + " has no constructor");
    const Arguments arguments(type.ConstructorArguments());
    for (std::size_t i = 0; i < type.ConstructorArguments().size(); ++i) {
        const auto& dependency = type.ConstructorArguments()[i];
        // A constructor argument that cannot be filled ends the request, optional or not, whereas
        // InjectInto logs and goes on.
        if (!Fill(dependency, arguments.Places()[i], &service))
            throw NotRegistered(std::string(type.Name()) + " needs " + NameOf(*dependency.type, dependency.key) +
                                ", which is not registered");
    }
    auto* object = type.make(arguments.Places());
    const Value value{Ref<Tracked>(object)};
    // Known before it is injected: two services may want each other as members.
    if (service.lifetime != Lifetime::Transient) single[&service] = value;
    Adopt(type, *object, &service);
    return value;
}

// The object joins the others once it is complete, so that what it uses comes before it and ends after it.
void Container::Adopt(const Type& type, Tracked& object, const Service* service) {
    object.TrackedLife().Own();
    try {
        // The cast yields the start of the complete object, from which the member offsets count;
        // its Tracked part may lie elsewhere.
        InjectInto(type, dynamic_cast<void*>(&object), service);
    } catch (...) {
        // Others may already hold a Ref to the half-made object. Forgetting it lets the next
        // request make a new one, and marking it destroyed makes those Refs read none.
        if (service) single.erase(service);
        object.TrackedLife().state = Life::State::Destroyed;
        object.TrackedLife().Release();
        throw;
    }
    // With Left and Right as members of each other, making Left makes Right during injection.
    // Right is complete first, so made holds Right, Left, and Dispose takes Left first.
    made.push_back(&object);
}

// --- injection

bool Container::Fill(const Dependency& dependency, void* place, const Service* service) {
    const auto& wanted = *dependency.type;
    if (service && !dependency.name.empty())
        for (const auto& [name, make] : service->arguments)
            if (name == dependency.name) return Put(make(this), wanted, place);
    // A list of Refs takes every offer, this container's and its parents', each into a new
    // element. Finding none is no failure, so nothing is logged.
    if (wanted.kind == Kind::List && wanted.element->kind == Kind::Ref) {
        for (const auto& one : FindAll(*wanted.element, dependency.key))
            one.ConvertTo(*wanted.element, wanted.holder->add(place, nullptr));
        return true;
    }
    const auto found = Find(wanted, dependency.key);
    return !found.IsNone() && Put(found, wanted, place);
}

void Container::InjectInto(const Type& type, void* object, const Service* service) {
    const auto fill = [&](const Dependency& dependency, void* place) {
        if (Fill(dependency, place, service) || !dependency.isRequired) return;
        const auto member = dependency.name.empty() ? "" : "." + std::string(dependency.name);
        Log::Error(std::string(type.Name()) + member + " needs " + NameOf(*dependency.type, dependency.key) +
                   ", which is not registered");
    };
    for (const auto& member : type.Injected()) fill(member, static_cast<char*>(object) + member.offset);

    // Base classes go first, so a derived Construct can use what the base has set up. Without a
    // service, an argument arrives as its default value and Construct is called all the same.
    const auto construct = [&](auto& self, const Type& one) -> void {
        if (one.Base()) self(self, *one.Base());
        if (!one.construct) return;
        const Arguments arguments(one.ConstructArguments());
        for (std::size_t i = 0; i < one.ConstructArguments().size(); ++i)
            fill(one.ConstructArguments()[i], arguments.Places()[i]);
        one.construct(object, arguments.Places());
    };
    construct(construct, type);
}

void Container::Inject(const Ref<Component>& component) {
    const auto& type = component->ComponentType();
    if (!NeedsNothing(type)) InjectInto(type, dynamic_cast<void*>(component.Get()));
}

void Container::Inject(const Ref<SceneObject>& object) { InjectTree(*object, false); }

// A scope below is left out with everything under it; isOwnScope lifts that for the topmost
// object, so a scope can serve its own. Inactive objects are not skipped, so they have their
// services before they are first shown.
void Container::InjectTree(SceneObject& object, bool isOwnScope) {
    if (!isOwnScope && object.GetComponent<LifetimeScope>()) return;
    for (const auto& component : object.Components())
        if (component) Guarded([&] { Inject(component); });
    for (const auto& child : object.Children())
        if (child) InjectTree(*child, false);
}

Ref<SceneObject> Container::Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& newParent) {
    auto* copy = CopyTree(*original);
    const Ref<SceneObject> result = copy;
    InjectTree(*copy, false);
    const auto* outer = std::exchange(injected, copy);
    World::Get().Begin(*copy, newParent.Get());
    injected = outer;
    return result;
}

Ref<SceneObject> Container::Instantiate(const std::string& path, const Ref<SceneObject>& newParent) {
    const auto tree = TemplateTree(path);
    return tree ? Instantiate(tree, newParent) : nullptr;
}

// --- the end

void Container::Dispose() {
    if (std::exchange(isDisposing, true)) return;
    onDispose.Raise(this);
    std::vector<Tracked*> ending;
    while (!made.empty()) {  // what is made meanwhile ends as well
        ending.push_back(made.back());
        made.pop_back();
        if (auto* disposable = dynamic_cast<Disposable*>(ending.back())) Guarded([&] { disposable->Dispose(); });
    }
    // All are marked before the first is released, so a destructor that follows a Ref to another
    // ended service reads none instead of a dying object. The container's own release comes last,
    // as it can delete this.
    TrackedLife().state = Life::State::Destroyed;
    for (auto* object : ending) object->TrackedLife().state = Life::State::Destroyed;
    for (auto* object : ending) object->TrackedLife().Release();
    TrackedLife().Release();
}

// --- the builder

ContainerBuilder::ContainerBuilder(const Ref<Container>& parent) : ContainerBuilder(new Container(parent)) {}
ContainerBuilder::ContainerBuilder(Container* container)
    : OnBuilt(container->onBuilt), OnDispose(container->onDispose), container(container) {
    // Each container offers itself, so whoever asks for a Container gets the one that serves them
    // and not a parent.
    RegisterInstance(Ref<Container>(container));
}

ContainerBuilder::~ContainerBuilder() {
    if (container) container->TrackedLife().Release();
}

Service& ContainerBuilder::Add(Lifetime lifetime, const Type* type, Service::Make make, const std::type_info& id) {
    // Held by pointer, so the reference in a ServiceOptions stays valid while the list grows and
    // when Finish moves the service on.
    auto& service = *services.emplace_back(std::make_unique<Service>());
    service.lifetime = lifetime;
    service.type = type;
    service.make = std::move(make);
    service.offeredAs = {&id};
    return service;
}

Service& ContainerBuilder::AddInstance(Value instance, bool isThere, const std::type_info& id) {
    // Transient, so that make hands out the same instance each time and nothing is kept or
    // adopted. A null instance is left without make, which Finish takes as the sign to drop it.
    auto& service = Add(Lifetime::Transient, nullptr, nullptr, id);
    if (isThere) {
        service.make = [instance = std::move(instance)](const Ref<Container>&) { return instance; };
    } else {
        Log::Error("none was given to register as " + std::string(instance.ValueKind()->type().Name()));
    }
    return service;
}

Ref<Container> ContainerBuilder::Finish() {
    auto* finished = std::exchange(container, nullptr);
    for (auto& service : services)
        if (service->type || service->make) finished->Register(std::move(service));
    return finished;
}

Ref<Container> ContainerBuilder::Build() {
    const auto built = Finish();
    built->onBuilt.Raise(built);
    return built;
}

}  // namespace engine
