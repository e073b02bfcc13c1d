// The panel's data wipe, log files and dumps.
#include <filesystem>

#include "ads/front/AdsV2.h"
#include "analytics/store/SQLiteService.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "app/sdk/ICorPassport.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/RemoteConfigManager.h"
#include "devtools/GMTool.h"
#include "devtools/panel/LogPages.h"
#include "engine/app/LastAction.h"
#include "engine/base/Text.h"
#include "engine/data/Database.h"
#include "engine/data/Files.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace devtools {

namespace {

namespace fs = std::filesystem;
using app::LogV2;

constexpr auto AdLogFile = "irons_logs.txt", LoadingLogFile = "loading_time_logs.txt";

// Compares whole path components. Seen from /data/save, /data/save/a gives "a" and lies within,
// while /data/save2 gives "../save2" and does not, though its text begins alike. The folder itself
// gives "." and counts as within. A path that cannot be resolved counts as outside.
bool LiesIn(const std::string& path, const std::string& folder) {
    std::error_code error;
    const auto below = fs::relative(path, folder, error);  // of what their links lead to
    return !error && !below.empty() && *below.begin() != "..";
}

std::vector<std::string> LinesOfFile(const char* name) {
    auto lines = Split(Replace(Files::Read(Files::Persistent(name)).bytes, "\r\n", "\n"), '\n');
    // A final line break leaves one empty piece, which is dropped: "a\n" gives one line. Just one
    // goes, so a blank line at the end of the file survives, and ReadlogFileIrons needs it to
    // close the last block. Split must return at least one piece, also for an empty text.
    if (lines.back().empty()) lines.pop_back();
    return lines;
}

// Looks for parts of words and leans towards masking: "monkeyCount" matches through "key".
bool SpeaksOfSecrets(std::string_view text) {
    return std::ranges::any_of(std::array{"password", "key", "token", "secret"},
                               [&](const char* word) { return ContainsIgnoringCase(text, word); });
}

// A telling name masks the whole value, whatever it holds. Otherwise members are judged by their
// own names, and list items, having none, by their content. {"api_key": "x", "n": 1} becomes
// {"api_key": "***", "n": 1}.
Json Masked(std::string_view name, const Json& value) {
    if (SpeaksOfSecrets(name)) return "***";
    auto masked = value;
    for (const auto& member : value.Members()) masked.Set(member.name, Masked(member.name, member.value));
    if (value.IsList())
        for (auto& item : masked.EditItems()) item = Masked("", item);
    if (!SpeaksOfSecrets(value.TextView())) return masked;
    // A text may hold a record in its turn; one that cannot be read is masked whole.
    const auto record = ReadJson(value.TextView());
    // The text {"token":"abc","n":1} is read, masked member by member and written back, so n stays
    // legible. A text that parses to a mere text again is masked whole.
    return record && !record->IsText() ? Masked("", *record).Write() : "***";
}

}  // namespace

// ---- the wipe

void GMTool::WipeAndQuit(std::function<void()> survivors) {
    // The lambda holds a copy of survivors, because it runs after this method has returned.
    QuitThen(App::Leave::Discard, [survivors] {
        // Guarded because ClearDB can throw, and the survivors must be set even then.
        Guarded(ClearAllData);
        if (!survivors) return;
        survivors();
        // The wipe has already flushed the settings, so what the survivors set needs a flush of
        // its own, and the wait lets it finish before the game ends.
        Settings::Flush();
        Settings::Wait();
    });
}

void GMTool::ClearAllData() {
    Settings::DeleteAll();
    Settings::Flush();
    Saves::Forget();
    DeleteAllFilesAndFolders(Files::Persistent());
    DeleteAllFilesAndFolders(Files::Temporary());
    // Last because it can throw: by then the settings and files have been dealt with. It also
    // opens its database in the folder that was just emptied.
    ClearDB();
}

void GMTool::DeleteAllFilesAndFolders(const std::string& folder) {
    if (folder.empty() || !Files::Exists(folder)) return;
    if (!LiesIn(folder, Files::Persistent()) && !LiesIn(folder, Files::Temporary()))
        return LogV2::Log("Cannot delete: " + folder + "\n--->It is none of the game's folders");
    std::error_code error;
    // The entries are listed before the first is deleted, since a directory iterator need not
    // reflect changes made while it runs. If the folder cannot be opened the list is empty and
    // nothing is deleted.
    const std::vector<fs::path> entries{fs::directory_iterator(folder, error), fs::directory_iterator()};
    for (const auto& entry : entries) {
        // Compares the files themselves, not the spelling of their paths. Where there is no lock
        // the call yields false and the entry is deleted.
        if (fs::equivalent(entry, Files::Persistent("lock"), error)) continue;
        if (const auto result = Files::Delete(entry); !result)
            LogV2::Log("Cannot delete: " + entry.string() + "\n--->" + result.message);
    }
}

