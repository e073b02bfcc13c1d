/*
 * Creates the configuration records, reads some settings on demand and passes a change of tab on
 * to the session and the scene manager. The song of the day and the song suggestion are parsed at
 * the first request and then kept. That request therefore has to come after the remote settings
 * are loaded and, for the suggestion, after the tests are assigned; later changes are not seen.
 * Text that cannot be used is logged, and the caller still gets an object.
 */
#include "config/ConfigManager.h"

#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/MenuConfig.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "ui/navigation/SceneManager.h"

namespace config {

using navigation::MergeSceneType;
using navigation::SceneLocationForAnalytics;

ConfigManager::ConfigManager()
    : configs(MakeShared<GameConfigModel>()),
      configsFrb(MakeShared<GameConfigFirebase>()),
      versionsData(MakeShared<GameVersionModel>()),
      spinoffConfig(MakeShared<GameSpinoffConfig>()),
      ConfigSongDataSummary(MakeShared<songs::ConfigSongDataSummary>()),
      CosmeticsShop(MakeShared<ConfigCosmeticsShop>()) {}

ConfigManager::~ConfigManager() = default;

void ConfigManager::OnStart() {
    const auto path = Files::Packaged("LongNoteAhap.json");
    // A missing file does not stop the start: it is logged and the default text stays empty.
    if (path.empty()) {
        Log::Info("xxx no file: LongNoteAhap.json");
    } else {
        longNoteDefaultAHAP = Files::Read(path).bytes;
    }
}

const ABTestSongOfTheDay& ConfigManager::configSOTD() {
    if (!songOfTheDay) {
        songOfTheDay = MakeShared<ABTestSongOfTheDay>();
        std::string problem;
        const auto& text = configsFrb->sotd_config;
        if (!text.empty() && !ReadRecord(text, *songOfTheDay, {.problem = &problem}))
            app::LogV2::LogError("Cant parse SOTD config " + problem);
    }
    return *songOfTheDay;
}

const SongSuggestionOption& ConfigManager::SongSuggestionOption() {
    if (songSuggestionOption) return *songSuggestionOption;
    // The namespace is needed because inside the class the plain name means this method.
    songSuggestionOption = MakeShared<config::SongSuggestionOption>();
    if (!AbtestController::IsIn(ABName::AB_SONG_SUGGESTION)) return *songSuggestionOption;

    const auto data = AbtestController::Instance()->GetDataOptionAb(ABName::AB_SONG_SUGGESTION);
    // The data read "kind;number" with an optional third part for the list's address.
    // "Ab_removelevel;5" sets that kind and 5; a number that cannot be parsed becomes 0, and an
    // unknown kind leaves the default while the player still counts as in the test.
    const auto parts = Split(data, ';');
    if (parts.size() < 2) {
        app::LogV2::LogError("Fail to parse data SongSuggestion " + data);
        return *songSuggestionOption;
    }
    auto& option = *songSuggestionOption;
    option.isInAbtest = true;
    if (parts[0] == "Ab_removelevel") option.optionSuggest = SuggestionOption::Ab_removelevel;
    if (parts[0] == "Ab_removecomplete") option.optionSuggest = SuggestionOption::Ab_removecomplete;
    option.numberSongSuggest = ParseInt(parts[1]).value_or(0);
    if (parts.size() == 3) option.urlSongList = parts[2];
    return option;
}

bool ConfigManager::UseLongNoteHaptic() {
    return isLongNoteHapticSupport && AbtestController::IsIn(ABName::AB_LONG_NOTE_HAPTIC);
}

bool ConfigManager::GetEffectAudio() {
    constexpr const char* Drawn = "EffectAudioPitchGameplay";
    // A configured value other than -1 decides for everyone and leaves the stored draw untouched,
    // so the draw counts again once the value returns to -1.
    if (configs->abTestChangePitchGameplay != -1) return configs->abTestChangePitchGameplay == 0;
    // Stores 1 with the configured chance, and a stored 1 makes the answer false: at 30 percent, a
    // draw of 12 stores 1 and a draw of 45 stores 0. Changing the percentage later does not move a
    // player who has been drawn.
    if (!Settings::Has(Drawn)) Settings::SetInt(Drawn, Random::Int(0, 100) < configs->abTestChangePitchGameplayPercent);
    return Settings::GetInt(Drawn, -1) == 0;
}

void ConfigManager::SetCurrentSceneType(MergeSceneType type) {
    struct Place {
        MergeSceneType tab;
        const char* playType;
        SceneLocationForAnalytics location;
    };
    // HOME has to stay fifth, because places[4] is what an unlisted tab falls back to. The play
    // types are more than labels: "battle_mode" is expected to hold the score multiplier at 1.
    static constexpr Place places[] = {
        {MergeSceneType::ONLINE, "battle_mode", SceneLocationForAnalytics::battle_mode},
        {MergeSceneType::DISCOVERY, "discovery", SceneLocationForAnalytics::discovery},
        {MergeSceneType::QUEST, "mission", SceneLocationForAnalytics::mission},
        {MergeSceneType::COSMETIC_SHOP, "shop", SceneLocationForAnalytics::shop},
        {MergeSceneType::HOME, "home", SceneLocationForAnalytics::home},
    };
    // Keeps the tab as given, even an unlisted one for which session and analytics are told
    // "home".
    currentSceneType = type;
    const auto found = std::ranges::find(places, type, &Place::tab);
    const auto& place = found == std::end(places) ? places[4] : *found;
    // Either singleton may be absent, so each is tested and told independently of the other.
    if (const auto session = player::GlobalService::Instance()) session->CurrentSongPlayType = place.playType;
    if (const auto scenes = navigation::SceneManager::Instance()) scenes->SetSceneLocation(place.location);
}

void ConfigManager::Describe(TypeBuilder<ConfigManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ConfigManager);

}  // namespace config
