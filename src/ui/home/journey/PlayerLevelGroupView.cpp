/*
 * Draws the player's level and animates the bar towards the next one. An experience signal doesn't
 * move the bar but queues fills; the first arriving particle, or a timer if none arrives, starts
 * the coroutine that plays the queue in order. A fill leaves the queue only after it has been
 * shown, so an empty queue means that the bar is up to date. The first-level tutorial waits for
 * just that before it asks LevelTutorialSystem to play.
 */
#include "ui/home/journey/PlayerLevelGroupView.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/widgets/effects/FlyingPictures.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace home {

REGISTER_COMPONENT(PlayerLevelGroupView);

void PlayerLevelGroupView::Describe(TypeBuilder<PlayerLevelGroupView>& t) {
    using V = PlayerLevelGroupView;
    t.Base<Component>();
    t.Fields<&V::_expBarSlider, &V::_levelText, &V::_nextLevelText, &V::_expCollideSFX, &V::_levelUpTextEffect,
             &V::_expGainParticleSystem, &V::_ring, &V::_expProgressBarSpeed, &V::_autoPlayExpGainEffectDelay>();
    t.InjectOptional<&V::_playerLevelService>();
    t.InjectOptional<&V::_signalBus>();
    t.InjectOptional<&V::_tutorialSystem>();
}

void PlayerLevelGroupView::OnCreate() {
    // Returns before subscribing, so a hidden view doesn't react to level signals.
    if (!_playerLevelService || !app::Singleton::FeatureConfig()->PlayerLevelConfig.IsEnabled())
        return Object()->SetActive(false);
    using V = PlayerLevelGroupView;
    _expGainParticleSystem->OnArrive.Add(this, [this](Ref<SceneObject>) { OnExpGainParticleCollision(); });
    _signalBus->Subscribe<player::PlayerExpChangedSignal>({this, &V::OnPlayerExpChanged});
    _signalBus->Subscribe<player::PlayExpChangeEffectSignal>({this, &V::OnPlayExpChangeEffect});
    _signalBus->Subscribe<player::PlayerLevelChangedSignal>({this, &V::OnPlayerLevelChanged});
    RefreshView();
}

void PlayerLevelGroupView::RefreshView() {
    const int level = _playerLevelService->GetPlayerLevel();
    ShowLevel(level);
    // Sets the bar directly, without the queue; used at creation and for gains that come while the
    // view isn't shown.
    _expBarSlider->SetQuiet(ShareOf(_playerLevelService->GetCurrentExp(), level));
}

float PlayerLevelGroupView::ShareOf(uint32_t exp, int level) const {
    // The experience counts within the current level, so it is measured against the cost of the
    // next: 30 of 120 gives 0.25. A cost of 0 shows a full bar instead of dividing by zero, and a
    // surplus is capped at 1.
    const auto need = _playerLevelService->GetLevelExpThreshhold(level + 1);
    return need > 0 ? std::min(float(exp) / float(need), 1.0f) : 1;
}

void PlayerLevelGroupView::ShowLevel(int level) const {
    _levelText->SetText(level);
    _nextLevelText->SetText(level + 1);
}

// ---- the thread fills

void PlayerLevelGroupView::OnPlayerExpChanged(const player::PlayerExpChangedSignal& signal) {
    // With nobody watching there is nothing to animate, so the view jumps to the booked state.
    if (!IsActiveAndEnabled()) return RefreshView();
    if (signal.NewLevel < signal.OldLevel) return;
    // Only the first fill of a batch starts the timer. The fill being played is still in the
    // queue, so gains that come during the animation are picked up by the running loop instead.
    if (fills.empty()) autoPlay = After(this, _autoPlayExpGainEffectDelay, [this] { PlayExpBarGainEffect(); });
    const float from = ShareOf(signal.OldExp, signal.OldLevel), to = ShareOf(signal.NewExp, signal.NewLevel);
    const bool isLevelUp = signal.NewLevel > signal.OldLevel;
    // A level-up takes two fills. From 60 of 100 at level 0 to 30 of 120 at level 1 the bar runs
    // from 0.6 to 1, shows the new level, and then runs from 0 to 0.25.
    if (isLevelUp) fills.push_back({from, 1, signal.NewLevel, true});
    fills.push_back({isLevelUp ? 0 : from, to, signal.NewLevel});
}

