// The quests of the day, which gameplay reports its scores and hits to. Stub: no day has any.
#pragma once
#include "app/Singletons.h"
#include "player/Room.h"

namespace player {

class DailyQuestService : public app::plain::Singleton<DailyQuestService> {
public:
    static inline Static<int> songPlayedEachSession;

    void Init() {}
    bool OnClaim(int) { return false; }
    int GetRubyReward(int) const { return 0; }
    int GetExpReward(int) const { return 0; }
    void ResetSession() {}
    void Save() {}
    void ForceSave() {}
    bool IsActiveABTestSong() const { return false; }
};

}  // namespace player
