// One-shot vibrations: of a tile that is hit, the start tile, a sample in the settings. Which kind a tile gives follows
// the player's setting, or the variant that he tests. Nothing vibrates once the player has switched it off, nor do
// tiles while another player's run is watched.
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
    HapticTypes HapticConfig = HapticTypes::None;  // of the variant

    bool IsActiveHapticTile();  // asked once; from then on the variant stays
    void TileHaptic();
    void Haptic(HapticTypes type);
    void PlayHaptic() { Haptic(HapticTypes::MediumImpact); }
    static std::optional<HapticTypes> GetMMHapticTypes(config::HapticTypeConfig type);

private:
    static constexpr int Unknown = -2;

    int _activeHapticOption = Unknown;  // below 0: in no variant
};

}  // namespace gameplay
