#include "config/ConfigManager.h"

#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"

namespace config {

ConfigManager::ConfigManager()
    : configs(MakeShared<GameConfigModel>()),
      configsFrb(MakeShared<GameConfigFirebase>()),
      versionsData(MakeShared<GameVersionModel>()),
      spinoffConfig(MakeShared<GameSpinoffConfig>()) {}

ConfigManager::~ConfigManager() = default;

void ConfigManager::OnStart() {
    const auto path = Files::Packaged("LongNoteAhap.json");
    if (path.empty()) {
        Log::Info("xxx no file: LongNoteAhap.json");
    } else {
        longNoteDefaultAHAP = Files::Read(path).bytes;
    }
}

void ConfigManager::ClearSongData() {
    songData = nullptr;
    configOnlineSong = nullptr;
    configSongPack = nullptr;
    ConfigSongDataSummary = nullptr;
}

const ABTestSongOfTheDay& ConfigManager::configSOTD() {
    if (!songOfTheDay) {
        songOfTheDay = MakeShared<ABTestSongOfTheDay>();
        std::string problem;
        if (!ReadRecord(configsFrb->sotd_config, *songOfTheDay, {.problem = &problem}))
            app::LogV2::LogError("Cant parse SOTD config " + problem);
    }
    return *songOfTheDay;
}

const SongSuggestionOption& ConfigManager::SongSuggestionOption() {
    if (songSuggestionOption) return *songSuggestionOption;
    songSuggestionOption = MakeShared<config::SongSuggestionOption>();
    const auto tests = AbtestController::Instance();
    if (tests->GetOptionAb(ABName::AB_SONG_SUGGESTION) < 0) return *songSuggestionOption;

    const auto data = tests->GetDataOptionAb(ABName::AB_SONG_SUGGESTION);
    const auto parts = Split(data, ';');
    if (parts.size() < 2) {
        app::LogV2::LogError("Fail to parse data SongSuggestion " + data);
        return *songSuggestionOption;
    }
    auto& option = *songSuggestionOption;
    option.isInAbtest = true;
    if (parts[0] == "Ab_removelevel") option.optionSuggest = SuggestionOption::Ab_removelevel;
    if (parts[0] == "Ab_removecomplete") option.optionSuggest = SuggestionOption::Ab_removecomplete;
    option.numberSongSuggest = std::atoi(parts[1].c_str());
    if (parts.size() == 3) option.urlSongList = parts[2];
    return option;
}

bool ConfigManager::UseLongNoteHaptic() {
    return isLongNoteHapticSupport && AbtestController::Instance()->GetOptionAb(ABName::AB_LONG_NOTE_HAPTIC) >= 0;
}

bool ConfigManager::GetEffectAudio() {
    constexpr const char* Drawn = "EffectAudioPitchGameplay";
    if (configs->abTestChangePitchGameplay != -1) return configs->abTestChangePitchGameplay == 0;
    if (!Settings::Has(Drawn)) Settings::SetInt(Drawn, Random::Int(0, 100) < configs->abTestChangePitchGameplayPercent);
    return Settings::GetInt(Drawn, -1) == 0;
}

void ConfigManager::SetCurrentSceneType(navigation::MergeSceneType type) { currentSceneType = type; }

void ConfigManager::Describe(TypeBuilder<ConfigManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ConfigManager);

}  // namespace config
