/*
 * Decides whether the player is offered a choice of look, by combining A/B test membership, the
 * connection and what the session is about to play. The checks for the three tests share one gate
 * on the session's theme, mode and song. The V2 check adds a threshold on songs started or on
 * level, taken from settings that are parsed from the test's option text and then kept.
 */
#include "config/tables/ConfigABThemeSelection.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReadSetting.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace config {

using player::GlobalService;
using player::PlayerDataService;
using songs::SongTypes;

namespace {

Static<std::optional<SelectionThemeV2Config>> found;

std::string DataOf(ABName test) { return AbtestController::Instance()->GetDataOptionAb(test); }

}  // namespace

const SelectionThemeV2Config& ConfigABThemeSelection::configTheme() {
    if (!*found) {
        const auto& packaged = ConfigManager::Instance()->configsFrb->globalConfig->configSelectionThemeV2;
        *found = packaged ? *packaged : SelectionThemeV2Config();
        // Members of the test start from fresh defaults, so a key that is absent from their data
        // does not inherit the packaged value.
        if (AbtestController::IsIn(ABName::AB_THEME_SELECTION_V2)) {
            *found = SelectionThemeV2Config();
            ReadSetting("AB_THEME_SELECTION_V2", RunSelectionThemeV2Data(), **found);
        }
    }
    return **found;
}

bool ConfigABThemeSelection::RunSelectionTheme() {
    // Membership of the V2 test alone is not enough here. The V2 branch checks the connection
    // itself, so being offline refuses both branches.
    return AbtestController::IsIn(ABName::AB_THEME_SELECTION) &&
           (RunSelectionThemeV2() || (HasInternet() && RunOnlySongListAndThemeDefault()));
}

bool ConfigABThemeSelection::RunSelectionThemeV2() {
    if (!HasInternet() || !AbtestController::IsIn(ABName::AB_THEME_SELECTION_V2) || !RunOnlySongListAndThemeDefault())
        return false;
    const auto& from = configTheme();
    // A levelX of -1 leaves the decision to the song count. Otherwise songStartX must be -1:
    // levelX 5 with songStartX -1 refuses level 4 and accepts level 5, while levelX 5 with
    // songStartX 2 refuses everyone.
    if (from.levelX == -1) return GlobalService::Instance()->GetSongStartTotal(false) >= from.songStartX;
    return from.songStartX == -1 && PlayerDataService::Instance()->GetPlayerData()->Level() >= from.levelX;
}

bool ConfigABThemeSelection::RunSelectionThemeTiles() {
    return AbtestController::IsIn(ABName::AB_THEME_TILES_SELECTION) && RunOnlySongListAndThemeDefault();
}

std::string ConfigABThemeSelection::RunSelectionThemeData() { return DataOf(ABName::AB_THEME_SELECTION); }
std::string ConfigABThemeSelection::RunSelectionThemeV2Data() { return DataOf(ABName::AB_THEME_SELECTION_V2); }
std::string ConfigABThemeSelection::RunSelectionThemeTilesData() { return DataOf(ABName::AB_THEME_TILES_SELECTION); }

bool ConfigABThemeSelection::HasInternet() { return Device().IsOnline(); }

bool ConfigABThemeSelection::RunOnlySongListAndThemeDefault() {
    const auto session = GlobalService::Instance();
    const auto theme = Lower(session->actionPhaseThemes);
    if (theme != "default" && theme != "effect_01") return false;
    if (session->PlayMode() == player::GAME_PLAY_MODE::TRIALTHEMES || session->IsChallengeMode()) return false;
    const auto song = session->CurrentSongPlay();
    // Without a current song the type is NONE, which passes the check below.
    const auto type = song ? song->Types_S() : SongTypes::NONE;
    return type != SongTypes::PACK_POPULAR && type != SongTypes::PACK_POPULAR_NOR;
}

}  // namespace config
