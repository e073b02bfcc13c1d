// What was going on when the game was sent to the background, from where it may never return.
#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "analytics/events/GameState.h"
#include "config/GameConst.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"

namespace analytics {

namespace {

// Whole numbers and reals keep their kind in the record. Other values, a 64-bit number for
// instance, become text and come back as text.
Json StoredForm(const Value& value) {
    if (const auto* whole = value.Exactly<int>()) return *whole;
    if (const auto* real = value.Exactly<float>()) return *real;
    return value.ToText();
}

Value FromStoredForm(const Json& value) {
    if (value.GetKind() == Json::Kind::Whole) return value.Whole();
    if (value.GetKind() == Json::Kind::Real) return value.Number();
    return value.ToText();
}

}  // namespace

void AnalyticsHelper::StoreSongForceCloseParams() {
    const auto session = RunningSession();
    // Outside gameplay, or without a current song, nothing is written and an earlier record stays
    // as it is.
    const auto song = session && IsInGameplay() ? session->CurrentSongPlay() : nullptr;
    if (!song) return;
    const std::string mode = GetModeLog(song) == "online" ? BATTLE_MODE : "normal";
    auto record = Json::Object();
    for (const auto& [key, value] : GetSongResultParams(song, mode, EVENT_SONG_FORCE_CLOSE, true))
        record.Set(key, StoredForm(value));
    Settings::SetText(PREF_FORCE_CLOSE_SONG_RESULT, record.Write());
    // Flushed at once, since the process may be killed in the background before settings are saved
    // otherwise.
    Settings::Flush();
}

void AnalyticsHelper::StoreSceneForceClose() {
    const auto screen = ScenePopupTracking::GetCurrentScenePopup();
    if (IsBlank(screen)) return;
    Settings::SetText(PREF_FORCE_CLOSE_SCENE_POPUP, screen);
    Settings::Flush();
}

// Reports the screen stored by StoreSceneForceClose, then deletes it so that the same closing is
// not reported twice.
void AnalyticsHelper::LogSceneForceClose() {
    const auto screen = Settings::GetText(PREF_FORCE_CLOSE_SCENE_POPUP);
    if (IsBlank(screen)) return;
    PostPairs(EVENT_SCREEN_FORCE_CLOSE,
              {{PARAM_SCREEN, screen}, {ACCUMULATED_COUNT, TakeCount(EVENT_SCREEN_FORCE_CLOSE)}});
    Settings::Delete(PREF_FORCE_CLOSE_SCENE_POPUP);
    Settings::Flush();
}

void AnalyticsHelper::LogSongForceClose() {
    // A tutorial that was cut off is reported on its own, with the state set back to 0 first. The
    // method then goes on, so a stored song result is reported as well.
    if (Settings::GetInt(config::GameConst::PREF_FORCE_TUTORIAL_STATE) >= 1) {
        Settings::SetInt(config::GameConst::PREF_FORCE_TUTORIAL_STATE, 0);
        LogNormalAnalyticMultipleKeyValue(
            EVENT_SONG_FORCE_CLOSE,
            {{ACCUMULATED_COUNT, TakeCount(EVENT_SONG_FORCE_CLOSE)}, {SONG_PLAY_TYPE, "tutorial_setting"}});
    }
    const auto record = ReadJson(Settings::GetText(PREF_FORCE_CLOSE_SONG_RESULT));
    // Missing or unreadable text ends here, as does JSON that is not an object.
    if (!record || !record->IsObject()) return;
    Parameters map;
    for (const auto& [key, value] : record->Members()) map.Set(key, FromStoredForm(value));
    // Read after the tutorial branch, so the value put back below keeps what that branch counted.
    const int count = GetAccumulatedCount(EVENT_SONG_FORCE_CLOSE, 1);
    LogNormalAnalyticMultipleKeyValue(EVENT_SONG_FORCE_CLOSE, map);
    Settings::Delete(PREF_FORCE_CLOSE_SONG_RESULT);
    SetAccummulatedCount(EVENT_SONG_FORCE_CLOSE, count);  // the record does not move it
}

}  // namespace analytics
