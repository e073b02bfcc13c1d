/*
 * Turns a song choice or a failed load into a named analytics event with its facts. The public
 * methods only put the facts together; each goes through Log, which decides whether the event is
 * sent.
 */
#include "songs/LykAnalyticsHelper.h"

#include "analytics/AnalyticsHelper.h"
#include "player/session/GlobalService.h"

namespace songs {

namespace {

void Log(const std::string& event, analytics::AnalyticsHelper::Parameters facts) {
    // The mode is asked at each call, so a click made in ONLINE mode leaves no event.
    if (player::GlobalService::Instance()->PlayMode() != player::GAME_PLAY_MODE::NORMAL) return;
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(event, std::move(facts));
}

}  // namespace

void LykAnalyticsHelper::SongClick(const std::string& songName, const std::string& unlockType,
                                   const std::string& location) {
    Log("song_click", {{"song_name", songName}, {"unlock_type", unlockType}, {"location", location}});
}

void LykAnalyticsHelper::GetMp3Fail(const std::string& songName, const std::string& reason) {
    Log("get_mp3_fail", {{"song_name", songName}, {"reason", reason}});
}

void LykAnalyticsHelper::GetMIDIFail(const std::string& songName, const std::string& reason) {
    Log("get_midi_fail", {{"song_name", songName}, {"reason", reason}});
}

}  // namespace songs
