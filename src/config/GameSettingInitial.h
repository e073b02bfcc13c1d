// What this build is told from outside its code: whether it is one for developers, where newer configuration lies, and
// the two files that the game keeps enciphered on the device, its settings (ConfigManager::configs) and the newest
// version of each table (versionsData). The start loads the packaged ones; a refresh fetches newer ones.
//
// Part of the project's own objects, so it is there before any scene.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"
#include "config/remote/GameConfigModel.h"

namespace config {

class GameSettingInitial : public app::SingletonMono<GameSettingInitial> {
public:
    using OnError = Callback<std::string>;  // with what the player is told

    static constexpr const char* GAME_CONFIG_FILE = "34658328956";
    static constexpr const char* GAME_VERSION_DATA_FILE = "54320958";
    static constexpr const char* GAME_LOCALIZATION = "localization";
    static std::string ENCRYPTION_KEY() { return app::PackagedKey("gameSettings"); }

    // Free megabytes below which the start advises to make room, and below which it does not go on.
    static constexpr int softLimitMB = 40;
    static constexpr int hardLimitMB = 20;

    // Saved marks of how far starts have come.
    static constexpr const char* isLoadLocalGameVersions = "Pre_isLoadLocalGameVersions";
    static constexpr const char* isLoadDefaultFirebaseConfig = "Pre_isLoadDefaultFirebaseConfig";
    static constexpr const char* isRefreshGameVersionsData = "Pre_isRefreshGameVersionsData";
    static constexpr const char* isAdInit = "Pre_isAdInit";

    bool bDevMode = false;
    bool bIsUseTestSongList = false;
    static inline Static<bool> isRunAsyncLoadingScreen{true};  // until a welcome screen has ended the splash screen
    std::string defaultBoldFont;                               // of TextCor: a name in fonts.json, or none
    std::string configKXURL;
    std::string gameVersionKXURL;

    void Initialize();  // lets what lies behind the scene's solid camera be seen

    // ---- settings and versions

    void LoadLocalGameVersions();
    bool SaveGameConfigData() const;  // whether the disk has it
    bool SaveGameVersionsData() const;
    void LoadGameConfigDataFromLocal();

    void LoadLocalGameVersionsData(Callback<> onComplete);  // versions of the tables that are packaged as texts

    // Puts the packaged files where the saved ones are, when those are older or missing.
    void LoadLocalFirst();
    // Without a newer one the versions stay as they are, so this always completes.
    void RefreshGameVersionsData(Callback<> onComplete);
    // Completes with whether the settings are the newest; an error when they cannot be, or when the disk is full.
    void RefreshGameConfigData(Callback<bool> onComplete, OnError onError);
    void ShowPopUpStorage(OnError onError);
    void GoAndroidSetting();

    const GameVersionModel& VersionFromResource() const { return versionFromResource; }
    const GameVersionModel& VersionOldLocal() const { return versionOldLocal; }  // of the run before

    // ---- texts

    std::string LocalizationData;  // the table, as a file
    void RefreshLocalizationData(Callback<> onComplete);
    void SetupGameFont(std::string language) { fontLanguage = std::move(language); }  // one font has all letters yet

    void OnCreate() override;
    static void Describe(TypeBuilder<GameSettingInitial>& t);

private:
    void TakeVersions(const std::string& body);
    void TakeGameConfig(const std::string& body, const Callback<bool>& onComplete, const OnError& onError);

    GameVersionModel versionFromResource;
    GameVersionModel versionOldLocal;
    std::string fontLanguage;
};

}  // namespace config
