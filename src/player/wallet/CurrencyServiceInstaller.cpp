/*
 * Adds the wallet and its helpers to a dependency container, provided the currency feature is
 * enabled. TryInstall checks the flag and registers signals and types; OnContainerBuilt then
 * creates the objects that must be listening from the beginning.
 */
#include "player/wallet/CurrencyServiceInstaller.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "config/flags/FeatureConfig.h"
#include "player/wallet/CurrencyServiceAnalytics.h"
#include "player/wallet/SongResultCoinCalculator.h"
#include "player/wallet/SongResultCoinReward.h"

namespace player {

REGISTER_TYPE(CurrencyServiceAssetConfig);
REGISTER_TYPE(CurrencyServiceInstaller);

void CurrencyServiceAssetConfig::Describe(TypeBuilder<CurrencyServiceAssetConfig>& t) {
    using C = CurrencyServiceAssetConfig;
    t.Base<SettingsAsset>();
    t.Fields<&C::CoinTopWidget, &C::SongCardCoinButton, &C::CurrencyTooltip>();
}

void CurrencyServiceInstaller::Describe(TypeBuilder<CurrencyServiceInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&CurrencyServiceInstaller::_assetConfig>();
}

bool CurrencyServiceInstaller::CanInstall() const {
    return app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled();
}

bool CurrencyServiceInstaller::TryInstall(ContainerBuilder& builder) {
    if (!CanInstall()) return false;
    // A standard exception during registration is logged and becomes false, so the caller can go
    // on without the wallet.
    try {
        Install(builder);
        return true;
    } catch (const std::exception& error) {
        app::LogV2::LogError(
            Format("[{0}] Failed to install dependencies: {1}", "CurrencyServiceInstaller", error.what()));
        return false;
    }
}

void CurrencyServiceInstaller::Install(ContainerBuilder& builder) {
    // Declared before OnContainerBuilt makes those who subscribe.
    app::DeclareSignal<ModifyCurrencySignal, CurrencyBalanceChangedSignal, PlayCoinEffect, CurrencyTooltipToggleSignal,
                       GetMoreCoinsRewardSignal>(builder);
    ScriptableObjectInstaller::Install(builder);
    // The asset is optional; without it the services are registered all the same.
    if (_assetConfig) builder.RegisterInstance(_assetConfig);
    builder.Register<CurrencyService>(Lifetime::Singleton);
    builder.Register<CurrencyModel>(Lifetime::Singleton);
    builder.Register<CurrencyServiceAnalytics>(Lifetime::Singleton);
    builder.Register<SongResultCoinCalculator>(Lifetime::Singleton);
    builder.Register<SongResultCoinReward>(Lifetime::Singleton);
}

void CurrencyServiceInstaller::OnContainerBuilt(Ref<Container> resolver) {
    // Resolved now because CurrencyService and CurrencyServiceAnalytics subscribe in their
    // constructors: a signal fired before they exist would not reach them. CurrencyModel needs no
    // line of its own, since it is a constructor argument of CurrencyService and loads its file
    // when made.
    resolver->Resolve<CurrencyService>();
    resolver->Resolve<CurrencyServiceAnalytics>();
    resolver->Resolve<SongResultCoinReward>();
}

}  // namespace player
