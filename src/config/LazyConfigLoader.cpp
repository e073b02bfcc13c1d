/*
 * Loads song catalogues, albums, artists and the shop in runs of steps while the game goes on. A
 * loading method works out a link and a version; LoadTable or LoadCatalogue then registers a
 * StepConfig in listConfig, fills it from a copy or starts a download, and starts the task that
 * parses it. These tasks wait in TakeTurn for IsStartLazyLoading and share isBusyParse, so that
 * one parses at a time. When each step has set isParsed, OnFrame clears the run and raises
 * NextLazyParseConfig. LoadCosmeticsShopAtHand stays outside the steps and installs its table at
 * once.
 */
#include "config/LazyConfigLoader.h"

#include "analytics/IDFAHelper.h"
#include "app/Helpers.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/files/FileUtilities.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/GameSettingInitial.h"
#include "config/device/GeoLocationManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/remote/RVDConfig.h"
#include "config/tables/ArtistTables.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "content/LykHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace config {

using app::LogV2;
using app::LogV2Type;
using assets::FileUtilities;

// Where the table of a step comes from.
struct LazyConfigLoader::Table {
    const char* name;
    std::string url;
    int version;
    const char* versionSetting;
    const char* fileSetting = nullptr;
    int GameVersionModel::* packagedVersion = nullptr;  // none: no packaged copy may stand in
};

namespace {

// Names come from addresses, so they get a folder of their own, away from the saved game.
std::string PathOfCopy(std::string_view name) { return Files::Inside(Files::Persistent("downloads"), name); }

// Gives "" both for a missing file and for one that decodes to nothing; callers take "" as having
// no copy.
std::string ReadCopy(std::string_view name) {
    const auto file = Files::Read(PathOfCopy(name));
    return file.bytes.empty() ? "" : FileUtilities::DecodeData(file.bytes);
}

void SaveCopy(std::string_view name, std::string_view text) {
    // A failed write is only logged, since the text in memory still serves this run.
    if (const auto saved = Files::Write(PathOfCopy(name), FileUtilities::EncodeData(text)); !saved)
        LogV2::LogWarning(LogV2Type::LOG_CONFIG, saved.message);
}

std::string ReadPackagedCopy(const std::string& path) {
    const auto file = Files::Read(Files::Packaged(path));
    return file.bytes.empty() ? "" : FileUtilities::DecodeData(file.bytes);
}

std::string LinkForCountry(const LinkConfig& links) {
    const auto* link = links.GetDataWithCoutryCode(GeoLocationManager::Instance()->GetCountryCode());
    return link ? link->url : "";
}

// The catalogues that a switch loads have no cells for these, so each song keeps what the song table has said of it.
struct SongTrimmings {
    std::string moodchangeSound, backgroundConfig;
};
Static<std::map<int, SongTrimmings>> knownTrimmings;

// Entries add up over the switches and a song seen again overwrites its own, so a song that one
// catalogue lacks keeps its trimmings for the next.
void RememberTrimmings(const songs::ConfigSongData& catalogue) {
    for (const auto& row : catalogue)
        if (row->id > 0) (*knownTrimmings)[row->id] = {row->moodchangeSound, row->backgroundConfig};
}

void RestoreTrimmings(const songs::ConfigSongData& catalogue) {
    for (const auto& row : catalogue) {
        const auto known = knownTrimmings->find(row->id);
        if (known == knownTrimmings->end()) continue;
        row->moodchangeSound = known->second.moodchangeSound;
        // Stores the text in the row and parses that same text; storing it alone would leave the
        // row without what the parsing sets up.
        row->ParseDataJsonBackgroundConfig(row->backgroundConfig = known->second.backgroundConfig);
    }
}

// None for a text without rows, as which a page of errors may pass.
template <class T>
Shared<T> TableFrom(const std::string& text) {
    const auto table = MakeShared<T>();
    const auto problem = table->AppendConfigFromDataForCheck(text);
    if (!problem.empty()) LogV2::LogWarning(LogV2Type::LOG_CONFIG, problem);
    return problem.empty() && !table->IsEmpty() ? table : nullptr;
}

}  // namespace

// ---- runs

