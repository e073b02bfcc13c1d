/*
 * Adds up the coins that are paid for a run while the result is open and later shows them together
 * with the experience. OnCreate must have run before the booking pays, since coins announced
 * earlier are not counted. Present then fills the pill and fires the signals for the flying coins
 * and sparks.
 */
#include "results/ResultEarnings.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Label.h"
#include "player/level/LevelSignals.h"
#include "player/wallet/CurrencyService.h"
#include "player/wallet/SongResultCoinReward.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace results {

REGISTER_COMPONENT(ResultEarnings);

void ResultEarnings::Describe(TypeBuilder<ResultEarnings>& t) {
    using E = ResultEarnings;
    t.Base<Component>();
    t.Fields<&E::pill, &E::coinText, &E::experienceText, &E::coinsFrom, &E::sparksFrom>();
    t.InjectOptional<&E::_signalBus>();
}

void ResultEarnings::OnCreate() {
    // Without the bus or the currency feature nothing is counted; coins stays 0 and Present leaves
    // them out.
    if (!_signalBus || !app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled()) return;
    _signalBus->Subscribe<player::CurrencyBalanceChangedSignal>(
        {this, [this](const player::CurrencyBalanceChangedSignal& change) {
             using Reward = player::SongResultCoinReward;
             const auto& reason = change.ModifyContext.ModifyReason;
             // Both payments of a run add up, so 30 for the song and 20 for the board show as +50;
             // changes for other reasons are ignored.
             if (reason == Reward::ForSong || reason == Reward::ForBoard) coins += change.ChangedAmount;
         }});
}

void ResultEarnings::Present(int experience) {
    if (!app::Singleton::FeatureConfig()->PlayerLevelConfig.IsEnabled()) experience = 0;
    // With neither amount above 0 the pill does not land at all.
    if (!_signalBus || (coins <= 0 && experience <= 0)) return;
    for (const auto& [text, amount] : {std::pair{coinText, coins}, {experienceText, experience}}) {
        text->SetText(Format("+{0:N0}", amount));
        text->Object()->Parent()->SetActive(amount > 0);
    }
    navigation::Land(pill);
    if (coins > 0) _signalBus->Fire(player::PlayCoinEffect{.FromTransform = coinsFrom, .CoinAmount = coins});
    if (experience > 0)
        _signalBus->Fire(
            player::PlayExpChangeEffectSignal{WithZ(sparksFrom->GetComponent<RectTransform>()->WorldCenter(), 0)});
}

}  // namespace results
