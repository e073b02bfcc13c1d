/*
 * Decides whether a vibration is played and of which type. TileHaptic picks the type, from the
 * variant if the player is in one and otherwise from the stored setting, and hands it to Haptic,
 * where the player's switch has the last word. The variant is looked up at the first tile and kept
 * in the instance.
 */
#include "gameplay/effects/HapticFeedbackController.h"

#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/flags/TileFlags.h"
#include "engine/data/Settings.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/session/GlobalService.h"

namespace gameplay {

namespace {

// Gives nothing for a name that the enum lacks, so each caller chooses its own fallback.
std::optional<HapticTypes> TypeByName(std::string_view name) {
    const auto number = TypeOf<HapticTypes>().NumberOf(name);
    return number ? std::optional(static_cast<HapticTypes>(*number)) : std::nullopt;
}

HapticTypes PlayersSetting() { return player::GlobalService::Instance()->UserHapticSetting(); }

// Who has never touched the switch has nothing stored, and still feels what a lamp or a variant brings of its own.
bool IsSwitchedOff() { return Settings::GetText("USER_HAPTIC_SETTING") == ToText(HapticTypes::None); }

}  // namespace

bool HapticFeedbackController::IsActiveHapticTile() {
    if (_activeHapticOption == Unknown) {
        const auto tests = config::AbtestController::Instance();
        _activeHapticOption = tests->GetOptionAb(config::ABName::AB_HAPTIC_TILE);
        // If the variant's text names no type, the player's setting of this moment is kept in its
        // place; a later change of the setting does not reach HapticConfig.
        HapticConfig = TypeByName(tests->GetDataOptionAb(config::ABName::AB_HAPTIC_TILE)).value_or(PlayersSetting());
    }
    return _activeHapticOption >= 0;
}

void HapticFeedbackController::TileHaptic() {
    const auto core = GamePlayCore::Instance();
    // Without a core there is no run to watch, so the vibration goes ahead.
    if (!core || !core->isInSpectatorMode) Haptic(IsActiveHapticTile() ? HapticConfig : PlayersSetting());
}

void HapticFeedbackController::Haptic(HapticTypes type) {
    if (type != HapticTypes::None && !IsSwitchedOff()) Haptics::Current().Play(type);
}

// The two enums are matched by the names of their values, not by their numbers, so renaming a
// value in one of them breaks the match.
std::optional<HapticTypes> HapticFeedbackController::GetMMHapticTypes(config::HapticTypeConfig type) {
    const auto name = ToText(type);
    const auto same = TypeByName(name);
    if (!same)
        app::LogV2::LogError("[HapticFeedbackController] Can't parse enum value " + name + " to a type of vibration");
    return same;
}

}  // namespace gameplay
