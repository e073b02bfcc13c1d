// The older experiments, which draw an option of their own from weights in the game's settings.
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"

namespace config {

namespace {

// The settings must be loaded before an experiment runs, since the pointer is followed at once.
const GameConfigModel& ExperimentSettings() { return *ConfigManager::Instance()->configs; }
bool IsNewToExperiments() { return player::GlobalService::Instance()->IsNewUser(); }

void SaveOption(std::string_view key, int option) {
    Settings::SetInt(key, option);
    Settings::Flush();
}

}  // namespace

std::optional<int> ABTestManager::DrawByPercent(const std::vector<int>& shares) {
    // With shares {30, 50}, a draw of 45 falls to 15 and then -35, giving option 1; a draw of 85
    // ends at 5, giving none. The 64 bits keep extreme shares from overflowing the subtraction.
    std::int64_t left = Random::Int(0, 100);
    for (int i = 0; i < std::ssize(shares); ++i)
        if ((left -= shares[i]) < 0) return i;
    return {};
}

// Without a weight above 100 this is a plain draw and `changed` stays false, even if the weights
// are new. A weight of exactly 100 doesn't force its index.
int ABTestManager::GetIndexRandom(const std::vector<int>& weights, std::string_view keyVersion, bool& changed) {
    changed = false;
    const auto forced = std::ranges::find_if(weights, [](int weight) { return weight > 100; });
    if (forced == weights.end()) return AbtestController::GetIndexRandom(weights);

    std::string version;
    // The weights joined as text serve as their version: {0, 101} becomes "0101". It is saved at
    // once, so a second call with the same weights reports no change.
    for (const int weight : weights) version += ToText(weight);
    changed = Settings::GetText(keyVersion) != version;
    if (changed) Settings::SetText(keyVersion, version);
    return static_cast<int>(forced - weights.begin());
}

void ABTestManager::ABThemes() {
    constexpr const char* Saved = "AB_TEST_THEMES";
    // A theme fixed by the settings goes before the saved one and isn't saved, so the earlier draw
    // counts again once the setting returns to -1.
    if (const int fixed = ExperimentSettings().defaultThemes; fixed != -1) {
        currThemes = fixed;
        return;
    }
    AbtestController::DebugInfo(Format("currThemes {0}", currThemes));
    currThemes = Settings::GetInt(Saved, currThemes);
    // Only a saved 2 or 3 is final; with another saved option, each call draws again.
    if (Settings::Has(Saved) && (currThemes == 2 || currThemes == 3)) return;
    const auto drawn = DrawByPercent(ExperimentSettings().abTestPercent_Aug2Themes);
    if (!drawn) return;
    SaveOption(Saved, currThemes = *drawn);
    // Follows a 0 drawn here, not one fixed by the settings.
    if (currThemes == 0) ABtestmultibtnHome();
}

// Draws and overwrites the saved index at each call, whether or not the weights are new.
void ABTestManager::ABtestmultibtnHome() {
    bool changed;
    const int index = GetIndexRandom(ExperimentSettings().listPercenABTestBtnPlayHome, "ABtestmultibtnHome", changed);
    AbtestController::DebugInfo(Format("ABtestmultibtnHome index {0}", index));
    SaveOption("CACHE_AB_TEST_BTNPLAYHOME", index);
}

void ABTestManager::CheckABtestOnBoardingSonglist() {
    bool changed;
    const int index = GetIndexRandom(ExperimentSettings().listPercenABTestOnBoardingSonglist,
                                     "CheckABtestOnBoardingSonglist", changed);
    // Players who aren't new take part only when a forced weight comes with a new version, and
    // then once for that version.
    if (!changed && !IsNewToExperiments()) return;
    AbtestController::DebugInfo(Format("CheckABtestOnBoardingSonglist index {0}", index));
    // Other indexes leave the saved value untouched.
    if (index == 1) SaveOption("TUTORIAL_BUY_PREMIUM_SONG", 0);
}

void ABTestManager::ABShop_Sep_1() {
    constexpr const char* Saved = "SEP1_AB_SHOP";
    const int share = ExperimentSettings().percentShop;
    // A share outside 0 to 100 acts as a switch: -1 gives option 0 and 101 gives option 1. Neither
    // is saved, so a saved draw applies again when the share returns to the range.
    if (share < 0 || share > 100) {
        currShopOption = share > 100;
    } else if (Settings::Has(Saved)) {
        currShopOption = Settings::GetInt(Saved);
    } else {
        // Players who aren't new get 0 without a draw or an analytics event, and it is saved, so
        // they keep it after a later change of share.
        currShopOption = IsNewToExperiments() && Random::Int(0, 100) < share;
        if (IsNewToExperiments())
            analytics::AnalyticsHelper::LogNormalAnalytic(currShopOption ? "ab_shop_with_shop" : "ab_shop_current");
        SaveOption(Saved, currShopOption);
    }
}

void ABTestManager::CheckABtestConfigSep1() {
    constexpr const char* SavedLink = "CACHE_AB_TEST_CONFIG_LINKSep1";
    const auto& settings = ExperimentSettings();
    // The saved link marks the song config this has already run for; a new link lets it run again.
    if (Settings::GetText(SavedLink) == settings.ConfigSongData_Link || settings.listPercenABTestConfigSong2.empty())
        return;
    bool changed;
    const int index = GetIndexRandom(settings.listPercenABTestConfigSong2, "CheckABtestConfigSep1", changed);
    // Leaves before the link is saved, so the next call tries again.
    if (!changed && !IsNewToExperiments()) return;

    const auto& links = settings.listConfigSong2;
    // The '#' changes only the logged text; the index is saved either way. The bound matters
    // because there may be more weights than links.
    const bool isSkipped = index < std::ssize(links) && links[index].find('#') != std::string::npos;
    app::LogV2::LogError(app::LogV2Type::AB_TEST,
                         isSkipped ? "Skip song URL abtest" : Format("config songdata AB test error {0}", index));
    Settings::SetText(SavedLink, settings.ConfigSongData_Link);
    SaveOption("CACHE_AB_TEST_CONFIG_SONGSep1", index);
    GameSettingInitial::Instance()->SaveGameConfigData();
}

}  // namespace config
