// The result of a duel, a panel of its scene. OnlineHandleManager sets it up when the own run is over, refreshes it
// while the others play on, and finishes it with the own place.
// Stub: it says whether the match is over, and leads out. It has no rows, records nothing and shows no shards.
#pragma once
#include "battle/client/ClientHandler.h"

namespace engine {
class Label;
}

namespace battle {

class OnlineHandleManager;

class ResultOnlineControllerSyncOp3 : public ClientHandler {
public:
    [[clang::no_destroy]] static inline Event<const std::string&> OnResultUIShow;

    Ref<Label> lbStatusGame;
    Ref<SceneObject> btnClose;
    Ref<OnlineHandleManager> olnController;
    bool isSetup = false;
    bool isFinishRoom = false;
    int position = 0;  // the own place, from 1

    void Setup();
    void RefreshUI() {}
    void OnFinish(int meIndex);
    void Init(int /*index*/) {}
    void SaveSong() {}
    bool CanBack() const { return btnClose->IsActiveInScene(); }
    void CloseResult();
    // After half a second: a new quick match, or the list of rooms.
    static Routine DelayReconnectSocket(MutiplayerMode mode);

    static void Describe(TypeBuilder<ResultOnlineControllerSyncOp3>& t);

private:
    ROOM_TYPE roomType{};
};

}  // namespace battle
