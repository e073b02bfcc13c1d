// The result panel of the older battle on the note board: a line that says whether the others still play, and the ways
// home and back to the rooms. The board's controller opens it.
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Label;
}

namespace battle {

class OnlMainGameController;

class ResultOnlineController : public Component {
public:
    Ref<Label> lbStatusGame;
    Ref<SceneObject> btnClose;
    Ref<OnlMainGameController> olnController;  // optional

    void Setup();  // the player has fallen
    void RefreshUI() {}
    void OnFinish();  // all have

    void CloseResult();
    void OnReplay();

    static void Describe(TypeBuilder<ResultOnlineController>& t);

private:
    void LeaveRoom();
};

// Marks where the older board keeps the friends that it shows.
class FriendPoolInGame : public Component {
public:
    static void Describe(TypeBuilder<FriendPoolInGame>& t) { t.Base<Component>(); }
};

}  // namespace battle
