// What the records of the feature flags answer about themselves.
#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/ReportFlags.h"
#include "config/flags/TileFlags.h"
#include "engine/base/Text.h"

namespace config {

namespace {

// The one form in which theme ids are compared: " kdh " and "Kdh" both become "KDH".
std::string ThemeId(std::string_view text) { return Upper(Trim(text)); }

bool Lists(const std::vector<std::string>& themes, std::string_view themeId) {
    const auto id = ThemeId(themeId);
    // ThemeId is applied to each entry during the count, so the lists may keep their ids as they
    // were typed. An id that is blank after trimming matches nothing, not even a blank entry.
    return !id.empty() && std::ranges::count(themes, id, ThemeId);
}

}  // namespace

bool ExcludedThemesConfig::IsThemeExcluded(std::string_view themeId) const { return Lists(ExcludedThemeIds, themeId); }

std::vector<std::string> ExcludedThemesConfig::FilterExcludedThemes(const std::vector<std::string>& themeIds) const {
    auto left = themeIds;
    std::erase_if(left, [this](const std::string& id) { return IsThemeExcluded(id); });
    return left;
}

bool FeverModeConfig::IsThemeExcluded(std::string_view themeId) const { return Lists(ExcludedThemeIds, themeId); }

std::string ForcedThemeConfig::TryGetForcedTheme(const std::string& songID, const std::string& currentThemeID) const {
    const auto forced = ThemeId(ForcedSongs.Get(songID));
    // A forced theme comes back trimmed and in capitals, the current one exactly as it was passed.
    return forced.empty() ? currentThemeID : forced;
}

std::string SongPromoteData::ToText() const {
    return "country code: " + CountryCode + " | songIds: " + Join(SongIds, ",");
}

std::string SongPromotionConfig::ToText() const {
    auto text = Format("[SongPromotion] promotion start position: {0} \npromote song list URL: {1} \nPromotion datas: ",
                       Position, PromoteSongListURL);
    // The line break goes before each entry, so the text does not end with an empty line.
    for (const auto& data : SongPromoteDatas) text += "\n" + data.ToText();
    return text;
}

std::vector<int> AccuracyTextConfig::GetStreakPerfectValidated() const {
    // An empty list means these five steps; a filled one is passed on as it is.
    return StreakPerfect.empty() ? std::vector{10, 20, 50, 100, 200} : StreakPerfect;
}

bool BannerConfig::IsPlacementEnabled(Placement placement) const { return std::ranges::count(Placements, placement); }

std::vector<std::string> LeaderboardConfig::ActiveTab() const {
    std::vector<std::string> tabs;
    for (const auto& tab : EnableTab) tabs.push_back(Lower(tab));
    return tabs;
}

// Only the configured names are put in lower case, so callers must pass tabName that way: "global"
// finds "Global", "GLOBAL" does not.
bool LeaderboardConfig::IsTabActive(std::string_view tabName) const { return std::ranges::count(ActiveTab(), tabName); }

int SongPackRewardConfig::GetAmountSongOffer(int numDay) const {
    if (amountSongsOffer.empty()) return 0;
    // Entry 0 doubles as the answer for days without an entry of their own: with {1, 4}, day 1
    // gives 4, while 0, -3 and 2 give 1.
    const bool hasDay = numDay > 0 && numDay < static_cast<int>(amountSongsOffer.size());
    return amountSongsOffer[hasDay ? numDay : 0];
}

bool SpamNoteConfig::IsZODSongs(std::string_view actionPhaseTheme) {
    static constexpr std::string_view themes[] = {"ZOD", "ZOD2", "ZOD3", "SAJA", "SAJA2", "SAJA3"};
    // Case does not matter, but spaces do, as nothing is trimmed here: "zod2" matches and " zod"
    // does not.
    return std::ranges::count(themes, Upper(actionPhaseTheme));
}

}  // namespace config
