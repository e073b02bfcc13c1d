// Events of a song, from its card to its result.
#include "analytics/AnalyticsHelper.h"
#include "analytics/SentryTransactionLogger.h"
#include "analytics/events/GameState.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "themes/ThemeShop.h"

namespace analytics {

namespace {

using gameplay::Counter;
using Helper = AnalyticsHelper;
using Parameters = Helper::Parameters;
using Pair = Parameters::Entry;

// Of the last song start, for its fevers.
Static<std::optional<Parameters>> cacheParamSongs;
// Set together with cacheParamSongs by LogAndKeepForFever; LogFeverEvent subtracts it to turn
// clock times into times within the song.
Static<float> timeWhenSongStart{0.0f};

// ---- parameters that events have in common; one without a value is left out

Value UnlessEmpty(const std::string& text) { return text.empty() ? Value() : Value(text); }

// These small makers read the song's row or the running counters at the moment they are called,
// not when the event goes out. RowOf must cope with a null song, since LogSongStart builds its
// parameters before it looks at song.
Pair Id(Helper::Song song) { return {Helper::SONG_ID, RowOf(song).id}; }
Pair Title(Helper::Song song) { return {Helper::SONG_NAME, RowOf(song).songName}; }
Pair Level(Helper::Song song) { return {"difficulty", RowOf(song).difficulty}; }
Pair Genre(Helper::Song song) { return {"genre", UnlessEmpty(RowOf(song).genre)}; }
Pair Theme() { return {Helper::THEME_ID, *themes::ThemeShop::themeSelected}; }
Pair Progress() { return {Helper::PARAM_SONG_PROGRESS, Helper::GetSongProgress()}; }
Pair Playtime() { return {Helper::PARAM_SONG_PLAYTIME, *Counter::time_played}; }
Pair Score() { return {"song_score", *Counter::score}; }
Pair LastNote() { return {"song_last_note", *Counter::tile_hit}; }
// Counting starts from one in the event: numContinue 0 is sent as 1, and 1 as 2.
Pair ReviveNumber(int numContinue) { return {"count", numContinue + 1}; }

// The key can be changed because LegacyMeStart sends the same section as item_source. Without a
// profile service, or with an empty section, the value is empty and With or Described drops the
// pair.
Pair Category(const char* key = "category") {
    const auto service = ProfileService();
    return {key, service ? UnlessEmpty(service->DiscoverySection) : Value()};
}

// The row's index goes out in the modes normal and RECOMMENDED_RESULT. In another mode, such as
// album, the value is empty, so With drops the pair.
Pair ListNumber(Helper::Song song) {
    const auto mode = Helper::GetModeLog(song);
    return {"No", mode == "normal" || mode == Helper::RECOMMENDED_RESULT ? Value(RowOf(song).indexSong) : Value()};
}

// The share of the music that the tiles hit stand for, in seconds.
Pair MusicReached(int noteCount) {
    const auto music = Existing<songs::CantivoNativeAudio>();
    // 60 tiles hit of 240 notes in a clip of 120 seconds give a share of 0.25 and so 30 seconds.
    // The casts keep integer division from cutting the share to 0, and a song without notes gets 0
    // instead of a division by zero.
    const float share = noteCount > 0 ? static_cast<float>(*Counter::tile_hit) / static_cast<float>(noteCount) : 0;
    return {"song_playtime_midi", music ? music->GetClipLength() * share : 0.0f};
}

Parameters LegacyCore(Helper::Song song) {
    return {Id(song), Title(song), {"type", RowOf(song).songTypeAnalyticsName()}, Level(song)};
}

// The check covers the added pairs alone. What the map held before stays as it was, empty or not,
// unless an added pair has the same key.
Parameters With(Parameters map, std::initializer_list<Pair> more) {
    for (const auto& [key, value] : more)
        if (value) map.Set(key, value);
    return map;
}

// The standardized form of most events: the full description, and more behind it.
Helper::LogAs Described(Helper::Song song, Helper::Text songMode, std::vector<Pair> more = {}) {
    // The pairs in more were worked out when Described was called, so their counters are those of
    // that moment. InitProductParams runs later, inside the lambda, because it needs the name that
    // LogStandardizedEvent hands over: the same event can be Song_ap in the legacy form and
    // song_ap in this one.
    return [song, songMode, more = std::move(more)](Helper::Text name) {
        auto map = Helper::InitProductParams(name, song, songMode);
        for (const auto& [key, value] : more)
            if (value) map.Set(key, value);
        Helper::LogNormalAnalyticMultipleKeyValue(name, std::as_const(map));
    };
}

// A legacy form that goes out as a list.
Helper::LogAs Listed(std::initializer_list<Pair> pairs) {
    // Keys and values lie flat, so two pairs become four entries: key, value, key, value. An empty
    // value keeps its place here, since leaving it out would shift what follows.
    Helper::List list;
    for (const auto& [key, value] : pairs) list.insert(list.end(), {key, value});
    return [list = std::move(list)](Helper::Text name) { Helper::LogNormalAnalyticMultipleKeyValue(name, list); };
}

void LogAndKeepForFever(Helper::Text name, Parameters map) {
    // Logged before the move hands the map's content to the cache. The later call wins: if
    // LogSongTapStart and LogSongTapStartUnique both tell a start, the fevers get the parameters
    // and the time of the second one.
    Helper::LogNormalAnalyticMultipleKeyValue(name, map);
    cacheParamSongs = std::move(map);
    timeWhenSongStart = static_cast<float>(Time::Real());
}

// Returns the count with this call included, so the first call for a key gives 1. It doesn't
// flush; callers that need the count stored at once do that themselves.
int CountSaved(const char* key) {
    const int count = Settings::GetInt(key) + 1;
    Settings::SetInt(key, count);
    return count;
}

// What keen players reach in their first days.
void LogMilestone(const char* name, const char* mark, int lastInstallDay) {
    const auto service = ProfileService();
    // The day limit is inclusive: with lastInstallDay 1, day 1 passes and day 2 doesn't. The mark
    // is written but not looked at here, so a milestone comes once because the callers compare
    // their count with ==.
    if (!service || service->install_day_0h > lastInstallDay) return;
    Settings::SetInt(mark, 1);
    Helper::LogNormal(name);
}

void LogSetupAfterFifth(const char* click) {
    // Must run after the click is logged. The accumulated count starts at 1 and moves on with the
    // log, so it stands at 6 once the fifth click is out.
    if (Helper::GetAccumulatedCount(click, 1) == 6) LogMilestone("setup", "SETUP", 1);
}

Parameters LegacyMeStart(Helper::Song song) {
    const auto session = RunningSession();
    const auto& row = RowOf(song);
    return With({Id(song), Title(song), {"type_song", row.songTypeAnalyticsName()}},
                {Category("item_source"),
                 {"unlock", ToText(TypeOfSong(song))},
                 {"play_type", WasPlayed(song) ? "replay" : "no_replay"},
                 {Helper::SONG_MODE, Helper::GetModeLog(song)},
                 {"song_difficulty", ToText(row.difficult)},
                 {"current_count", session ? session->GetSongPlayedCount_ID(row.id, false) : 0},
                 {Helper::ACCUMULATED_COUNT, session ? session->GetSongStartTotal(false) : 0},
                 Level(song)});
}

Parameters LegacyResult(Helper::Song song) {
    // Read once so that the three shares have the same base. With 60 hit and 40 perfect,
    // perfect_pct is 66.66, cut off and not rounded; with 0 hit GetPct gives 0. The key great_pct
    // takes its share from good, and cool_pct from bad.
    const int hit = Counter::tile_hit;
    return With(LegacyCore(song), {{"tile_count", hit},
                                   {"perfect_pct", Helper::GetPct(Counter::perfect, hit)},
                                   {"great_pct", Helper::GetPct(Counter::good, hit)},  // so the old reports know it
                                   {"cool_pct", Helper::GetPct(Counter::bad, hit)},
                                   {"score", *Counter::score},
                                   {"continue_count", *Counter::continue_count},
                                   {"per_streak", *Counter::perfect_streak},
                                   {"time_played", *Counter::time_played},
                                   {"achievement", *Counter::star},
                                   ListNumber(song),
                                   Category()});
}

}  // namespace

// ---- choosing

void AnalyticsHelper::LogSongClick(Song song, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_CLICK, Listed({Id(song), Title(song), Level(song)}),
                         Described(song, songMode, {Level(song)}));
    LogSetupAfterFifth(EVENT_SONG_CLICK);
}

