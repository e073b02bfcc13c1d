/*
 * Keeps two records, the game's settings and the versions of its tables, in ConfigManager and as
 * enciphered files on the device. Loads take them from the package or the saved files; refreshes
 * download newer ones, replace the shared record and save it. A number in Settings,
 * PREF_CONFIG_GAME_MODEL, says which version the saved settings have, and a refresh downloads when
 * it differs from versionsData->config. So versions are refreshed before settings, and
 * LoadLocalFirst runs before RefreshLocalizationData, which compares the versions it read.
 */
#include "config/GameSettingInitial.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "assets/download/AssetDownloader.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/device/BuildSetting.h"
#include "config/remote/ReadSetting.h"
#include "engine/app/App.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "ui/navigation/SceneManager.h"

namespace config {

using app::LogV2;
using app::LogV2Type;
using assets::FileUtilities;

namespace {

constexpr const char* SourceOfSettings = "GM_GAME_CONFIG";  // developers see it

void LogConfig(std::string_view text) { LogV2::Log(LogV2Type::LOG_CONFIG, text); }

// Sources that a person edits; only the saved copies are enciphered.
template <class T>
Shared<T> PackagedRecord(const char* file) {
    // A packaged file that cannot be read gives a record of defaults, so callers have a record to
    // work with either way.
    return MakeShared<T>(FileUtilities::DeserializeObjectFromResource<T>(file).value_or(T()));
}

// An empty result of the write counts as failure. Loading uses the same key, so a changed key
// makes the files already on devices unreadable.
template <class T>
bool Save(const Shared<T>& record, const char* file) {
    return !FileUtilities::SaveFileWithPassword(WriteRecord(*record), file, GameSettingInitial::ENCRYPTION_KEY())
                .empty();
}

// Called after the settings file has been written: a number stored without its file would make
// RefreshGameConfigData skip a download that is still needed.
void RememberSettings(int version, std::string_view source) {
    Settings::SetInt(GameConst::PREF_CONFIG_GAME_MODEL, version);
    Settings::SetText(SourceOfSettings, source);
    Settings::Flush();
}

}  // namespace

// Fills both download addresses from the packaged build settings, so it has to run before the
// refreshes that use them.
void GameSettingInitial::OnCreate() {
    KeepAwake(true);
    BuildSetting build;
    ReadRecord(PackagedJson("buildsetting"), build);
    configKXURL = build.configUrl;
    gameVersionKXURL = build.gameVersionUrl;
    // These two belong to the profile's service, which must not be made before there is a scene for it.
    bDevMode = build.isDevMode || Settings::GetInt(GameConst::GM_TOOL_DEV_MODE) == 1;
    bIsUseTestSongList = Settings::GetInt("gm_tool_use_test_song_list") == 1;
}

void GameSettingInitial::Initialize() {
    // A scene without this object, or an object without a camera, is left as it is.
    const auto object = Scenes::Find("SolidCamera");
    if (const auto camera = object ? object->GetComponent<Camera>() : nullptr) camera->clear = CameraClear::Nothing;
}

// ---- settings and versions

void GameSettingInitial::LoadLocalGameVersions() {
    const auto holder = ConfigManager::Instance();
    holder->versionsData = PackagedRecord<GameVersionModel>(GAME_VERSION_DATA_FILE);
    holder->configs = PackagedRecord<GameConfigModel>(GAME_CONFIG_FILE);
    // Overrides the packaged value in this one record; a later load or download puts a whole new
    // record in its place, with its own value.
    holder->configs->SCORE_PERFECT = 5;
}

bool GameSettingInitial::SaveGameConfigData() const {
    return Save(ConfigManager::Instance()->configs, GAME_CONFIG_FILE);
}

bool GameSettingInitial::SaveGameVersionsData() const {
    return Save(ConfigManager::Instance()->versionsData, GAME_VERSION_DATA_FILE);
}

void GameSettingInitial::LoadGameConfigDataFromLocal() {
    // Without a readable saved file the current settings stay, which lets a failed refresh go on
    // with what was there.
    if (const auto saved =
            FileUtilities::DeserializeObjectFromFile<GameConfigModel>(GAME_CONFIG_FILE, ENCRYPTION_KEY()))
        ConfigManager::Instance()->configs = MakeShared<GameConfigModel>(*saved);
}

void GameSettingInitial::LoadLocalGameVersionsData(Callback<> onComplete) {
    const auto versions = MakeShared<GameVersionModel>();
    // Fields that the text does not mention keep their defaults, as the record is new.
    ReadRecord(PackagedJson("Android_cantivo_config_2018May2"), *versions);
    ConfigManager::Instance()->versionsData = versions;
    SaveGameVersionsData();
    onComplete();
}

void GameSettingInitial::LoadLocalFirst() {
    const auto packaged = PackagedRecord<GameVersionModel>(GAME_VERSION_DATA_FILE);
    versionFromResource = *packaged;
    // Read before the save below overwrites this file; RefreshLocalizationData still needs the
    // versions of the earlier run.
    versionOldLocal =
        FileUtilities::DeserializeObjectFromFile<GameVersionModel>(GAME_VERSION_DATA_FILE, ENCRYPTION_KEY())
            .value_or(GameVersionModel());
    // The saved files stay when all three hold. Saved 5 against packaged 1 stays, saved 1 against
    // packaged 5 is replaced, and so is an equal version whose settings file or stored number is
    // missing.
    const bool isCurrent = versionOldLocal.config >= versionFromResource.config &&
                           FileUtilities::IsFileExist(GAME_CONFIG_FILE) &&
                           Settings::GetInt(GameConst::PREF_CONFIG_GAME_MODEL, -1) != -1;
    // The order matters: the version is remembered after both files are written. ConfigManager is
    // not touched here, so LoadGameConfigDataFromLocal has to follow before the game sees these
    // settings.
    if (!isCurrent && Save(packaged, GAME_VERSION_DATA_FILE) &&
        Save(PackagedRecord<GameConfigModel>(GAME_CONFIG_FILE), GAME_CONFIG_FILE))
        RememberSettings(versionFromResource.config, "RESOURCE");
}

void GameSettingInitial::RefreshGameVersionsData(Callback<> onComplete) {
    if (!Device().IsOnline()) {
        onComplete();
        LogConfig("FILE VERSION: Can not connect to the Internet, using local game version data");
        return;
    }
    LogConfig("FILE VERSION: url link: " + gameVersionKXURL);
    // Failure completes like success, since the versions already in ConfigManager remain usable.
    const auto fail = [onComplete](std::string) {
        LogConfig("FILE VERSION: Failed to download game versions data from the Internet, using local");
        onComplete();
    };
    const auto take = [this, onComplete](const WebRequest& answer) {
        TakeVersions(answer.Body());
        onComplete();
    };
    assets::AssetDownloader::Instance()->DownloadAssetWebRequest(gameVersionKXURL, {}, {this, fail}, {this, take}, 15);
}

void GameSettingInitial::TakeVersions(const std::string& body) {
    // Parsed into a record of its own, so an unreadable answer leaves the versions in use
    // untouched.
    GameVersionModel versions;
    if (!FileUtilities::JsonDeserialize(body, versions))
        return LogConfig("Could not de-serialize game version data downloaded from server");
    LogConfig(Format("FILE VERSION: Save file version data: {0}", versions.config));
    ConfigManager::Instance()->versionsData = MakeShared<GameVersionModel>(versions);
    // Saves the versions but not PREF_CONFIG_GAME_MODEL. With 1 stored there and 5 downloaded, the
    // difference is what makes RefreshGameConfigData fetch the settings.
    SaveGameVersionsData();
}

void GameSettingInitial::RefreshGameConfigData(Callback<bool> onComplete, OnError onError) {
    // Comes first so that the saved settings are in use when nothing has to be downloaded or the
    // download fails.
    LoadGameConfigDataFromLocal();
    const int newest = ConfigManager::Instance()->versionsData->config;
    // Checked before the connection, so a device that is offline with current settings still
    // completes with true. A missing number reads as -1.
    if (Settings::GetInt(GameConst::PREF_CONFIG_GAME_MODEL, -1) == newest) {
        onComplete(true);
        LogConfig("FILE CONFIG: Config Model is same Version not need to download new: ");
        return;
    }
    if (!Device().IsOnline()) {
        LogConfig("FILE CONFIG: Fail to load configuration file");
        onError("Fail to load configuration file");
        return;
    }
    LogConfig("FILE CONFIG: download with url: " + configKXURL);
    // The seconds make the address a new one for caches that go by the whole address. configKXURL
    // must not have a query of its own, as "?t=" is simply appended.
    const auto url = Format("{0}?t={1}", configKXURL, std::int64_t(DateTime::UtcNow().UnixSeconds()));
    const auto take = [this, onComplete, onError](const assets::WWW& answer, int) {
        // The answer itself can be missing, so it is tested before its error is read.
        if (answer && answer.error().empty()) {
            TakeGameConfig(answer.text(), onComplete, onError);
        } else {
            LogConfig("FILE CONFIG: Failed to download game data from the Internet, using local game config");
            onComplete(false);
        }
    };
    assets::DownloadFileUtil::Instance()->OnDownloadFile2(url, assets::WWWType::Normal, {this, take}, {}, 10, 3);
}

// Ends in one of three ways: onComplete(false) for an unreadable body, onComplete(true) once the
// settings are in use, or the storage popup, which leaves the answer to its buttons.
void GameSettingInitial::TakeGameConfig(const std::string& body, const Callback<bool>& onComplete,
                                        const OnError& onError) {
    LogConfig(Format("Successfully Downloaded gameconfig: {0} bytes", body.size()));  // it has keys and passwords
    const auto settings = MakeShared<GameConfigModel>();
    if (!FileUtilities::JsonDeserialize(body, *settings)) {
        LogConfig("FILE CONFIG: Could not de-serialize game data downloaded from server:");
        onComplete(false);
        return;
    }
    const auto holder = ConfigManager::Instance();
    // In use from here on, even if the disk turns out to be full or the save fails.
    holder->configs = settings;
    // Whole gigabytes: as a rule only a disk without any room counts as full.
    if (settings->IS_CHECK_HARDDISK && Files::FreeMegabytes() <= settings->freeStorageForContinue / 1024) {
        // Leaves before saving, so the stored number stays old and the next refresh downloads
        // again.
        ShowPopUpStorage(onError);
        return;
    }
    // A failed save still completes with true, because the newest settings are in memory; the old
    // number makes the next refresh ask again.
    if (SaveGameConfigData()) {
        LogConfig("FILE CONFIG: Save file susscess:");
        RememberSettings(holder->versionsData->config, configKXURL);
    }
    onComplete(true);
}

// The caller hears nothing until the player picks the settings button, which reports the error;
// the other button quits the game.
void GameSettingInitial::ShowPopUpStorage(OnError onError) {
    navigation::MessageBoxDataModel box;
    box.title = "NOTICE";
    box.message =
        "Your device is out of Storage now!\nPlease Go to <color=#A04A17>Setting > Storage</color> to clean up your "
        "storage to continue.";
    box.messageNo = "Setting App";
    box.messageYes = "Exit";
    box.yesLeaves = true;
    box.keyBack = {this, [] {}};
    box.OnNoButtonClicked = {this, [this, onError] {
                                 onError(Localization::Get("354"));
                                 GoAndroidSetting();
                             }};
    box.OnYesButtonClicked = {this, [] { App::Quit(); }};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopupNew, box);
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(analytics::AnalyticsHelper::SEP2_Full_Disk_Config);
}

