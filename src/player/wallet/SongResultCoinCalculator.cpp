/*
 * Works out a run's coins from the currency config copied at construction, with a flat pay until
 * the tutorial is done.
 */
#include "player/wallet/SongResultCoinCalculator.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "player/session/GlobalService.h"

namespace player {

SongResultCoinCalculator::SongResultCoinCalculator()
    : _coinConfig(app::Singleton::FeatureConfig()->CurrencyConfig.Config().CoinConfig) {}

int SongResultCoinCalculator::Calcuate(const app::SongResultProcessedData& context) const {
    return GlobalService::Instance()->cacheIsTutorialDone ? CalculateResultCoinReward(context)
                                                          : CalculateTutorialCoinReward();
}

int SongResultCoinCalculator::CalculateResultCoinReward(const app::SongResultProcessedData& context) const {
    // Summed in 64 bits, so narrowing to int happens once, at the end. With a base of 10, 1 for a
    // repeated star and 5 for a new one, two repeated and one new pay 10 + 2 + 5 = 17.
    return static_cast<int>(_coinConfig.BasePay +
                            int64_t(_coinConfig.StarRepeatMultiplier) * context.RepeatedStarCount +
                            int64_t(_coinConfig.StarNewMultiplier) * context.NewStarCount);
}

}  // namespace player
