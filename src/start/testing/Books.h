// Keeps the books of what a player has, through restarts and kills. Each frame it sees to it that whatever gives coins
// or diamonds has happened and pays once, that whatever takes them has bought something, and that nothing else becomes
// less. A game that was killed may have forgotten its last seconds, but then all of them: the coins and what they
// bought.
//
//     Books books;
//     books.Open();            // after each start of the game
//     books.Look();            // before each end, for a frame's last act may be to open a result, which pays
//     books.wasKilled = true;  // before an end without a word
#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>

#include "engine/base/Ref.h"

namespace engine {
class Container;
}
namespace notemode {
class InGameUIControllerSyncOp3;
}

namespace app {

class Books {
public:
    void Open();
    void Look();

    bool wasKilled = false;
    bool isDiskFull = false;  // until the next start anything may be unwritten

private:
    using Things = std::map<std::string, int64_t>;

    struct Entry {
        Things things;                   // "coins", "song 4", "best stars 4"
        std::map<std::string, int> due;  // by reason: payments that may still come
        std::set<std::string> claims;    // what has paid once in this life
        bool isSaved = false;
    };

    void Begin();
    void Compare(const Things& before, const Things& after);
    void CollectClaims();

    std::deque<Entry> entries;  // the last one is now; a killed game may come back to those before it
    bool wasDiskFull = false;
    int64_t stamp = 0;
    int64_t announced = 0;  // coins, in this frame
    int songsBegun = 0;
    double diamondsDueAt = -10, revivePaidAt = -1;  // seconds of real time
    bool isWeekOpen = false, isWeekDue = false;     // the gift of the week, in the frame before
    engine::Ref<notemode::InGameUIControllerSyncOp3> noteBoard;
    engine::Ref<engine::Container> root;  // none until the game's services are there
};

}  // namespace app