void AnalyticsHelper::LogSongCardClick(Song song, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_CARD_CLICK, Listed({Id(song), Title(song)}), Described(song, songMode));
    LogSetupAfterFifth(EVENT_SONG_CARD_CLICK);
}

void AnalyticsHelper::LogSongImpression(const Ref<SceneObject>&, Song song, Text detailedLoc, Text songMode) {
    // The empty second argument stands for an event without a legacy form. The lambda captures by
    // reference, so it has to be run before this method returns; the same holds for the other [&]
    // forms.
    LogStandardizedEvent(EVENT_SONG_IMPRESSION, {}, [&](Text name) {
        LogNormalAnalyticMultipleKeyValue(name, InitProductParams(name, song, songMode, detailedLoc));
    });
}

void AnalyticsHelper::LogSongPreview(Song song) {
    LogNormalAnalyticMultipleKeyValue(EVENT_SONG_PREVIEW, With({Id(song), Title(song)}, {ListNumber(song)}));
}

void AnalyticsHelper::LogSongNextOnboarding(Song song) {
    SentryTransactionLogger::LogFunnelStep("tutorial", "next_song_start");
    Described(song, "normal", {Genre(song)})(EVENT_FUNNEL_KESH_SONG_NEXT_TUTORIAL);
}

void AnalyticsHelper::LogSongStartUnique(bool isNormal, Song song) {
    const auto session = RunningSession();
    if (!song || isNormal || !session) return;
    const int count = session->GetSongStartUniqueSpecial();
    // During the tutorial a song with a record is told too; afterwards it takes a song without
    // one.
    if (!IsTutorialDone() || !RecordOf(song)) LogNormalAnalyticParamInt(SONG_START_UNIQUE_SPECIAL, "quantity", count);
}

