// Events of a song, from its card to its result.
#include "analytics/AnalyticsHelper.h"
#include "songs/ConfigSongDataItem.h"

namespace analytics {

// Nearly all events of this group pass through here. A null song leaves out the id and the name,
// and an empty mode leaves out SONG_MODE, but the event itself is still sent. LogSong(name,
// nullptr, "", {}) thus sends the name with no parameters from here.
void AnalyticsHelper::LogSong(Text name, Song song, Text songMode, Parameters more) {
    Parameters parameters;
    // Assigns the whole set, so it has to come before the calls of Set; later it would wipe out
    // the mode and the additional pairs.
    if (song) parameters = {{SONG_ID, song->id}, {SONG_NAME, song->songName}};
    if (!songMode.empty()) parameters.Set(SONG_MODE, songMode);
    for (std::size_t i = 0; i < more.Count(); ++i) parameters.Set(more.At(i).first, more.At(i).second);
    LogNormalAnalyticMultipleKeyValue(name, std::move(parameters));
}

void AnalyticsHelper::LogSongClick(Song song, Text songMode) { LogSong(EVENT_SONG_CLICK, song, songMode); }
void AnalyticsHelper::LogSongCardClick(Song song, Text songMode) { LogSong(EVENT_SONG_CARD_CLICK, song, songMode); }
// The scene object is not used; only the song, its mode and the detailed location are reported.
void AnalyticsHelper::LogSongImpression(const Ref<SceneObject>&, Song song, Text detailedLoc, Text songMode) {
    LogSong(EVENT_SONG_IMPRESSION, song, songMode, {{DETAIL_LOCATION, detailedLoc}});
}
void AnalyticsHelper::LogSongPreview(Song song) { LogSong(EVENT_SONG_PREVIEW, song, ""); }
// Mind the names: a start is sent as EVENT_SONG_AP, while EVENT_SONG_START belongs to
// LogSongTapStart below. Swapping them would mix two different steps in the reports.
void AnalyticsHelper::LogSongStart(Song song, Text songMode) { LogSong(EVENT_SONG_AP, song, songMode); }
void AnalyticsHelper::LogSongStartUnique(Song song, Text songMode) { LogSong(SONG_START_UNIQUE, song, songMode); }
void AnalyticsHelper::LogSongStartUniqueRecommend(Song song) { LogSong(SONG_START_UNIQUE_RECOMMEND, song, ""); }
void AnalyticsHelper::LogSongTapStart(Song song, Text songMode) { LogSong(EVENT_SONG_START, song, songMode); }
void AnalyticsHelper::LogSongTapStartUnique(Song song, Text songMode) {
    LogSong(EVENT_SONG_START_UNIQUE, song, songMode);
}
void AnalyticsHelper::Log_Me_Start(Song song, Text songMode) { LogSong(EVENT_ME_START, song, songMode); }
void AnalyticsHelper::LogSongEndlessMode(Song song, Text enterEndless, Text songMode) {
    LogSong(EVENT_SONG_ENDLESS_MODE, song, songMode, {{PARAM_ENTER_ENDLESS, enterEndless}});
}
void AnalyticsHelper::LogSongEnd3Stars(Song song, Text songMode) { LogSong(EVENT_SONG_END_3STARS, song, songMode); }
void AnalyticsHelper::LogSongEndUnique3Starts(Song song, Text songMode) {
    LogSong(EVENT_SONG_END_3STARS_UNIQUE, song, songMode);
}
// The flag is stored as a bool next to two texts, and all three are sent even when a revive is
// impossible.
void AnalyticsHelper::LogSongFail(Song song, bool ableToRevive, Text obstacleType, Text songMode, Text reviveType) {
    LogSong(EVENT_SONG_FAIL, song, songMode,
            {{"obstacle_type", obstacleType}, {"able_to_revive", ableToRevive}, {"revive_type", reviveType}});
}
void AnalyticsHelper::LogSongFailOptionClick(Song song, Text optionType, Text songMode) {
    LogSong(EVENT_SONG_FAIL_OPTION_CLICK, song, songMode, {{"action", optionType}});
}
void AnalyticsHelper::LogEventSongReviveImpression(Song song, Text songMode, Text reviveType) {
    LogSong(EVENT_REVIVE_IMPRESSION, song, songMode, {{"revive_type", reviveType}});
}
void AnalyticsHelper::LogEventSongReviveImpressionSafetyNet(Song song, Text songMode) {
    LogSong(SAFETY_NET_SONG_REVIVE_IMPRESSION_FREE, song, songMode);
}
// numContinue counts the revives from zero and the event counts from one, so the first revive has
// numContinue 0 and is sent as count 1. The result borrows the two words of the loading events.
void AnalyticsHelper::LogEventSongReviveClick(Song song, int numContinue, bool isClickedSuccess, Text songMode,
                                              Text reviveType) {
    LogSong(EVENT_SONG_REVIVE_CLICK, song, songMode,
            {{"count", numContinue + 1},
             {"revive_type", reviveType},
             {KEY_RESULT, isClickedSuccess ? VALUE_LOADING_SUCCESS : VALUE_LOADING_FAIL}});
}
// Uses the same shift by one as the click, so the click and the revive it leads to carry the same
// count.
void AnalyticsHelper::LogEventSongRevive(Song song, int numContinue, Text songMode, Text reviveType) {
    LogSong(EVENT_CONTINUE_CLICK, song, songMode, {{"count", numContinue + 1}, {"revive_type", reviveType}});
}
// The safety net has an event of its own and no revive type, but counts from one like the others.
void AnalyticsHelper::LogEventSongReviveSafetyNet(Song song, int numContinue, Text songMode) {
    LogSong(SAFETY_NET_SONG_REVIVE_FREE, song, songMode, {{"count", numContinue + 1}});
}
// Shares its event name with LogSongStart, with the mode fixed to "normal" and the package flag
// added. Calling both for one start would count that start twice.
void AnalyticsHelper::LogEventSongAP(Song song, bool isRevivePackageShown) {
    LogSong(EVENT_SONG_AP, song, "normal", {{"revive_package", isRevivePackageShown}});
}
void AnalyticsHelper::LogSongResult(Song song, Text songMode) { LogSong(SONG_RESULT, song, songMode); }
// The three numbers in the middle are unnamed and not sent; the event has the song and the mode
// only.
void AnalyticsHelper::Log_Me_Result(Song song, int, float, int, Text songMode) {
    LogSong(EVENT_ME_RESULT, song, songMode);
}
// Belongs to no particular song: the start time is the only parameter, so it does not go through
// LogSong.
void AnalyticsHelper::LogFeverEvent(float timeStart) {
    LogNormalAnalyticMultipleKeyValue(FEVER_MODE, {{TIME_START, timeStart}});
}
// The empty mode keeps SONG_MODE out of the event, as in the other calls here that pass "".
void AnalyticsHelper::LogLoadingSongResultTimeOut(Song song, Text popupInfo, Text failReason) {
    LogSong(EVENT_LOADING_SONG_RESULT_FAIL, song, "", {{"popup_info", popupInfo}, {"fail_reason", failReason}});
}
void AnalyticsHelper::LogSongNextOnboarding(Song song) {
    LogSong(EVENT_FUNNEL_KESH_SONG_NEXT_TUTORIAL, song, "normal");
}
// This overload, with the flag first, is for special songs only. A normal song or a null one sends
// nothing, unlike the overload with a mode, which sends the event even without a song.
void AnalyticsHelper::LogSongStartUnique(bool isNormal, Song song) {
    if (song && !isNormal) LogSong(SONG_START_UNIQUE_SPECIAL, song, "");
}
// The flag chooses the event name and is not sent itself. The index goes out unchanged as "no",
// without the shift by one that the revive counts have.
void AnalyticsHelper::LogSongReplayMM(bool isNormal, int indexSong, Song song) {
    LogSong(isNormal ? SONG_REPLAY_SONGLIST_NORMAL : SONG_REPLAY_SONGLIST_SPECIAL, song, "", {{"no", indexSong}});
}
void AnalyticsHelper::LogSongReplay3StarsMM(Song song) { LogSong(SONG_REPLAY_3STARS_SONGLIST_NORMAL, song, ""); }
// The result screen's counterpart of LogSongReplayMM: same parameters, other event names, so the
// place of the replay is known from the name.
void AnalyticsHelper::LogSongReplayResult(bool isNormal, int indexSong, Song song) {
    LogSong(isNormal ? SONG_REPLAY_RESULT_NORMAL : SONG_REPLAY_RESULT_SPECIAL, song, "", {{"no", indexSong}});
}
void AnalyticsHelper::LogSongReplay3StarsResult(Song song) { LogSong(SONG_REPLAY_3STARS_RESULT_NORMAL, song, ""); }

}  // namespace analytics