void PlayerLevelGroupView::OnPlayExpChangeEffect(const player::PlayExpChangeEffectSignal& signal) {
    _expGainParticleSystem->Play(_expGainParticleSystem->PlaceOf(signal.StartPosition),
                                 _expBarSlider->handleRect->Object(), 0.9f);
}

void PlayerLevelGroupView::OnExpGainParticleCollision() {
    songs::AudioEffectManager::Instance()->PlaySoundOneShot(_expCollideSFX);
    // The particle has arrived, so the timer that stands in for it is no longer needed. Later
    // particles of the same burst still sound, but find the fill running or the queue empty.
    autoPlay.Cancel();
    PlayExpBarGainEffect();
}

Task<> PlayerLevelGroupView::PlayExpBarGainEffect() {
    // Lets one loop run at a time; a second would move the same slider and remove fills that the
    // first is still showing.
    if (std::exchange(isFilling, true)) co_return;
    for (; !fills.empty(); fills.pop_front()) {
        const auto fill = fills.front();
        // The time follows the distance, so the speed stays even: at speed 1, from 0.6 to 1 takes
        // 0.4 seconds.
        co_await SlideTo(_expBarSlider, fill.to, std::abs(fill.to - fill.from) / _expProgressBarSpeed)
            .With(Ease::Linear)
            .From(fill.from);
        if (!_levelText) co_return;  // its screen has gone meanwhile
        ShowLevel(fill.level);
        if (fill.isLevelUp && IsActiveAndEnabled()) PlayLevelUpTextEffect();
    }
    isFilling = false;
}

void PlayerLevelGroupView::PlayLevelUpTextEffect() {
    navigation::Land(_levelText->Object()->Parent(), _ring);
    songs::AudioEffectManager::Instance()->PlayLevelPopup();
    if (!_levelUpTextEffect) return;
    // A second level-up can come while the text still fades, so the old fade is ended first. The
    // new one takes 0.25 seconds in, holds for 1 and takes 0.5 out.
    KillTweens(_levelUpTextEffect);
    FadeTo(_levelUpTextEffect, 1, 0.25f).With(Ease::Linear).From(0).OnComplete(this, [this] {
        FadeTo(_levelUpTextEffect, 0, 0.5f).With(Ease::OutSine).Delay(1);
    });
}

// ---- the first level

void PlayerLevelGroupView::OnPlayerLevelChanged(const player::PlayerLevelChangedSignal& signal) {
    if (signal.OldLevel == 0 && _tutorialSystem) TriggerFirstLevelUpTutorial();
}

Task<> PlayerLevelGroupView::TriggerFirstLevelUpTutorial() {
    constexpr int LongestWait = 10;
    const double end = Time::Game() + LongestWait;
    // Waits for the queue, but no longer than 10 seconds. The timer that starts the fills has a
    // default of 8, so the limit has to stay above it or the tutorial could come before the bar
    // has moved.
    co_await Until([this, end] { return fills.empty() || Time::Game() >= end; }, LifeToken());
    if (!IsActiveAndEnabled()) co_return;  // the player has left the result, and the hand comes at home
    if (!fills.empty())
        app::LogV2::LogWarning(Format(
            "Wait for progress bar animation timeout after {0} seconds. Proceeding to run tutorial.", LongestWait));
    _tutorialSystem->CheckAndPlayTutorial(LevelJourneyTutorialType::FirstLevelUp);
}

}  // namespace home
