// What the stand-in shows in a video's place: a card over everything that counts down in real time. The game is silent
// meanwhile. Its button and the back key close it early.
#pragma once
#include "ads/Room.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ads {

class StandInVideoCard : public Component {
public:
    // onEnd is told whether it was watched to the end; the card has gone by then.
    void Play(double seconds, Callback<bool> onEnd);
    void Close() { End(false); }

    // Late, so that the screens below still see a video when they look at the back key.
    void OnLateFrame() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<StandInVideoCard>& t);

private:
    void ShowTime();
    void End(bool isWatched);

    Ref<Label> number;
    Ref<Image> ring;
    double length = 0, left = 0;
    Callback<bool> ended;
};

}  // namespace ads