void LazyConfigLoader::SwitchToNormalMode() {
    IsUsingLazyConfigLoader = true;
    const auto holder = ConfigManager::Instance();
    // Only what the game still holds is taken. A second switch during a run finds the holder
    // already cleared, and copying without these checks would replace the former tables with
    // nothing.
    if (holder->configSongData()) formerSongs = holder->configSongData();
    if (holder->ConfigOnlineSong()) formerOnlineSongs = holder->ConfigOnlineSong();
    if (holder->configSongPack) formerPacks = holder->configSongPack;
    if (formerSongs) RememberTrimmings(*formerSongs);
    holder->ClearSongData();
    content::LykHelper::ClearLykState();
    LoadSongs();
    LoadSongPacks();
    LoadOnlineSongs();
}

void LazyConfigLoader::LazyDownloadAndParseConfigData() {
    IsUsingLazyConfigLoader = true;
    // Nothing is cleared first, unlike in a switch: the game keeps its present tables until a step
    // has parsed a newer one, so a failed step has nothing to put back.
    LoadSongPacks();
    LoadOnlineSongs();
    LoadArtists();
    if (ABTestManager::Instance()->EnableCosmeticShop()) LoadCosmeticsShop();
}

void LazyConfigLoader::OnFrame() {
    if (!IsUsingLazyConfigLoader || !IsStartLazyLoading) return;
    // A step that has given up also counts as parsed, so a server that does not answer cannot hold
    // up the end of the run.
    if (!std::ranges::all_of(listConfig, [](const auto& entry) { return entry.second->isParsed; })) return;
    // First, for what has waited may begin the next run.
    IsUsingLazyConfigLoader = false;
    IsStartLazyLoading = false;
    // With the list empty, TakeTurn also turns away a task whose step had been replaced. The
    // former tables are let go only here, because until the last step ends a failing one may still
    // put them back.
    listConfig.clear();
    formerSongs = formerOnlineSongs = nullptr;
    formerPacks = nullptr;
    NextLazyParseConfig.Raise();
}

// ---- the steps

std::string LazyConfigLoader::MainSongUrl() {
    const auto holder = ConfigManager::Instance();
    const auto tests = AbtestController::Instance();
    const auto country = GeoLocationManager::Instance()->GetCountryCode();
    const auto& links = holder->configs->songDataConfigs;
    auto url = GetLinkConfigByCountry(country, ABName::AB_SONG_CONFIG3, links, GameConfigModel::DEFAULT_SONG_URL());
    url = GetLinkConfigByCountry(country, ABName::AB_SONG_CONFIG4, links, url);
    // The suggested list replaces the link only for a player who is in that test and has a list;
    // an empty one would leave the step without an address.
    if (const auto& option = holder->SongSuggestionOption(); option.isInAbtest && !option.urlSongList.empty())
        url = option.urlSongList;
    url = analytics::IDFAHelper::RefreshSongDataURL(url);
    LogV2::Log(LogV2Type::LOG_CONFIG, Format("CONFIG SONG: url link with [AB_SONG_CONFIG3][{0}]\n{1}",
                                             tests->GetOptionAb(ABName::AB_SONG_CONFIG3), url));
    // This test has the last word: its data, if there is any, replaces the url chosen so far and
    // does not pass through RefreshSongDataURL.
    if (!AbtestController::IsIn(ABName::AB_LEVEL_BOT)) return url;
    LogV2::Log(LogV2Type::LOG_CONFIG, "CONFIG SONG: url link with [AB_LEVEL_BOT]\n" + url);
    const auto withLevelFiles = tests->GetDataOptionAb(ABName::AB_LEVEL_BOT);
    return withLevelFiles.empty() ? url : withLevelFiles;
}

void LazyConfigLoader::LoadSongs() {
    const auto rvd = ABTestManager::Instance()->ABTestRVD();
    // Version and url must come from the same source, so both follow rvd->enable; the version
    // becomes part of the request for the file name of the copy.
    const int version =
        rvd->enable ? rvd->versionMain : ConfigManager::Instance()->versionsData->ConfigSongData_Version;
    LoadCatalogue("Step5_1_ConfigSong_real", rvd->enable ? rvd->urlMainSong : MainSongUrl(), version, "GM_SONG_CONFIG",
                  [this](const Catalogue& songs) {
                      // Without a new or a former catalogue nothing is set or announced. A new one
                      // gets its trimmings before it is installed, so whoever hears
                      // SongListChanged finds complete rows; the former one still has its own.
                      if (!songs && !formerSongs) return;
                      if (songs) RestoreTrimmings(*songs);
                      ConfigManager::Instance()->SetConfigSongData(songs ? songs : formerSongs);
                      app::MessageBus::Announce(app::MessageBusType::SongListChanged);
                  });
}

