// The thread that shows the player's level and the way to the next. Experience is booked at once, but the thread waits
// for the sparks that bring it, or for some seconds; then it fills, level by level. After the first level it asks for
// the hand that leads to the journey.
#pragma once
#include "app/SignalBus.h"
#include "engine/motion/After.h"
#include "engine/sound/AudioClip.h"
#include "player/level/IPlayerLevelService.h"
#include "player/level/LevelSignals.h"
#include "ui/home/Room.h"

namespace engine {
class CanvasGroup;
class Label;
class Slider;
}  // namespace engine
namespace navigation {
class FlyingPictures;
}

namespace home {

class LevelTutorialSystem;

class PlayerLevelGroupView : public Component {
public:
    void RefreshView();

    void OnCreate() override;  // hides it while the level flag is off
    static void Describe(TypeBuilder<PlayerLevelGroupView>& t);

private:
    struct Fill {
        float from, to;
        int level;  // shown at its end
        bool isLevelUp = false;
    };

    void OnPlayerExpChanged(const player::PlayerExpChangedSignal& signal);
    void OnPlayExpChangeEffect(const player::PlayExpChangeEffectSignal& signal);
    void OnPlayerLevelChanged(const player::PlayerLevelChangedSignal& signal);
    void OnExpGainParticleCollision();
    Task<> PlayExpBarGainEffect();
    void PlayLevelUpTextEffect();
    Task<> TriggerFirstLevelUpTutorial();
    float ShareOf(uint32_t exp, int level) const;
    void ShowLevel(int level) const;

    Ref<Slider> _expBarSlider;
    Ref<Label> _levelText, _nextLevelText;
    Asset<AudioClip> _expCollideSFX;
    Ref<CanvasGroup> _levelUpTextEffect;
    Ref<navigation::FlyingPictures> _expGainParticleSystem;
    Ref<Component> _ring;            // opens around a new level's number
    float _expProgressBarSpeed = 1;  // lengths of the thread in a second
    float _autoPlayExpGainEffectDelay = 8;

    Ref<player::IPlayerLevelService> _playerLevelService;
    Ref<app::SignalBus> _signalBus;
    Ref<LevelTutorialSystem> _tutorialSystem;

    std::deque<Fill> fills;  // the first one may be playing
    bool isFilling = false;
    DelayedCall autoPlay;
};

}  // namespace home
