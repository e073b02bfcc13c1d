/*
 * Settles the player's smoothness option and turns a position on the board into a volume. The
 * option comes from memory, a share of 100, the saved draw or a new draw, in that order. Volumes
 * are copied from the config on first use and blended between neighbouring places.
 */
#include "config/ABSmoothnessManager.h"

#include "app/LogV2.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"

namespace config {

SmoothnessOption ABSmoothnessManager::GetCurrOptionSmoothness() {
    constexpr const char* Drawn = "AB_ABSmoothness";
    if (currOption != SmoothnessOption::NONE) return currOption;
    const auto& shares = ConfigManager::Instance()->configs->listABSmooth;
    // A share of exactly 100 wins without a draw and goes before a saved one: {0, 100, 0} gives
    // OPTION_1. It isn't saved.
    if (const auto certain = std::ranges::find(shares, 100); certain != shares.end())
        return currOption = static_cast<SmoothnessOption>(certain - shares.begin());
    if (!Settings::Has(Drawn)) {
        const auto drawn = ABTestManager::DrawByPercent(shares);
        // Neither kept nor saved, so the next call draws again.
        if (!drawn) return SmoothnessOption::CURRENT;
        Settings::SetInt(Drawn, *drawn);
    }
    return currOption = static_cast<SmoothnessOption>(Settings::GetInt(Drawn));
}

// Lasts for this run, as it isn't saved; -1 makes the next question settle the option afresh.
void ABSmoothnessManager::GMSetSmooth(int op) {
    currOption = static_cast<SmoothnessOption>(op);
    app::LogV2::Log(app::LogV2Type::AB_TEST, Format("Game smooth change {0}", op));
}

const std::vector<float>& ABSmoothnessManager::GetConfigVolume() {
    if (listVolumeOP2.empty()) listVolumeOP2 = ConfigManager::Instance()->configs->listVolumeOP2;
    return listVolumeOP2;
}

float ABSmoothnessManager::VolumeAt(int index) {
    const auto& volumes = GetConfigVolume();
    // Without a list the volume is full; otherwise an index past the end takes the last volume.
    return volumes.empty() ? 1 : volumes[Clamp(index, 0, static_cast<int>(volumes.size()) - 1)];
}

float ABSmoothnessManager::GetRealVolume(float pos) {
    const auto& places = listChangeVolume;
    // Written as a negation so that NaN ends here too and never reaches the search below.
    if (!(pos < places.back())) return VolumeAt(INT32_MAX);
    if (pos < places.front()) return VolumeAt(0);
    // The last place at or below `pos`; the checks above keep i + 1 in range, provided the places
    // ascend. For 9.3 it is 1, the place 9.25, and the blend goes 0.2 of the way to the next
    // louder volume.
    const int i = static_cast<int>(std::ranges::upper_bound(places, pos) - places.begin()) - 1;
    return Lerp(VolumeAt(i), GetTheNextVolume(i), InverseLerp(places[i], places[i + 1], pos));
}

// With volumes {0.2, 0.5, 0.8}, index 1 gives 0.8 and index 2 gives 1.
float ABSmoothnessManager::GetTheNextVolume(int index) {
    const float own = VolumeAt(index);
    float next = 1;
    for (const float volume : GetConfigVolume())
        if (volume > own) next = std::min(next, volume);
    return next;
}

void ABSmoothnessManager::Describe(TypeBuilder<ABSmoothnessManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ABSmoothnessManager);

}  // namespace config
