// Steps 6 to 11 of the start: songs, packs and artists.
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "battle/client/OnlineSongs.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/GameConst.h"
#include "config/GameSettingInitial.h"
#include "config/LazyConfigLoader.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigModel.h"
#include "config/tables/ArtistTables.h"
#include "config/tables/ConfigDailyQuest.h"
#include "config/tables/RewardTables.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongManager.h"
#include "start/GameInitializer.h"

namespace app {

using assets::FileUtilities;
using config::ConfigManager;

namespace {

std::string PackagedText(std::string_view name) { return Files::Read(Files::Packaged(name)).bytes; }

}  // namespace

// Chooses the variant of the song tables and redirects links and local file names to it. lang
// doubles as the mark that this has happened: when the step is repeated after a variant was
// applied, the test is removed and the settings stay untouched, so the suffix isn't appended
// twice.
void GameInitializer::SetConfigAbTest() {
    constexpr auto Test = config::ABName::AB_TEST_SONGDATA;
    auto& settings = *ConfigManager::Instance()->configs;
    const auto remote = config::FireBaseConfigManager::Instance();
    // Without this setting the fetch counts as not completed, and the test system is run on that
    // basis.
    if (!settings.getFrebase) {
        DebugInfo("getFrebase = False");
        remote->fetchCompleteOK = false;
    }
    const auto tests = config::AbtestController::Instance();
    const bool isSecondRun = lang != "DEFAULT";
    if (isSecondRun) tests->RemoveAb(Test);
    tests->RunAbSystem(remote->fetchCompleteOK);
    const auto test = isSecondRun ? nullptr : tests->GetModelAb(Test);
    if (!test || test->focusOp < 0) return;

    std::vector<config::AbConfigUrlModel> places;
    ReadRecord(test->dataJsonStr, places);
    const auto option = static_cast<std::size_t>(test->focusOp);
    // The option is an index into two lists, the places and the names, so it has to fit both. It
    // is checked before the first setting changes, which leaves the usual tables in force when the
    // test is malformed. Negative options have returned above, since the cast would turn them into
    // huge numbers.
    if (option >= places.size() || option >= test->eventName.size()) {
        DebugInfo("Error: array ABtest songlist");
        return;
    }
    const auto& place = places[option];
    lang = test->eventName[option];
    settings.ConfigSongData_Link = place.songDataUrl;
    settings.ConfigDailyReward_Link = place.dailyBonusDataUrl;
    settings.ConfigUserLevel_Link = place.levelDataUrl;
    settings.ConfigLevelReward_Link = place.levelRewardDataUrl;
    settings.ConfigQuest_Link = place.questDataUrl;
    // With the variant "B" a file named "songs" becomes "songs_B". Copies of a variant thus don't
    // overwrite the usual ones, nor are they mistaken for them.
    for (auto* file : {&settings.FILE_LOCAL_CONFIG_SONGDATA, &settings.FILE_LOCAL_CONFIG_DAILY_REWARD,
                       &settings.FILE_LOCAL_CONFIG_LEVEL, &settings.FILE_LOCAL_CONFIG_LEVEL_REWARD,
                       &settings.FILE_LOCAL_CONFIG_QUEST})
        *file += "_" + lang;
    DebugInfo(Format("[GameInitializer] ABtest: AB_TEST_SONGDATA = {0} url = {1}", test->focusOp, place.songDataUrl));
}

// Only new players need the songs of the tutorial.
Task<> GameInitializer::LoadConfigTutorialSong() {
    CheckAndLogFN("FN_loading_step6");
    const auto songs = MakeShared<songs::ConfigSongData>();
    // For a player who has finished the tutorial the parsing is skipped and an empty table is
    // stored, so that configTutorialSongData is set nevertheless.
    if (player::PlayerDataService::Instance()->isTutorialDone() ||
        co_await songs->ManualParseDataSequenceInSteps(PackagedText("tutorial_songdata"))) {
        // The board finds the warm-up of a tutorial in phases by its id; nobody chooses it.
        std::erase_if(songs->records, [](const auto& song) { return song->id == -1; });
        ConfigManager::Instance()->configTutorialSongData = songs;
    } else {
        // Goes on without replacing the tutorial table; this alone doesn't stop the start.
        LogV2::LogError(LogV2Type::LOG_CONFIG, "CONFIG TUTORIAL SONG Error !!!");
    }
}

Task<> GameInitializer::OnStepDownloadSongConfig() {
    CheckAndLogFN("FN_loading_step7");
    const double began = Time::Real();
    const TaskSource<std::string> loaded;  // with what went wrong, or ""
    // Both outcomes complete the same task. An empty error text is replaced, because "" means
    // success here and the failure would go unnoticed.
    songs::SongManager::LoadMainSongList(
        {this, [loaded] { loaded.Complete(""); }}, this,
        {this, [loaded](const std::string& error) { loaded.Complete(error.empty() ? "no song list" : error); }});
    const auto answer = loaded.AsTask();
    // The ceiling of 0.85 is 59.5 of 70 steps, so the bar can creep up to 60 during a long
    // download. This wait has no time limit and relies on one of the two callbacks coming.
    co_await WaitUntil([answer] { return answer.Done(); }, 0.85f);
    // The task is done by now, so this await just takes out its value. Without a song list the
    // game can't be played, hence the failure that offers a retry.
    if (const auto error = co_await answer; !error.empty()) throw Failure(error);
    Log::Warning(Format("StepDownloadSongConfig:: {0}", float(Time::Real() - began)));
}

Task<> GameInitializer::StepLoadConfigUserLevel() {
    constexpr const char* Levels = "Cantivo_level_2018_Mar1";
    CheckAndLogFN("FN_loading_step8");
    // Copied from the package only when there is none yet, so a file that is already on the device
    // is kept.
    if (!FileUtilities::IsFileExist(Levels)) FileUtilities::SaveFile(PackagedText(Levels), Levels);
    const auto quests = MakeShared<config::ConfigDailyQuest>();
    // The shared table is replaced only after the packaged text has been read successfully;
    // otherwise the previous one stays.
    if (quests->AppendConfigFromData(PackagedText("configDailyQuest")))
        ConfigManager::Instance()->configDailyQuest = quests;
    const auto tables = config::ConfigManager::Instance();
    tables->config_level_reward = MakeShared<config::ConfigLevelReward>();
    tables->config_level_reward->LoadFromAssetPath("configLevelReward");
    tables->config_daily_reward = MakeShared<config::ConfigDailyReward>();
    tables->config_daily_reward->LoadFromAssetPath("configDailyReward");
    co_await Advance();
}

Task<> GameInitializer::StepLoadConfigSongPack() {
    CheckAndLogFN("FN_loading_step9");
    // The version is stored only after the albums have loaded. After a failure the old number
    // remains, so this version isn't recorded as present.
    const int version = ConfigManager::Instance()->versionsData->ConfigUserSongPack_Version;
    const TaskSource<bool> loaded;
    songs::SongManager::LoadAlbum({this, [loaded](bool worked) { loaded.Complete(worked); }}, this);
    if (!co_await loaded.AsTask().With(LifeToken())) throw Failure("Download config song pack fail");
    Settings::SetInt(config::GameConst::PREF_CONFIG_SONGPACK_VERSION, version);
    co_await Advance();
}

Task<> GameInitializer::StepDownloadConfigOnlineSongs() {
    CheckAndLogFN("FN_loading_step10");
    config::LazyConfigLoader::LoadCosmeticsShopAtHand();
    battle::OnlineSongs::Instance()->Initialize();
    co_await GiveWay();
}

// Developers get the newest artists; where that fails, those that are packaged, as everybody else.
Task<> GameInitializer::StepArtistDiscoveryConfig() {
    constexpr const char* Version = config::GameConst::PREF_ARTIST_DISCOVEY_VERSION;
    CheckAndLogFN("FN_loading_step11");
    const auto holder = ConfigManager::Instance();
    const int version = holder->versionsData->ConfigArtistDiscovery_Version;
    const auto link = holder->configs->ConfigArtistDiscoveryURL;
    auto artists = MakeShared<config::ConfigArtistDiscovery>();
    if (config::GameSettingInitial::Instance()->bDevMode) {
        // Passing false for the same version forces a download while online. Offline, a copy saved
        // earlier is returned instead.
        const auto table = co_await DownloadGameConfig(false, "Discovery_mapping_artist", link);
        if (!table.result) {
            // Reported but not fatal, as the packaged table is tried next.
            LogGameOpenError(lastStep, "Artist discovery fail to deserialize");
        } else if (!artists->AppendConfigFromData(table.data) && table.isLocal) {
            Settings::SetInt(Version, -1);
        }
    }
    // True for everybody outside developer mode, and for developers whose table was missing or
    // gave no entries. A new object is used so that nothing of a failed attempt remains in it.
    if (artists->IsEmpty()) {
        artists = MakeShared<config::ConfigArtistDiscovery>();
        // The last source there is; if it can't be read either, the step fails and the shared
        // table isn't touched.
        if (!artists->AppendConfigFromData(PackagedText("GameCachedData/Discovery_mapping_artist")))
            throw Failure("Download artist discovery fail");
    }
    holder->configArtistDiscovery = artists;
    Settings::SetInt(Version, version);
    Settings::SetText("GM_SONGPACK_CONFIG", link);
    UpdateStepProgress();
}

// Decides between the saved copy and the link. Offline, the copy is returned if there is one, else
// a result of false. Online, the copy is used only for an unchanged version. In the remaining
// cases the table is downloaded, saved and returned with isLocal false.
Task<ConfigCallBack> GameInitializer::DownloadGameConfig(bool isSameVersion, std::string localLink,
                                                         std::string remoteLink) {
    // A file that can't be loaded is treated like an empty one, and nothing left after decoding
    // means that there is no copy.
    const auto saved = FileUtilities::DecodeData(FileUtilities::LoadFile(localLink).value_or(""));
    const bool isSaved = !saved.empty();
    const bool isOffline = forceLoadOffline || !Device().IsOnline();
    if (isOffline || (isSaved && isSameVersion)) co_return {.result = isSaved, .data = saved, .isLocal = isSaved};

    Log::Info("Download file config :" + remoteLink);
    const TaskSource<assets::WWW> downloaded;
    assets::DownloadFileUtil::Instance()->OnDownloadFile(
        remoteLink, assets::WWWType::Normal, {this, [downloaded](const assets::WWW& www) { downloaded.Complete(www); }},
        {}, 10, 3);
    const auto answer = co_await downloaded.AsTask().With(LifeToken());
    // A download can fail without an answer or with an error text, so both are checked. The caller
    // gets result false and has to find a replacement itself, as StepArtistDiscoveryConfig does
    // with the packaged table.
    if (!answer || !answer.error().empty()) {
        DebugInfo("Fail To downloaded from server");
        co_return {};
    }
    // Saved in encoded form, matching the DecodeData at the top of this method, while the caller
    // receives the plain text.
    FileUtilities::SaveFile(FileUtilities::EncodeData(answer.text()), localLink);
    co_return {.result = true, .data = answer.text()};
}

}  // namespace app
