/*
 * Builds a GameConfigFirebase from layers of text and hands it to ConfigManager as a whole.
 * InitialData takes the saved text or else the packaged one; Fetchdata then asks the service, and
 * OnFetchComplete leads to Apply, which merges on a worker, saves and calls Use. AfterFetch
 * follows whether or not values were applied, and raises fetchCompleteOK for those who wait. The
 * saved text is tied to the build number, so a newer build starts from its own packaged values.
 */
#include "config/FireBaseConfigManager.h"

#include "analytics/ReportLogService.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/RemoteConfigManager.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/ReadSetting.h"
#include "devtools/screens/GM_ABTest.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/task/Worker.h"
#include "player/session/GlobalService.h"

namespace config {

using app::LogV2;
using app::LogV2Type;

namespace {

constexpr const char* SavedSettings = "CONFIG_FIREBASE_LOCAL";

// "" when there are none, or when an older build has left them.
std::string SavedByThisBuild() {
    // Compared as numbers: with build 21, a saved 21 or 22 is current, 20 is not, and neither is
    // text that is no number. Settings made by hand count whatever their build.
    const auto savedBuild = ParseLong(Settings::GetText(GameConst::LAST_GAME_VERSION));
    const bool isCurrent = savedBuild && *savedBuild >= ParseLong(GameConst::BUILD_NUMBER);
    return isCurrent || devtools::GM_ABTest::IsManualSetConfigFB() ? Settings::GetText(SavedSettings) : "";
}

// Looks at both ends only. A plain 9 or say "hi" stays text, for the field to convert or refuse;
// so does {"fist_show": 3 without its closing brace, which then fails to fit.
bool LooksLikeJson(std::string_view text) {
    text = Trim(text);
    return (text.starts_with('{') && text.ends_with('}')) || (text.starts_with('[') && text.ends_with(']'));
}

// Each value counts by itself: one that its field cannot take is left out, and the packaged one holds.
Json WithoutMisfits(const RemoteConfiguration::Values& values) {
    const auto& type = TypeOf<GameConfigFirebase>();
    // Only there to be written into as a check; its contents are thrown away and the caller gets
    // the Json.
    GameConfigFirebase trial;
    auto fitting = Json::Object();
    for (const auto& [key, text] : values) {
        const auto* field = type.FindField(key);
        // An empty text cannot be a number or an object, so it is skipped without an error; for a
        // text field it is a value like others.
        if (text.empty() && field && field->type->kind != Kind::Text) continue;
        std::string problem;
        const auto value = LooksLikeJson(text) ? ReadJson(text, &problem) : Json(text);
        if (!value) {
            Log::Error("RemoteConfig => value of " + key + " is not a valid json [" + problem + "]");
        } else if (!ReadFields(Json::Object({{key, *value}}), type, &trial,
                               {.allOrNothing = true, .problem = &problem})) {
            // The log has the key and the problem, not the value, which may hold a password.
            Log::Error("RemoteConfig => value of " + key + " does not fit: " + problem);
        } else {
            fitting.Set(key, *value);
        }
    }
    return fitting;
}

// Tests that run whatever the remote values say. They are never saved with them.
void AddTestsThatAlwaysRun(GameConfigFirebase& settings) {
    std::vector<Shared<AbTestModel>> always;
    ReadRecord(PackagedJson("focusabtest"), always);
    std::erase_if(always, [](const auto& test) { return !test || test->GetState() != AbTestState::FOCUS; });
    if (always.empty()) return;
    auto& versions = settings.listAllAbtest_2019Jan2;
    if (versions.empty() || !versions.back())
        versions.push_back(
            MakeShared<AbtestVersionModel>(AbtestVersionModel{.dataVersion = GameConst::AB_TEST_DATA_MODEL_VERSION}));
    auto& tests = versions.back()->data;
    // Works on a copy taken before anything is added, so the packaged tests are compared with
    // those of the settings, not with one another. Where the names match, the test of the settings
    // stays and the packaged one is dropped.
    const auto isListed = [listed = tests](const auto& test) {
        return std::ranges::any_of(listed, [&](const auto& other) { return other && other->abName == test->abName; });
    };
    std::ranges::remove_copy_if(always, std::back_inserter(tests), isListed);
}

}  // namespace

void FireBaseConfigManager::OnCreate() { Scenes::KeepAcrossScenes(Object()); }

void FireBaseConfigManager::InitDefaultData() {
    InitialData();
    // What the device has is enough to go on with; Fetchdata lowers the flag again.
    fetchCompleteOK = true;
}

void FireBaseConfigManager::InitializeFirebase() {
    InitDefaultData();
    if (!devtools::GM_ABTest::IsManualSetConfigFB()) Fetchdata();
}

void FireBaseConfigManager::InitialData() {
    // InitializeFirebase comes through here a second time; without this the settings object would
    // be replaced and changes made to it meanwhile lost.
    if (std::exchange(isInit, true)) return;
    LogV2::Log("InitialData");
    const auto settings = MakeShared<GameConfigFirebase>();
    const auto saved = SavedByThisBuild();
    std::string problem;
    if (saved.empty() || !ReadRecord(saved, *settings, {.problem = &problem})) {
        // With nothing saved, problem is empty, so this warns of damaged text only.
        if (!problem.empty()) LogV2::LogWarning(LogV2Type::LOG_CONFIG, "The saved settings are damaged: " + problem);
        const auto packaged = PackagedJson("firebaseconfig");
        ReadRecord(packaged, *settings);
        Settings::SetText(SavedSettings, packaged.IsNull() ? "" : packaged.Write());
    }
    Use(settings, "Get file config local: ");
}

void FireBaseConfigManager::Use(const Shared<GameConfigFirebase>& settings, std::string_view origin) {
    AddTestsThatAlwaysRun(*settings);
    ConfigManager::Instance()->configsFrb = settings;
    LogV2::Log(LogV2Type::LOG_CONFIG, Format("CONFIG FIREBASE: {0}{1}", origin, settings->checkversion_config));
    LogV2::SetTagHash(settings->GetLogV2Config());
}

void FireBaseConfigManager::Fetchdata() {
    LogV2::Log("FB fetch data ....");
    // Lowered before the request goes out, so an answer, however quick, raises it afterwards.
    fetchCompleteOK = false;
    fetchBegan = Time::Real();
    const auto remote = RemoteConfigManager::Instance();
    remote->OnFetchComplete({this, &FireBaseConfigManager::OnFetchComplete});
    remote->FetchConfig();
}

// A service that could not be reached may still have the values of an earlier run; one that has none at all says
// nothing, and what this device has kept stays.
Task<> FireBaseConfigManager::OnFetchComplete(bool worked) {
    LogV2::Log("OnFetchComplete ");
    bool isApplied = false;
    // A fetch that worked but brought no values still goes to Apply, which brings the packaged
    // values back.
    if (!worked && RemoteConfiguration::Current().AllValues().IsEmpty()) {
        LogV2::Log("keys==null ");
    } else {
        try {
            co_await Apply();
            isApplied = true;
        } catch (const Cancelled&) {
            // A cancelled wait is no failed fetch: it is passed on, with no report, and AfterFetch
            // does not run.
            throw;
        } catch (const std::exception& failure) {
            const auto message =
                std::string("FirebaseConfigManager->OnFetchComplete->DecodeJsonfailed:") + failure.what();
            analytics::ReportLogService::LogException(message);
            LogV2::LogError(LogV2Type::LOG_CONFIG, "CONFIG FIREBASE: Fetch file config is error: " + message);
        }
    }
    AfterFetch(isApplied);
}

Task<> FireBaseConfigManager::Apply() {
    struct Merged {
        std::string text;
        Shared<GameConfigFirebase> settings = MakeShared<GameConfigFirebase>();
    };
    // Beside the game, for the loading screen moves meanwhile.
    const auto merged = co_await OnWorker([values = RemoteConfiguration::Current().AllValues()] {
                            // Starts from the packaged text, not the saved one: if 9 was saved for
                            // levelShowBottomBar and the service no longer sends it, the packaged
                            // 1 returns.
                            auto json = PackagedJson("firebaseconfig");
                            json.Merge(WithoutMisfits(values));
                            Merged result{.text = json.Write()};
                            ReadRecord(json, *result.settings);
                            return result;
                        }).With(LifeToken());
    Settings::SetText(SavedSettings, merged.text);
    Use(merged.settings, "Fetch file config is success: ");
    Settings::Flush();
}

void FireBaseConfigManager::AfterFetch(bool result) {
    // Comes before the flag and the message, so that whoever reacts to them finds isActiveCPro
    // settled.
    FetchFirebaseDataResult(result);
    fetchCompleteOK = true;
    LogV2::Log(Format("FIREBASE loading time ============================================== {0} s",
                      float(Time::Real() - fetchBegan)));
    app::MessageBus::Announce({app::MessageBusType::RemoteConfigFetched});
}

// Decided once for each installation.
void FireBaseConfigManager::FetchFirebaseDataResult(bool result) {
    const bool isActive = ConfigManager::Instance()->configsFrb->isActiveCpro;
    const int segment = Settings::GetInt(GameConst::CP_SEGMENT_USER);
    const bool isNewUser = player::GlobalService::Instance()->IsNewUser();
    LogV2::Log(Format("FetchFirebaseDataResult:{0},{1},{2},{3}", result, isActive, segment, isNewUser));
    // 0 is undecided, 1 new, 2 not new. While isActiveCpro is off nothing is written, so a later
    // run can still decide.
    if (!isActive || segment != 0) return;
    Settings::SetInt(GameConst::CP_SEGMENT_USER, isNewUser ? 1 : 2);
    isActiveCPro = isActiveCPro || isNewUser;
}

Routine FireBaseConfigManager::Preload() {
    using assets::Resources2;
    while (Scenes::Root(Scenes::NameOf(0))) co_await NextFrame();
    const auto wishes = ConfigManager::Instance()->configsFrb->assetBundleConfig;
    if (!wishes) co_return;
    Resources2::Api()->config.manifestTimeOut = wishes->manifestTimeout;
    // The theme goes first: with both wishes set, the one for the manifest alone is not looked at.
    if (wishes->preloadDefaultTheme)
        Resources2::Load_AssetBundle<Template>("themes/default");
    else if (wishes->preloadManifest)
        Resources2::Load_AssetBundle<Template>("non_exist_asset");  // fails, but only once the manifest is there
}

void FireBaseConfigManager::GM_SaveCurrentConfig() {
    const auto text = WriteRecord(*ConfigManager::Instance()->configsFrb);
    Settings::SetText(SavedSettings, text);
    // Without the build number beside them, SavedByThisBuild could take the settings for those of
    // an older build.
    Settings::SetText(GameConst::LAST_GAME_VERSION, GameConst::BUILD_NUMBER);
    LogV2::Log(Format("Save s:: {0} characters", text.size()));  // the text has keys and passwords
}

void FireBaseConfigManager::Describe(TypeBuilder<FireBaseConfigManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FireBaseConfigManager);

}  // namespace config
