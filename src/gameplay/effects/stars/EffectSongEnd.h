// The word of praise after the third star. While the feature flag SongEndEffect is on, the board does not go on after a
// pass until SongEndEffectSignal has told it that the word has been shown.
#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}  // namespace engine
namespace app {
class SignalBus;
}  // namespace app

namespace gameplay {

class EffectSongEnd : public Component {
public:
    void ShowEffect(int state);                       // of Counter::GetTextStateWhenFinishSong
    static int GetEffectStateIndex(int stateFinish);  // which of the four words; -1 for none

    void OnCreate() override { HideTexts(); }
    void OnStart() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EffectSongEnd>& t);

private:
    void HideTexts();
    void HoldBoard(bool on);
    Routine Praise(int state);

    Ref<app::SignalBus> _signalBus;
    std::vector<Ref<ParticleSystem>> _textEffects;
    std::vector<Asset<AudioClip>> _soundEffects;
    float _delayShowEffect = 2;  // seconds
    float _durationEffect = 3;
    RoutineHandle praising;
};

}  // namespace gameplay
