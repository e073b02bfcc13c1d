// Rewarded videos, as the game asks for them:
//
//     AdHelper::ShowRewardedVideoAds(TypeReward::ContinueGame, "revive", "in_game");
//
// What a video grants is announced on the message bus: RewardForContinueGame and the like, then VideoAdsRewarded with
// its kind; ShowRewardFail when there was none. Until networks are connected, each video ends well after a second, or
// fails when told so. A request while another runs is ignored.
#pragma once
#include "ads/Room.h"
#include "engine/base/Static.h"

namespace songs {
class ConfigSongDataItem;
}

namespace ads {

enum class TypeReward {
    Life = 0,
    Ruby = 1,
    UnlockSong = 2,
    GachaKey = 3,
    ContinueGame = 4,
    DubbleCoin = 5,
    DoubleExp = 6,
    SpecialGiftRuby = 7,
    DailyReward = 8,
    AbLevelReward = 9,
    AbTrialSong = 10,
    SongPlayCheckPoint = 11,
    UnlockSpecialSong = 12,
    ImportSong = 13,
    WatchRewardAdsToPlayEndless = 14,
    WatchRewardAdsToPlayWeeklyChallenge = 15,
    X2GiftBox = 16,
    UnlockSelectionThemeV2 = 17,
    RubyOnceTime = 18,
    RoomPasswordDay = 20,
    SongChangeDay = 21,
    ShopItem_Tile = 22,
    ShopItem_Background = 23,
    unlock_theme = 24,
    avatar_unlock = 25,
    SongPackReward = 26,
    ExtraRevivePackage = 27,
    GetMoreCoins = 28,
};
void Describe(EnumBuilder<TypeReward>& e);

class AdHelper {
public:
    static void ShowRewardedVideoAds(TypeReward type, const std::string& fromScene, const std::string& placementId,
                                     const Shared<songs::ConfigSongDataItem>& song = nullptr, int selectTheme = 0);
    static void WatchAdsSelectionThemeV2(const std::string& theme, const std::string& fromScene,
                                         const std::string& placementId);
    static std::string GetAdvertiseId() { return ""; }
    static void CheckBackgroundOfferWall() {}

    static inline Static<bool> videosFail{false};  // for tests and developers
    static inline Static<std::pair<int, std::string>> songIdToUnlock;
};

// Sets the networks up.
class AdsHelperV2 {
public:
    static void Init() {}
};

}  // namespace ads
