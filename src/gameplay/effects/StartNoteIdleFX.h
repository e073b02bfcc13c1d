// What moves on the start tile while it waits for the player's tap: rings on the water around it, and the word to
// begin. After a while a sound points to it, again and again.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
class WorldText;
}  // namespace engine

namespace gameplay {

class StartNoteIdleFX : public Component {
public:
    void Play();
    void StopAndClear();
    // A tile of a theme may bring the word as a picture.
    void SetStartTextSprite(const Asset<Sprite>& picture);
    void ResetIdleStartingText() { SetStartTextSprite(_defaultStartTextSprite); }
    const Ref<ParticleSystem>& MainSystem() const { return _mainSystem; }

    void OnCreate() override;
    static void Describe(TypeBuilder<StartNoteIdleFX>& t);

private:
    Routine PlayAndHint();
    void ShowWords(bool on);

    Ref<ParticleSystem> _mainSystem;
    Ref<ParticleSystem> _startTextSystem;
    Asset<Sprite> _defaultStartTextSprite;
    Ref<WorldText> _startWords;  // in the player's language, where there is no picture
    RoutineHandle _fxPlayingRoutine;
};

}  // namespace gameplay
