// Three, two, one before a match, with the song's name. The clip's last event calls AnimationComplete; without it the
// match would never begin. Whoever has started it hides it.
#pragma once
#include "battle/Room.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

namespace battle {

class CountDownController : public Component {
public:
    Ref<ClipPlayer> animation;
    Ref<Label> lbSong, lbAuthor, lbDifficulty;

    void StartCountDown(Callback<> completed, bool showSongNameAndAuthor);
    void AnimationComplete() { countDownCompleted(); }
    static void Describe(TypeBuilder<CountDownController>& t);

private:
    void ShowSong();

    Callback<> countDownCompleted;
};

}  // namespace battle
