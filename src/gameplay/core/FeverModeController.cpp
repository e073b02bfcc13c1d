/*
 * Switches a fever state on and off by the streak it is given, with a color message and background
 * particles to show it. OnCreate reads the player's variant; after that CheckFeverModeCondition
 * compares each streak with the threshold. For variants with the slice animation it returns at
 * once, so they neither start nor stop the state through it.
 */
#include "gameplay/core/FeverModeController.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/AbtestController.h"
#include "engine/base/Text.h"
#include "engine/draw/ParticleSystem.h"
#include "player/session/GlobalService.h"

namespace gameplay {

// As in "30|on".
std::optional<FeverModeController::Variant> FeverModeController::VariantOfPlayer() {
    const auto data = config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_FEVER_MODE5);
    const auto parts = Split(data, '|');
    if (parts.size() != 2) return {};
    // "45|on" gives 45 and true; a first part that cannot be parsed gives 30, and a second part
    // other than "on" gives false.
    return Variant{.numKeepCombo = ParseInt(parts[0]).value_or(30), .needSliceAnim = parts[1] == "on"};
}

void FeverModeController::OnCreate() {
    enable = config::AbtestController::IsIn(config::ABName::AB_FEVER_MODE5);
    const auto variant = VariantOfPlayer();
    // Without a variant the threshold already set on the component stays in force.
    if (!variant) return;
    numKeepCombo = variant->numKeepCombo;
    needSliceAnim = variant->needSliceAnim;
}

void FeverModeController::CheckFeverModeCondition(int streakPerfect) {
    if (!enable || needSliceAnim) return;
    if (isInfeverMode) {
        if (streakPerfect <= numKeepCombo) StopFever();
    } else if (streakPerfect >= numKeepCombo) {
        StartFever();
    }
}

void FeverModeController::StartFever() {
    isInfeverMode = true;
    // Kept for the analytics event that StopFever sends.
    timeStart = static_cast<float>(Time::Real());
    app::MessageBus::Announce({app::MessageBusType::FeverModeColor, GetCurrentColor()});
    ShowParticles(true);
}

void FeverModeController::StopFever() {
    analytics::AnalyticsHelper::LogFeverEvent(timeStart);
    isInfeverMode = false;
    app::MessageBus::Announce({app::MessageBusType::FeverModeColor, Color::White});
    ShowParticles(false);
}

// Moods bring their own.
void FeverModeController::ShowParticles(bool on) {
    if (player::GlobalService::Instance()->IsMoodChangeAvailable()) return;
    for (const auto& particles : bgParticles)
        if (particles) on ? particles->Play() : particles->Stop();
}

void FeverModeController::UpdatePhaseColor(int phase) {
    // With 4 colors phase 6 becomes 3. The inner max keeps the upper bound from falling below the
    // lower one when the list is empty.
    curColor = std::clamp(phase, 0, std::max(static_cast<int>(changeColor.size()) - 1, 0));
}

Color FeverModeController::ColorAt(int phase) const {
    // An empty list gives white, and a negative phase takes the first color.
    return changeColor.empty() ? Color::White : changeColor[static_cast<std::size_t>(std::max(phase, 0))];
}

void FeverModeController::Describe(TypeBuilder<FeverModeController>& t) {
    t.Base<Component>();
    t.Fields<&FeverModeController::numKeepCombo, &FeverModeController::changeColor,
             &FeverModeController::bgParticles>();
}
REGISTER_COMPONENT(FeverModeController);

}  // namespace gameplay
