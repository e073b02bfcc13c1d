// The component that owns a container: one for the whole project, one for most scenes, and more where a part of a
// scene needs services of its own. Scopes derive from it and say in Configure what theirs offers.
//
// It builds its container in its OnCreate, before that of everything that came with it, and at once injects the
// components at and below its object; what stands under no scope gets the services of its tree's first one. The
// parent is the newest open ParentOverride, else the scope or kind of scope that its file names, else the project's.
// A class that overrides OnCreate or OnDestroy calls those of its base.
#pragma once
#include "engine/scene/ContainerBuilder.h"

namespace engine {

struct ParentScopeNotFound : std::runtime_error {
    using runtime_error::runtime_error;
};

class LifetimeScope : public Component {
public:
    ~LifetimeScope() override;

    // Only needed where the file says "autoBuild": false, once the scope has what it waits for. Does nothing when the
    // container is there; throws what Configure throws.
    void Build();

    // None until built.
    const Ref<Container>& GetContainer() const { return container; }
    const Ref<LifetimeScope>& Parent() const { return parent; }  // known from the beginning of Configure
    bool IsProjectScope() const { return ProjectScope().Get() == this; }

    // The parent of all scopes that have no other; the program sets it before it loads a scene.
    static Ref<LifetimeScope> ProjectScope();
    static void SetProjectScope(const Ref<LifetimeScope>& scope);

    void OnCreate() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<LifetimeScope>& t);

protected:
    virtual void Configure(ContainerBuilder& builder);
    // None stands for the project's. Throws ParentScopeNotFound when the file names a kind of which none is built.
    virtual Ref<LifetimeScope> FindParent();

    bool autoBuild = true;
    Ref<LifetimeScope> parentScope;
    std::string parentType;  // a class; any built scope of that kind will do

private:
    void InjectSurroundings();

    Ref<LifetimeScope> parent;
    Ref<Container> container;
};

// Makes a scope the parent of all that are built until this ends, with its block or by End(). Several may be open, and
// end in any order; the newest one holds.
class [[nodiscard]] ParentOverride {
public:
    explicit ParentOverride(const Ref<LifetimeScope>& scope);
    ParentOverride(ParentOverride&& other) noexcept : number(std::exchange(other.number, 0)) {}
    ParentOverride& operator=(ParentOverride other) noexcept { return std::swap(number, other.number), *this; }
    ~ParentOverride() { End(); }
    void End();

private:
    std::uint64_t number;
};

}  // namespace engine
