// What every board of a duel does alike, whichever kind of tiles it has: the pace of its scores, the own place, its
// shards, and the boxes that lead out when the room is lost.
#pragma once
#include "battle/client/ClientHandler.h"

namespace battle {

class ResultOnlineControllerSyncOp3;

// Lets scores out at one for each 0.35 s. Quiet time is saved up, without a limit.
class ScorePace {
public:
    static constexpr float MAX_TIME_SYNC_SCORE = 0.35f;

    void MarkChanged() { startSendingSync = true; }
    // Once a frame. True: send the score now.
    bool Step(float seconds);

private:
    float lastSync = MAX_TIME_SYNC_SCORE;
    bool startSendingSync = false;
};

// From 0; the number of players for one who is not in the room.
int PlaceIn(const RoomServerData& room, std::string_view sid);

// A match that begins counts for the missions.
void CountMatchForMissions(ROOM_TYPE roomType);

// How many shards he has won today, in the profile; a new day begins at 0.
int& ShardsOfToday();

// Adds the shards of that place to the profile, as far as the day's limit goes. False when the limit has been reached,
// or no song is left to win.
bool AddShardsOfPlace(int index);
// That, where the room and the settings pay any; the result is told before and after.
void RewardShard(ResultOnlineControllerSyncOp3& result, ROOM_TYPE roomType, int index);

// The box of a kick, a refused start or a lost line; only the first of them is shown. The board's room client holds
// it, stops its own board, and calls it from its hooks.
class MatchExit {
public:
    bool isRoomFinish = false;
    bool isAppHasPause = false;
    bool noNeedToCallBackToMM = false;  // a box leads out already

    void OnKicked(const Ref<ClientHandler>& client, ROOM_TYPE roomType, ReasonKickOut reason);
    void OnErrorToPlay(const Ref<ClientHandler>& client, ROOM_TYPE roomType);
    // Closes the connection.
    void OnDisconnected(const Ref<ClientHandler>& client);

    // He still runs, or leads.
    static bool CanBackupRuby(const ClientHandler& client);

private:
    enum class Excuse { None = -1, Plain = 1, Rare = 2 };
    Excuse ChooseExcuse(const ClientHandler& client) const;
    static void TellLostLine(Excuse showError, bool hasInternet);
};

}  // namespace battle
