// A change of level as a line for the log.
#pragma once
#include "engine/base/Format.h"
#include "player/PlayModes.h"

namespace player {

inline std::string TextOf(const LevelUpVFXData& data) {
    return Format("[LevelUpVFX] VFX Data: oldLevel: {0} | newLevel: {1} | isInQueue: {2}", data.OldLevel, data.NewLevel,
                  data.IsInQueue);
}

}  // namespace player
