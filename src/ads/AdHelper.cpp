#include "ads/AdHelper.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "player/wallet/CurrencyService.h"
#include "start/roots/RootScopes.h"

namespace ads {

using app::MessageBus;
using app::MessageBusType;

void Describe(EnumBuilder<TypeReward>& e) {
    using enum TypeReward;
    e.Values<Life, Ruby, UnlockSong, GachaKey, ContinueGame, DubbleCoin, DoubleExp, SpecialGiftRuby, DailyReward,
             AbLevelReward, AbTrialSong, SongPlayCheckPoint, UnlockSpecialSong, ImportSong, WatchRewardAdsToPlayEndless,
             WatchRewardAdsToPlayWeeklyChallenge, X2GiftBox, UnlockSelectionThemeV2, RubyOnceTime, RoomPasswordDay,
             SongChangeDay, ShopItem_Tile, ShopItem_Background, unlock_theme, avatar_unlock, SongPackReward,
             ExtraRevivePackage, GetMoreCoins>();
}

namespace {

Static<bool> isShowing{false};

Routine ShowVideo(TypeReward type, Value granted) {
    isShowing = true;
    co_await RealSeconds(1);
    isShowing = false;
    if (AdHelper::videosFail) {
        MessageBus::Announce(MessageBusType::ShowRewardFail);
        co_return;
    }
    static constexpr std::pair<TypeReward, MessageBusType> messages[] = {
        {TypeReward::ContinueGame, MessageBusType::RewardForContinueGame},
        {TypeReward::ExtraRevivePackage, MessageBusType::RewardForExtraRevivePackage},
        {TypeReward::UnlockSong, MessageBusType::UnlockSongWithVideo},
        {TypeReward::AbLevelReward, MessageBusType::ClaimLevelReward},
        {TypeReward::UnlockSelectionThemeV2, MessageBusType::UnlockSelectionThemeV2},
    };
    for (const auto& [kind, message] : messages)
        if (kind == type) MessageBus::Announce({message, granted});
    if (const auto game = Scenes::FindFirst<app::GameRootLifetimeScope>(); game && type == TypeReward::GetMoreCoins)
        game->GetContainer()->Resolve<app::SignalBus>()->Fire(player::GetMoreCoinsRewardSignal());
    MessageBus::Announce({MessageBusType::VideoAdsRewarded, type});
}

}  // namespace

void AdHelper::ShowRewardedVideoAds(TypeReward type, const std::string& fromScene, const std::string& placementId,
                                    const Shared<songs::ConfigSongDataItem>&, int) {
    app::LogV2::Log(app::LogV2Type::ADS, "video for " + fromScene + " " + placementId);
    if (!isShowing) SharedRunner().RunRoutine(ShowVideo(type, {}));
}

void AdHelper::WatchAdsSelectionThemeV2(const std::string& theme, const std::string&, const std::string&) {
    if (!isShowing) SharedRunner().RunRoutine(ShowVideo(TypeReward::UnlockSelectionThemeV2, theme));
}

}  // namespace ads
