/*
 * Carries named events to the sinks by two routes that meet in Send. The map form writes its log
 * line and runs Send before it returns, while the list form and the single-pair helpers copy their
 * pairs and leave Send to a posted action. Occurrence counters live in Settings under keys built
 * from event names, and their numbers travel as parameters or as part of the name. The middleware
 * pipeline and the table of old names are built at first use and then shared by all callers. The
 * component ties the trackers' callbacks to its own lifetime and holds the optional attribution
 * filter.
 */
#include "analytics/AnalyticsHelper.h"

#include "analytics/LaunchTimeTracker.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "analytics/VAKTAnalytics.h"
#include "analytics/events/GameState.h"
#include "analytics/filters/AppsFlyerAnalyticConfig.h"
#include "analytics/filters/SongAnalyticMiddleware.h"
#include "analytics/telemetry/FPSTracker.h"
#include "app/LogV2.h"
#include "app/MainThread.h"
#include "app/MessageBus.h"
#include "config/GameSettingInitial.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Text.h"
#include "engine/base/Threads.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Device.h"
#include "engine/task/Post.h"
#include "engine/task/Wait.h"
#include "player/profile/PlayerDataModel.h"
#include "social/identity/CorPassport.h"
#include "songs/ConfigSongDataItem.h"

namespace analytics {

// The list is written by hand: a loading type added to the enum in the header has to be added here
// as well. The same goes for the two enums below.
void Describe(EnumBuilder<LoadingType>& e) {
    using enum LoadingType;
    e.Values<first_install_loading, initial_loading, song_select_loading, result_songlist_loading, result_retry_loading,
             result_nextsong_loading, result_unidentify>();
}

void Describe(EnumBuilder<SearchFinishAction>& e) {
    using enum SearchFinishAction;
    e.Values<close_search_bar_or_navigate_away, clear_search_bar, interact_with_search_result>();
}

void Describe(EnumBuilder<FeatureScreen>& e) {
    using enum FeatureScreen;
    e.Values<discover_tab, nonstop, battle_tab, custom_match, create_room, password_room, download, play, checkpoint,
             quick_match, mission_tab, home, leaderboard, profile, crown, favorite, preview, see_all, search>();
}

const std::vector<int> AnalyticsHelper::LOG_CONTINUE_CLICK_LIST{9, 12};
const std::vector<int> AnalyticsHelper::LOG_SONG_START_LIST{2, 3, 4, 5};
const std::vector<int> AnalyticsHelper::LOG_TAB_CLICK_LIST{5};

namespace {

using app::LogV2;
using Parameters = AnalyticsHelper::Parameters;

constexpr auto LogTag = app::LogV2Type::EVENT_ANALYTICS;

// Empty until first use, so that an event logged before any component exists still finds both.
Static<std::optional<app::AnalyticsMiddlewarePipeline>> _middleWarePipeline;
Static<std::optional<Dictionary<std::string, std::string>>> standardizedEventOldNames;

// Maps the standardized name to the legacy one: a line "new_name, old_name" is trimmed and stored
// as new_name -> old_name. Lines without exactly two fields are skipped. The table is created
// before the file is read, so a file that yields nothing leaves an empty table and is not read
// again.
const Dictionary<std::string, std::string>& OldNames() {
    auto& names = *standardizedEventOldNames;
    if (names) return *names;
    names.emplace();
    for (const auto& line : Split(Files::Read(Files::Packaged("OldEvents")).bytes, '\n'))
        if (const auto fields = Split(line, ','); fields.size() == 2)
            names->Set(std::string(Trim(fields[0])), std::string(Trim(fields[1])));
    return *names;
}

// What the caller has told, at the moment of his call: "quest_opened: quest = 3, level = 7".
void WriteEventLine(const std::string& name, const Parameters& map) {
    // The tag list is consulted only once the log is set up; earlier lines are all handed on to
    // it.
    if (LogV2::IsInited() && !std::ranges::count(LogV2::GetListTagHash(), LogTag)) return;
    std::string line = name;
    const char* separator = ": ";
    // The exchange yields ": " before the first pair and ", " before each later one; an event
    // without parameters is its bare name.
    for (const auto& [key, value] : map) line += std::exchange(separator, ", ") + key + " = " + value.ToText();
    LogV2::Log(LogTag, line);
}

// Reads both ids anew for each event, so a changed id shows from the next one on. Values that the
// caller put under these two keys are replaced.
void StampIdentity(Parameters& map) {
    map.Set("cor_device_id", Settings::GetText(social::CorPassport::COR_DEVICE_ID_KEY));
    map.Set("cor_id", Settings::GetText(social::CorPassport::COR_ID_KEY));
}

// False as long as the configuration is not there, so early events do not reach the attribution
// service.
bool IsAttributionOn() {
    const auto settings = Existing<config::ConfigManager>();
    return settings && settings->configs && settings->configsFrb && settings->configsFrb->ENABLE_APPFLYER;
}

// Takes the name by value because the coroutine outlives the call: a reference could dangle by the
// next frame.
Task<> LogInNextFrame(std::string name) {
    co_await NextFrame();
    AnalyticsHelper::LogNormalAnalytic(name);
}

}  // namespace

// ---- the component

REGISTER_COMPONENT(AnalyticsHelper);

void AnalyticsHelper::Describe(TypeBuilder<AnalyticsHelper>& t) {
    t.Base<Component>();
    // Optional, so the field may stay empty; LogAFAnalyticDicInternal tests it before use.
    t.InjectOptional<&AnalyticsHelper::_appsFlyerAnalyticConfig>(AnalyticConfigTag::AppsFlyer);
}

// Searches the scenes only while no instance is remembered. The result may be empty.
Ref<AnalyticsHelper> AnalyticsHelper::Instance() {
    if (!instance) instance = Scenes::FindFirst<AnalyticsHelper>();
    return instance;
}

void AnalyticsHelper::OnCreate() {
    // A second component destroys itself and returns before it subscribes, otherwise each tracker
    // event would be logged twice.
    if (instance && (*instance).Get() != this) return Destroy(Ref<Component>(this));
    instance = Ref<AnalyticsHelper>(this);
    if (!Object()->Parent()) Scenes::KeepAcrossScenes(Object());
    OldNames();  // read now, and not in the middle of a song
    FPSTracker::logEventFunction.AddOnce(this, &AnalyticsHelper::OnTrackerEvent);
    if (const auto launch = LaunchTimeTracker::Instance())
        launch->logEventFunction.AddOnce(this, &AnalyticsHelper::OnTrackerEvent);
}

void AnalyticsHelper::OnPauseApp(bool paused) {
    if (!paused) return;
    StoreSongForceCloseParams();
    StoreSceneForceClose();
}

void AnalyticsHelper::OnDestroy() {
    // Takes the same object and method as the subscription in OnCreate, so that the trackers do
    // not call into a destroyed component.
    FPSTracker::logEventFunction.Remove(this, &AnalyticsHelper::OnTrackerEvent);
    if (const auto launch = Existing<LaunchTimeTracker>())
        launch->logEventFunction.Remove(this, &AnalyticsHelper::OnTrackerEvent);
}

// ---- the sink path

void AnalyticsHelper::InitMiddleWare() { (*_middleWarePipeline).emplace().Use(MakeShared<SongAnalyticMiddleware>()); }

app::AnalyticsMiddlewarePipeline& AnalyticsHelper::MiddleWarePipeline() {
    if (!*_middleWarePipeline) InitMiddleWare();
    return **_middleWarePipeline;
}

// Takes its own copy of the map, so middleware changes do not reach the caller. The ids are
// stamped first and are therefore visible to the middleware. An exception in one step skips the
// steps after it.
void AnalyticsHelper::Send(Text name, Parameters map) {
    Guarded([&] {
        StampIdentity(map);
        MiddleWarePipeline().Process(name, map);
        // Frozen and shared because the action for the main thread may run after Send has
        // returned; it holds its own copy of the name too.
        const auto event = std::make_shared<const Parameters>(std::move(map));
        if (useFirebaseAnalytics) {
            app::MainThread::Do([name, event] { MyFireBaseAnalytic::LogNormalDic(name, *event); });
            VAKTAnalytics::CountEvent(name, *event);
        }
        // Outside the block above: attribution has its own switches and still gets the event when
        // useFirebaseAnalytics is off.
        LogAFAnalyticDicInternal(name, *event);
        if (Existing<app::MessageBus>())
            app::MessageBus::Announce({app::MessageBusType::AnalyticEvent, AnalyticEventData{name, {}}});
    });
}

void AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(Text name, Parameters& map) {
    // Without as_const this would pick the same overload and call itself forever. The ids are
    // added to the caller's map only afterwards, so they are not in this event's log line unless
    // the map already had them.
    LogNormalAnalyticMultipleKeyValue(name, std::as_const(map));
    StampIdentity(map);
}

void AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(Text name, const Parameters& map) {
    WriteEventLine(name, map);
    Send(name, map);
}

void AnalyticsHelper::LogAnalyticDic(Text name, Parameters map) { LogNormalAnalyticMultipleKeyValue(name, map); }
void AnalyticsHelper::LogIntAnalyticDic(Text name, Parameters map) { LogNormalAnalyticMultipleKeyValue(name, map); }

// Skips Send, so there are no identity keys, middleware, attribution or message, and
// useFirebaseAnalytics is not asked here.
void AnalyticsHelper::LogRegisteredEvents(Text name, const Parameters& map) {
    WriteEventLine(name, map);
    MyFireBaseAnalytic::LogNormalDic(name, map);
}

// ---- the list form

void AnalyticsHelper::PostList(Text name, const List& list) {
    Parameters pairs;
    // Written as i + 1 < size because size - 1 would wrap around for an empty list. With five
    // entries the pairs 0-1 and 2-3 are read and entry 4 is dropped.
    for (std::size_t i = 0; i + 1 < list.size(); i += 2) {
        const auto* key = list[i].Exactly<std::string>();
        // Comes before the test for repeated keys, so a repeated key with a missing value is
        // passed over without an error.
        if (!list[i] || (key && key->empty()) || !list[i + 1]) continue;
        if (key && !pairs.Has(*key)) {
            pairs.Set(*key, list[i + 1]);
            continue;
        }
        const auto why = Format("the key \"{0}\" of {1} is {2}", list[i].ToText(), name, key ? "repeated" : "no text");
        Post([why] { LogV2::LogError(LogTag, "Something wrong while parsing parameter: " + why); });
        // Pairs gathered so far are still sent: {"a", 1, "a", 2, "b", 3} logs the event with a = 1
        // only.
        break;
    }
    PostPairs(name, std::move(pairs));
}

void AnalyticsHelper::PostPairs(Text name, Parameters pairs) {
    Parameters map;
    for (const auto& [key, value] : pairs)
        if (!key.empty() && value) map.Set(key, value);
    // On the main thread the line is written at once, so the log keeps the order of the calls;
    // from another thread the posted action writes it. The flag travels along so that it is
    // written exactly once.
    const bool isWritten = OnMainThread();
    if (isWritten) WriteEventLine(name, map);
    Post([name, map = std::move(map), isWritten]() mutable {
        if (!isWritten) WriteEventLine(name, map);
        Send(name, std::move(map));
    });
}

void AnalyticsHelper::LogNormalAnalytic(Text name, Text key, Text value) { PostPairs(name, {{key, value}}); }
void AnalyticsHelper::LogNormalAnalyticParamInt(Text name, Text key, int value) { PostPairs(name, {{key, value}}); }
void AnalyticsHelper::LogOpenGameError(Text name, Parameters pairs) { PostPairs(name, std::move(pairs)); }
void AnalyticsHelper::LogDevError(Text info) { LogNormalAnalytic("dev_error", "info", info); }
void AnalyticsHelper::DelayLog(Text name) { LogInNextFrame(name); }

void AnalyticsHelper::LogOnlyDevMode(Text name, Parameters pairs) {
    const auto settings = Existing<config::GameSettingInitial>();
    if (settings && settings->bDevMode) PostPairs(name, std::move(pairs));
}

// ---- occurrence counters

int AnalyticsHelper::GetAccumulatedCount(Text name, int otherwise) {
    return Settings::GetInt("accumulated_count_" + name, otherwise);
}

void AnalyticsHelper::SetAccummulatedCount(Text name, int count) {
    Settings::SetInt("accumulated_count_" + name, count);
    Settings::Flush();
}

// The stored value is the number of the next occurrence: the first call returns 1 and stores 2,
// the second returns 2 and stores 3.
int AnalyticsHelper::TakeCount(Text name) {
    const int count = GetAccumulatedCount(name, 1);
    SetAccummulatedCount(name, count + 1);
    return count;
}

void AnalyticsHelper::LogEventWithAccummulatedUpdate(Text name, Parameters map) {
    // A map that brings its own count keeps it, and the stored counter does not move.
    if (!map.Has(ACCUMULATED_COUNT)) map.Set(ACCUMULATED_COUNT, TakeCount(name));
    LogNormalAnalyticMultipleKeyValue(name, map);
}

void AnalyticsHelper::LogWithAccumulatedCount(Text name) { LogNormal(name); }
void AnalyticsHelper::LogNormal(Text name) { LogNormalAnalyticParamInt(name, ACCUMULATED_COUNT, TakeCount(name)); }

void AnalyticsHelper::LogEventPer2Times(Text name) {
    const int calls = Settings::GetInt(name + "_count");
    Settings::SetInt(name + "_count", calls + 1);
    // Tests the count from before this call: with 0 stored nothing is logged, with 1 stored the
    // event goes out, with 2 it is silent again.
    if (calls % 2) LogNormalAnalytic(name);
}

// The number grows at every call, listed or not. With the list {2, 3, 4, 5} the first call is
// silent, the second logs name_2, and from the sixth on all are silent. Events that share a
// prefKey share the numbering.
void AnalyticsHelper::LogEventWithNumber(Text name, Text prefKey, const std::vector<int>& list, Parameters pairs) {
    if (name.empty() || prefKey.empty()) return;
    const int number = Settings::GetInt(prefKey, 1);
    Settings::SetInt(prefKey, number + 1);
    Settings::Flush();
    if (std::ranges::count(list, number)) PostPairs(Format("{0}_{1}", name, number), std::move(pairs));
}

// ---- standardized and legacy names

int AnalyticsHelper::AnalyticOption() {
    if (*forcedAnalyticOption) return **forcedAnalyticOption;
    const auto settings = Existing<config::ConfigManager>();
    // Without a remote config only the standardized form is logged.
    return settings && settings->configsFrb ? settings->configsFrb->AnalyticOption() : 1;
}

// Each callback is guarded on its own, so a failing legacy form does not hold back the
// standardized one. An option outside 0 to 2 calls neither.
void AnalyticsHelper::LogStandardizedEvent(Text name, const LogAs& onLogOldEvent, const LogAs& onLogStandardizedEvent) {
    const int option = AnalyticOption();
    if (onLogOldEvent && (option == 0 || option == 2)) Guarded([&] { onLogOldEvent(ConvertToOldEventName(name)); });
    if (onLogStandardizedEvent && (option == 1 || option == 2)) Guarded([&] { onLogStandardizedEvent(name); });
}

// A name that is not in the table is returned unchanged, so with option 2 both callbacks may get
// the same name.
std::string AnalyticsHelper::ConvertToOldEventName(Text name) { return OldNames().Get(name, name); }

// ---- attribution

void AnalyticsHelper::LogAFAnalyticDicInternal(Text name, const Parameters& map) {
    if (!userAppsFlyer || !IsAttributionOn()) return;
    // The filter applies only when a component exists and was given one; otherwise every name
    // passes.
    if (instance && instance->_appsFlyerAnalyticConfig && !instance->_appsFlyerAnalyticConfig->IsEventValid(name))
        return;
    Dictionary<std::string, std::string> texts;
    for (const auto& [key, value] : map) texts.Set(key, value.ToText());
    Attribution::Current().LogEvent(name, texts);
}

void AnalyticsHelper::LogAFAnalyticDic(Text name, const Parameters& map) { LogAFAnalyticDicInternal(name, map); }
void AnalyticsHelper::LogAFAnalytic(Text name, Text key, Text value) {
    if (!userAppsFlyer) return;
    *parametersApplovin = {{key, value}};
    LogAFAnalyticDic(name, *parametersApplovin);
}
void AnalyticsHelper::LogAFAnalyticNotDic(Text name) { LogAFAnalyticDicInternal(name, {}); }

// Falls back to the profile's device id when attribution is off or not configured yet, and to an
// empty text when no profile is loaded. The answer can therefore change once the configuration
// arrives.
std::string AnalyticsHelper::GetAppsFlyerId() {
    const auto settings = Existing<config::ConfigManager>();
    if (settings && settings->configsFrb && settings->configsFrb->ENABLE_APPFLYER)
        return Attribution::Current().InstallId();
    const auto profile = LoadedProfile();
    return profile ? profile->device_id : "";
}

// ---- user properties and crash keys

void AnalyticsHelper::InitFirebaseSegment() {
    if (useFirebaseAnalytics) MyFireBaseAnalytic::InitialSegmentInGame();
}

// Hangs on the same switch as the mobile sink in Send, so turning that off stops the user
// properties as well.
void AnalyticsHelper::AddFirebaseUserProperties(Text name, Text value) {
    if (useFirebaseAnalytics) MyFireBaseAnalytic::SegmentProperties(name, value);
}

void AnalyticsHelper::AddFirebaseSegmentTimeStart() {
    if (useFirebaseAnalytics) MyFireBaseAnalytic::SegmentTimePlayStart();
}

void AnalyticsHelper::AddFirebaseSegmentTimeEnd() {
    if (useFirebaseAnalytics) MyFireBaseAnalytic::SegmentTimePlayEnd();
}

void AnalyticsHelper::SetCrashlyticsKey(Text key, Text value) { CrashReports::Current().SetKey(key, value); }

// ---- labels

std::string AnalyticsHelper::OnlineStatus() { return Device().IsOnline() ? "online" : "offline"; }

// Only a levelUnlock of -1 gives "ads"; any other level, and a missing song, give DEFAULT.
std::string AnalyticsHelper::ConvertSongUnlockType(Song song) {
    return song && song->levelUnlock == -1 ? "ads" : DEFAULT;
}

}  // namespace analytics
