// What the song challenge adds to the game's root scope, and through that to the scopes of home and of the result of
// one of its songs. The controller is found under the key EventChallengeType::SongChallenge, the two installers under
// that key and their scene.
#pragma once
#include "app/scopes/Installers.h"
#include "events/challenge/SongChallengeController.h"

namespace events {

class SongChallengeHomeInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<SongChallengeHomeInstaller>& t) { t.Base<ScriptableObjectInstaller>(); }
};

class SongChallengeResultInstaller : public app::ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<SongChallengeResultInstaller>& t) { t.Base<ScriptableObjectInstaller>(); }
};

class SongChallengeInstaller : public app::ScriptableObjectInstaller, public app::IGameLifetimeInstaller {
public:
    bool CanInstall() const override;
    bool TryInstall(ContainerBuilder& builder) override;
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<SongChallengeInstaller>& t);

private:
    Asset<SongChallengeAssetConfig> _assetConfig;
    Asset<SongChallengeHomeInstaller> _homeInstaller;
    Asset<SongChallengeResultInstaller> _resultInstaller;
};

}  // namespace events
