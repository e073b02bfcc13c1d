/*
 * Describes the default settings, creates their nested records and turns the haptic setting from
 * text into an enum value. The constructor prepares what has to exist before any data is read.
 * Parse is registered to run after reading and derives hapticTileType from enable_haptic_tile, so
 * code that changes this text in another way needs Parse to run again.
 */
#include "config/remote/DefaultConfig.h"

#include "config/remote/DefaultConfigParts.h"
#include "config/remote/TileConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Record.h"

namespace config {

void EndLoopBonusConfig::Describe(TypeBuilder<EndLoopBonusConfig>& t) {
    t.Fields<&EndLoopBonusConfig::enable, &EndLoopBonusConfig::bonus_type, &EndLoopBonusConfig::number>();
}

void ShowFullAdsUniqueSongConfig::Describe(TypeBuilder<ShowFullAdsUniqueSongConfig>& t) {
    t.Fields<&ShowFullAdsUniqueSongConfig::enable, &ShowFullAdsUniqueSongConfig::number>();
}

void AdsIntervalConfig::Describe(TypeBuilder<AdsIntervalConfig>& t) {
    t.Fields<&AdsIntervalConfig::type, &AdsIntervalConfig::adsInterval>();
}

void DefaultConfig::Describe(TypeBuilder<DefaultConfig>& t) {
    t.Fields<&DefaultConfig::enable_haptic_tile, &DefaultConfig::endLoopBonusConfig,
             &DefaultConfig::showFullAdsUniqueSongConfig, &DefaultConfig::online_pool_song_url,
             &DefaultConfig::new_online_song_url, &DefaultConfig::useSuperpowered, &DefaultConfig::useFacebookLogin,
             &DefaultConfig::analyticOptConfig, &DefaultConfig::adsIntervalConfig,
             &DefaultConfig::continue2ButtonConfig, &DefaultConfig::tileConfig, &DefaultConfig::idfaConfig,
             &DefaultConfig::battleRankConfig, &DefaultConfig::APPSFLYER_DEV_KEY_ANDROID,
             &DefaultConfig::APPSFLYER_DEV_KEY_IOS, &DefaultConfig::APPSFLYER_APP_ID,
             &DefaultConfig::APPSFLYER_PACKAGE_NAME, &DefaultConfig::access_key_ranking, &DefaultConfig::speedMoveText,
             &DefaultConfig::timeDelayRunText, &DefaultConfig::ActiveMoreGame,
             &DefaultConfig::abDisplayOffsetAboveSongCard, &DefaultConfig::logFullAdsStuck,
             &DefaultConfig::removeAllCurrency, &DefaultConfig::maxReportBR>();
    // hapticTileType is not among the fields above: Parse fills it once the text it depends on is
    // there.
    t.AfterRead<&DefaultConfig::Parse>();
}

// The first three members hold the JSON form of default by-version settings. The four pointers get
// objects of their own, so they are not empty before the first read.
DefaultConfig::DefaultConfig()
    : useSuperpowered(ToJson(BoolConfigByVersion())),
      useFacebookLogin(ToJson(BoolConfigByVersion())),
      analyticOptConfig(ToJson(IntConfigByVersion())),
      continue2ButtonConfig(MakeShared<Continue2ButtonConfig>()),
      tileConfig(MakeShared<TileConfig>()),
      idfaConfig(MakeShared<IDFAConfig>()),
      battleRankConfig(MakeShared<BattleRankingConfig>()) {}

void DefaultConfig::Parse() {
    // The text is matched with the names that Describe lists for HapticTypeConfig: "Success" gives
    // HapticTypeConfig::Success, a misspelt "Sucess" gives no number.
    const auto type = TypeOf<HapticTypeConfig>().NumberOf(enable_haptic_tile);
    // Empty text means that no type is set and passes without a warning. The test is for a missing
    // number, so Selection, whose number is 0, is not reported.
    if (!type && !enable_haptic_tile.empty()) Log::Warning(enable_haptic_tile + " undefined");
    // Assigned on every run, so text that is empty or unknown replaces an earlier type with None
    // instead of leaving it in force.
    hapticTileType = type ? static_cast<HapticTypeConfig>(*type) : HapticTypeConfig::None;
}

}  // namespace config
