// Hints over the board: how to play, how to play a slide, and after a free revive the hands that point at the tiles
// that were missed. Template: "tutorials/board_hints", on top of the scene GamePlay.
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace navigation {

class TutorialImprov : public Component {
public:
    enum TutState { MainGameplay = 0, SliderTile = 1 };

    static constexpr const char* MAIN_SHOWN = "main_gameplay_tutorial_popup_shown";
    static constexpr const char* MAIN_CLOSE = "main_gameplay_tutorial_popup_close";
    static constexpr const char* SLIDE_SHOWN = "slider_tutorial_popup_shown";
    static constexpr const char* SLIDE_CLOSE = "slider_tutorial_popup_close";
    static constexpr const char* REVIVE_SHOWN = "free_revive_tutorial_shown";
    static constexpr const char* REVIVE_CLOSE = "free_revive_tutorial_close";

    void ShowTut(int tutState, Callback<> cbAction);  // which is called when the player has closed it
    void OnCloseClick();                              // not before timeForClose
    void canCloseAfter(float sec, bool showGot);
    // False where there is no board. The hands go when the music goes on.
    bool CheckShowHandTut();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TutorialImprov>& t);

private:
    void OnAudioResume();
    void HideHands();

    Ref<Animator> _animator;
    Ref<SceneObject> _leftHand, _rightHand, _bg, _gotText;
    Ref<Label> _tutText1, _tutText2;
    Ref<Label> _tutRevive;   // its parent is the panel
    float timeForClose = 2;  // seconds
    // The hands' scale, and their place from the tile in units of the board: on most phones, tall ones and tablets.
    float sizeNormal = 1, xNormal = 0, yNormal = 0;
    float sizeIphoneX = 1, xIphoneX = 0, yIphoneX = 0;
    float sizeIpad = 1, xIpad = 0, yIpad = 0;

    DelayedCall _autoCloseCor;
    Callback<> _cbAfterClose;
    int _tutState = MainGameplay;
    bool _okToClose = false;
};

}  // namespace navigation
