/*
 * Hands the TypeReward values to the enum builder as template arguments, so a name that the enum
 * lacks does not compile, while a value added to the enum must be listed here too.
 */
#include "ads/TypeReward.h"

namespace ads {

void Describe(EnumBuilder<TypeReward>& e) {
    using enum TypeReward;
    e.Values<Life, Ruby, UnlockSong, GachaKey, ContinueGame, DubbleCoin, DoubleExp, SpecialGiftRuby, DailyReward,
             AbLevelReward, AbTrialSong, SongPlayCheckPoint, UnlockSpecialSong, ImportSong, WatchRewardAdsToPlayEndless,
             WatchRewardAdsToPlayWeeklyChallenge, X2GiftBox, UnlockSelectionThemeV2, RubyOnceTime, RoomPasswordDay,
             SongChangeDay, ShopItem_Tile, ShopItem_Background, unlock_theme, avatar_unlock, SongPackReward,
             ExtraRevivePackage, GetMoreCoins>();
}

}  // namespace ads