void GMTool::ClearDB() {
    // SQLite creates a missing database file but not a missing folder.
    Files::MakeFolder(Files::Persistent());
    Database db(Files::Persistent(analytics::SQLiteService::DATABASE_NAME));
    // One statement per table. Quotes within a name are doubled, so a table a"b is dropped as
    // "a""b".
    std::string batch;
    // The database's own tables cannot be dropped.
    for (const auto& row :
         db.Query("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT GLOB 'sqlite_*'").rows)
        batch += "DROP TABLE \"" + Replace(row[0].Text(), "\"", "\"\"") + "\";";
    // One transaction, so either all these tables go or none. VACUUM has to follow outside it, as
    // SQLite refuses it within one; it gives the freed pages back to the disk.
    if (!batch.empty()) db.Transaction([&] { db.Run(batch); });
    db.Run("VACUUM;");
    LogV2::Log("Executed drop all tables");
}

// ---- log files

std::vector<std::string> GMTool::ReadlogFileIrons() {
    std::vector<std::string> blocks;
    std::string block;
    for (const auto& line : LinesOfFile(AdLogFile)) {
        block += line + "\n";
        // An empty line closes a block and stays part of it. The lines a, b, empty, c, empty give
        // two blocks, and after the reversal the one with c comes first. Lines after the last
        // empty one are not returned.
        if (line.empty()) blocks.push_back(std::exchange(block, ""));
    }
    std::ranges::reverse(blocks);
    return blocks;
}

void GMTool::ShowLogIrons() {
    ShowPage("developer/log_file")->GetComponent<LogFilePage>()->Fill(ReadlogFileIrons(), false);
}

void GMTool::AppendLogFileLoadingStep(const std::string& line) {
    const auto path = Files::Persistent(LoadingLogFile);
    // The first line of a run deletes the file of the run before; the exchange sets the flag in
    // the same step, so later lines are appended.
    if (!std::exchange(isClear, true)) Files::Delete(path);
    if (const auto result = Files::Append(path, line + "\n"); !result) Log::Error(result.message);
}

std::string GMTool::ReadlogFileLoadingStep() {
    std::string text;
    for (const auto& line : LinesOfFile(LoadingLogFile)) text += line + "\n";
    return text;
}

void GMTool::ShowLogLoadingTime() {
    ShowPage("developer/log_file")->GetComponent<LogFilePage>()->Fill({ReadlogFileLoadingStep()}, true);
}

// ---- dumps

std::vector<std::string> GMTool::GetFeatureConfigKeys(const config::FeatureConfig& flags) {
    // Keyed by offset, so the map sorts the flags as they are laid out in FeatureConfig, whatever
    // order Fields() gives.
    std::map<std::uint32_t, std::string> byPlace;  // the order of the fields
    // Flags are the fields whose type is a record with a _key; others are skipped. The cast
    // requires _key to be a std::string.
    for (const auto& field : TypeOf<config::FeatureConfig>().Fields())
        if (const auto* key = field.type->kind == Kind::Record ? field.type->type().FindField("_key") : nullptr)
            byPlace[field.offset] = *static_cast<const std::string*>(key->In(field.In(&flags)));
    std::vector<std::string> keys;
    for (const auto& [place, key] : byPlace) keys.push_back(key);
    return keys;
}

void GMTool::PrintRemoteConfig() {
    // Without fetched values this is an empty dictionary, and each flag is then reported as null.
    const auto values =
        config::RemoteConfigManager::Instance()->Values().value_or(config::RemoteConfigManager::Texts());
    const auto print = [&](const std::string& key) {
        LogV2::Log(key + " => " + Masked(key, values.Get(key)).ToText());
    };
    const auto flagKeys = GetFeatureConfigKeys(*app::Singleton::FeatureConfig());

    LogV2::Log("[FeatureConfig]:: ======== [Begin] ========::");
    for (const auto& key : flagKeys) values.Has(key) ? print(key) : LogV2::LogWarning(key + ": null");
    LogV2::Log("[FeatureConfig]:: ======== [End] ========::");
    LogV2::Log("[FirebaseRemoteConfig]:: ======== [Begin] ========::");
    // Keys already printed as flags are left out, so a key appears in one of the two sections.
    for (const auto& [key, value] : values)
        if (!std::ranges::count(flagKeys, key)) print(key);
    LogV2::Log("[FirebaseRemoteConfig]:: ======== [End] ========::");
}

void GMTool::GM_CheckAdsNetwork() {
    const auto front = *ads::AdsV2::Api;
    if (!front || !front->isInited()) return LogV2::Log("ActiveAdsNetworks is empty!");
    const auto& queues = front->GetAdsV2Config();
    LogV2::Log(Format("countryCode: {0}, interQueue: {1}, rewardQueue: {2}",
                      config::GeoLocationManager::Instance()->GetCountryCode(), Join(queues.interQueue, ", "),
                      Join(queues.rewardQueue, ", ")));
}

void GMTool::GM_PrintCORID() {
    const auto passport = app::CorSDK::GetService<app::ICorPassport>();
    if (!passport || !passport->IsInitialized()) return LogV2::LogError("CorPassportService not available");
    LogV2::Log("COR_DEVICE_ID: " + passport->COR_DEVICE_ID());
    LogV2::Log("COR_ID: " + passport->COR_ID());
    // Reached only with an initialised passport; otherwise the clipboard keeps what it held.
    CopyToClipboard(passport->COR_DEVICE_ID());
}

}  // namespace devtools
