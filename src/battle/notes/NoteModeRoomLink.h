// The room client of a duel on a note board, whose controller knows no room. It reports "ready", the score and the
// fall; announces the room's pushes on the message bus; starts the countdown; and ends the match with the own place,
// or with the one box of a kick, a refused start or a lost line.
#pragma once
#include "app/MessageBus.h"
#include "battle/match/MatchRules.h"

namespace battle {

class NoteBattleController;

class NoteModeRoomLink : public ClientHandler {
public:
    Ref<NoteBattleController> controller;
    int place = -1;  // from 0, once the room has ended

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPauseApp(bool isPause) override { exit.isAppHasPause |= isPause; }
    void OnRoomSyncStatus(const Shared<RoomServerData>& room) override;
    void OnRoomReadyToPlay() override;
    void OnRoomSyncBehavior(const Shared<RoomServerData>& room) override;
    void OnRoomFinish(const Shared<RoomServerData>& room) override;
    void OnPlayerWasKicked(ReasonKickOut reason) override;
    void OnRoomErrorToPlay() override;
    void OnDisconnected() override;
    static void Describe(TypeBuilder<NoteModeRoomLink>& t);

private:
    enum class Run { Loading, Waiting, CountingDown, Playing, Over };

    void OnSongParsed(bool);
    void StartPlay();
    void OnMeDie(const app::Message&);
    void Tell(app::MessageBusType news, void (NoteBattleController::*direct)()) const;
    void Halt();

    ROOM_TYPE roomType{};
    Run run = Run::Loading;
    int lastScore = 0;
    ScorePace pace;
    MatchExit exit;
};

}  // namespace battle