void GameSettingInitial::GoAndroidSetting() {
    // Android turns an address of the intent scheme into an Intent; this one asks for the system's
    // settings screen.
    OpenAddress(
        "intent:#Intent;action=android.settings.SETTINGS;category=android.intent.category.DEFAULT;"
        "launchFlags=0x10000000;end");
}

// ---- texts

void GameSettingInitial::RefreshLocalizationData(Callback<> onComplete) {
    // The texts in memory come from the package whatever the versions say; the comparison below
    // decides just about the saved copy.
    LocalizationData = Files::Read(Files::Packaged(GAME_LOCALIZATION, {".csv"})).bytes;
    // Both versions come from LoadLocalFirst. Before it has run they are equal defaults, and the
    // file and the stored number decide alone. A missing number reads as -100, which fails the
    // test against -99.
    const bool isCurrent = versionOldLocal.localization >= versionFromResource.localization &&
                           FileUtilities::IsFileExist(GAME_LOCALIZATION) &&
                           Settings::GetInt(GameConst::PREF_CONFIG_LOCALIZATION_MODEL, -100) >= -99;
    // The number is stored after a successful write, so a failed one is tried again at the next
    // call.
    if (!isCurrent && !FileUtilities::SaveFile(LocalizationData, GAME_LOCALIZATION).empty())
        Settings::SetInt(GameConst::PREF_CONFIG_LOCALIZATION_MODEL, versionFromResource.localization);
    onComplete();
}

// Describes one field; the addresses and the two flags get their values in OnCreate instead.
void GameSettingInitial::Describe(TypeBuilder<GameSettingInitial>& t) {
    t.Base<Component>();
    t.Field<&GameSettingInitial::defaultBoldFont>();
}
REGISTER_COMPONENT(GameSettingInitial);

}  // namespace config