void LazyConfigLoader::LoadOnlineSongs() {
    LogV2::Log(LogV2Type::LOG_CONFIG, "Step5_10: DownloadConfigOnlineSongs");
    const auto holder = ConfigManager::Instance();
    auto url = AbtestController::Instance()->GetDataOptionAb(ABName::AB_VIP_CHOOSE_SONG_ONLINE);
    if (const auto& defaults = holder->configsFrb->defaultConfig; url.empty() && defaults)
        url = defaults->new_online_song_url;
    // An empty catalogue is installed at once and no step is registered, so the run does not wait
    // for these songs.
    if (url.empty()) {
        holder->SetConfigOnlineSong(MakeShared<songs::ConfigSongData>());
        return LogV2::Log(LogV2Type::LOG_CONFIG, "OnlineSong url is NULL! ----> SKIP to Step6");
    }
    LoadCatalogue("Step5_10_DownloadConfigOnlineSongs", url, holder->versionsData->ConfigOnlineSong_Version,
                  "GM_CONFIG_ONLINE_SONG", [this, holder](const Catalogue& songs) {
                      if (songs || formerOnlineSongs) holder->SetConfigOnlineSong(songs ? songs : formerOnlineSongs);
                  });
}

void LazyConfigLoader::LoadSongPacks() {
    const auto holder = ConfigManager::Instance();
    Table table{"Step5_6_DownloadConfigSongPack",
                LinkForCountry(holder->configs->songPackDataConfigs),
                holder->versionsData->ConfigUserSongPack_Version,
                GameConst::PREF_CONFIG_SONGPACK_VERSION,
                "GM_SONGPACK_CONFIG",
                &GameVersionModel::ConfigUserSongPack_Version};
    if (const auto rvd = ABTestManager::Instance()->ABTestRVD(); rvd->enable)
        table = {table.name, rvd->urlSongpack, rvd->versionPack, table.versionSetting};
    LogV2::LogAppend(table.name, true);
    LogV2::Log(LogV2Type::LOG_CONFIG, "CONFIG SONG PACK: url link with \n" + table.url);

    // Says whether there was a table to install, which ParseDataConfig takes as the result of the
    // parse. For the former packs the answer is not used, and if there are none the game is left
    // as it is.
    const auto install = [holder](const Shared<songs::ConfigSongPack>& packs) {
        if (!packs) return false;
        holder->configSongPack = packs;
        app::MessageBus::Announce(app::MessageBusType::AlbumChanged);
        return true;
    };
    LoadTable(
        table, [install](const std::string& text) { return install(TableFrom<songs::ConfigSongPack>(text)); },
        [this, install] { install(formerPacks); });
}

void LazyConfigLoader::LoadArtists() {
    LogV2::Log(LogV2Type::LOG_CONFIG, "Step5_13: ArtistDiscoveryConfig");
    const auto holder = ConfigManager::Instance();
    Table table{"Step5_13_ArtistDiscoveryConfig",
                LinkForCountry(holder->configs->artistDiscoveryConfigs),
                holder->versionsData->ConfigArtistDiscovery_Version,
                GameConst::PREF_ARTIST_DISCOVEY_VERSION,
                "GM_ARTIST_CONFIG",
                &GameVersionModel::ConfigArtistDiscovery_Version};
    if (const auto rvd = ABTestManager::Instance()->ABTestRVD(); rvd->enable)
        table = {table.name, rvd->urlArtist, rvd->versionArtist, table.versionSetting};
    // The holder changes only when the new table has rows, so this step needs no onFailed: after a
    // failure the former artists are still in place.
    LoadTable(table, [holder](const std::string& text) {
        const auto artists = TableFrom<ConfigArtistDiscovery>(text);
        if (artists) holder->configArtistDiscovery = artists;
        return static_cast<bool>(artists);
    });
}

