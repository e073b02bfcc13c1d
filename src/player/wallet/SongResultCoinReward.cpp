/*
 * Turns each processed song result into at most two currency signals, one for the song and one for
 * the board. The constructor's subscription starts this, so an instance must exist before results
 * are fired. The calculator is resolved at each payment rather than kept.
 */
#include "player/wallet/SongResultCoinReward.h"

#include "app/signals/ProjectSignals.h"
#include "gameplay/core/Counter.h"
#include "player/wallet/CurrencyService.h"
#include "player/wallet/SongResultCoinCalculator.h"

namespace player {

SongResultCoinReward::SongResultCoinReward(Ref<app::SignalBus> signalBus, Ref<Container> resolver)
    : _signalBus(std::move(signalBus)), _resolver(std::move(resolver)) {
    _signalBus->Subscribe<app::SongResultProcessedSignal>({this, &SongResultCoinReward::OnSongResultProcessed});
}

void SongResultCoinReward::Describe(TypeBuilder<SongResultCoinReward>& t) {
    t.Constructor<Ref<app::SignalBus>, Ref<Container>>();
}

// With 7 coins collected and 2 bonus tiles hit this is 7 + 5 * 2 = 17.
int SongResultCoinReward::BoardCoins() {
    constexpr int CoinsInBox = 5;
    return gameplay::Counter::coin_collected + CoinsInBox * gameplay::Counter::bonusTileHit;
}

// The sum is taken before the boxes are emptied, or their coins would drop out of it.
int SongResultCoinReward::TakeBoardCoins() {
    const int coins = BoardCoins();
    gameplay::Counter::bonusTileHit = 0;
    return coins;
}

void SongResultCoinReward::OnSongResultProcessed(const app::SongResultProcessedSignal& signal) {
    const auto pay = [&](int amount, const char* reason) {
        _signalBus->Fire(ModifyCurrencySignal{
            CurrencyType::Coin, amount, {.ModifyReason = reason, .ModifySourceId = signal.ResultContext.SongId}});
    };
    // Or leaving at once, again and again, would pay better than playing.
    if (signal.ResultContext.NoteTappedCount > 0)
        pay(_resolver->Resolve<SongResultCoinCalculator>()->Calcuate(signal.ProcessedData), ForSong);
    // Outside the check above, so board coins are paid even for a run with no tapped note; a zero
    // sum fires nothing.
    if (const int collected = TakeBoardCoins(); collected > 0) pay(collected, ForBoard);
}

}  // namespace player
