// A duel on the note board: what the current scene (OnlMainGameControllerSyncOp3) and the older one
// (OnlMainGameController) share. Neither talks to the room; NoteModeRoomLink does that for them.
//
//     song loaded: waiting panel     all ready: the run is prepared     countdown over: it starts
//     a fault: the result, while the others play on                     end of the room: the final result
#pragma once
#include "app/MessageBus.h"
#include "battle/client/RoomServerData.h"
#include "notemode/scenes/NoteSceneController.h"

namespace battle {

class CountDownController;
class PlayerInGameController;
class WaittingPanelControll;

class NoteBattleController : public notemode::NoteSceneController {
public:
    Ref<WaittingPanelControll> waitForPlayer;
    Ref<CountDownController> countdown;
    Ref<PlayerInGameController> inGamePlayerControll;
    bool onFinishRom = false;  // the result waits for the end of the room

    // The room's news. Where the scene does not hear them on the bus, the link calls these.
    virtual bool HearsRoomMessages() const { return false; }
    void RefreshListPlayer();
    void OnRoomReadyToPlay();
    virtual void OnRoomSyncBehavior();
    virtual void ShowFinalResult(const RoomServerData&, int /*place*/) {}  // from 0

    void StartNewGame();
    virtual void CountDownCompleted();
    void StopBoard() const;  // for good
    void EndGame() override;
    void LeaveRoom() { OnDisable(); }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NoteBattleController>& t);

protected:
    virtual app::MessageBus::Listeners Listeners();
    virtual void OnRunPrepared() {}
    virtual void OnMeDie(const app::Message&) {}
    virtual void OnServerDisconnect(const app::Message&) { StopBoard(); }
    static void LogSongEnd();

    void RefreshUI(UIState state) override;
    void OnSongParsed(bool isSucceed) override;
    void OnGameOver() override;
};

}  // namespace battle
