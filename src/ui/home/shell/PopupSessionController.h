// What may happen when the player arrives at home: the way back into a tutorial that is to be played again, the
// action of a notification that has opened the game, an offer of several songs, the question how the game is liked, the
// invitation to duels, and the end of the loading screen. It runs once, and the loading screen goes however it ends.
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"
#include "ui/navigation/Scenes.h"

namespace app {
struct Message;
}

namespace home {

class PopupSessionController : public Component {
public:
    static Static<bool> firstOpenSongList;  // home has been shown since the program began

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PopupSessionController>& t) { t.Base<Component>(); }

private:
    Routine Flow();
    static void AskForRating(navigation::Scenes before);
    void OnChangeScene(const app::Message& message);

    RoutineHandle flow, news;
    bool hasBegun = false;
    bool isLeaving = false;
};

}  // namespace home
