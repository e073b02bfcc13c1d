// Events of screens, loading, content and a player's first steps.
#include <malloc.h>

#include "analytics/AnalyticsHelper.h"
#include "analytics/events/GameState.h"
#include "analytics/store/SQLiteDBCleaner.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/session/GlobalService.h"
#include "social/notifications/NotificationsSettingHandler.h"
#include "songs/audio/AudioDeviceDetector.h"

namespace analytics {

namespace {

using Parameters = AnalyticsHelper::Parameters;

// "themes/default" is known as "DEFAULT".
std::string ThemeName(const std::string& path) {
    // A path without a slash, or one that ends in a slash, comes back unchanged and keeps its
    // case. The second check keeps "themes/" from turning into an empty name.
    const auto slash = path.rfind('/');
    return slash == std::string::npos || slash + 1 == path.size() ? path : Upper(path.substr(slash + 1));
}

// Finer than a plain online check, as it tells mobile data from other connections. Whatever is
// online but not Mobile is reported as "Wifi", so that is also the answer for a kind of connection
// not considered here.
const char* InternetStatus() {
    if (!Device().IsOnline()) return "Offline";
    return Device().reachability == Reachability::Mobile ? "DataNetwork" : "Wifi";
}

// For events that have no legacy form.
void LogStandardizedOnly(const std::string& name, const Parameters& map) {
    // The empty second argument stands for the missing legacy form, and the callback sends the map
    // under the standard name it is handed. It captures map by reference, so it may run only while
    // this call is still active.
    AnalyticsHelper::LogStandardizedEvent(name, {}, [&](const std::string& standard) {
        AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(standard, map);
    });
}

// Preview and unlock share this, so both events keep the same keys and can be compared. The theme
// id goes out as given, without the shortening that ThemeName does for the loading events.
void LogThemeChoice(const char* name, const std::string& themeId, int order, const std::string& unlockType,
                    const std::string& location, bool isPreviewLoaded) {
    // The count is read with GetAccumulatedCount under the name passed in, not under the standard
    // name that the event is finally sent with.
    LogStandardizedOnly(name, {{EventNames::THEME_ID, themeId},
                               {"order", order},
                               {"unlock_type", unlockType},
                               {EventNames::LOCATION, location},
                               {"preview_section_loading", isPreviewLoaded ? "success" : "fail"},
                               {EventNames::CONNECTION_STATUS, AnalyticsHelper::OnlineStatus()},
                               {"accummulated_count", AnalyticsHelper::GetAccumulatedCount(name, 1)}});
}

// Connect and disconnect both pass through here, which keeps their three device keys equal.
void LogAudioDevice(const char* name, const songs::AudioDeviceInfo& info) {
    AnalyticsHelper::LogEventWithAccummulatedUpdate(name,
                                                    {{EventNames::AUDIO_DEVICE_TYPE, ToEventString(info.deviceType)},
                                                     {EventNames::AUDIO_DEVICE_NAME, info.deviceName},
                                                     {EventNames::AUDIO_DEVICE_RAW_TYPE, info.deviceRawType}});
}

}  // namespace

// ---- screens

void AnalyticsHelper::LogOpenScene(Text sceneName) {
    LogNormalAnalytic(EVENT_OPEN_SCENE, EVENT_SCENE_NAME, sceneName);
    // One snapshot serves all three memory keys, so they agree with each other. Blocks that malloc
    // maps directly are counted in hblkhd and in neither arena nor uordblks, hence it is added to
    // both sums. With arena 100, hblkhd 40, uordblks 70 and fordblks 30, reserved is 140,
    // allocated 110 and unused 30.
    const auto heap = mallinfo2();
    // The keys are overwritten at every opened scene. A crash report thus shows the memory and
    // time of the last scene opening, not those of the crash itself.
    SetCrashlyticsKey(CRASHLYTICS_CURRENT_SCREEN, sceneName);
    SetCrashlyticsKey(CRASHLYTICS_RESERVED_MEMORY, ToText(heap.arena + heap.hblkhd));
    SetCrashlyticsKey(CRASHLYTICS_ALLOCATED_MEMORY, ToText(heap.uordblks + heap.hblkhd));
    SetCrashlyticsKey(CRASHLYTICS_UNUSED_RESERVED_MEMORY, ToText(heap.fordblks));
    SetCrashlyticsKey(CRASHLYTICS_PLAYING_TIME, ToText(static_cast<float>(Time::Real())));
}

void AnalyticsHelper::LogScreenView(Text screenName) {
    // The event name doubles as the parameter key.
    LogNormalAnalytic(EVENT_SCREEN_VIEW, EVENT_SCREEN_VIEW, screenName);
}

void AnalyticsHelper::LogScreenShow(Text screenName, Parameters additionalParams) {
    Parameters map{{PARAM_SCREEN, screenName}};
    // Entries without a value are skipped, so callers can pass optional parameters without
    // checking them first.
    for (const auto& [key, value] : additionalParams)
        if (value) map.Set(key, value);
    LogNormalAnalyticMultipleKeyValue(EVENT_SCREEN_SHOW, map);
}

void AnalyticsHelper::LogBottomClickWithAccum(Text placement) {
    LogEventWithAccummulatedUpdate(BOTTOM_CLICK, {{PLACEMENT, placement}});
}

// ---- loading

void AnalyticsHelper::LogLoadingResult(LoadingType loadingType, Text songID, Text songName, float time, Text result,
                                       Text errorID) {
    Parameters map{
        {KEY_LOADING_TYPE, ToText(loadingType)}, {SONG_ID, songID},   {SONG_NAME, songName}, {KEY_TIME, time},
        {KEY_INTERNET_STATUS, InternetStatus()}, {KEY_RESULT, result}};
    // An empty error id is left out, so the key's presence alone marks a result that came with an
    // error.
    if (!errorID.empty()) map.Set(KEY_ERROR_ID, errorID);
    // The id is only read here, not created. It is present if LogGameSessionLoadingEvent made one
    // and ResetGameSessionLoadingEvent hasn't cleared it since, so a reset must come after this
    // result.
    if (const auto session = RunningSession(); session && !session->currentSessionSongLoading.empty())
        map.Set("loading_session_id", session->currentSessionSongLoading);
    // The database file is measured for the initial loading alone; other loadings skip the lookup.
    if (loadingType == LoadingType::initial_loading)
        map.Set("sqlite_size_kb", static_cast<int64_t>(SQLiteDBCleaner::GetDBFileSizeInKB()));

    constexpr auto Fired = "is_fired_FN_loading_result";
    // The flag is shared by all loading types: whichever result is logged first takes the special
    // event, and later ones the ordinary event.
    const bool isFirst = Settings::GetInt(Fired) == 0;
    // The flag is written and flushed before the event goes out. If the process dies in between,
    // the first event is lost, but it can't be sent a second time at the next start.
    if (isFirst) {
        Settings::SetInt(Fired, 1);
        Settings::Flush();
    }
    LogNormalAnalyticMultipleKeyValue(isFirst ? EVENT_FN_LOADING_RESULT : EVENT_LOADING_RESULT, map);
}

// Ties the events of one song loading together. The first event creates the id, and later ones
// reuse it until ResetGameSessionLoadingEvent clears it. Without a running session the event is
// still sent, but without an id.
void AnalyticsHelper::LogGameSessionLoadingEvent(Text name, Parameters pairs) {
    if (const auto session = RunningSession()) {
        if (session->currentSessionSongLoading.empty()) session->currentSessionSongLoading = Random::Guid();
        pairs.Set("loading_session_id", session->currentSessionSongLoading);
    }
    PostPairs(name, std::move(pairs));
}

// Has to be called between two song loadings. Otherwise the second one goes on with the first
// one's id and both look like a single loading.
void AnalyticsHelper::ResetGameSessionLoadingEvent() {
    if (const auto session = RunningSession()) session->currentSessionSongLoading.clear();
}

// ---- tables that come over the air

void AnalyticsHelper::LogSongListOTACheck(Text eventName, bool hasChanged) {
    // The answer is sent as the text "1" or "0", not as a boolean.
    LogStandardizedOnly(eventName, {{"check", hasChanged ? "1" : "0"}, {CONNECTION_STATUS, OnlineStatus()}});
}

void AnalyticsHelper::LogSongListOTALoadStart(Text eventName, Text url) {
    LogStandardizedOnly(eventName, {{"url", url}, {CONNECTION_STATUS, OnlineStatus()}});
}

void AnalyticsHelper::LogSongListOTALoadSuccess(Text eventName, Text url, float duration) {
    // Carries the same url key as the start event, so a finished load can be matched with its
    // start.
    LogStandardizedOnly(eventName, {{"url", url}, {KEY_DURATION, duration}, {CONNECTION_STATUS, OnlineStatus()}});
}

void AnalyticsHelper::LogSongListFallback(Text failedURL, Text fallbackURL, Text reason, int64_t errorCode) {
    // Both addresses are sent, which shows what failed and what was used in its place; the error
    // code keeps its 64 bits.
    LogStandardizedOnly(EVENT_LOAD_SONGLIST_FALLBACK, {{"failed_url", failedURL},
                                                       {"fallback_url", fallbackURL},
                                                       {CONNECTION_STATUS, OnlineStatus()},
                                                       {"reason", reason},
                                                       {"error_code", errorCode}});
}

// The album events borrow the song list functions and differ in the event name alone. A parameter
// added there shows up here too.
void AnalyticsHelper::LogAlbumOTACheck(bool hasChanged) { LogSongListOTACheck(EVENT_CHECK_ALBUM_OTA, hasChanged); }
void AnalyticsHelper::LogAlbumOTALoadStart(Text url) { LogSongListOTALoadStart(EVENT_ALBUM_OTA_LOAD_START, url); }

void AnalyticsHelper::LogAlbumOTALoadSuccess(Text url, float duration) {
    LogSongListOTALoadSuccess(EVENT_ALBUM_OTA_LOAD_END, url, duration);
}

// ---- themes

void AnalyticsHelper::LogThemeLoadingSuccess(Text themeId, float duration, Text status) {
    // The theme goes through ThemeName, so "themes/default" is reported as "DEFAULT", the same
    // form as in the failure event.
    PostPairs(EVENT_THEME_LOADING_SUCCESS,
              {{THEME_ID, ThemeName(themeId)}, {KEY_DURATION, duration}, {"status", status}});
}

void AnalyticsHelper::LogThemeLoadingFail(Text themeId, float duration, Text reason, float currentPercent) {
    PostPairs(EVENT_THEME_LOADING_FAIL, {{THEME_ID, ThemeName(themeId)},
                                         {KEY_DURATION, duration},
                                         {"reason", reason},
                                         {"current_percent", currentPercent}});
}

void AnalyticsHelper::LogThemePreviewEvent(Text themeId, int order, Text unlockType, Text location,
                                           bool previewSectionLoading) {
    LogThemeChoice(THEME_PREVIEW, themeId, order, unlockType, location, previewSectionLoading);
}

void AnalyticsHelper::LogThemeUnlockedEvent(Text themeId, int order, Text unlockType, Text location,
                                            bool previewSectionLoading) {
    LogThemeChoice(THEME_UNLOCK, themeId, order, unlockType, location, previewSectionLoading);
}

// ---- search, requests and ratings

void AnalyticsHelper::LogSongSearch(Text keyword, SearchFinishAction searchFinishAction, int numOfResults,
                                    Parameters top5_name, Parameters top5_id) {
    // A blank keyword stops here, before the setting is written, so the last real keyword stays
    // stored.
    if (IsBlank(keyword)) return;
    // Stored exactly as typed, without trimming, and whether or not the search had results.
    Settings::SetText("song_search_last_keyword", keyword);
    Parameters map{{"action_after_search", ToText(searchFinishAction)},
                   {"search_keywords", keyword},
                   {"number_of_results", numOfResults},
                   {CONNECTION_STATUS, OnlineStatus()},
                   {"mode", "normal"}};
    // Both lists land in the same map as the parameters above, so their keys must differ from each
    // other and from those. The ids are added before the names.
    for (const auto* top : {&top5_id, &top5_name})
        for (const auto& [key, value] : *top) map.Set(key, value);
    LogNormalAnalyticMultipleKeyValue(EVENT_SONG_SEARCH, map);
}

void AnalyticsHelper::LogSearchEvent(Parameters pairs) { PostPairs(SEARCH_EVENT, std::move(pairs)); }

// Empty fields are left out instead of being sent as empty texts. With both empty the event still
// goes out, just without pairs.
void AnalyticsHelper::LogSongRequest(Text songName, Text artistName) {
    Parameters pairs;
    if (!songName.empty()) pairs.Set(SONG_NAME, songName);
    if (!artistName.empty()) pairs.Set("request_artist", artistName);
    PostPairs(REQUEST_SONG_POPUP_SUBMIT, std::move(pairs));
}

void AnalyticsHelper::LogSongRequestPopupImpression() { LogNormalAnalytic(REQUEST_SONG_POPUP_IMPRESSION); }

void AnalyticsHelper::LogPopupRating(Text type, Text action, std::optional<int> rate, Text feedback) {
    // "star" is present even without a rating, then with an empty value, which keeps "not rated"
    // apart from a rating of 0. Feedback is handled the other way: its key is missing when there
    // is no text.
    Parameters pairs{{"action", action}, {"star", rate ? Value(*rate) : Value()}, {"type", type}};
    if (!feedback.empty()) pairs.Set("feedback", feedback);
    PostPairs(POPUP_RATING, std::move(pairs));
}

void AnalyticsHelper::LogButtonClick(Text eventName, Text btnName) { LogNormalAnalytic(eventName, eventName, btnName); }

// ---- first steps

void AnalyticsHelper::LogOnBoarding(Text level) { LogNormalAnalytic(ONBOARDING, ONBOARDING, level); }

// The three tutorial events use the same feature key, so shown, clicked and exited can be compared
// for one screen.
void AnalyticsHelper::LogTutorialPopupShown(FeatureScreen featureScreen) {
    LogEventWithAccummulatedUpdate(tutorial_popup_shown, {{feature, ToText(featureScreen)}});
}

void AnalyticsHelper::LogTutorialButtonClick(FeatureScreen featureScreen) {
    LogEventWithAccummulatedUpdate(tutorial_button_click, {{feature, ToText(featureScreen)}});
}

void AnalyticsHelper::LogTutorialExitClick(FeatureScreen featureScreen) {
    LogEventWithAccummulatedUpdate(tutorial_exit_click, {{feature, ToText(featureScreen)}});
}

void AnalyticsHelper::LogArtistSelected(Text nameArtist, Text idArtist) {
    LogAnalyticDic(ARTIST_SELECT, {{"artist", nameArtist}, {DISCOVERY_ARTIST_ID, idArtist}});
}

void AnalyticsHelper::LogGenreSelected(Text nameGenre) { LogAnalyticDic(GENRE_SELECT, {{"genre", nameGenre}}); }
void AnalyticsHelper::LogArtistDone(int countTotal) { LogAnalyticDic(ARTIST_SELECT_DONE, {{"count", countTotal}}); }
void AnalyticsHelper::LogGenreDone(int countTotal) { LogAnalyticDic(GENRE_SELECT_DONE, {{"count", countTotal}}); }

// ---- the device

void AnalyticsHelper::LogNotificationClick(Text data) {
    // With notifications switched off nothing is logged, whatever the data holds.
    if (!social::NotificationsSettingHandler::IsNotificationOn()) return;
    const auto notification = ReadJson(data);
    // Text that can't be read as JSON gives an empty id and ends like a blank one: no event is
    // sent and no count is taken.
    const auto id = notification ? (*notification)["notification_id"].Text() : "";
    if (!IsBlank(id)) PostPairs("ln_click", {{ID, id}, {ACCUMULATED_COUNT, TakeCount("ln_click")}});
}

void AnalyticsHelper::LogAudioDeviceConnect(const songs::AudioDeviceInfo& info) {
    LogAudioDevice(EVENT_EXTAUDIO_CONNECT, info);
}

void AnalyticsHelper::LogAudioDeviceDisconnect(const songs::AudioDeviceInfo& info) {
    LogAudioDevice(EVENT_EXTAUDIO_DISCONNECT, info);
}

}  // namespace analytics
