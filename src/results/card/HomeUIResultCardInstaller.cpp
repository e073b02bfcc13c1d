/*
 * Maps a song's difficulty to one of three card looks and, in the adapter, joins such a look with
 * the result's data for the view. The adapter also passes the end of the view's animation on to
 * its own callback.
 */
#include "results/card/HomeUIResultCardInstaller.h"

#include "config/flags/EventFlags.h"
#include "engine/base/Text.h"

namespace results {

REGISTER_TYPE(HomeUIResultCardInstaller);

void Describe(EnumBuilder<ResultCardType>& e) {
    using enum ResultCardType;
    e.Values<Level1, Level2, Level3>();
}

void HomeUIResultCardInstaller::Describe(TypeBuilder<HomeUIResultCardInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&HomeUIResultCardInstaller::_songResultCardConfigs>();
}

// Case doesn't matter: "Hard" and "HARD" both give Level2. A name that isn't listed, or an empty
// one, gives Level1.
ResultCardType HomeUIResultCardInstaller::CardTypeOf(std::string_view difficulty) {
    const auto name = Lower(difficulty);
    if (name == "hard" || name == "expert") return ResultCardType::Level2;
    return name == "master" || name == "hell" ? ResultCardType::Level3 : ResultCardType::Level1;
}

HomeUISongResultCardConfig HomeUIResultCardInstaller::GetResultCardConfig(std::string_view difficulty) const {
    return _songResultCardConfigs.Get(CardTypeOf(difficulty));
}

HomeUISongResultCardAdapter::HomeUISongResultCardAdapter(HomeUISongResultCardConfig config,
                                                         const Ref<HomeUISongResultCardView>& view)
    : _cardConfig(std::move(config)), _cardView(view) {}

void HomeUISongResultCardAdapter::SetupCardData(const SongResultCardData& data) {
    _cardView->SetupData({data, _cardConfig});
}

void HomeUISongResultCardAdapter::PlayCardAnimation() {
    // A second call ends here, before it could add the handler twice.
    if (std::exchange(_isActivated, true)) return;
    // Added before the start, because a view without a score text completes within PlayAnimation.
    _cardView->OnAnimationCompleteEvent.Add(this, [this] { OnCardAnimationComplete(); });
    _cardView->PlayAnimation();
}

}  // namespace results
