// Runs a match on the board of tiles, from "ready" to the result:
//
//     OnSongParsed      waiting panel          push 8    countdown, then the board starts and scores go out
//     a loss, or the    result with running    push 11   the place, its shards, the winner's effect, the final result
//     song's last pass  scores; watching       a kick, a refused start, a lost line: one box that leads out
//
// The board may be gone at any time (GamePlayOnlineCtrl::OnReleaseGameplay), so it is always asked for anew.
#pragma once
#include "battle/match/MatchRules.h"
#include "engine/motion/After.h"

namespace app {
struct Message;
}
namespace gameplay {
struct OnLoseContext;
}

namespace battle {

class CountDownController;
class PlayerInGameController;
class ResultOnlineControllerSyncOp3;
class WaittingPanelControll;

class OnlineHandleManager : public ClientHandler {
public:
    // While the winner's effect plays: a tile that he still holds earns no more, and one that he misses makes no sound.
    static inline Static<bool> isWinning{false};

    Ref<WaittingPanelControll> waittingPlayerCtrl;
    Ref<CountDownController> countdown;
    Ref<PlayerInGameController> ingameCtrl;
    Ref<ResultOnlineControllerSyncOp3> result;
    Ref<SceneObject> winEffect;
    Ref<SceneObject> backBtn, emoticonBtn;  // shown once the own run is over
    Ref<SceneObject> emoChoices;
    Ref<SceneObject> preventClick;  // keeps fingers from the board of a watched player
    bool onFinishRom = false;       // the result waits for the end of the room

    void OnSongParsed();  // the board is set up
    void SubscribeMessage();
    void UnsubscribeMessage();
    void CloseConnection();
    void ShowResult(bool show);  // false: he watches another player
    void OnKeyBack();
    void ShowEmoticon();
    void SendEmoticon(int emo);
    ROOM_TYPE GetRoomType() const { return roomType; }
    void CallSync(int gameStatus);  // a PLAYER_VIEW_STATUS; DIE reports the final score
    void OnScoreChange(int) { pace.MarkChanged(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPauseApp(bool isPause) override;
    void OnRoomSyncStatus(const Shared<RoomServerData>& room) override;
    void OnRoomReadyToPlay() override;
    void OnRoomSyncBehavior(const Shared<RoomServerData>& room) override;
    void OnRoomFinish(const Shared<RoomServerData>& room) override;
    void OnPlayerWasKicked(ReasonKickOut reason) override;
    void OnRoomErrorToPlay() override;
    void OnDisconnected() override;
    static void Describe(TypeBuilder<OnlineHandleManager>& t);

private:
    enum class Run { Loading, Waiting, CountingDown, Playing, Lost, Completed };

    void StartPlay();
    void LogCountSongStartOnline();
    void ProgressWhenGameLose(const gameplay::OnLoseContext&);
    void OnSongEnd(const app::Message&);
    void ReportEnd();
    void OnMeDie(const app::Message&);
    Routine ShowWin();
    void StopBoard();
    void ShowButtons();
    void HaltMatch();
    bool IsCustomRoom() const { return roomType == ROOM_TYPE::NORMAL; }

    ROOM_TYPE roomType{};
    Run run = Run::Loading;
    ScorePace pace;
    MatchExit exit;
    DelayedCall dying;
};

}  // namespace battle
