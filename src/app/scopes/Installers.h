// What a scope registers, in pieces: each installer brings the services of one feature.
//
//     class SongListInstaller : public MonoInstaller {
//         void Install(ContainerBuilder& builder) override {
//             MonoInstaller::Install(builder);
//             builder.Register<SongSorter>(Lifetime::Singleton).As<ISongSorter>();
//         }
//     };
//
// They come as components of a scene, as settings assets, or from code (SceneInstaller). All can act once the container
// is built, and while it ends; for that Install calls its base.
#pragma once
#include "app/Room.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContainerBuilder.h"

namespace app {

class IInstaller {
public:
    virtual ~IInstaller() = default;
    virtual void Install(ContainerBuilder& builder) = 0;
};

class IKeshInstaller : public IInstaller {
public:
    virtual void OnContainerBuilt(Ref<Container>) {}
    virtual void OnDisposeCallBack(Ref<Container>) {}
};

class SceneInstaller : public Tracked, public IKeshInstaller {
public:
    void Install(ContainerBuilder& builder) override;
};

class MonoInstaller : public Component, public IKeshInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<MonoInstaller>& t);
};

class ScriptableObjectInstaller : public SettingsAsset, public IKeshInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<ScriptableObjectInstaller>& t);
};

// Features that the game's root takes in only when their feature flag is on.
class IGameLifetimeInstaller {
public:
    virtual ~IGameLifetimeInstaller() = default;
    virtual bool CanInstall() const = 0;
    virtual bool TryInstall(ContainerBuilder& builder) = 0;
};

}  // namespace app