namespace {

bool InstallCosmeticsShop(const std::string& text) {
    const auto shop = TableFrom<ConfigCosmeticsShop>(text);
    if (shop) ConfigManager::Instance()->CosmeticsShop = shop;
    return static_cast<bool>(shop);
}

}  // namespace

void LazyConfigLoader::LoadCosmeticsShop() {
    const auto& shop = ABTestManager::Instance()->CosmeticShop();
    const Table table{
        "Step5_2_DownloadConfigCosmeticShop",         shop.url, shop.version,
        GameConst::PREF_CONFIG_COSMETIC_SHOP_VERSION, nullptr,  &GameVersionModel::ConfigCosmeticShop_version};
    LogV2::LogAppend(table.name, true);
    LogV2::Log(LogV2Type::LOG_CONFIG, Format("CONFIG COSMETIC SHOP {0}: url link with \n{1}",
                                             GetLocalFileName(shop.url, shop.version), shop.url));
    LoadTable(table, InstallCosmeticsShop);
}

void LazyConfigLoader::LoadCosmeticsShopAtHand() {
    const auto& shop = ABTestManager::Instance()->CosmeticShop();
    if (!shop.enable) return;
    constexpr auto lastFile = "GM_COSMETIC_SHOP_CONFIG";
    // Tries the copy on the device, then the packaged one, and keeps the first that parses. Its
    // name is remembered, so a later start can find this table even when remote config names
    // another version.
    const auto install = [](const std::string& name) {
        for (const auto& text : {ReadCopy(name), ReadPackagedCopy("GameCachedData/" + name)}) {
            if (text.empty() || !InstallCosmeticsShop(text)) continue;
            Settings::SetText(lastFile, name);
            return true;
        }
        return false;
    };
    // Say remote config names version 7, the device has 6 and the package 5. The file for 7 is not
    // found, so its download starts and is not waited for; the remembered file for 6 is installed
    // now, and the next start finds 7. The packaged 5 serves only if 6 fails too.
    if (install(GetLocalFileName(shop.url, shop.version))) return;
    FetchCosmeticsShop(shop.url, shop.version);
    const int packaged = GameSettingInitial::Instance()->VersionFromResource().ConfigCosmeticShop_version;
    const int fetched = Settings::GetInt(GameConst::PREF_CONFIG_COSMETIC_SHOP_VERSION, packaged);
    const auto last = Settings::GetText(lastFile, GetLocalFileName(shop.url, fetched));  // older versions kept no name
    if (!install(last) && !install(GetLocalFileName("CosmeticsShop.txt", packaged)))
        LogV2::LogError(LogV2Type::LOG_CONFIG, "The shop has no packaged table");
}

// The url is taken by value because the caller goes on while this waits, and a reference could
// outlive its text.
Task<> LazyConfigLoader::FetchCosmeticsShop(std::string url, int version) {
    auto request = WebRequest::Get(url);
    request.SetTimeLimit(DownloadSeconds);
    co_await request;
    const bool hasCome = request.Failure() == WebFailure::None;
    if (!hasCome) LogV2::LogWarning(LogV2Type::LOG_CONFIG, url + ": " + request.Error());
    // The table is parsed only as a test and then dropped, so that a page of errors is not saved
    // as the copy for the next start.
    if (!hasCome || !TableFrom<ConfigCosmeticsShop>(request.Body())) co_return;
    SaveCopy(GetLocalFileName(url, version), request.Body());
    Settings::SetInt(GameConst::PREF_CONFIG_COSMETIC_SHOP_VERSION, version);
}

