// Brings the wallet, its signals and the templates of its widgets into the game's root scope, while the currency flag
// is on. Without it the signals are not declared, and widgets find no service.
#pragma once
#include "app/scopes/Installers.h"
#include "engine/scene/Scenes.h"
#include "player/Room.h"

namespace player {

class CurrencyServiceAssetConfig : public SettingsAsset {
public:
    Asset<Template> CoinTopWidget;
    Asset<Template> SongCardCoinButton;
    Asset<Template> CurrencyTooltip;

    static void Describe(TypeBuilder<CurrencyServiceAssetConfig>& t);
};

class CurrencyServiceInstaller : public app::ScriptableObjectInstaller, public app::IGameLifetimeInstaller {
public:
    bool CanInstall() const override;
    bool TryInstall(ContainerBuilder& builder) override;
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<CurrencyServiceInstaller>& t);

private:
    Asset<CurrencyServiceAssetConfig> _assetConfig;
};

}  // namespace player
