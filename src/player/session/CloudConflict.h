// Whether the player is still asked which copy of his profile counts, the cloud's or the device's. Nothing is uploaded
// meanwhile, also after a restart, for an upload would answer unasked. Whoever ends the question says so.
#pragma once
#include "engine/data/Settings.h"
#include "player/Room.h"

namespace player {

class CloudConflict {
public:
    static bool IsOpen() { return Settings::GetInt(Key, 0) != 0; }
    static void SetOpen(bool isOpen) {
        Settings::SetInt(Key, isOpen);
        Settings::Flush();
    }

private:
    static constexpr auto Key = "CLOUD_CONFLICT_IS_OPEN";
};

}  // namespace player