void LazyConfigLoader::LoadTable(const Table& table, Parse parse, std::function<void()> onFailed) {
    const auto file = GetLocalFileName(table.url, table.version);
    if (table.packagedVersion) {
        const auto settings = GameSettingInitial::Instance();
        const int packaged = settings->VersionFromResource().*table.packagedVersion;
        // The packaged table takes over when it is newer than the one the package had before, or
        // than the version asked for; below, also when there is no copy or no recorded version.
        const bool isOlder = settings->VersionOldLocal().*table.packagedVersion < packaged || table.version < packaged;
        if (isOlder || !Files::Exists(PathOfCopy(file)) || !Settings::Has(table.versionSetting)) {
            if (table.fileSetting) Settings::SetText(table.fileSetting, file);
            if (const auto text = ReadPackagedCopy("GameCachedData/" + file); !text.empty()) SaveCopy(file, text);
            // Say the package holds version 5 and there is no copy yet. If 5 is asked for, the
            // recorded 5 matches and the packaged text is used without a request; if 6 is asked
            // for, 5 does not match and the step downloads.
            Settings::SetInt(table.versionSetting, packaged);
        }
    }
    // Without a recorded version the setting reads as -100, which matches no ordinary version, so
    // the step downloads.
    const auto step =
        DownloadConfig(table.name, {.configURL = table.url,
                                    .localName = file,
                                    .versionNamePref = table.versionSetting,
                                    .versionID = table.version,
                                    .isDownloaded = Settings::GetInt(table.versionSetting, -100) == table.version});
    ParseDataConfig(table.name, step, std::move(parse), std::move(onFailed));
}

void LazyConfigLoader::LoadCatalogue(const char* name, const std::string& url, int version, const char* setting,
                                     std::function<void(Catalogue)> onParsed) {
    // No recorded version is compared here, unlike in LoadTable: if GetLocalData finds text under
    // this file name, the step counts as local and no request is made.
    const auto file = GetLocalFileName(url, version);
    const auto step = DownloadSongConfig(name, {.configURL = url,
                                                .localName = file,
                                                .urlData = GetLocalData(file, setting),
                                                .versionNamePref = setting,
                                                .versionID = version});
    ParseSongConfig(name, step, std::move(onParsed));
}

// ---- what each goes through

LazyConfigLoader::Step LazyConfigLoader::DownloadConfig(const std::string& name, StepConfig config) {
    if (config.isDownloaded) config.urlData = ReadCopy(config.localName);
    return DownloadSongConfig(name, std::move(config));
}

LazyConfigLoader::Step LazyConfigLoader::DownloadSongConfig(const std::string& name, StepConfig config) {
    // Putting the new step under the same name retires the one of an earlier run: its task finds
    // another pointer in the list and ends without installing anything.
    const auto step = listConfig[name] = MakeShared<StepConfig>(std::move(config));
    // The text decides, not the flag that was passed in. If the recorded version matches but the
    // copy is gone, urlData is empty and the download starts after all.
    step->isDownloaded = step->isLocal = !step->urlData.empty();
    if (!step->isLocal) Download(step);
    return step;
}

Task<> LazyConfigLoader::Download(Step step) {
    auto request = WebRequest::Get(step->configURL);
    request.SetTimeLimit(DownloadSeconds);
    request.Send();
    co_await request.Finished().With(LifeToken());
    const bool hasCome = request.Failure() == WebFailure::None;
    if (!hasCome) LogV2::LogWarning(LogV2Type::LOG_CONFIG, step->configURL + ": " + request.Error());
    // A failure leaves an empty text but still sets isDownloaded, or the step would wait for its
    // turn for ever. Clearing isLocal matters when a bad copy is fetched again: only then is the
    // new text saved.
    step->urlData = hasCome ? request.Body() : "";
    step->isLocal = false;
    step->isDownloaded = true;
}

// False when a newer run has put another step in its place.
Task<bool> LazyConfigLoader::TakeTurn(std::string name, Step step) {
    for (;;) {
        // Waiting comes first, so nothing is parsed inside the call that began the run, and the
        // list is looked up anew in each frame because it may have changed meanwhile.
        co_await NextFrame(LifeToken());
        const auto registered = listConfig.find(name);
        if (registered == listConfig.end() || registered->second != step) co_return false;
        // The exchange must stay last: it takes the turn, and a step that took it before being
        // ready would block the others. Whoever gets true has to reset isBusyParse.
        if (IsStartLazyLoading && step->isDownloaded && !std::exchange(isBusyParse, true)) co_return true;
    }
}

