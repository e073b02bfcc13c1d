// A fade or a change of scale that stands in a scene's file, and that code plays forwards or backwards, from wherever
// it is. For more than one value at a time write a clip.
//
//     { "is": "UITweener", "kind": "Alpha", "from": 0, "to": 1, "duration": 0.4 }
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "ui/navigation/Room.h"

namespace navigation {

enum class TweenerKind : int { Alpha = 0, Scale = 1 };  // the alpha of a CanvasGroup, which is added where none is
void Describe(EnumBuilder<TweenerKind>& e);

class UITweener : public Component {
public:
    TweenerKind kind = TweenerKind::Alpha;
    float from = 0;
    float to = 1;
    float duration = 0.4f;  // seconds
    Ease ease = Ease::OutCubic;
    Event<> OnFinished;

    // These do nothing while the component is disabled.
    void PlayForward() { PlayTo(1); }
    void PlayReverse() { PlayTo(0); }
    void Restart();
    void ResetToBeginning();

    void OnCreate() override { Show(progress); }
    void OnDisable() override { playing.Kill(); }
    static void Describe(TypeBuilder<UITweener>& t);

private:
    void PlayTo(float end);
    void Show(double share);

    float progress = 0;
    Tween playing;
};

}  // namespace navigation
