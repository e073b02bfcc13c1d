#include "gameplay/effects/HapticFeedbackController.h"

#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void HapticFeedbackController::TileHaptic() {
    const auto core = GamePlayCore::Instance();
    if (!core || !core->isInSpectatorMode) Haptic(HapticTypes::LightImpact);
}

void HapticFeedbackController::Haptic(HapticTypes type) {
    if (type != HapticTypes::None) Haptics::Current().Play(type);
}

// Both lists have the same members with the same numbers.
std::optional<HapticTypes> HapticFeedbackController::GetMMHapticTypes(config::HapticTypeConfig type) {
    const auto same = static_cast<HapticTypes>(type);
    if (same < HapticTypes::Selection || same > HapticTypes::None) return {};
    return same;
}

}  // namespace gameplay
