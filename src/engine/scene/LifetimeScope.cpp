/*
 * Builds a scope's container on top of its parent's and then injects the objects around it. Build
 * asks FindParent, falls back to the project scope, first builds a parent that is still due, lets
 * Configure fill the builder and ends in InjectSurroundings. The list of open overrides and the
 * project scope are shared by all scopes, so an override counts only while it is open as Build
 * runs.
 */
#include "engine/scene/LifetimeScope.h"

#include "engine/base/Format.h"
#include "engine/base/Static.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

struct OpenOverride {
    std::uint64_t number;
    Ref<LifetimeScope> scope;
};

Static<std::vector<OpenOverride>> openOverrides;
Static<Ref<LifetimeScope>> projectScope;

}  // namespace

// --- ParentOverride

ParentOverride::ParentOverride(const Ref<LifetimeScope>& scope) {
    static std::uint64_t last = 0;
    number = ++last;
    openOverrides->push_back({number, scope});
}

// Entries go by number, not by position, so overrides can close in any order. Numbers start at 1
// and 0 matches none, which makes a second End, or one after a move, harmless.
void ParentOverride::End() {
    std::erase_if(*openOverrides, [&](const OpenOverride& one) { return one.number == number; });
    number = 0;
}

// --- LifetimeScope

LifetimeScope::~LifetimeScope() {
    if (container) container->Dispose();  // when no hook ever ran, or a derived class has kept OnDestroy to itself
}

Ref<LifetimeScope> LifetimeScope::ProjectScope() { return *projectScope; }
void LifetimeScope::SetProjectScope(const Ref<LifetimeScope>& scope) { projectScope = scope; }

void LifetimeScope::OnCreate() {
    if (autoBuild) Build();
}

void LifetimeScope::OnDestroy() {
    if (container) container->Dispose();
}

void LifetimeScope::Configure(ContainerBuilder&) {}

Ref<LifetimeScope> LifetimeScope::FindParent() {
    for (auto open = openOverrides->rbegin(); open != openOverrides->rend(); ++open)
        if (open->scope && open->scope != Ref(this)) return open->scope;
    if (parentScope) return parentScope;
    const auto* wanted = parentType.empty() ? nullptr : Type::Find(parentType);
    // A scope that names its own class as parent type gets null, and Build then turns to the
    // project scope instead of taking another scope of the same class.
    if (wanted == &ComponentType()) return nullptr;
    // Only scopes that already have a container qualify. An unknown type name leaves wanted null,
    // so nothing matches and the throw below is reached.
    for (const auto& scope : Scenes::FindAll<LifetimeScope>())
        if (wanted && scope->container && scope->ComponentType().Is(*wanted)) return scope;
    if (parentType.empty()) return nullptr;
    throw ParentScopeNotFound(
        Format("{0} could not find parent reference of type : {1}", Object()->Name(), parentType));
}

void LifetimeScope::Build() {
    if (container) return;
    parent = FindParent();
    if (!parent && !IsProjectScope()) parent = ProjectScope();
    // One of the same scene may be due a moment later.
    if (parent && !parent->container && parent->autoBuild) parent->Build();

    ContainerBuilder builder(parent ? parent->container : nullptr);
    builder.RegisterInstance(Ref<LifetimeScope>(this));
    Configure(builder);
    // Stored before onBuilt is raised, so listeners can use GetContainer and a nested Build
    // returns at once. If Configure throws, container stays empty and Build can be called again.
    container = builder.Finish();
    container->onBuilt.Raise(container);
    InjectSurroundings();
}

void LifetimeScope::InjectSurroundings() {
    container->InjectTree(*Object(), true);
    const auto root = World::Get().BeginningRoot();
    if (!root || root.Get() == Container::injected) return;
    // The first active scope in tree order that builds itself serves the whole root; for every
    // other scope the loop returns without a second pass over it.
    for (const auto& scope : root->GetAllInChildren<LifetimeScope>()) {
        if (!scope->autoBuild) continue;
        if (scope == Ref(this)) container->InjectTree(*root, false);
        return;
    }
}

void LifetimeScope::Describe(TypeBuilder<LifetimeScope>& t) {
    t.Base<Component>();
    t.ExecutionOrder(-5000);
    t.Fields<&LifetimeScope::autoBuild, &LifetimeScope::parentScope, &LifetimeScope::parentType>();
    t.Operation<&LifetimeScope::Build>();
}
REGISTER_COMPONENT(LifetimeScope);

}  // namespace engine
