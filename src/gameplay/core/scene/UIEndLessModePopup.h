// The question after the first pass: play on, and faster? A ring counts down meanwhile. Template "gameplay/endless".
//
//     popup->Object()->SetActive(true);
//     popup->Show(onYes, onNo, onTimeOut);       exactly one of them is called, once the question has gone
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace songcards {
class StarGroupUI;
}

namespace gameplay {

class CountdownRing;

// After the first, with crowns to win. The first song of a new player has none; in a duel the others play on.
bool HasMorePasses();

class UIEndLessModePopup : public Component {
public:
    void Show(Callback<> onPlayEndless, Callback<> onCancelEndless, Callback<> onTimeOut);
    void OnClickYes();
    void OnClickNo() { Answer(no); }

    void OnFrame() override;
    static void Describe(TypeBuilder<UIEndLessModePopup>& t);

private:
    void Answer(Callback<> chosen);

    Ref<SceneObject> dusk;  // over the board; when the run ends it stays until the result comes
    Ref<CountdownRing> ring;
    Ref<songcards::StarGroupUI> stars;  // earned so far, and the crowns that wait in the next passes
    Callback<> yes, no, timeOut;
    float duration = 0;  // seconds
    float left = 0;
};

}  // namespace gameplay