void AnalyticsHelper::LogSongReplayMM(bool isNormal, int indexSong, Song song) {
    // A record is enough, whatever its score: a song that is unlocked but not yet played can have
    // one too, with score -1.
    if (!RecordOf(song)) return;
    PostPairs(isNormal ? SONG_REPLAY_SONGLIST_NORMAL : SONG_REPLAY_SONGLIST_SPECIAL,
              {{"no", indexSong}, {ID, song->id}});
}

void AnalyticsHelper::LogSongReplayResult(bool isNormal, int indexSong, Song song) {
    if (!RecordOf(song)) return;
    PostPairs(isNormal ? SONG_REPLAY_RESULT_NORMAL : SONG_REPLAY_RESULT_SPECIAL, {{"no", indexSong}, {ID, song->id}});
}

void AnalyticsHelper::LogSongReplay3StarsMM(Song song) {
    if (!IsPlayed3Stars(song)) return;
    LogNormalAnalyticMultipleKeyValue(SONG_REPLAY_3STARS_SONGLIST_NORMAL, {{ID, song->id}, {"no", song->indexSong}});
}

void AnalyticsHelper::LogSongReplay3StarsResult(Song song) {
    if (!IsPlayed3Stars(song)) return;
    LogNormalAnalyticMultipleKeyValue(SONG_REPLAY_3STARS_RESULT_NORMAL, {{ID, song->id}, {"no", song->indexSong}});
}

// ---- starting

