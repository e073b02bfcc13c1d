// The note collection's counter at the top of home and result. After a run its notes fly in, the bar grows, and then
// what has been reached is given: at once, or one milestone for each tap on a claim button.
#pragma once
#include "engine/motion/Sequence.h"
#include "events/notes/NoteCollectionService.h"

namespace engine {
class Button;
class Label;
class Slider;
}  // namespace engine
namespace navigation {
class FlyingPictures;
}

namespace events {

class NoteCollectionTopUI : public Component {
public:
    struct EffectData {
        Ref<SceneObject> StartPoint;  // from which the notes fly
        int GameplayNoteCount = 0;
    };

    void SetEffectData(EffectData data) { _effectData = std::move(data); }
    void PlayEffect();                              // once
    bool IsArriving() const { return isArriving; }  // from then until the milestones have been looked at
    static int ParticleCount(int notes) { return Clamp(notes / 2, 1, 15); }

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<NoteCollectionTopUI>& t);

private:
    void UpdateCounter();
    Task<> PlayParticleEffect();
    Task<> ProgressBarEffect(bool afterReward);
    void UpdateButtonClaim();
    void ShowButtonClaim(bool isShown);
    void StartBubbleEffect();
    void StopBubbleEffect();
    static std::string GetCurrentScreen();
    void OnButtonClick();
    void OnButtonClaimClick();
    void OnRewardEvent();
    void OnSetSceneType(const app::Message& message);
    void OnChangeScene(const app::Message& message);

    Ref<Label> _mileStoneProgressText;
    Ref<Slider> _slider;
    Ref<Button> _button, _buttonClaim;
    Ref<navigation::FlyingPictures> _noteParticle;
    Ref<SceneObject> _noteIcon;
    float _interval = 0.3f, _effectDuration = 0.6f, _timeDelayUpdateButtonClaim = 0.5f;  // seconds

    Shared<NoteCollectionService> _service;
    EffectData _effectData;
    bool _particleEffectPlayed = false, isArriving = false;
    navigation::Scenes lastScene{};
    Sequence _bubbleTween;
    Tween growing;
};

}  // namespace events
