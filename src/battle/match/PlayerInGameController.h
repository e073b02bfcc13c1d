// The badges above the board, the leader's first. Whoever runs the match calls Setup at the countdown and Refresh at
// each new score; emoticons it hears by itself. When a watched player falls, it moves the view to one who still runs.
#pragma once
#include "battle/client/ClientHandler.h"

namespace app {
struct Message;
}

namespace battle {

class PlayerInGame;

class PlayerInGameController : public ClientHandler {
public:
    std::vector<Ref<PlayerInGame>> listItem;

    void Setup();
    void Refresh();

    void OnEnable() override;
    void OnDisable() override;
    void OnRoomEmo(const std::string& sid, int emoIdx) override;
    void OnRoomFinish(const Shared<RoomServerData>&) override { isRoomFinish = true; }
    static void Describe(TypeBuilder<PlayerInGameController>& t);

private:
    void OnFakeDie(const app::Message&);

    std::map<std::string, int> LastRank;  // by sid; 0 until he has been shown
    int numUserDie = 0;                   // fallen or gone
    bool isRoomFinish = false;
};

}  // namespace battle
