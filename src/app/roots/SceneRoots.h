// The scopes of the three great scenes. They live and end with their scene, and so do the signals that they declare.
//
// Their bodies register the signal buses; the services of play, home and result follow with their own packages.
#pragma once
#include "app/scopes/SceneScopes.h"

namespace app {

class GameplayLifetimeScope : public SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<GameplayLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;
};

class HomeSceneLifetimeScope : public SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<HomeSceneLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;
};
class HomeSceneContext : public SceneContext {
public:
    static void Describe(TypeBuilder<HomeSceneContext>& t);
};

class ResultSceneLifetimeScope : public SceneLifetimeScope {
public:
    static void Describe(TypeBuilder<ResultSceneLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;
};
class ResultSceneContext : public SceneContext {
public:
    static void Describe(TypeBuilder<ResultSceneContext>& t);
};

}  // namespace app
