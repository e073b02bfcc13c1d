// The first lesson of the note mode: one note falls again and again until the player taps it on the line, and then the
// song starts. Template "notemode/tutorial", which lies below the board's lanes; only the developers' panel shows it.
#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/task/Routine.h"
#include "engine/ui/PointerEvents.h"
#include "notemode/notes/NoteSimple.h"

namespace engine {
class Animator;
class AudioSource;
}  // namespace engine
namespace songs {
class LevelLoader;
}

namespace notemode {

class noteTutorialJun2 : public NoteSimple, public PointerDownHandler {
public:
    Callback<> onClickNote, onReset;
    bool isTutorialClickAble = true;

    void ResetnoteTutorial();  // its clip calls it after each fall

    void OnPointerDown(const PointerEvent& event) override;
    static void Describe(TypeBuilder<noteTutorialJun2>& t);
};

class TutorialJun2 : public Component {
public:
    Ref<songs::LevelLoader> levelLoader;
    Ref<SceneObject> lineCenter;
    int good = 0, bad = 0;  // taps that were near, and far

    void OnNoteTutorialClick();
    void OnNoteTutorialReset();
    void PlayAnimation(int mode);  // the grade of a tap
    void OkStartGame();
    void LogParam(const std::string&) {}

    // Called by its clips.
    void Otions2();
    void OkayFinish();

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<TutorialJun2>& t);

private:
    Routine stepAnim();
    Routine waitForStartGame();
    Routine waitForDisableTutorial();

    Ref<SceneObject> parentPanel, noteStart, khungnote, letplay, araw;
    Ref<Animator> anim1, anim2, notesimple;
    Ref<noteTutorialJun2> noteTutorial;
    std::vector<Asset<AudioClip>> clip;
    Ref<AudioSource> audioSource;
    int abTutorial = -1;
    bool okdisablenoteTutorial = false;  // the note has been hit, and does not come again
    bool lam1lanthoi = false;            // the panel lies on the line
};

class TutorialAb1 : public Component {
public:
    void ActiveAraw() { Show(araw, true); }
    void OnStartGame() { tutorialScript->OkStartGame(); }

    static void Describe(TypeBuilder<TutorialAb1>& t);

private:
    Ref<SceneObject> araw;
    Ref<TutorialJun2> tutorialScript;
};

// Of two forms of the lesson, shows the second.
class ABtutorialController : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<ABtutorialController>& t);

private:
    Ref<SceneObject> ab0, ab1;
};

}  // namespace notemode