void AnalyticsHelper::LogSongStart(Song song, Text songMode) {
    // Checked before the event below is logged. The count is then the number this start will
    // carry, so 7 means six starts have gone out and the message comes with the seventh.
    if (GetAccumulatedCount(EVENT_SONG_AP, 1) == 7) LogAFAnalyticDic("Song_ap_min_6", {});
    const auto legacy = [&](Text name) {
        LogNormalAnalyticMultipleKeyValue(name, With(LegacyCore(song), {ListNumber(song), Genre(song), Category()}));
    };
    LogStandardizedEvent(EVENT_SONG_AP, legacy, Described(song, songMode, {Genre(song), Category(), Level(song)}));

    // The counter begins at 1 and keeps growing, but just the first ten starts get an attribution
    // event of their own, song_start_1 to song_start_10. From 10, two calls send song_start_10 and
    // then nothing, and leave 12.
    const int number = Settings::GetInt(PREF_SONG_START_COUNTER, 1);
    if (number <= 10) LogAFAnalytic(Format("{0}_{1}", EVENT_SONG_START, number), "", "");
    Settings::SetInt(PREF_SONG_START_COUNTER, number + 1);
    Settings::Flush();
    const auto settings = Existing<config::ConfigManager>();
    if (settings && settings->configs && settings->configs->enableTapStream) FireTapStreamEvent(EVENT_SONG_START);

    if (const auto session = RunningSession()) {
        // These move after the start is logged, so whatever reads them above sees the state before
        // this start.
        ++session->songStartEachSession;
        session->GetSongStartTotal(true);
        session->lastAP_SongPlayType = session->CurrentSongPlayType;
    }
    LogSongStartUnique(song, songMode);
    if (song && song->IsSongRecommend) LogSongStartUniqueRecommend(song);
}

void AnalyticsHelper::LogSongStartUnique(Song song, Text songMode) {
    if (!song) return;
    const auto session = RunningSession();
    const bool isNew = !WasPlayed(song);
    // Set before the early return, so that a replay clears the flag a new song left. A null song
    // leaves it untouched.
    if (session) session->isPlayingANewSong = isNew;
    if (!isNew) return;
    const auto legacy = [&](Text name) {
        const Pair quantity{"quantity", session ? session->GetSongStartUnique(true) : 0};
        LogNormalAnalyticMultipleKeyValue(
            name, With(LegacyCore(song), {ListNumber(song), Genre(song), quantity, Category()}));
    };
    LogStandardizedEvent(SONG_START_UNIQUE, legacy, Described(song, songMode, {Level(song)}));
}

void AnalyticsHelper::LogSongStartUniqueRecommend(Song song) {
    const auto session = RunningSession();
    // A played song is skipped once the tutorial is done; during the tutorial it is told even if
    // it was played before.
    if (!song || !session || (IsTutorialDone() && WasPlayed(song))) return;
    LogNormalAnalyticParamInt(SONG_START_UNIQUE_RECOMMEND, "quantity",
                              session->GetSongStartUniqueRecommend(song->IsSongRecommend));
}

int AnalyticsHelper::CountTotalSongRecommendPlayed() {
    const int count = CountSaved(PREF_TOTAL_SONG_RECOMMEND);
    Settings::Flush();
    return count;
}

void AnalyticsHelper::LogSongTapStart(Song song, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_START, {}, [&](Text name) {
        // Level would send the difficulty as it stands; here an empty one becomes an empty value
        // and With leaves it out.
        const Pair level{"difficulty", UnlessEmpty(RowOf(song).difficulty)};
        LogAndKeepForFever(name,
                           With(InitProductParams(name, song, songMode), {Genre(song), Category(), level, Theme()}));
    });
}

void AnalyticsHelper::LogSongTapStartUnique(Song song, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_START_UNIQUE, {}, [&](Text name) {
        LogAndKeepForFever(name, With(InitProductParams(name, song, songMode), {Genre(song), Category()}));
    });
}

// ---- playing

void AnalyticsHelper::Log_Me_Start(Song song, Text songMode) {
    const int count = CountSaved(EVENT_ME_START);
    // Exact comparisons let a milestone come up a single time as the count grows: the 4th play up
    // to install day 1, the 7th up to day 6. Both go out before the play's own event.
    if (count == 4) LogMilestone("aha", "AHA", 1);
    if (count == 7) LogMilestone("habit", "HABIT", 6);
    LogStandardizedEvent(
        EVENT_ME_START, [&](Text name) { LogNormalAnalyticMultipleKeyValue(name, LegacyMeStart(song)); },
        Described(song, songMode, {Theme(), Level(song)}));
}

