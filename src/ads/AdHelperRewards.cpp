// What a video that was watched to its end grants. Kinds that pay nothing here are paid by whoever hears the message.
#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/audio/AudioEffectManager.h"

namespace ads {

using app::MessageBus;
using app::MessageBusType;
using player::PlayerDataService;

namespace {

// A row with no message is announced by VideoAdsRewarded alone, and one with no logName leaves no
// log line. Neither affects the payment, which Grant decides by type.
struct RewardKind {
    TypeReward type;
    const char* category;                        // for analytics
    std::optional<MessageBusType> message = {};  // before VideoAdsRewarded
    const char* logName = nullptr;
};

// Searched from two sides: by the type's name for the analytics category, and by the type for
// message and log. A kind without a row still goes through Grant and VideoAdsRewarded, but gets no
// message of its own, and its plain name serves as category. Both shop items share one message;
// the VideoAdsRewarded that follows tells them apart.
constexpr RewardKind rewardKinds[] = {
    {TypeReward::Life, "item"},
    {TypeReward::Ruby, "currency", {}, "Ruby"},
    {TypeReward::UnlockSong, "song_unlock", MessageBusType::UnlockSongWithVideo, "UnlockSong"},
    {TypeReward::GachaKey, "item"},
    {TypeReward::ContinueGame, "revive", MessageBusType::RewardForContinueGame, "ContinueGame"},
    {TypeReward::DubbleCoin, "currency_x2", {}, "DubbleCoin"},
    {TypeReward::DoubleExp, "exp_x2"},
    {TypeReward::SpecialGiftRuby, "currency", {}, "SpecialGiftRuby"},
    {TypeReward::DailyReward, "daily_reward"},
    {TypeReward::AbLevelReward, "level_reward", MessageBusType::ClaimLevelReward},
    {TypeReward::AbTrialSong, "ab_trial_song", MessageBusType::TrialSong},
    {TypeReward::SongPlayCheckPoint, "play_checkpoint"},
    {TypeReward::UnlockSpecialSong, "song_unlock"},
    {TypeReward::ImportSong, "ImportSong"},
    {TypeReward::WatchRewardAdsToPlayEndless, "play_endless", MessageBusType::WatchRewardAdsToPlayEndless},
    {TypeReward::WatchRewardAdsToPlayWeeklyChallenge, "WatchRewardAdsToPlayWeeklyChallenge",
     MessageBusType::WatchRewardAdsToPlayWeeklyChallenge},
    {TypeReward::X2GiftBox, "gift_x2", MessageBusType::X2GiftBox},
    {TypeReward::UnlockSelectionThemeV2, "theme_unlock", MessageBusType::UnlockSelectionThemeV2},
    {TypeReward::RubyOnceTime, "currency", {}, "Ruby"},
    {TypeReward::RoomPasswordDay, "bm_room_password", MessageBusType::RoomPasswordDay},
    {TypeReward::SongChangeDay, "bm_song_search", MessageBusType::SongChangeDay},
    {TypeReward::ShopItem_Tile, "tile", MessageBusType::ShopItem},
    {TypeReward::ShopItem_Background, "background", MessageBusType::ShopItem},
    {TypeReward::unlock_theme, "unlock_theme", MessageBusType::UnlockTheme, "UnlockTheme"},
    {TypeReward::avatar_unlock, "avatar_unlock", MessageBusType::UnlockAvatar, "UnlockTheme"},
    {TypeReward::SongPackReward, "song_pack_reward", MessageBusType::UnlockSongPackReward, "Songpackreward"},
    {TypeReward::ExtraRevivePackage, "multi_revive", MessageBusType::RewardForExtraRevivePackage, "ExtraRevivePackage"},
    {TypeReward::GetMoreCoins, "get_more_coin", {}, "GetMoreCoins"},
};

// Balance and action log get the same amount, so diamonds from videos are to be paid through here
// and not by AddRuby alone.
void PayDiamonds(int amount) {
    PlayerDataService::Instance()->AddRuby(amount);
    player::LogActionService::Instance()->logRubyReceive(amount, player::RubyReceiveType::From_Video_Rewarded);
}

// Relies on IsDiamondLimitReached having stored today's count when the video was asked for, as it
// does not look at the day. With 5 stored it leaves 4 and announces the change. Without a limit,
// or with nothing left, it neither counts nor announces. Since it runs from Grant, a video closed
// early costs nothing.
void UseUpDiamondVideo(int limit) {
    const int left = Settings::GetInt(config::GameConst::LIMIT_VIDEO_COUNT, limit);
    if (limit < 1 || left < 1) return;
    Settings::SetInt(config::GameConst::LIMIT_VIDEO_COUNT, left - 1);
    Settings::Flush();
    MessageBus::Announce(MessageBusType::RewardRubyCount);
}

}  // namespace

// Turns a kind's name into its category whatever its case: "continuegame" becomes "revive". A text
// that matches no row is stored unchanged.
void AdHelper::SetCurrentVideoAdReward(Text kindName) {
    const auto* kind = std::ranges::find_if(
        rewardKinds, [&](const RewardKind& each) { return EqualIgnoringCase(ToText(each.type), kindName); });
    Instance()->currentVideoAdReward = kind == std::end(rewardKinds) ? kindName : kind->category;
}

void AdHelper::RewardFinishVideoAd() {
    // The public songIdToUnlock changes here, after the video, and not at the request, so a failed
    // video leaves it alone. It stays untouched too when the song was asked for by id alone.
    if (typeReward == TypeReward::UnlockSong && songAskedFor) songIdToUnlock = *songAskedFor;
    // Paid before anything is announced, so listeners that read the profile find the new balance.
    Grant();
    if (const auto* kind = std::ranges::find(rewardKinds, typeReward, &RewardKind::type);
        kind != std::end(rewardKinds)) {
        // The song may have been bought since it was asked for, or before. Then
        // UnlockSongWithVideo is left out, so nobody unlocks it again, while VideoAdsRewarded
        // still reports the watched video.
        const bool isOwned = typeReward == TypeReward::UnlockSong &&
                             PlayerDataService::Instance()->IsSongPurchased(ToText(idSongForUnlock));
        if (kind->message && !isOwned) MessageBus::Announce({*kind->message, PayloadOfReward()});
        if (kind->logName)
            app::LogV2::Log(app::LogV2Type::ADS, std::string("AdsV2 - Event: VideoAds_RewardType ") + kind->logName);
    }
    // Comes after the kind's own message and carries the kind, so one subscription can follow all
    // of them.
    MessageBus::Announce({MessageBusType::VideoAdsRewarded, typeReward});
    PlayerDataService::Instance()->ForceSave(false);  // the video is used up, whatever becomes of the game
}

// Listeners must read the type that belongs to the kind: song ids are numbers, except for the
// trial song, whose id is text like the theme's name. Other kinds send an empty value.
Value AdHelper::PayloadOfReward() const {
    switch (typeReward) {
        case TypeReward::UnlockSong:
            return idSongForUnlock;
        case TypeReward::AbTrialSong:
            return idSongForTrial;
        case TypeReward::WatchRewardAdsToPlayEndless:
            return idSongPlayEndlessMode;
        case TypeReward::WatchRewardAdsToPlayWeeklyChallenge:
            return idWeeklyChallengeSongForUnlock;
        case TypeReward::UnlockSelectionThemeV2:
            return nameTheme;
        default:
            return {};
    }
}

void AdHelper::Grant() {
    const auto& remote = *config::ConfigManager::Instance()->configsFrb;
    const auto& game = *config::ConfigManager::Instance()->configs;
    const auto profile = PlayerDataService::Instance();
    switch (typeReward) {
        case TypeReward::Ruby:
            // The placement chooses the configuration: none, as after GMIronVideoAds, takes the
            // remote amount, and any other takes the game's. An amount of 0 counts as not set and
            // falls back to 10 or 5.
            if (rewardVideoPlacementId.empty())
                PayDiamonds(remote.videoAdsRewardRuby ? remote.videoAdsRewardRuby : 10);
            else
                PayDiamonds(game.videoAdsRewardRuby ? game.videoAdsRewardRuby : 5);
            return UseUpDiamondVideo(remote.limitWatchVideoReward);
        case TypeReward::SpecialGiftRuby:
            return PayDiamonds(remote.videoAdsSpecialGiftRuby);
        case TypeReward::RubyOnceTime:
            return PayDiamonds(game.videoAdsRewardRubyLimitTime);
        case TypeReward::DubbleCoin: {
            using gameplay::Counter;
            // The great hits are not part of the sum. The added 1 means that a song without hits
            // still pays a coin. With 70, 20 and 10 hits, a product of 52 pays 53.
            const int hits = *Counter::perfect + *Counter::good + *Counter::bad;
            return profile->AddCoin(ToInt(remote.coinPerTile * static_cast<float>(hits)) + 1);
        }
        case TypeReward::DoubleExp:
            analytics::AnalyticsHelper::LogNormalAnalytic("1st_VideoAdspopup_show");
            // Stores the moment of the reward as UTC ticks in text form, and flushes at once so
            // that it outlives a sudden end of the game.
            Settings::SetText(config::GameConst::CACHE_DOUBLE_EXP_MAR1,
                              ToText(player::GlobalService::Instance()->GetCurrentUTCTime().Ticks()));
            return Settings::Flush();
        case TypeReward::DailyReward:
            profile->UpdateStateDailyRewardAds(true);
            // The list is read by position: diamonds first, coins second. The size is tested
            // before each access, so an empty list pays nothing and a single entry pays diamonds
            // alone, while the daily state above is updated in any case.
            if (!remote.DailyAdOfferReward.empty()) profile->AddRuby(remote.DailyAdOfferReward[0]);
            if (remote.DailyAdOfferReward.size() > 1) profile->AddCoin(remote.DailyAdOfferReward[1]);
            return;
        case TypeReward::SongPackReward:
            profile->OnClaimSongPackReward();
            return songs::AudioEffectManager::Instance()->PlayOpenChestSongPackReward(0);
        case TypeReward::GetMoreCoins:
            // The payment is left to whoever receives the signal; without a bus nothing is fired.
            if (_signalBus) _signalBus->Fire(player::GetMoreCoinsRewardSignal());
            return;
        default:
            return;
    }
}

}  // namespace ads
