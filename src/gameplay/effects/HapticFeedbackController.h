// One-shot vibrations: of a tile that is hit, the start tile, a sample in the settings. Which kind a tile gives follows
// the player's setting, and nothing vibrates while another player's run is watched.
// A face: it gives every tile the same light pulse.
#pragma once
#include "app/Singletons.h"
#include "engine/device/Haptics.h"
#include "gameplay/Room.h"

namespace config {
enum class HapticTypeConfig : int;
}

namespace gameplay {

class HapticFeedbackController : public app::plain::Singleton<HapticFeedbackController> {
public:
    HapticTypes HapticConfig = HapticTypes::None;

    bool IsActiveHapticTile() { return false; }
    void TileHaptic();
    void Haptic(HapticTypes type);
    void PlayHaptic() { Haptic(HapticTypes::MediumImpact); }
    static std::optional<HapticTypes> GetMMHapticTypes(config::HapticTypeConfig type);
};

}  // namespace gameplay