Task<> LazyConfigLoader::ParseDataConfig(std::string name, Step step, Parse parse, std::function<void()> onFailed) {
    if (!co_await TakeTurn(name, step)) co_return;
    const auto tryToParse = [&] {
        // Starts as false, so a parse that is cut short by an exception counts as failed.
        bool worked = false;
        Guarded([&] { worked = parse(step->urlData); });
        return worked;
    };
    bool worked = tryToParse();
    if (!worked) {
        isBusyParse = false;  // the others need not wait for the server
        // Has to be reset before the next TakeTurn, which would otherwise let the step through at
        // once with the text that has just failed. There is one such second attempt, whether the
        // first text was a copy or a download.
        step->isDownloaded = false;
        Download(step);
        if (!co_await TakeTurn(name, step)) co_return;
        worked = tryToParse();
    }
    if (!worked) {
        Log::Error("Could not re download and reparse data, escape here, " + name + " url " + step->configURL);
        if (onFailed) Guarded(onFailed);
    } else if (!step->isLocal) {
        // Saved only after parsing, so a broken text becomes neither a copy nor a recorded
        // version. A local text is on the device already.
        SaveCopy(step->localName, step->urlData);
        Settings::SetInt(step->versionNamePref, step->versionID);
        LogV2::Log(LogV2Type::LOG_CONFIG, "Finish Parse: " + name);
    }
    step->isParsed = true;
    // The step counts as done, but the turn is kept for one more frame, so that the next parse
    // does not fall into the same frame as this one.
    co_await NextFrame(LifeToken());
    isBusyParse = false;
}

Task<> LazyConfigLoader::ParseSongConfig(std::string name, Step step, std::function<void(Catalogue)> onParsed) {
    if (!co_await TakeTurn(name, step)) co_return;
    const auto songs = MakeShared<songs::ConfigSongData>();
    bool worked = false;
    // An exception that left this task would leave isBusyParse set and isParsed unset: no other
    // step could parse and the run would not end.
    try {
        // Any text gives rows, but only a catalogue gives songs.
        const auto isSong = [](const auto& row) { return !row->songName.empty() && !row->urlNoteData.empty(); };
        worked = co_await songs->ManualParseDataSequenceInSteps(step->urlData) && std::ranges::any_of(*songs, isSong);
    } catch (...) {
        LogCaught();
    }
    // The catch above also swallows a cancellation, so it is raised again here, before the task
    // goes on to use a loader that has ended.
    LifeToken().ThrowIfCancelled();
    if (!worked) Log::Error("Fail to parse Configdata");
    if (!worked && step->isLocal) Files::Delete(PathOfCopy(step->localName));  // else no run would ever download
    if (worked && !step->isLocal) SaveCopy(step->localName, step->urlData);
    // The step is marked and the turn given back before the callback, so an exception in onParsed
    // cannot block the run. Nothing is awaited in between, so OnFrame cannot drop the former
    // catalogues before onParsed has used them.
    step->isParsed = true;
    isBusyParse = false;
    onParsed(worked ? songs : nullptr);
}

// ---- links and copies

std::string LazyConfigLoader::GetLinkConfigByCountry(std::string_view country, ABName test, const LinkConfig& links,
                                                     const std::string& defaultUrl) {
    if (auto own = AbtestController::Instance()->GetDataOptionAb(test); !own.empty()) return own;
    const auto* link = links.GetDataWithCoutryCode(country);
    return link ? link->url : defaultUrl;
}

std::string LazyConfigLoader::GetLocalFileName(std::string_view url, int version) {
    return app::Helpers::GetFileNameInUrl(url, ToText(version));
}

std::string LazyConfigLoader::GetLocalData(std::string_view fileName, std::string_view settingName) {
    // Copies and packaged files are looked up without the ending, so "Songs.txt" is read as
    // "Songs", while the setting keeps the full name.
    const auto name = Replace(fileName, ".txt", "");
    if (auto text = ReadCopy(name); !text.empty()) return text;
    if (Files::Exists(PathOfCopy(name))) Log::Warning("Invalid local cached data: " + name);
    Settings::SetText(settingName, fileName);

    const auto path = "GameJSONData/" + name;
    const auto text = ReadPackagedCopy(path);
    // The packaged text is copied to the device, so the next call finds it in the first lookup.
    if (!text.empty())
        SaveCopy(name, text);
    else if (!Files::Packaged(path).empty())
        Log::Warning("Invalid embed data in Resources: " + name);
    return text;
}

void LazyConfigLoader::Describe(TypeBuilder<LazyConfigLoader>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(LazyConfigLoader);

}  // namespace config
