// The result of a duel, a panel of its scene (the template "battle/result"). The board's room client sets it up when
// the own run is over, refreshes it while the others play on, and finishes it with the own place.
//
// It books the duel once, at the room's end or on any way out before: win or loss, and of a quick match the rating. The
// season's points come with the final result only. Its ways out are in ...Ways.cpp, its song in ...Song.cpp.
#pragma once
#include "app/MessageBus.h"
#include "battle/client/ClientHandler.h"
#include "battle/results/BattleRating.h"
#include "battle/results/ResultSongShardSystem.h"

namespace engine {
class RectTransform;
}
namespace navigation {
class MoveTextBox;
}

namespace battle {

class OnlineHandleManager;
class ResultOnlineItemView;

class ResultOnlineControllerSyncOp3 : public ClientHandler {
public:
    [[clang::no_destroy]] static inline Event<const std::string&> OnResultUIShow;

    std::vector<Ref<ResultOnlineItemView>> listItem;  // the first place first
    Ref<Label> lbStatusGame, lbPlace, songLable, lbprice, lbTitle;
    Ref<SceneObject> runningScoreObj, finishObj;
    Ref<navigation::MoveTextBox> songName, authorName;
    Ref<RectTransform> replayRect;
    Ref<SceneObject> btnClose, btnShare, textReplay, textRematch, favoriteObj;
    Ref<SceneObject> songObj, buySongObj, playSongObj, ruby, coin;
    Ref<OnlineHandleManager> olnController;  // without one it closes the connection itself
    ResultSongShardComponent resultSongShardComp;

    bool isSetup = false;
    bool isFinishRoom = false;
    int position = 0;  // the own final place, from 1
    int score = 0;
    Shared<ResultSongShardSystem> shards;  // from Init on

    // ---- for the board

    void Setup();
    void RefreshUI();
    // For a room that has finished, when OnFinish comes later: whoever asks for a replay meanwhile empties its scores.
    void KeepFinalScores(const RoomServerData& room);
    void OnFinish(int meIndex);
    void Init(int index);  // the shards, for the own place from 0
    void SaveSong();
    bool CanBack() const { return btnClose->IsActiveInScene(); }
    // After half a second: a new quick match, or the list of rooms.
    static Routine DelayReconnectSocket(MutiplayerMode mode);

    // ---- buttons

    void CloseResult();
    void OnReplay();
    void PlaySongWithNormal();
    void InitSongInfo();
    void BuySong();
    void ToggleFavorite();
    void ShareScreenShot();
    void UpdateProgress1st();
    void ShowUnlockPopup();
    void OnCliCkPlaySongShard();
    void OnClickCloseUnlockShard() { resultSongShardComp.PopupUnlock->SetActive(false); }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<ResultOnlineControllerSyncOp3>& t);

private:
    using Song = Shared<songs::ConfigSongDataItem>;

    Shared<RoomServerData> ShownRoom() const { return finalRoom ? finalRoom : Room(); }
    Standings Players() const;  // as many as there are rows
    bool IsCustomRoom() const { return roomType == ROOM_TYPE::NORMAL; }
    app::MessageBus::Listeners Listeners();
    void OnFirstEnable();
    void LogSongEnd();
    void ArrangeRows();
    void ShowFinalRows();
    void ShowQuestHint();
    void OnCloseBattleRankingTut(const app::Message&) { ShowQuestHint(); }

    void OnProgressRecordWinLose(Callback<> then = {});
    bool LeavesOthersBehind(const Standings& players) const;
    void ShowPopUpLeave(Callback<> leave);
    void RecordAndSaveDataOnline(const Standings& players);
    void SendProfile(bool all);
    void OnSignedIn(const app::Message&);
    void AddRankPoint();

    bool Leave();  // closes the connection; false when he is on his way already
    void PlayAgain();
    void OnJoinedAgain(ResponseType code);
    void DisconnectMasterIfThrow();
    void GoToGame();

    static Song PlayedSong();
    void ResetStatusSong();
    bool BuyWithDiamonds();
    bool BuyWithCoins();

    ROOM_TYPE roomType{};
    std::string room_id, ownSid;  // both outlast the connection
    Shared<RoomServerData> finalRoom;
    Song song;
    bool firstTimeEnable = true;
    bool cacheFavorite = false;
    bool abtestRankIntro = false;
    bool isRankReplayClicked = false;
    bool recorded = false;
    bool rankPointSubmitted = false;
    bool isLeaving = false;
    double lastNews = 0;  // of the others' play, by Time::Real
};

}  // namespace battle
