// The player's place in the battle seasons, and the avatar and frame that he has won there.
// Stub: there are no seasons yet, so he has no rank and wears the default avatar.
#pragma once
#include "app/Singletons.h"
#include "config/GameConst.h"
#include "engine/data/WebRequest.h"
#include "rankings/Room.h"

namespace rankings {

class APIRankingController : public app::MonoSingleton<APIRankingController> {
public:
    int GetLastRank() { return 0; }
    std::string Avatar() { return {}; }
    std::string Frame() { return {}; }
    std::string SubFrame() { return {}; }
    static std::string GetUrlAvatar(const std::string& id) {
        return Format(config::GameConst::formatAvatar(), "Common", EscapeUrl(id));
    }
};

}  // namespace rankings
