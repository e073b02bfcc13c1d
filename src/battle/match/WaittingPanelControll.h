// Shows who has loaded the song and who is still waited for, from the own "ready" until the countdown. Its seconds are
// only for show: the server decides when the wait is over. It reads the room, and hears no pushes.
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Label;
}

namespace battle {

class PlayerPictures;

class PlayerItemView : public Component {
public:
    std::vector<Ref<SceneObject>> stateWait, stateReady;
    Ref<PlayerPictures> pictures;
    Ref<Label> playerName;

    void InitUI(const std::string& meSid, const Shared<ServerPlayerView>& player);
    void ShowUIState(bool isReady);
    static void Describe(TypeBuilder<PlayerItemView>& t);
};

class WaittingPanelControll : public ClientHandler {
public:
    std::vector<Ref<PlayerItemView>> listPlayerOnline;
    Ref<Label> timerTxt;

    void RefreshSyncUI();  // shows the panel, too
    bool CheckRoomNull();  // and then opens a box that leads home

    void OnEnable() override { counting = RunRoutine(Count()); }
    void OnDisable() override { counting.Stop(); }
    static void Describe(TypeBuilder<WaittingPanelControll>& t);

private:
    Routine Count();

    int waitTime = 35;  // seconds left
    RoutineHandle counting;
};

}  // namespace battle