void AnalyticsHelper::LogFeverEvent(float timeStart) {
    if (!*cacheParamSongs) return;
    // Edits the cached map in place, so a second fever of the same song finds the removals and the
    // renaming done. The Has check then keeps song_accumulated_count from being overwritten.
    auto& map = **cacheParamSongs;
    map.Remove(PLACEMENT);
    map.Remove(DETAIL_LOCATION);
    if (map.Has(ACCUMULATED_COUNT)) {
        map.Set("song_accumulated_count", map.Get(ACCUMULATED_COUNT));
        map.Remove(ACCUMULATED_COUNT);
    }
    // timeStart has to come from the same clock as Time::Real. With a song start at 10, a fever
    // that began at 10.5 and is logged at 12 gives a time_start of 0.5 and a time_end of 2.
    map.Set(TIME_START, timeStart - *timeWhenSongStart);
    map.Set(TIME_END, static_cast<float>(Time::Real()) - *timeWhenSongStart);
    LogNormalAnalyticMultipleKeyValue(FEVER_MODE, map);
}

void AnalyticsHelper::LogSongEndlessMode(Song song, Text enterEndless, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_ENDLESS_MODE, {},
                         Described(song, songMode, {{PARAM_ENTER_ENDLESS, enterEndless}, Playtime()}));
}

void AnalyticsHelper::LogSongEnd3Stars(Song song, Text songMode) {
    CountSaved("song_end_normal");
    LogStandardizedEvent(EVENT_SONG_END_3STARS, {}, Described(song, songMode, {Playtime(), Level(song)}));
}

void AnalyticsHelper::LogSongEndUnique3Starts(Song song, Text songMode) {
    // Must be asked before the new stars are stored: a record with 2 stars passes, one with 3
    // doesn't. A song without a record is skipped too.
    if (!RecordOf(song) || IsPlayed3Stars(song)) return;
    CountSaved("song_end_unique");
    LogStandardizedEvent(EVENT_SONG_END_3STARS_UNIQUE, {}, Described(song, songMode, {Playtime()}));
}

// ---- losing and going on

void AnalyticsHelper::LogSongFail(Song song, bool ableToRevive, Text obstacleType, Text songMode, Text reviveType) {
    LogStandardizedEvent(
        EVENT_SONG_FAIL, {},
        Described(song, songMode,
                  {Progress(), Score(), Playtime(), LastNote(), MusicReached(GetTotalNotes()),
                   Pair{"obstacle_type", obstacleType}, Pair{"able_to_revive", ableToRevive ? "yes" : "no"},
                   Pair{"revive_type", reviveType}, Level(song), Theme()}));
    if (!IsTutorialDone()) LogNormalAnalyticMultipleKeyValue(EVENT_SONG_FAIL_TUTORIAL, std::as_const(*parameters));
}

void AnalyticsHelper::LogSongFailOptionClick(Song song, Text optionType, Text songMode) {
    LogStandardizedEvent(EVENT_SONG_FAIL_OPTION_CLICK, {}, [&](Text name) {
        // BuildSongAnalyticsParams differs from InitProductParams in song_play_type: with a
        // session location of album.3 it keeps the session's home, where InitProductParams says
        // album.
        LogNormalAnalyticMultipleKeyValue(name, With(BuildSongAnalyticsParams(name, song, songMode),
                                                     {{"action", optionType}, Playtime(), Progress(), Theme()}));
    });
}

void AnalyticsHelper::LogEventSongReviveImpression(Song song, Text songMode, Text reviveType) {
    // Read before logging, as in LogSongStart: 8 means seven impressions have gone out before this
    // one.
    if (GetAccumulatedCount(EVENT_REVIVE_IMPRESSION, 1) == 8) LogAFAnalyticDic("song_revive_impression_min_7", {});
    LogStandardizedEvent(
        EVENT_REVIVE_IMPRESSION, [&](Text name) { LogNormalAnalyticMultipleKeyValue(name, {Level(song)}); },
        Described(song, songMode, {Progress(), Playtime(), {"revive_type", reviveType}, Level(song), Theme()}));
}

void AnalyticsHelper::LogEventSongReviveImpressionSafetyNet(Song song, Text songMode) {
    Described(song, songMode)(SAFETY_NET_SONG_REVIVE_IMPRESSION_FREE);
}

