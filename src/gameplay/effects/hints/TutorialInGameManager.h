// Teaches the moment of a tap before a run: a practice tile falls towards a marked place until it is tapped perfectly,
// a hint tells how each try went, and then the run is started. The board has to be set up, and standing.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class Animator;
class AudioSource;
class Image;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileTutorial;

class TutorialInGameManager : public Component {
public:
    void SetupTutorial();
    void ChangeHint();  // by the hint's animator, when the old hint has gone

    void OnDisable() override;
    static void Describe(TypeBuilder<TutorialInGameManager>& t);

private:
    void SetupTapArea();
    void ShowHint();
    void OnTutorialHit(float middle);
    void ShowState(int state);
    void StartRun();

    Ref<SpriteRenderer> tapArea;
    Ref<SceneObject> arrow;
    Ref<Image> tileHuman;  // the figure beside the hint
    Ref<Animator> anim;
    // By state: before the first try, far off, near, perfect.
    std::vector<Asset<Sprite>> stateSprite;
    std::vector<Ref<SceneObject>> stateObj;
    Ref<AudioSource> au;
    std::vector<Asset<AudioClip>> clips;  // of a miss, of a perfect tap
    Ref<TileTutorial> tileTur;
    HitPrecision hitStatus = HitPrecision::BAD;
};

}  // namespace gameplay
