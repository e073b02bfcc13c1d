// Events of screens, loading, content and a player's first steps.
#include "analytics/AnalyticsHelper.h"
#include "engine/base/Text.h"

namespace analytics {

namespace {

// "themes/default" is known as "DEFAULT".
std::string ThemeName(const std::string& path) { return Upper(Split(path, '/').back()); }

}  // namespace

void AnalyticsHelper::LogOpenScene(Text sceneName) { LogNormalAnalytic(EVENT_OPEN_SCENE, EVENT_SCENE_NAME, sceneName); }
// One constant is both the event name and the key of the screen's name, whereas LogOpenScene has a
// separate key for the scene.
void AnalyticsHelper::LogScreenView(Text screenName) {
    LogNormalAnalytic(EVENT_SCREEN_VIEW, EVENT_SCREEN_VIEW, screenName);
}
// Builds a new set that begins with the screen, then takes over the additional pairs in their
// order. A pair whose value tests false is left out altogether, so the event has no key for it
// instead of an empty one.
void AnalyticsHelper::LogScreenShow(Text screenName, Parameters additionalParams) {
    Parameters parameters{{PARAM_SCREEN, screenName}};
    for (std::size_t i = 0; i < additionalParams.Count(); ++i)
        if (const auto& [key, value] = additionalParams.At(i); value) parameters.Set(key, value);
    LogNormalAnalyticMultipleKeyValue(EVENT_SCREEN_SHOW, std::move(parameters));
}
// Passes the placement and nothing else; despite the name, no count is worked out in this method.
void AnalyticsHelper::LogBottomClickWithAccum(Text placement) { LogNormalAnalytic(BOTTOM_CLICK, PLACEMENT, placement); }
// All six parameters go out whatever the result is. A successful load therefore has a KEY_ERROR_ID
// too, with whatever text the caller gave.
void AnalyticsHelper::LogLoadingResult(LoadingType loadingType, Text songID, Text songName, float time, Text result,
                                       Text errorID) {
    LogNormalAnalyticMultipleKeyValue(EVENT_LOADING_RESULT, {{KEY_LOADING_TYPE, ToText(loadingType)},
                                                             {SONG_ID, songID},
                                                             {SONG_NAME, songName},
                                                             {KEY_TIME, time},
                                                             {KEY_RESULT, result},
                                                             {KEY_ERROR_ID, errorID}});
}
// Both the name and the keys come from the caller, so the steps of a loading session are told
// apart by the names used there.
void AnalyticsHelper::LogGameSessionLoadingEvent(Text name, Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}

// The answer is sent as the text "1" or "0" and not as a bool. The event name is an argument so
// that other lists can share these calls, as the albums do below.
void AnalyticsHelper::LogSongListOTACheck(Text eventName, bool hasChanged) {
    LogNormalAnalytic(eventName, "check", hasChanged ? "1" : "0");
}
void AnalyticsHelper::LogSongListOTALoadStart(Text eventName, Text url) { LogNormalAnalytic(eventName, "url", url); }
// The duration uses the same key as the theme events, KEY_DURATION, and is passed on in the
// caller's unit.
void AnalyticsHelper::LogSongListOTALoadSuccess(Text eventName, Text url, float duration) {
    LogNormalAnalyticMultipleKeyValue(eventName, {{"url", url}, {KEY_DURATION, duration}});
}
// Tells both addresses in one event, so a fallback can be traced to the address that failed. The
// error code is 64 bits wide and should not be narrowed on the way.
void AnalyticsHelper::LogSongListFallback(Text failedURL, Text fallbackURL, Text reason, int64_t errorCode) {
    LogNormalAnalyticMultipleKeyValue(
        EVENT_LOAD_SONGLIST_FALLBACK,
        {{"failed_url", failedURL}, {"fallback_url", fallbackURL}, {"reason", reason}, {"error_code", errorCode}});
}
// Albums go through the song list calls with event names of their own. A change to the parameters
// there changes the album events as well.
void AnalyticsHelper::LogAlbumOTACheck(bool hasChanged) { LogSongListOTACheck(EVENT_CHECK_ALBUM_OTA, hasChanged); }
void AnalyticsHelper::LogAlbumOTALoadStart(Text url) { LogSongListOTALoadStart(EVENT_ALBUM_OTA_LOAD_START, url); }
void AnalyticsHelper::LogAlbumOTALoadSuccess(Text url, float duration) {
    LogSongListOTALoadSuccess(EVENT_ALBUM_OTA_LOAD_END, url, duration);
}

// The theme is given as a path and reported by its last part in capitals: "themes/lake" becomes
// "LAKE". The failure event does the same, so both can be joined on THEME_ID.
void AnalyticsHelper::LogThemeLoadingSuccess(Text themeId, float duration, Text status) {
    LogNormalAnalyticMultipleKeyValue(EVENT_THEME_LOADING_SUCCESS,
                                      {{THEME_ID, ThemeName(themeId)}, {KEY_DURATION, duration}, {"status", status}});
}
// Adds how far the loading had come, which the success event has no need for.
void AnalyticsHelper::LogThemeLoadingFail(Text themeId, float duration, Text reason, float currentPercent) {
    LogNormalAnalyticMultipleKeyValue(EVENT_THEME_LOADING_FAIL, {{THEME_ID, ThemeName(themeId)},
                                                                 {KEY_DURATION, duration},
                                                                 {"reason", reason},
                                                                 {"current_percent", currentPercent}});
}
// The theme id goes out exactly as given, without the shortening used for loading: "themes/lake"
// stays "themes/lake" here. The last argument has no name and no effect on the event.
void AnalyticsHelper::LogThemePreviewEvent(Text themeId, int order, Text unlockType, Text location, bool) {
    LogNormalAnalyticMultipleKeyValue(
        THEME_PREVIEW, {{THEME_ID, themeId}, {"order", order}, {"unlock_type", unlockType}, {LOCATION, location}});
}
// Has the same keys as the preview, so previews and unlocks can be compared by theme, order and
// location. Its last argument is ignored too.
void AnalyticsHelper::LogThemeUnlockedEvent(Text themeId, int order, Text unlockType, Text location, bool) {
    LogNormalAnalyticMultipleKeyValue(
        THEME_UNLOCK, {{THEME_ID, themeId}, {"order", order}, {"unlock_type", unlockType}, {LOCATION, location}});
}

// The two unnamed sets of parameters are accepted but not sent. What has to reach the event must
// be one of the three values before them.
void AnalyticsHelper::LogSongSearch(Text keyword, SearchFinishAction searchFinishAction, int numOfResults, Parameters,
                                    Parameters) {
    LogNormalAnalyticMultipleKeyValue(EVENT_SONG_SEARCH, {{"action_after_search", ToText(searchFinishAction)},
                                                          {"search_keywords", keyword},
                                                          {"number_of_results", numOfResults}});
}
void AnalyticsHelper::LogSearchEvent(Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue(SEARCH_EVENT, std::move(parameters));
}
void AnalyticsHelper::LogSongRequest(Text songName, Text artistName) {
    LogNormalAnalyticMultipleKeyValue(REQUEST_SONG_POPUP_SUBMIT,
                                      {{SONG_NAME, songName}, {"request_artist", artistName}});
}
void AnalyticsHelper::LogSongRequestPopupImpression() { LogNormalAnalytic(REQUEST_SONG_POPUP_IMPRESSION); }
// A missing rating is sent as 0 stars: no rate gives 0 and a rate of 4 gives 4. A star of 0 can
// thus mean that the player closed the question without choosing.
void AnalyticsHelper::LogPopupRating(Text type, Text action, std::optional<int> rate, Text feedback) {
    LogNormalAnalyticMultipleKeyValue(
        POPUP_RATING, {{"action", action}, {"star", rate.value_or(0)}, {"type", type}, {"feedback", feedback}});
}
// The button's name is stored under a key equal to the event name, so the key changes with every
// eventName.
void AnalyticsHelper::LogButtonClick(Text eventName, Text btnName) { LogNormalAnalytic(eventName, eventName, btnName); }

void AnalyticsHelper::LogOnBoarding(Text level) { LogNormalAnalytic(ONBOARDING, ONBOARDING, level); }
// The screen is sent as text under the key that the click and exit events below use too. That
// shared key is what links a popup to the way the player left it.
void AnalyticsHelper::LogTutorialPopupShown(FeatureScreen featureScreen) {
    LogNormalAnalytic(tutorial_popup_shown, feature, ToText(featureScreen));
}
void AnalyticsHelper::LogTutorialButtonClick(FeatureScreen featureScreen) {
    LogNormalAnalytic(tutorial_button_click, feature, ToText(featureScreen));
}
void AnalyticsHelper::LogTutorialExitClick(FeatureScreen featureScreen) {
    LogNormalAnalytic(tutorial_exit_click, feature, ToText(featureScreen));
}
// An artist is reported with name and id, a genre by its name alone.
void AnalyticsHelper::LogArtistSelected(Text nameArtist, Text idArtist) {
    LogNormalAnalyticMultipleKeyValue(ARTIST_SELECT, {{"artist", nameArtist}, {DISCOVERY_ARTIST_ID, idArtist}});
}
void AnalyticsHelper::LogGenreSelected(Text nameGenre) { LogNormalAnalytic(GENRE_SELECT, "genre", nameGenre); }
// Sends the total once the choice is finished, as a single number; the single artists come from
// LogArtistSelected.
void AnalyticsHelper::LogArtistDone(int countTotal) {
    LogNormalAnalyticParamInt(ARTIST_SELECT_DONE, "count", countTotal);
}
void AnalyticsHelper::LogGenreDone(int countTotal) {
    LogNormalAnalyticParamInt(GENRE_SELECT_DONE, "count", countTotal);
}
// The argument is unnamed and not sent, so the event cannot tell which notification was clicked.
void AnalyticsHelper::LogNotificationClick(Text) { LogNormalAnalytic("ln_click"); }
// Only the fact of a connection is sent; the device's details stay out, as they do when it is
// disconnected.
void AnalyticsHelper::LogAudioDeviceConnect(const songs::AudioDeviceInfo&) {
    LogNormalAnalytic(EVENT_EXTAUDIO_CONNECT);
}
void AnalyticsHelper::LogAudioDeviceDisconnect(const songs::AudioDeviceInfo&) {
    LogNormalAnalytic(EVENT_EXTAUDIO_DISCONNECT);
}

}  // namespace analytics
