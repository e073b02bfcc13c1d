/*
 * Keeps the home screen's top bar in step with the current tab and the player's avatar. Messages
 * about the player lead to ShowAvatar, as does a change of tab, which is remembered first because
 * it decides what may be seen. ShowAvatar then starts loading the picture without waiting for it.
 */
#include "ui/home/bars/TopBarController.h"

#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "config/flags/FeatureConfig.h"
#include "player/profile/PlayerDataService.h"
#include "ui/songs/discovery/LayoutDiscovery.h"

namespace home {

using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::MergeSceneType;
using player::PlayerDataService;

REGISTER_COMPONENT(TopBarController);

void TopBarController::Describe(TypeBuilder<TopBarController>& t) {
    using T = TopBarController;
    t.Base<Component>();
    t.Fields<&T::objUserProfiler, &T::_objMetaContent, &T::avatar, &T::profileCoins, &T::walletCoins,
             &T::profileLevel>();
    t.Operation<&T::OnSearchClick>();
}

MessageBus::Listeners TopBarController::Listeners() {
    using T = TopBarController;
    return {{MessageBusType::UserDataChanged, {this, &T::OnPlayerChanged}},
            {MessageBusType::SwitchGameMode, {this, &T::OnPlayerChanged}},
            {MessageBusType::SetUserAvatar, {this, &T::OnPlayerChanged}},
            {MessageBusType::OnChangeSceneType, {this, &T::OnChangeSceneType}}};
}

void TopBarController::OnEnable() {
    MessageBus::Subscribe(Listeners());
    // The feature flags are read only here, so a change to them shows when the bar is next
    // enabled.
    const bool hasWallet = app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled();
    Show(profileCoins, !hasWallet);
    Show(walletCoins, hasWallet);
    Show(profileLevel, !app::Singleton::FeatureConfig()->PlayerLevelConfig.IsEnabled());
    ShowAvatar();
}

void TopBarController::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void TopBarController::OnChangeSceneType(const Message& message) {
    // A message without a tab counts as NONE: the wallets go, while the avatar stays.
    tab = message.data.Get<MergeSceneType>(MergeSceneType::NONE);
    _objMetaContent->SetActive(tab == MergeSceneType::HOME || tab == MergeSceneType::DISCOVERY);
    ShowAvatar();
}

void TopBarController::ShowAvatar() const {
    objUserProfiler->SetActive(tab != MergeSceneType::PROFILE && tab != MergeSceneType::LEVEL_JOURNEY);
    LoadAvatar();
}

Task<> TopBarController::LoadAvatar() const {
    // The image is copied before the wait, so that nothing after it reaches through this object.
    const auto image = avatar;
    const auto id = PlayerDataService::Instance()->GetPlayerData()->avatarId;
    // Without an id, or when no sprite comes back, the picture stays as it was.
    if (id.empty()) co_return;
    const auto sprite = co_await assets::AddressableAssetsDatabase::GetAvatar(id);
    if (!sprite) co_return;
    // Kept for the rest of the app even if this bar has no image to fill.
    PlayerDataService::Instance()->CurrentAvatarSprite = sprite;
    if (image) image->sprite = sprite;
}

void TopBarController::OnSearchClick() { songcards::LayoutDiscovery::OpenSearch(); }

}  // namespace home
