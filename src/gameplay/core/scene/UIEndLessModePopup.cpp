/*
 * Puts a question with a countdown and turns a click or the end of the time into one callback.
 * Show stores the callbacks and fills the clock, OnFrame runs it down, and every way out meets in
 * Answer, which closes the popup before it reports. The clock is also the state: at 0 nothing is
 * being asked, and OnFrame does nothing.
 */
#include "gameplay/core/scene/UIEndLessModePopup.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Time.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/revive/CountdownRing.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/songs/StarGroupUI.h"

namespace gameplay {

bool HasMorePasses() {
    const bool isDuel = player::GlobalService::Instance()->PlayMode() == player::GAME_PLAY_MODE::ONLINE;
    return app::Singleton::FeatureConfig()->PostGameplayMode.IsEnabled() &&
           (isDuel || player::PlayerDataService::Instance()->isTutorialDone());
}

void UIEndLessModePopup::Show(Callback<> onPlayEndless, Callback<> onCancelEndless, Callback<> onTimeOut) {
    yes = std::move(onPlayEndless);
    no = std::move(onCancelEndless);
    timeOut = std::move(onTimeOut);
    // At least one second, so that OnFrame never divides by zero.
    left = duration = std::max(app::Singleton::FeatureConfig()->EndlessMode.Config().CountDownDuration, 1.0f);
    if (dusk) dusk->SetActive(true);
    if (ring) ring->Show(left, 1);
    // With 5 stars this gives 3 stars and 2 crowns, with 2 stars it gives 2 and 0.
    if (stars) stars->SetupStarIcons(std::min<int>(Counter::star, 3), std::max(Counter::star - 3, 0));
    songs::AudioEffectManager::Instance()->PlayEndlessCountDownSound();
}

void UIEndLessModePopup::OnFrame() {
    if (left <= 0) return;
    left -= Time::Delta();
    if (ring) ring->Show(std::max(left, 0.0f), left / duration);
    if (left <= 0) Answer(timeOut);
}

void UIEndLessModePopup::OnClickYes() {
    if (dusk) dusk->SetActive(false);
    Answer(yes);
}

// Taken by value, since the first line empties the member that was passed in. The callback runs
// last, so it may call Show again without having its new answers wiped.
void UIEndLessModePopup::Answer(Callback<> chosen) {
    yes = no = timeOut = nullptr;
    left = 0;
    Object()->SetActive(false);
    chosen();
}

void UIEndLessModePopup::Describe(TypeBuilder<UIEndLessModePopup>& t) {
    t.Base<Component>();
    t.Fields<&UIEndLessModePopup::dusk, &UIEndLessModePopup::ring, &UIEndLessModePopup::stars>();
    t.Operations<&UIEndLessModePopup::OnClickYes, &UIEndLessModePopup::OnClickNo>();
}
REGISTER_COMPONENT(UIEndLessModePopup);

}  // namespace gameplay
