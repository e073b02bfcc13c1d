// Explains missions to who sees them for the first time. Stub: missions are switched off, and nothing opens.
#pragma once
#include "player/Room.h"

namespace player {

class QuestInfoPopup {
public:
    static void Show() {}
};

}  // namespace player