void AnalyticsHelper::LogEventSongReviveClick(Song song, int numContinue, bool isClickedSuccess, Text songMode,
                                              Text reviveType) {
    // Built once so that the legacy list and the full form carry the same values.
    const Pair number = ReviveNumber(numContinue), type{"revive_type", reviveType};
    const Pair result{KEY_RESULT, isClickedSuccess ? "success" : "fail"};
    LogStandardizedEvent(
        EVENT_SONG_REVIVE_CLICK, Listed({number, Playtime(), Level(song)}),
        Described(song, songMode, {number, Playtime(), Progress(), type, Level(song), result, Theme()}));
}

void AnalyticsHelper::LogEventSongRevive(Song song, int numContinue, Text songMode, Text reviveType) {
    const Pair number = ReviveNumber(numContinue), type{"revive_type", reviveType};
    LogStandardizedEvent(EVENT_CONTINUE_CLICK, Listed({number, Playtime(), Level(song)}),
                         Described(song, songMode, {number, Playtime(), Progress(), type, Level(song), Theme()}));
}

void AnalyticsHelper::LogEventSongReviveSafetyNet(Song song, int numContinue, Text songMode) {
    Described(song, songMode, {ReviveNumber(numContinue), {"by", "diamond"}, Playtime()})(SAFETY_NET_SONG_REVIVE_FREE);
}

void AnalyticsHelper::LogEventSongAP(Song song, bool isRevivePackageShown) {
    const Pair package{"revive_package", isRevivePackageShown ? "true" : "false"};
    // Shares its event with LogSongStart, so one name goes out with two sets of parameters. The
    // package is sent as the text true or false, not as a bool.
    LogStandardizedEvent(EVENT_SONG_AP, Listed({package, Level(song)}),
                         Described(song, "normal", {package, Level(song)}));
}

// ---- the result

void AnalyticsHelper::LogSongResult(Song song, Text songMode) {
    if (const auto session = RunningSession(); session && session->IsNewUser()) {
        if (session->isInTutorialNewUser)
            LogNormalAnalytic(EVENT_FUNNEL_13_SONG_END_TUTORIAL_V2);
        else
            session->isInChartList = false;
    }
    CountSaved(SONG_RESULT);
    LogStandardizedEvent(
        SONG_RESULT, [&](Text name) { LogNormalAnalyticMultipleKeyValue(name, LegacyResult(song)); },
        [&](Text name) {
            LogNormalAnalyticMultipleKeyValue(name,
                                              With(GetSongResultParams(song, songMode, name),
                                                   {Level(song), {"best_streak_count", *Counter::perfect_streak}}));
        });
    if (song && song->IsSongRecommend)
        LogNormalAnalytic(EVENT_SONG_END_RECOMMEND, "time_played", ToText(*Counter::time_played));
    // The song has reached its result, so a stored force close record no longer applies. The flush
    // stores the deletion and the count from CountSaved together.
    Settings::Delete(PREF_FORCE_CLOSE_SONG_RESULT);
    Settings::Flush();
}

void AnalyticsHelper::Log_Me_Result(Song song, int, float, int, Text songMode) {
    CountSaved(EVENT_ME_RESULT);
    const auto session = RunningSession();
    // Without a session or a current play the note count is 0, and MusicReached then gives 0
    // seconds. LogSongFail takes its notes from GetTotalNotes instead.
    const auto play = session ? session->CurrentSessionSongPlay() : nullptr;
    LogStandardizedEvent(
        EVENT_ME_RESULT, {},
        Described(song, songMode,
                  {Progress(), Score(), Playtime(), LastNote(), MusicReached(play ? play->NoteCount() : 0)}));
}

void AnalyticsHelper::LogLoadingSongResultTimeOut(Song song, Text popupInfo, Text failReason) {
    if (!song) return;
    LogNormalAnalyticMultipleKeyValue(
        EVENT_LOADING_SONG_RESULT_FAIL,
        {{"fail_reason", failReason}, Id(song), Title(song), {"popup_info", popupInfo}, {SONG_MODE, GetModeLog(song)}});
    // The result has not come up, so the record that LogSongResult would delete is stored here.
    StoreSongForceCloseParams();
}

}  // namespace analytics
